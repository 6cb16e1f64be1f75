// Operations of the authority in random order, with good and bad arguments and each called twice. The environment's
// RANDOM_OPERATIONS and RANDOM_SEED make a longer or another run.
#include "tests/game/player/RandomOperations.h"

#include <map>

#include "game/core/rules/GameItemHelper.h"
#include "tests/game/support/PlayerTest.h"
#include "tools/playtest/play/Holdings.h"

namespace {
using enum RandomOperation::Trait;
// Loads happen at multiples of 250 and a new save only at a load, so operationsOfASave must stay a
// multiple of the first. The default 2000 operations make eight loads and no new save.
constexpr int operationsBetweenLoads = 250, operationsOfASave = 5000;

// A value that is no number reads as 0, with which RANDOM_OPERATIONS runs no step at all.
int FromEnvironment(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

class RandomOperationsTest : public PlayerTest {
protected:
    // The bytes of every record, without its header, which each saving stamps.
    static std::vector<std::string> Encode() {
        std::vector<std::string> all;
        for (const RecordRow& row : CNetSys::GetRecords()) {
            // The header is emptied only while the row is encoded and then put back, so the game
            // never sees it missing.
            const SGGameBaseCS header = std::exchange(*row.header(Net()), {});
            all.push_back(row.encode(Net()));
            *row.header(Net()) = header;
        }
        return all;
    }

    // Clears the log and the told texts, so that each call is judged by its own alone.
    bool WasRefused(bool answer) {
        bool refused = !answer;
        for (const LogLine& line : lines) {
            EXPECT_NE(line.kind, LogKind::Exception) << line.text;
            refused |= line.text.starts_with("refused");
        }
        for (const std::string& told : FakePlayerPages().told) refused |= refusals.contains(told);
        lines.clear();
        FakePlayerPages().told.clear();
        return refused;
    }

    // Compares the whole state before and after one call. `records` and `pieces` always hold the
    // state after the latest call, which is the "before" of the next.
    void Call(const RandomOperation& operation, const RandomOperation::Call& call) {
        bool answer = true;
        ASSERT_NO_THROW(answer = call(Net()));
        const bool refused = WasRefused(answer) && !(operation.traits & FalseMayChange);
        const std::vector<std::string> before = std::exchange(records, Encode());
        for (std::size_t i = 0; i < records.size(); ++i) {
            const RecordRow& row = CNetSys::GetRecords()[i];
            // Taken off the bus, so that the next operation must queue it for itself.
            const bool queued = Notify::Event::TakeQueued(row.request), changed = before[i] != records[i];
            // The request was just taken off the bus, so it is remembered here for
            // ExpectTheFilesToHoldAll. A CallerSaves change counts even if unqueued, since the
            // operation leaves the saving to its caller.
            if (queued || (changed && (operation.traits & CallerSaves))) toSave.insert(row.request);
            if (!changed) continue;
            EXPECT_FALSE(refused) << "a refusal changed " << row.name;
            EXPECT_TRUE(queued || (operation.traits & (CallerSaves | SavesAtOnce))) << row.name << " was not queued";
        }
        // Doubled pieces are a failure after any call, lost ones only where the operation may not
        // take pieces.
        const Pieces had = std::exchange(pieces, Pieces(Net()));
        EXPECT_EQ(pieces.FindDoubled(), "");
        if (!(operation.traits & TakesPieces)) EXPECT_EQ(pieces.FindLost(had, false), "");
        EXPECT_EQ(FindCountBelowZero(Net()), "");
        for (const RandomFamily* family : RandomFamily::All())
            if (family->check) family->check(Net());
    }

    // Queues again what Call took off the bus, saves, loads, and expects the same bytes as in
    // memory.
    void ExpectTheFilesToHoldAll() {
        for (GameMsgID request : std::exchange(toSave, {})) Notify::Event::Firedelay(request);
        Net().SaveQueued();
        Net().LoadData();
        const std::vector<std::string> loaded = Encode();
        for (std::size_t i = 0; i < records.size(); ++i)
            EXPECT_TRUE(loaded[i] == records[i]) << CNetSys::GetRecords()[i].name << " is loaded as another";
    }

    // Takes a new baseline. What starting the game changes or queues must be settled first, or the
    // next operation would be blamed for it.
    void Begin() {
        Pump();
        Net().SaveQueued();
        records = Encode();
        pieces = Pieces(Net());
    }

    std::vector<std::string> records;
    Pieces pieces;
    std::set<GameMsgID> toSave;
    std::set<std::string> refusals;
};
}  // namespace

TEST_F(RandomOperationsTest, NoOrderOfCallsHarmsTheSave) {
    List<const RandomOperation*> wheel;
    for (const RandomFamily* family : RandomFamily::All()) {
        // An operation stands on the wheel once per weight, so Often(3) makes it three times as
        // likely.
        for (const RandomOperation& one : family->operations) wheel.insert(wheel.end(), std::size_t(one.weight), &one);
        for (int text : family->refusalTexts) refusals.insert(GameItemHelper::GetPageValue(text));
    }
    ASSERT_FALSE(wheel.empty());
    std::ranges::sort(wheel, {}, [](auto* one) { return std::string_view(one->name); });  // whatever the linker's order
    Random::Seed(std::uint64_t(FromEnvironment("RANDOM_SEED", 1)));
    Begin();
    const int count = FromEnvironment("RANDOM_OPERATIONS", 2000);
    // Stops at the first failure, as later steps would build on a broken state.
    for (int step = 1; step <= count && !HasFailure(); ++step) {
        const RandomOperation& operation = *PickAny(wheel);
        SCOPED_TRACE(Format("step {0}: {1}", step, operation.name));
        // Drawn once, so the second call repeats the first with the same arguments on the state
        // that it left.
        const RandomOperation::Call call = operation.draw();
        Call(operation, call);
        Call(operation, call);
        deviceStart += Random::Range(0, 600);
        if (step % operationsBetweenLoads != 0) continue;
        ExpectTheFilesToHoldAll();
        if (step % operationsOfASave == 0)
            StartAnew();  // the first levels and maps come up again
        else
            Restart();
        Begin();
    }
}
