/*
 * Locates record files by their enciphered names and chooses which copy of a record to use. FileOf
 * makes the name on which Read and Has depend. LoadRecord tries the save folder, then the cache
 * folder, and last falls back to a damaged or new message, with flags that tell the caller which
 * it got.
 */
#include "game/core/records/RecordFolder.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/core/framework/CUility.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/rules/GameItemHelper.h"

using google::protobuf::Message;

// Both keys go along, so the new folder is searched for the same account.
RecordFolder RecordFolder::In(std::filesystem::path folder, std::string_view other) const {
    return {std::move(folder), std::string(other), entryKey, mainKey};
}

std::filesystem::path RecordFolder::FileOf(std::string_view record) const {
    // The main-key record must be readable before the entry key is known, so its name cannot
    // depend on that key.
    const std::string& key = record == mainKeyRecord ? mainKey : entryKey;
    return path / (GameItemHelper::EncryptString(std::string(record) + suffix, key) + ".db");
}

std::unique_ptr<Message> RecordFolder::Read(std::string_view record) const {
    const std::optional<std::string> bytes = ReadFile(FileOf(record));
    std::unique_ptr<Message> message = bytes ? RecordCodec::Read(record, *bytes) : nullptr;
    // A message exists only if the bytes do, so they can be dereferenced here.
    return message && RecordCodec::Verify(*message, *bytes) ? std::move(message) : nullptr;
}

bool RecordFolder::Has(std::string_view record) const {
    std::error_code error;
    // An error counts as a file being there. LoadRecord then reports damage instead of absence,
    // and nothing is written over a file that could not be examined.
    return std::filesystem::exists(FileOf(record), error) || error;
}

int RecordFolder::CountFiles() const {
    std::error_code error;
    // If the folder cannot be opened, the iterator is at its end and the count is 0.
    return int(std::ranges::count_if(std::filesystem::directory_iterator(path, error),
                                     [](const auto& file) { return file.path().extension() == ".db"; }));
}

bool SavesOfVersionHave(std::string_view version, std::string_view record) {
    // Records that older saves may lack, with the first version that is known to write them.
    static constexpr std::pair<std::string_view, const char*> later[] = {
        {"EnrollRefreshCS", "2.5.11"}, {"WarehouseItemCS", "2.5.11"}, {"AdCDTimeCS", "2.5.11"},
        {"TalentTreeCS", "2.5.11"},    {"MonsterBookCS", "2.5.11"},   {"RolePlayerCS", "2.5.11"},
        {"MonthSignCS", "2.5.11"},     {"EquipBookCS", "2.5.11"},     {"YearMonsterCS", "2.5.11"},
        {"Activity7DayCS", "2.5.11"},
    };
    // For TalentTreeCS, version 2.5.10 gives false and 2.5.11 true. A record outside the table is
    // expected in every version.
    for (const auto& [name, since] : later)
        if (name == record) return !CUility::CheckVersionLower(std::string(version), since);
    return true;
}

LoadedRecord LoadRecord(const RecordFolder& saves, const RecordFolder& cache, std::string_view record, bool verify,
                        std::string_view playerId) {
    const std::filesystem::path file = saves.FileOf(record);
    const bool exists = saves.Has(record);
    std::unique_ptr<Message> message;
    if (exists) {
        const std::optional<std::string> bytes = ReadFile(file);
        message = bytes ? RecordCodec::Read(record, *bytes) : nullptr;
        // Without `verify`, decoding is enough. A message that decodes but fails the digest is
        // kept for the fallback below.
        if (message && (!verify || RecordCodec::Verify(*message, *bytes))) return {std::move(message), false};
        if (message)
            Log::Error("{0}:md5验证不通过,file={1}", playerId, record);
        else
            Log::Error("文件反序列化失败,需要拉取cache数据 PlayerId={0}, File={1} is Error={2}", playerId, record,
                       bytes ? Format("{0} bytes that are no record", bytes->size()) : "unreadable");
    }
    // A program that ended between the two steps of a write leaves the newer state here.
    if (std::unique_ptr<Message> newer = cache.Read(record)) return {std::move(newer), false};
    // A file with a wrong digest still yields its decoded contents, marked as damaged; an
    // undecodable one yields a new message with the same mark. With no file at all, the new
    // message is marked absent instead.
    if (!message) message = RecordCodec::New(record);
    return {std::move(message), exists, !exists};
}
