/*
 * Drives the root that opens and closes game systems, with three probes that write down each step
 * they are told to take. A page replaces the page before it, while overlays stack on top. The
 * tests compare the order of steps as one line of text, and hooks let a probe call back into the
 * root in the middle of opening or closing, where the order is hardest to keep.
 */
#include "game/core/framework/CGameRoot.h"

#include "game/core/framework/GameSys.h"
#include "game/core/framework/LuaManager.h"
#include "tests/engine/Harness.h"
#include "tests/game/support/FakeAboveCore.h"

namespace {
std::vector<std::string> steps;
std::function<void()> whileEntering, whileLeaving;

template <int N>
class Probe : public GameOverlapSys<Probe<N>> {
    void SysInit() override { Note("init"); }
    void SysEnter() override {
        Note("enter");
        // The hook is emptied before it runs, so it fires once even if it opens a system that
        // enters in turn.
        if (whileEntering) std::exchange(whileEntering, nullptr)();
    }
    void SysUpdate() override { Note("update"); }
    void SysUpdateOne() override { Note("second"); }
    void SysLeave() override {
        Note("leave");
        if (whileLeaving) std::exchange(whileLeaving, nullptr)();
        GameOverlapSys<Probe<N>>::SysLeave();
    }
    void Note(const char* step) { steps.push_back(Format("{0}{1}", step, N)); }
};

template <int N>
SystemRow Row(SystemEnum id, const char* name) {
    return {id, name, [](Node& node) -> CGameSystem* { return node.Add<Probe<N>>(); }};
}

constexpr SystemEnum first = SystemEnum::Bag, second = SystemEnum::Pet, third = SystemEnum::Shop;

class GameRootTest : public EngineTest {
protected:
    void SetUp() override {
        const SystemRow rows[] = {Row<1>(first, "First"), Row<2>(second, "Second"), Row<3>(third, "Third")};
        CGameRoot::SetSystems(rows);
        root = Node::Create("CGameRoot")->Add<CGameRoot>();
        // The record is shared by the tests, so steps left from before are dropped.
        steps.clear();
    }
    void TearDown() override { CGameRoot::SetSystems({}); }
    // Joins the steps with blanks and empties the record, so the next check starts afresh.
    static std::string Steps() {
        std::string text;
        for (const std::string& step : std::exchange(steps, {})) text += (text.empty() ? "" : " ") + step;
        return text;
    }
    Ref<CGameRoot> root;
};
}  // namespace

TEST_F(GameRootTest, PagesReplaceEachOtherAndOverlaysStack) {
    CGameRoot::SwitchState(first);
    // Switching to the page that is already open does nothing: enter1 appears once.
    CGameRoot::SwitchState(first);
    CGameRoot::OverlapState(second);
    CGameRoot::OverlapState(third);
    EXPECT_EQ(Steps(), "enter1 enter2 enter3");
    EXPECT_TRUE(CGameRoot::SystemIsOn(second) && CGameRoot::IsOverSysOn());
    CGameRoot::CloseAllOverlapState();
    // Overlays close from the top down.
    EXPECT_EQ(Steps(), "leave3 leave2");
    CGameRoot::OverlapState(second);
    CGameRoot::OverlapState(third);
    CGameRoot::SwitchStateSington(second);
    // The target was open as an overlay, so it leaves first, then the other overlay and the old
    // page, and it enters again as the page.
    EXPECT_EQ(Steps(), "enter2 enter3 leave2 leave3 leave1 enter2");
    EXPECT_EQ(CGameRoot::GetPreviousState(), first);
}

TEST_F(GameRootTest, AnOverlayMayCloseItselfWhileItOpens) {
    whileEntering = [] { CGameRoot::CloseOverlapState(second); };
    CGameRoot::OverlapState(second);
    EXPECT_EQ(Steps(), "enter2 leave2");
    EXPECT_FALSE(CGameRoot::SystemIsOn(second));
}

