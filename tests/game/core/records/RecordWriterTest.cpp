/*
 * Saves records through RecordWriter onto disks that fail at a chosen step, then reads back what a
 * player would find. Files given to Add form one set at Commit; the writer puts them in the cache
 * with a list and then moves them into the saves, working in the background. Finish on the writer,
 * or its end of life, waits for that work, so tests read results only after one of the two.
 * RecordSet::Finish is what the next start does with a set left half moved. Load takes the saves
 * and the cache together.
 */
#include "game/core/records/RecordWriter.h"

#include "tests/game/core/records/SaveFolder.h"

namespace {

class RecordWriting : public SaveFolder {
protected:
    RecordFile File(std::string_view name, const std::string& version) {
        return {std::string(name), saves.FileOf(name), cache.FileOf(name), Record(name, version)};
    }
    static void Save(RecordWriter& writer, RecordFile file, RecordWriter::Done done) {
        writer.Add(std::move(file), std::move(done));
        writer.Commit();
    }
    // The first file is added without a commit, so both go into one set and must arrive together.
    void SaveBoth(Disk& through, const std::string& version) {
        RecordWriter writer(through);
        writer.Add(File("ExpCS", version), {});
        Save(writer, File("MapCS", version), {});
    }
    std::string Load(std::string_view name) { return VersionOf(LoadRecord(saves, cache, name, true, "player")); }
};

TEST_F(RecordWriting, LeavesAllOfASetOrNoneWheneverTheProgramEndsAndTheNextStartToo) {
    for (const std::string old : {"old", ""}) {  // or no files yet
        std::set<std::string> outcomes;
        for (int steps = 0; steps < 8; ++steps) {
            // Two kills in a row: one during the save and one during the start that tidies up
            // after it. The Finish on the intact disk is the start after that, and by then both
            // records must be of the same version.
            for (int stepsOfStart = 0; stepsOfStart < 4; ++stepsOfStart) {
                disk.Remove(saves.path);
                disk.MakeFolder(saves.path);
                if (!old.empty()) WriteAll(saves, old);
                FailingDisk killed(FailingDisk::Killed, steps), killedAgain(FailingDisk::Killed, stepsOfStart);
                SaveBoth(killed, "new");
                RecordSet::Finish(killedAgain, cache.path);
                RecordSet::Finish(disk, cache.path);
                EXPECT_EQ(Load("ExpCS"), Load("MapCS")) << "after " << steps << " and " << stepsOfStart;
                outcomes.insert(Load("ExpCS"));
            }
        }
        // Both outcomes must turn up, or the loop would not have reached far enough to cut the
        // save before and after its turning point.
        EXPECT_EQ(outcomes, (std::set<std::string>{old, "new"}));
    }
}

TEST_F(RecordWriting, OfAFirstRecordLeavesNoneOrIt) {
    for (int steps = 0; steps < 4; ++steps) {
        std::filesystem::remove(saves.FileOf("ExpCS"));
        FailingDisk killed(FailingDisk::Killed, steps);
        {
            RecordWriter writer(killed);
            Save(writer, File("ExpCS", "first"), {});
        }
        // A file cut off in the middle would load as "damaged " and fit neither.
        EXPECT_TRUE(Load("ExpCS") == "" || Load("ExpCS") == "first") << steps;
    }
}

TEST_F(RecordWriting, ALaterSetTakesTheOneAlongThatTheDiskRefused) {
    WriteAll(saves, "old");
    // Two steps are enough for the list and the first copy; the second copy is refused, so nothing
    // has been moved yet.
    FailingDisk full(FailingDisk::Full, 2);
    RecordWriter writer(full);
    // Begins as true, so a false below proves that the callback was called.
    bool worked = true;
    writer.Add(File("ExpCS", "1"), [&](bool answer) { worked = answer; });
    Save(writer, File("MapCS", "1"), {});
    writer.Finish();
    EXPECT_FALSE(worked);
    EXPECT_EQ(Versions(), std::set<std::string>{"old"});
    full.SetLeft(100);
    Save(writer, File("ExpCS", "2"), {});
    writer.Finish();
    // ExpCS is the later 2, and MapCS is the 1 that was refused before and was not added again.
    EXPECT_EQ(Load("ExpCS") + Load("MapCS"), "21");
}

TEST_F(RecordWriting, AFullDiskIsLoggedWhenItBeginsAndWhenItIsOver) {
    std::vector<std::string> lines;
    const int listener = Log::AddListener([&](const LogLine& line) { lines.push_back(line.text); });
    FailingDisk full(FailingDisk::Full, 0);
    {
        RecordWriter writer(full);
        for (int i = 0; i < 5; ++i) {
            if (i == 3) full.SetLeft(100);
            writer.Add(File("ExpCS", "1"), {});
            Save(writer, File("MapCS", "1"), {});
            // Waiting in each round keeps the five saves apart; three of them are refused, and yet
            // there is one line at the start of the trouble and one at its end.
            writer.Finish();
        }
    }
    Log::RemoveListener(listener);
    EXPECT_EQ(lines, (std::vector<std::string>{"文件拷贝失败:ExpCS,MapCS Error code=-2",
                                               "the disk takes the save again, after 3 refusals"}));
}

TEST_F(RecordWriting, AFileThatCannotTakeItsPlaceIsToldAndCompletedByTheNextStart) {
    WriteAll(saves, "old");
    std::filesystem::remove(saves.FileOf("ExpCS"));
    // A folder with something in it cannot be replaced by a file, so the move of ExpCS fails while
    // the copy in the cache is good.
    std::filesystem::create_directories(saves.FileOf("ExpCS") / "in the way");
    const int errors = Log::Count(LogKind::Error);
    SaveBoth(disk, "new");
    EXPECT_GT(Log::Count(LogKind::Error), errors);
    disk.Remove(saves.FileOf("ExpCS"));
    RecordSet::Finish(disk, cache.path);
    // Load would also be content with the copy in the cache, so this checks that the file has
    // reached its place.
    EXPECT_TRUE(saves.Has("ExpCS"));
    EXPECT_EQ(Load("ExpCS") + Load("MapCS"), "newnew");
}

TEST_F(RecordWriting, ASetThatIsHalfInPlaceOutlivesTheNextRefusalAndIsNotBackedUp) {
    WriteAll(saves, "old");
    FailingDisk full(FailingDisk::Full, 4);  // the list, two copies and the first move
    {
        RecordWriter writer(full);
        writer.Add(File("ExpCS", "1"), {});
        Save(writer, File("MapCS", "1"), {});
        // ExpCS is already in place and MapCS is still the old one, so the job must not be run at
        // all. The comma is there to give the lambda its bool.
        writer.Run([] { return ADD_FAILURE() << "it sees files of two moments", true; }, {});
        // Refused as well, and it must not displace the set that is half in place: the next start
        // still completes that one, hence "11" and not a mix with 2.
        Save(writer, File("ExpCS", "2"), {});
    }
    RecordSet::Finish(disk, cache.path);
    EXPECT_EQ(Load("ExpCS") + Load("MapCS"), "11");
}

// Real refusals, which root meets too.
TEST_F(RecordWriting, KeepsTheOldFileWhenTheDiskRefuses) {
    WriteAll(saves, "old");
    // /dev/full can be opened but answers each write with "no space left", so the copy fails while
    // it is written.
    std::filesystem::create_symlink("/dev/full", cache.FileOf("ExpCS"));
    RecordFile forbidden = File("MapCS", "new");
    // No file can be created in this folder of /proc, so this copy fails already when it is
    // opened.
    forbidden.cacheCopy = "/proc/self/fdinfo/none";
    std::string told;
    {
        RecordWriter writer(disk);
        Save(writer, File("ExpCS", "new"), [&](bool worked) { told += worked ? "" : "full "; });
        Save(writer, forbidden, [&](bool worked) { told += worked ? "" : "forbidden "; });
    }
    EXPECT_EQ(told, "full forbidden ");
    EXPECT_EQ(Versions(), std::set<std::string>{"old"});
    EXPECT_TRUE(std::filesystem::is_empty(cache.path)) << "a part of the file still takes room";
}

TEST_F(RecordWriting, SetsADamagedFileAside) {
    ASSERT_TRUE(WriteFile(saves.FileOf("ExpCS"), "garbage"));
    EXPECT_EQ(Load("ExpCS"), "damaged ");
    RecordFile file = File("ExpCS", "newer");
    file.keepOld = true;
    {
        RecordWriter writer(disk);
        // Keeps the writer busy for a moment, so both saves are waiting when it comes to them and
        // the second takes the place of the first.
        writer.Run([] { return std::this_thread::sleep_for(std::chrono::milliseconds(20)), true; }, {});
        Save(writer, file, {});
        Save(writer, File("ExpCS", "new"), {});  // before the first was written
    }
    EXPECT_EQ(Load("ExpCS"), "new");
    // Only the replaced first save asked to keep the old file. The wish must pass on to the second
    // one, or the garbage would be gone.
    EXPECT_EQ(ReadFile(saves.FileOf("ExpCS") += ".damaged"), "garbage");
}

struct Damage {
    const char* name;
    std::function<void(std::string&)> act;
};
TEST_F(RecordWriting, NoticesDamage) {
    const Damage kinds[] = {{"emptied", [](std::string& bytes) { bytes.clear(); }},
                            {"cut off", [](std::string& bytes) { bytes.resize(bytes.size() - 9); }},
                            {"one bit", [](std::string& bytes) { bytes[bytes.size() / 2] ^= 1; }}};
    for (const Damage& damage : kinds) {
        std::string bytes = Record("ExpCS", "value");
        damage.act(bytes);
        ASSERT_TRUE(WriteFile(saves.FileOf("ExpCS"), bytes));
        EXPECT_TRUE(LoadRecord(saves, cache, "ExpCS", true, "player").damaged) << damage.name;
        ASSERT_TRUE(WriteFile(cache.FileOf("ExpCS"), Record("ExpCS", "newer")));
        EXPECT_EQ(Load("ExpCS"), "newer") << damage.name;
        // Left there, the good copy would be taken in the next round and hide the damage that
        // LoadRecord has to report.
        disk.Remove(cache.FileOf("ExpCS"));
    }
}

// Someone who goes back to an older version must not be told that his save is damaged.
TEST_F(RecordWriting, TakesAFieldOfALaterVersionForNoDamage) {
    auto record = RecordCodec::New("ExpCS");
    Pb::GameBaseCS& header = RecordCodec::HeaderOf(*record);
    header.set_key("headerky");
    auto write = [&] {
        // In protobuf's wire format 08 05 is field 1 with the value 5, and 30 01 is field 6 with
        // the value 1. None of the four bytes is zero, so the literal is not cut short.
        return "\x08\x05\x30\x01" + record->SerializeAsString();
    };  // level 5; number 6 is not known yet
    // This call of write() runs before the checksum is set, the one below after it. The sum covers
    // the raw bytes with the unknown field, so a check over a record parsed and written again
    // could miss it.
    header.set_md5(RecordCodec::GetDataMD5(write(), header.key()));
    ASSERT_TRUE(WriteFile(saves.FileOf("ExpCS"), write()));
    EXPECT_FALSE(LoadRecord(saves, cache, "ExpCS", true, "player").damaged);
}

TEST_F(RecordWriting, WritesTheNewestOfSeveralAndWorksInOrder) {
    RecordWriter writer(disk);
    std::string seen;
    writer.Run([] { return std::this_thread::sleep_for(std::chrono::milliseconds(20)), true; }, {});
    Save(writer, File("ExpCS", "1"), {});
    Save(writer, File("ExpCS", "2"), {});
    // Jobs keep their place among the saves: this one must see 2, where 1 and 2 may be written as
    // one, but not 3, which was saved after it.
    writer.Run([&] { return seen = Load("ExpCS"), true; }, {});
    Save(writer, File("ExpCS", "3"), {});
    writer.Finish();
    EXPECT_EQ(seen, "2");
    EXPECT_EQ(Load("ExpCS"), "3");
}

}  // namespace
