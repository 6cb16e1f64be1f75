/*
 * Makes random identifiers in the form of a version 4 UUID, and MD5 digests in lower case.
 * GetUniqueID is the digest of a fresh GetUniqueString.
 */
#include "game/core/widgets/spare/UniqueIDHelper.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "game/core/records/RecordCodec.h"

DESCRIBED(UniqueIDHelper);
// Not the digest of a file: scripts reach no files.
void UniqueIDHelper::Describe(Class<UniqueIDHelper>& c) {
    c.function("GetUniqueString", &GetUniqueString).function("GetUniqueID", &GetUniqueID);
}

std::string UniqueIDHelper::GetUniqueString() {
    constexpr std::string_view form = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    constexpr std::string_view digits = "0123456789abcdef";
    std::string id;
    for (const char place : form) {
        // Takes bits 7 to 10 of the random number, 0 to 15. At `y` only the low two count, with 8
        // added: 13 gives 8 | 1 = 9, so that digit is 8, 9, a or b.
        const std::uint32_t bits = Random::Bits() >> 7 & 15;
        if (place == 'x')
            id += digits[bits];
        else if (place == 'y')
            id += digits[8 | (bits & 3)];
        else
            id += place;
    }
    return id;
}

std::string UniqueIDHelper::GetUniqueID() { return Lower(RecordCodec::GetMD5(GetUniqueString())); }

std::string UniqueIDHelper::GetMD5HashFromFile(const std::filesystem::path& fileName) {
    const std::optional<std::string> bytes = ReadFile(fileName);
    // The optional is tested, not its text, so a file that was read but holds nothing still gets a
    // digest.
    if (bytes) return Lower(RecordCodec::GetMD5(*bytes));
    Log::Error("GetMD5HashFromFile() error!Info:\n{0}", fileName.string());
    return {};
}