TEST_F(GameRootTest, ASystemMayOpenAnotherPageWhileItOpens) {
    whileEntering = [] { CGameRoot::SwitchState(second); };
    CGameRoot::SwitchState(first);
    // The first page is still opening when the second takes over, so its leave comes only after
    // enter2.
    EXPECT_EQ(Steps(), "enter1 enter2 leave1");
    EXPECT_EQ(CGameRoot::GetState(), second);
}

TEST_F(GameRootTest, UpdatesOpenSystemsOnceLoggedIn) {
    root->LoadFileData();
    CGameRoot::SwitchState(second);
    RunFrames(3);
    // Loading initialises the systems in row order. Three frames pass without an update because
    // nobody is logged in.
    EXPECT_EQ(Steps(), "init1 init2 init3 enter2");
    FakeCore().login = true;
    const int& minutes = FakeCore().minutesOnline;
    root->EnterGame();
    RunSeconds(2.5);
    std::string seen = Steps();
    // The 16 characters are two steps of seven letters, each with its blank.
    EXPECT_EQ(seen.substr(0, 16), "update2 second2 ");
    EXPECT_EQ(seen.find("update1"), std::string::npos);
    RunSeconds(130);
    // 2.5 + 130 seconds hold two full minutes; the reference reads the current count.
    EXPECT_EQ(minutes, 2);
}

TEST_F(GameRootTest, ScriptsTakeOverSteps) {
    LuaManager* scripts = root->GetNode().Add<LuaManager>();
    scripts->InitLua();
    // The table is named Lua plus the name of the row. Its SysEnter replaces the probe's, so
    // enter1 is missing, while leave1 still runs because the table has no SysLeave.
    scripts->CallString("LuaFirst = { SysEnter = function() entered = (entered or 0) + 1 end }", "test");
    CGameRoot::SwitchState(first);
    CGameRoot::SwitchState(second);
    EXPECT_EQ(Steps(), "leave1 enter2");
    scripts->CallString("LuaFirst.SysEnter = function() CGameRoot.OverlapState(SystemEnum.Shop) end", "test");
    CGameRoot::SwitchState(first);
    EXPECT_EQ(Steps(), "leave2 enter3");
}

TEST_F(GameRootTest, APageThatAnotherOpensOnItsWayOutGoesToo) {
    whileLeaving = [] { CGameRoot::SwitchState(third); };
    CGameRoot::SwitchState(first);
    CGameRoot::SwitchState(second);
    // The page opened on the way out is closed as well, so the switch asked for first decides
    // where the root ends up.
    EXPECT_EQ(Steps(), "enter1 leave1 enter3 leave3 enter2");
    EXPECT_EQ(CGameRoot::GetState(), second);
}

TEST_F(GameRootTest, ASystemThatFailsToOpenCanBeClosed) {
    whileEntering = [] { throw Error("no such pet"); };
    CGameRoot::OverlapState(second);
    EXPECT_TRUE(TookException("no such pet"));
    // A system whose opening threw still counts as open, so closing it runs its leave step and it
    // can enter again.
    CGameRoot::CloseOverlapState(second);
    CGameRoot::OverlapState(second);
    EXPECT_EQ(Steps(), "enter2 leave2 enter2");
}

TEST_F(GameRootTest, AnOverlayOpenedByOneThatIsBeingClosedCanBeOpenedAgain) {
    CGameRoot::OverlapState(second);
    CGameRoot::OverlapState(third);
    whileLeaving = [] { CGameRoot::OverlapState(second); };
    CGameRoot::CloseAllOverlapState();
    // Whether the second overlay ends open or closed is left free; the root and the system must
    // merely agree, or the next opening would be skipped or doubled.
    EXPECT_EQ(CGameRoot::SystemIsOn(second), CGameRoot::GetSystem(second)->IsSysEnter());
    CGameRoot::OverlapState(second);
    EXPECT_TRUE(CGameRoot::GetSystem(second)->IsSysEnter());
}
