/*
 * Seals a short text for storage and opens it again. Both ways use one buffer of nonce, tag and
 * text, which Cipher changes in place; hexadecimal is put on last and taken off first. A failure
 * in either direction gives an empty string.
 */
#include "game/features/account/settings/DeviceSecret.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include "engine/device/Device.h"
#include "engine/device/Settings.h"

// A sealed secret is the hexadecimal of nonce, tag and cipher text of AES-256-GCM.
namespace {
constexpr int nonceSize = 12, tagSize = 16;

unsigned char* Raw(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// Enciphers or deciphers what follows nonce and tag, in place.
bool Cipher(std::string& box, bool seal) {
    // The key is derived anew at each call. If the device's id or the stored records.key changes,
    // what was sealed before no longer opens.
    std::string source = "secret\n" + Device::GetId() + "\n" + Settings::Text("records.key");
    unsigned char key[SHA256_DIGEST_LENGTH];
    SHA256(Raw(source), source.size(), key);
    unsigned char *nonce = Raw(box), *tag = nonce + nonceSize, *text = tag + tagSize;
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    int size = int(box.size()) - nonceSize - tagSize;
    return EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key, nonce, seal) == 1 &&
           EVP_CipherUpdate(context.get(), text, &size, text, size) == 1 &&
           (seal || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag) == 1) &&
           EVP_CipherFinal_ex(context.get(), text + size, &size) == 1 &&
           (!seal || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag) == 1);
}
}  // namespace

std::string DeviceSecret::Seal(std::string_view secret) {
    // Leaves 28 bytes in front for nonce and tag: a secret of 6 bytes makes a box of 34, or 68
    // hexadecimal digits.
    std::string box = std::string(nonceSize + tagSize, '\0').append(secret);
    return RAND_bytes(Raw(box), nonceSize) == 1 && Cipher(box, true) ? ToHex(box) : "";
}

std::string DeviceSecret::Open(std::string_view sealed) {
    std::string box = FromHex(sealed).value_or("");
    return box.size() > nonceSize + tagSize && Cipher(box, false) ? box.substr(nonceSize + tagSize) : "";
}
