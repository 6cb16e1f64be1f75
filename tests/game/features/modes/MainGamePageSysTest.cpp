/*
 * Checks the bar of tabs: when they unlock, which red marks appear and how the highlight follows
 * the game's state. The table of tabs ties each button to its highlight and its state, and two of
 * the tests walk through it. PassLamp moves the player's progress on, and between steps the state
 * is set back to Battle so that each tab starts from the same place.
 */
#include "game/features/items/books/EquipBookSys.h"
#include "game/features/items/books/SkillBookSys.h"
#include "game/player/items/ItemBase.h"
#include "tests/game/support/GameTest.h"
#include "twins/items.h"

namespace {
class MainGamePageSysTest : public GameTest {};

const struct {
    const char *button, *highlight;
    SystemEnum state;
} tabs[] = {{"Button_HomePage", "ui_homefx", SystemEnum::Home},
            {"Button_Role", "ui_rolefx", SystemEnum::RoleEquip},
            {"Button_Skills", "ui_skillsfx", SystemEnum::RoleSkill},
            {"Button_Bag", "ui_bagfx", SystemEnum::Bag},
            {"Button_Fourt", "ui_fourtfx", SystemEnum::MainCity}};
}  // namespace

TEST_F(MainGamePageSysTest, ATabIsLockedUntilItsLampBurns) {
    Launch();
    for (const auto& tab : tabs) {
        EXPECT_TRUE(Sees(Format("{0}/Lock", tab.button))) << tab.button;
        Tap(tab.button);
        EXPECT_TRUE(WasTold(400104)) << tab.button;
        // A locked tab answers with a message and leaves the state alone.
        EXPECT_EQ(CGameRoot::GetState(), SystemEnum::Battle);
    }
    PassLamp(112001);
    for (const auto& tab : tabs) {
        EXPECT_FALSE(Sees(Format("{0}/Lock", tab.button))) << tab.button;
        Tap(tab.button);
        EXPECT_TRUE(IsOpen(tab.state)) << tab.button;
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
    }
}

TEST_F(MainGamePageSysTest, NoTabShinesForWhatIsStillLocked) {
    Launch();
    PassLamp(111003);
    RunSeconds(1.5);
    EXPECT_FALSE(Sees("Button_Fourt/Lock"));
    EXPECT_FALSE(Sees("BattleRed"));
    // The expected mark is taken from the two books themselves, so the test holds whether or not
    // the starting belongings give them something to show.
    const bool books = EquipBookSys::EquipBookRedNode() || SkillBookSys::SkillBookRedNode();
    EXPECT_EQ(Sees("FourtRed"), books) << "of the town's entries only the books are open";
    PassLamp(111007);
    RunSeconds(1.5);
    EXPECT_TRUE(Sees("BattleRed"));
}

TEST_F(MainGamePageSysTest, TheHeroShinesWhileTheBagHasSomethingForABarePartOfHim) {
    constexpr std::uint32_t helm = 510101;
    Launch();
    PassLamp(112001);
    Net().SetUnlockTalentOne(0, 1021);  // no point waits
    RunFrames(3);
    EXPECT_FALSE(Sees("RoleRed"));
    // In the first round the helm lies in the bag and its place is bare, so the mark burns until
    // it is put on. In the second an equal helm arrives while one is worn, and the mark stays
    // dark.
    for (const bool bare : {true, false}) {
        Net().AddItemOne(helm, 1);
        RunFrames(3);
        EXPECT_EQ(Sees("RoleRed"), bare);
        // Takes the first entry of the bag, so the helm just added has to be the one lying there.
        Net().PutOnEquip(ItemBase(Net().bagEquipCS->array[0]));
        RunFrames(3);
        EXPECT_FALSE(Sees("RoleRed"));
    }
}

TEST_F(MainGamePageSysTest, TheBarFollowsStatesThatOthersSwitchTo) {
    Launch();
    PassLamp(112001);
    for (const auto& tab : tabs) {
        // The state is switched from code and not by a tap, so the highlight must follow the state
        // rather than the button.
        CGameRoot::SwitchStateSington(tab.state);
        EXPECT_TRUE(Sees(tab.highlight)) << tab.button;
        EXPECT_FALSE(Sees("ui_battlefx"));
        Tap("Button_Battle");
        EXPECT_EQ(CGameRoot::GetState(), SystemEnum::Battle) << tab.button;
        EXPECT_FALSE(Sees(tab.highlight));
    }
    // Pet is not among the states of the tabs, and the bar disappears with it.
    CGameRoot::SwitchStateSington(SystemEnum::Pet);
    EXPECT_FALSE(Sees("Button_Battle"));
}
