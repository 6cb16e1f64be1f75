#pragma once
// A folder of record files. Each is named by the cipher of its record's name under the account's entry key, so those of
// several accounts may lie side by side. Only the main-key record, which holds that key, is found without it.
#include <google/protobuf/message.h>

#include <array>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

constexpr std::string_view mainKeyRecord = "MainDBKeyCS";
constexpr std::array recordNames = {
#define RECORD(message, field, request, operation, upload) std::string_view(#message),
#include "game/core/records/Records.inc"
#undef RECORD
};

struct RecordFolder {
    std::filesystem::path path;
    std::string suffix;  // of the plain names: none in the save folder, "_cache" or "_Copy"
    std::string entryKey;
    std::string mainKey;  // the setting "records.key"

    RecordFolder In(std::filesystem::path folder, std::string_view suffix) const;
    std::filesystem::path FileOf(std::string_view record) const;
    // The record, when its file is there and whole.
    std::unique_ptr<google::protobuf::Message> Read(std::string_view record) const;
    bool Has(std::string_view record) const;  // a file, whole or not
    // How many record files lie here, under whichever key.
    int CountFiles() const;
};

// Whether a finished save of this version of the game has the record. One that should and does not has lost it.
bool SavesOfVersionHave(std::string_view version, std::string_view record);

struct LoadedRecord {
    std::unique_ptr<google::protobuf::Message> message;  // never null
    bool damaged;         // there is a file, but neither it nor its cache copy is whole; it must not be written over
    bool absent = false;  // there is neither a file nor a whole cache copy
};
// What was last written of a record, or a new one. Without `verify` a file with a wrong digest is taken as it is. The
// log names the player.
LoadedRecord LoadRecord(const RecordFolder& saves, const RecordFolder& cache, std::string_view record, bool verify,
                        std::string_view playerId);
