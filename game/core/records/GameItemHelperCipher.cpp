/*
 * Enciphers short texts under keys of eight bytes and draws random keys and texts. Encryption runs
 * Des and writes the bytes as hexadecimal; decryption takes the same way back. A failure shows
 * only in the result: an empty text from EncryptString, the word "error" from DecryptString.
 */
#include <openssl/evp.h>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "game/core/rules/GameItemHelper.h"

namespace {
// No I, O, l and 0: players read keys aloud to the support.
constexpr std::string_view cachedAscII = "ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnopqrstuvwxyz123456789";
// The letters a, e, i and o stand here twice, so they are drawn twice as often.
constexpr std::string_view cachedString =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789aeio"
    "!#$%&()*+,-./:;<=>?@[]^_~"
    "山水火木金土日月星云风雨雪花草石竹松梅兰龙虎鹤鹿鱼";

// DES in cipher-block-chaining mode; the key is its own start. The library has it only threefold, which with one key
// is the same. Nothing when key or text do not fit.
std::optional<std::string> Des(std::string_view text, std::string_view key, bool encrypt) {
    // The cipher call gets bare pointers and reads 24 bytes of key and 8 of start from them, so
    // the length must be right beforehand.
    if (key.size() != 8) return {};
    const std::string thrice = std::string(key) + std::string(key) + std::string(key);
    auto bytes = [](auto& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    // Padding adds 1 to 8 bytes: a text of 16 bytes becomes 24, or 48 hexadecimal characters.
    std::string out(text.size() + 8, '\0');
    auto* to = reinterpret_cast<unsigned char*>(out.data());
    int length = 0, rest = 0;
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    if (!EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, bytes(thrice), bytes(key), encrypt) ||
        !EVP_CipherUpdate(context.get(), to, &length, bytes(text), int(text.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + length, &rest))
        return {};
    // When deciphering, the padding has been taken off here, so the text is shorter than its
    // cipher.
    out.resize(std::size_t(length + rest));
    return out;
}
}  // namespace

std::string GameItemHelper::GetRandomKey(int length) {
    std::string key;
    for (int i = 0; i < length; ++i) key += cachedAscII[std::size_t(Random::Range(0, int(cachedAscII.size())))];
    return key;
}

std::string GameItemHelper::GetRandomString() {
    // Split into whole characters, so that an index cannot fall inside one of the Chinese ones,
    // which take three bytes each in UTF-8.
    static const std::u32string characters = ToUtf32(cachedString);
    std::string text;
    for (int left = Random::Range(120, 180); left > 0; --left)
        AppendUtf8(text, characters[std::size_t(Random::Range(0, int(characters.size())))]);
    return text;
}

std::string GameItemHelper::EncryptString(std::string_view plain, std::string_view key) {
    const std::optional<std::string> bytes = Des(plain, key, true);
    if (!bytes) Log::Error("a key of {0} characters cannot encipher", key.size());
    return ToHex(bytes.value_or(""));
}

std::string GameItemHelper::DecryptString(std::string_view cipher, std::string_view key) {
    const std::optional<std::string> bytes = FromHex(cipher);
    return bytes ? Des(*bytes, key, false).value_or("error") : "error";
}
