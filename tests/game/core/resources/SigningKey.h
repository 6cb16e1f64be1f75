/*
 * Makes a fresh Ed25519 key pair and signs texts with it. The constructor puts the public half
 * into the settings under download.key, so the object has to exist before a signature is checked,
 * and a later one replaces its key there.
 */
#pragma once
// A key of the test's own, which the settings know as the one that signs downloads.
#include <openssl/evp.h>

#include <memory>
#include <string>

#include "engine/device/Settings.h"

class SigningKey {
public:
    SigningKey() : key(EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"), &EVP_PKEY_free) {
        std::string publicHalf(32, '\0');
        std::size_t size = publicHalf.size();
        EVP_PKEY_get_raw_public_key(key.get(), Bytes(publicHalf), &size);
        Settings::Set("download.key", Base64(publicHalf));
    }
    // In base64, as it travels.
    std::string Sign(const std::string& content) const {
        std::string signature(64, '\0');
        std::size_t size = signature.size();
        const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
        // Ed25519 hashes by itself, so no digest is named and the text is signed in one call.
        EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get());
        EVP_DigestSign(context.get(), Bytes(signature), &size, reinterpret_cast<const unsigned char*>(content.data()),
                       content.size());
        return Base64(signature);
    }

private:
    static unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
    static std::string Base64(std::string bytes) {
        // EVP_EncodeBlock writes four characters for each three bytes and a closing zero: 32 bytes
        // need 45, and there is room for 68.
        std::string text(bytes.size() * 2 + 4, '\0');
        text.resize(std::size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
        return text;
    }
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key;
};
