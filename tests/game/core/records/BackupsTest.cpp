/*
 * Backs up a folder of records into one set a day, damages or interrupts something, and looks at
 * what can still be found and restored. WriteAll stamps the records with a version text and
 * Versions() collects the texts that are read back, so a single entry means that they come from
 * one moment. Make refuses damaged records, FindWhole names the set to restore, and Restore either
 * brings back that set or leaves the saves as they were. After an interrupted Restore,
 * FinishRestore has to run before the saves are read.
 */
#include "game/core/records/Backups.h"

#include "engine/device/Device.h"
#include "tests/game/core/records/SaveFolder.h"

namespace {

class BackingUp : public SaveFolder {
protected:
    // Made anew for each call, so nothing is remembered between calls except what lies on the
    // disk, as after a restart.
    Backups On(Disk& disk) { return Backups(root / "backup", saves.mainKey, disk); }
    bool Make(const std::string& day) { return On(disk).Make(saves, day); }
    std::string FindWhole() { return On(disk).FindWhole({"player"}); }
    using Names = std::vector<std::string>;
};

TEST_F(BackingUp, KeepsOneWholeSetADay) {
    WriteAll(saves, "first");
    ASSERT_TRUE(Make("2024-05-03"));
    WriteAll(saves, "second");
    // The second set of a day takes the place of the first, so the 3rd gives back "second" and is
    // listed once.
    ASSERT_TRUE(Make("2024-05-03"));
    ASSERT_TRUE(Make("2024-05-12"));
    EXPECT_EQ(On(disk).List(), (Names{"2024-05-12", "2024-05-03"}));

    WriteAll(saves, "today");
    ASSERT_TRUE(On(disk).Restore("2024-05-03", saves.path, cache.path));
    EXPECT_EQ(Versions(), std::set<std::string>{"second"});
}

TEST_F(BackingUp, RefusesADamagedRecord) {
    WriteAll(saves, "good");
    ASSERT_TRUE(Make("2024-05-03"));
    ASSERT_TRUE(WriteFile(saves.FileOf("MapCS"), "garbage"));
    EXPECT_FALSE(Make("2024-05-04"));
    // A refused backup must also leave the good set of the same day alone.
    EXPECT_FALSE(Make("2024-05-03"));
    EXPECT_EQ(On(disk).List(), Names{"2024-05-03"});
    EXPECT_EQ(FindWhole(), "2024-05-03");
}

TEST_F(BackingUp, FindsTheRecordsOfAnotherEntryKey) {
    saves.entryKey = "otherkey";
    WriteAll(saves, "kept");
    ASSERT_TRUE(Make("2024-05-03"));
    // The device was wiped and drew a new key.
    disk.Remove(saves.path);
    ASSERT_TRUE(On(disk).Restore("2024-05-03", saves.path, cache.path));
    // The key travels inside the set: the restored main record names the key the records were
    // written with, and they can be read again.
    auto main = saves.Read(mainKeyRecord);
    ASSERT_TRUE(main);
    EXPECT_EQ(static_cast<Pb::MainDBKeyCS&>(*main).main_key(), "otherkey");
    EXPECT_EQ(Versions(), std::set<std::string>{"kept"});
}

TEST_F(BackingUp, RestoresNothingFromADamagedSet) {
    WriteAll(saves, "old");
    ASSERT_TRUE(Make("2024-05-03"));
    WriteAll(saves, "today");
    // One bad file among the copies is enough to make the whole set unfit, and it is noticed
    // before anything in the saves is replaced.
    ASSERT_TRUE(WriteFile(saves.In(root / "backup" / "2024-05-03", "_Copy").FileOf("ExpCS"), "garbage"));
    EXPECT_EQ(FindWhole(), "");
    EXPECT_FALSE(On(disk).Restore("2024-05-03", saves.path, cache.path));
    EXPECT_EQ(Versions(), std::set<std::string>{"today"});
}

TEST_F(BackingUp, LeavesARecordNewThatTheSetIsTooOldToHave) {
    WriteAll(saves, "1.0.0");
    ASSERT_TRUE(Make("2024-05-03"));
    // The text given to WriteAll also counts as the version that wrote the set. For 1.0.0 a set
    // without this record is accepted, and the record then starts empty, seen as "" below; the
    // "today" left in the cache must not fill the gap.
    disk.Remove(saves.In(root / "backup" / "2024-05-03", "_Copy").FileOf("MonsterBookCS"));
    WriteAll(saves, "today");
    WriteAll(cache, "today");  // left by a program that was killed
    ASSERT_TRUE(On(disk).Restore("2024-05-03", saves.path, cache.path));
    EXPECT_EQ(Versions(), (std::set<std::string>{"", "1.0.0"}));
}

TEST_F(BackingUp, RefusesASetThatHasLostARecord) {
    WriteAll(saves, "2.5.11");
    ASSERT_TRUE(Make("2024-05-03"));
    // The same gap as with 1.0.0, but 2.5.11 should have had this record, so here it means loss.
    disk.Remove(saves.In(root / "backup" / "2024-05-03", "_Copy").FileOf("MonsterBookCS"));
    WriteAll(saves, "today");
    EXPECT_EQ(FindWhole(), "");
    EXPECT_FALSE(On(disk).Restore("2024-05-03", saves.path, cache.path));
    EXPECT_EQ(Versions(), std::set<std::string>{"today"});
}

TEST_F(BackingUp, PassesOverASetThatALaterVersionWrote) {
    WriteAll(saves, Device::GetVersion());
    ASSERT_TRUE(Make("2024-05-03"));
    WriteAll(saves, "99.0");
    ASSERT_TRUE(Make("2024-05-04"));
    // The set of the 4th is newer and undamaged, but 99.0 is beyond the running version, so the
    // search goes on to the 3rd.
    EXPECT_EQ(FindWhole(), "2024-05-03");
    EXPECT_FALSE(On(disk).Restore("2024-05-04", saves.path, cache.path));
    EXPECT_EQ(Versions(), std::set<std::string>{"99.0"});
}

TEST_F(BackingUp, FindsTheFurthestSetOfWhoPlayedLastWhateverAClockThatStoodAheadHasWritten) {
    const auto keep = [this](const std::string& day, std::int64_t hero, std::uint32_t minutes) {
        WriteAll(saves, Device::GetVersion());
        Pb::GameCfgCS config;
        config.ParseFromString(Record("GameCfgCS", Device::GetVersion()));
        config.set_first_login_record(hero);
        config.set_online_total(minutes);
        Pb::GameBaseCS& header = *config.mutable_basecs();
        header.set_cache_time(DateTime::Parse(day)->ToBinary());
        // The checksum is taken over the record without a checksum in it. It must be cleared first
        // and set last, or the changed record would count as damaged and Make would refuse it.
        header.clear_md5();
        header.set_md5(RecordCodec::GetDataMD5(config.SerializeAsString(), header.key()));
        ASSERT_TRUE(WriteFile(saves.FileOf("GameCfgCS"), config.SerializeAsString()));
        ASSERT_TRUE(Make(day));
    };
    constexpr std::int64_t given = 1, present = 2;
    keep("2024-05-03", given, 900);
    keep("2024-05-04", present, 60);
    keep("2024-05-05", present, 50);
    keep("2999-01-01", given, 30);
    keep("2024-05-06", present, 70);
    ASSERT_TRUE(WriteFile(saves.In(root / "backup" / "2024-05-06", "_Copy").FileOf("GameCfgCS"), "garbage"));
    // The 6th has the most minutes of `present` but its config is garbage, so 60 minutes on the
    // 4th win over 50 on the 5th. The date 2999 does not make `given` the last player. Asked for
    // `given` by number, 900 minutes win over 30, again whatever the dates.
    EXPECT_EQ(On(disk).FindWhole({}), "2024-05-04");
    EXPECT_EQ(On(disk).FindWhole({"player", given}), "2024-05-03");
    for (const char* day : {"2024-05-04", "2024-05-05"})
        ASSERT_TRUE(WriteFile(saves.In(root / "backup" / day, "_Copy").FileOf("ExpCS"), "garbage"));
    EXPECT_EQ(On(disk).FindWhole({}), "2024-05-03") << "he has none left that is whole";
}

TEST_F(BackingUp, NeverMixesDaysWheneverTheProgramEnds) {
    WriteAll(saves, "old");
    ASSERT_TRUE(Make("2024-05-03"));
    std::set<std::string> outcomes;
    bool whole = false;
    // Allows one more disk step each round and stops when Restore got through without being cut
    // off, so the number of steps need not be known. A killed disk goes on answering true, which
    // is why the result of Restore says nothing here.
    for (int steps = 0; !whole; ++steps) {
        disk.Remove(saves.path);
        disk.MakeFolder(saves.path);
        WriteAll(saves, "today");
        FailingDisk killed(FailingDisk::Killed, steps);
        On(killed).Restore("2024-05-03", saves.path, cache.path);
        ASSERT_TRUE(On(disk).FinishRestore(saves.path, cache.path));
        const std::set<std::string> versions = Versions();
        EXPECT_EQ(versions.size(), 1u) << "after " << steps;
        outcomes.insert(versions.begin(), versions.end());
        whole = !killed.HasFailed();
    }
    // Both ends must have been seen: killed at once leaves "today", an undisturbed run gives
    // "old".
    EXPECT_EQ(outcomes, (std::set<std::string>{"old", "today"}));
}

TEST_F(BackingUp, KeepsTheDaysEarlierSetUntilTheNewOneStands) {
    bool whole = false;
    for (int steps = 0; !whole; ++steps) {
        WriteAll(saves, "morning");
        // Made again each round, because the round before may have left the evening's set in its
        // place.
        ASSERT_TRUE(Make("2024-05-03"));
        WriteAll(saves, "evening");
        FailingDisk killed(FailingDisk::Killed, steps);
        On(killed).Make(saves, "2024-05-03");
        // Looks through the intact disk, as the next start would. Whether it is the morning's or
        // the evening's set is left open; one of them must be whole at each step.
        EXPECT_EQ(FindWhole(), "2024-05-03") << "after " << steps;
        whole = !killed.HasFailed();
    }
}

}  // namespace
