/*
 * Gives each test an empty pair of folders, the saves and a cache derived from them, and deletes
 * both afterwards. Record builds the bytes of one record, WriteAll stores one under every name,
 * and Versions loads them back and gathers what it finds. The version string in the header tells
 * which write a loaded record came from.
 */
#pragma once
// A folder with records in it.
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/records/RecordFolder.h"
#include "schema/records/settings.pb.h"
#include "tests/OwnFolder.h"
#include "tests/game/core/records/FailingDisk.h"

class SaveFolder : public testing::Test {
protected:
    SaveFolder() {
        root = OwnFolder("saves");
        // A run that broke off may have left records here, and they would mix with those of this
        // test.
        std::filesystem::remove_all(root);
        saves = {root / "gameData", "", "entrykey", "Tallowin"};
        cache = saves.In(root / ".gameDataCache", "_cache");
        std::filesystem::create_directories(saves.path);
        std::filesystem::create_directories(cache.path);
        Log::SetQuiet(true);
    }
    ~SaveFolder() override {
        Log::SetQuiet(false);
        std::filesystem::remove_all(root);
    }

    // Any record, told apart by the version in its header.
    std::string Record(std::string_view name, const std::string& version) {
        auto message = RecordCodec::New(name);
        Pb::GameBaseCS& header = RecordCodec::HeaderOf(*message);
        header.set_key("headerky");
        header.set_playerid("player");
        header.set_file_version(version);
        if (auto* main = dynamic_cast<Pb::MainDBKeyCS*>(message.get())) main->set_main_key(saves.entryKey);
        // The digest is taken while md5 is still empty and then stored in the same header, so
        // every other field, main_key included, has to be set before this line.
        if (name != mainKeyRecord) header.set_md5(RecordCodec::GetDataMD5(message->SerializeAsString(), header.key()));
        return message->SerializeAsString();
    }
    void WriteAll(const RecordFolder& folder, const std::string& version) {
        // A failed write leaves only this method; the calling test goes on.
        for (std::string_view name : recordNames) ASSERT_TRUE(WriteFile(folder.FileOf(name), Record(name, version)));
    }
    std::string VersionOf(const LoadedRecord& loaded) {
        // A record of version 7 reads as "7", or as "damaged 7" if the loader marked it.
        return (loaded.damaged ? "damaged " : "") + RecordCodec::HeaderOf(*loaded.message).file_version();
    }
    // The versions of all records, each once.
    std::set<std::string> Versions() {
        std::set<std::string> found;
        for (std::string_view name : recordNames)
            found.insert(VersionOf(LoadRecord(saves, cache, name, true, "player")));
        return found;
    }

    std::filesystem::path root;
    RecordFolder saves, cache;
    Disk disk;
};
