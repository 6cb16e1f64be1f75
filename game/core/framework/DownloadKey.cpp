/*
 * Checks with OpenSSL whether content was signed by the holder of the configured Ed25519 key. Key
 * and signature both pass through the base64 reader, and a missing key, an unusable key or a
 * failed check all end in false.
 */
#include "game/core/framework/DownloadKey.h"

#include <openssl/evp.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Settings.h"

// Empty when the text is no base64.
static std::vector<unsigned char> ReadBase64(std::string_view text) {
    text = Trim(text);
    std::vector<unsigned char> bytes(text.size() / 4 * 3 + 3);
    int length = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()), int(text.size()));
    // EVP_DecodeBlock counts padding as zero bytes and returns -1 on bad input. A 32-byte key is
    // 44 characters with one '=': 33 bytes come back and one is dropped.
    for (std::size_t i = text.size(); length > 0 && i > 0 && text[i - 1] == '='; --i) --length;
    bytes.resize(std::size_t(std::max(length, 0)));
    return bytes;
}

bool DownloadKey::IsSet() { return !Settings::Text("download.key").empty(); }

bool DownloadKey::HasSigned(std::string_view content, std::string_view signature) {
    if (!IsSet()) return false;
    const auto publicHalf = ReadBase64(Settings::Text("download.key")), signedWith = ReadBase64(signature);
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, publicHalf.data(), publicHalf.size()), &EVP_PKEY_free);
    if (!key) {
        Log::Error("the setting download.key is no Ed25519 key");
        return false;
    }
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> check(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    // Ed25519 does its own hashing, so no digest is named. Only 1 means a match; errors can be
    // negative, which a plain truth test would accept.
    return EVP_DigestVerifyInit(check.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(check.get(), signedWith.data(), signedWith.size(),
                            reinterpret_cast<const unsigned char*>(content.data()), content.size()) == 1;
}
