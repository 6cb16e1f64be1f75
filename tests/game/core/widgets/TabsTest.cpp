/*
 * Switches tab buttons by pointer and by code and checks their looks and the number each one
 * announces. Announcements go through a global event, where the fixture listens and collects them
 * in order.
 */
#include "game/core/widgets/TabTypeBtn.h"
#include "tests/engine/Harness.h"

class TabsTest : public PageTest {
protected:
    TabsTest() {
        Notify::Event::Register(GameMsgID::E_GroupTab, &owner,
                                [this](const GameNotify* tab) { announced += Format("{0} ", tab->intContent); });
    }
    // The event outlives the fixture, so the handler has to go before the string it writes to.
    ~TabsTest() override { Notify::Event::Degister(&owner); }
    Object owner;
    std::string announced;
};

TEST_F(TabsTest, ATabAnnouncesItselfOnceAndSwitchesItsLooks) {
    Open(R"(<Node name="Page" fill="0"><ToggleGroup/>
        <Toggle name="A" size="90 90" at="-100 0" group="." on="1"><TabTypeBtn Type="Pet" OnObj="On" OffObj="Off" RedPoint="Dot"/>
            <Node name="On"/><Node name="Off"/><Node name="Dot" hidden="1"/></Toggle>
        <Toggle name="B" size="90 90" at="100 0" group="."><TabTypeBtn Type="PetBook" OnObj="On" OffObj="Off"/><Node name="On"/><Node name="Off"/></Toggle>
    </Node>)");
    EXPECT_TRUE(IsShown("A/On"));
    EXPECT_TRUE(IsShown("B/Off"));
    // A is on from the layout and shows it, but opening the page announces nothing.
    EXPECT_EQ(announced, "");
    Press("B");
    EXPECT_EQ(announced, "2402 ");
    EXPECT_FALSE(IsShown("A/On"));
    EXPECT_TRUE(IsShown("B/On"));
    Get<TabTypeBtn>("A").SetState(true);
    Get<TabTypeBtn>("A").SetState(true);
    EXPECT_EQ(announced, "2402 2400 2400 ") << "also when it was on before, so that a page can open on it";
    Get<TabTypeBtn>("A").SetRedPoint(true);
    EXPECT_TRUE(IsShown("A/Dot"));
}

TEST_F(TabsTest, TheHoverLookGoesBackToTheOneBefore) {
    Open(R"(<Node fill="0"><Toggle name="A" size="90 90"><WorkTypeBtn Type="Equip_Skill"/>
        <Image name="NormalBg" fill="0"/><Image name="CheckmarkBg" fill="0" hidden="1"/><Image name="HighLightBg" fill="0"/></Toggle></Node>)");
    EXPECT_TRUE(IsShown("A/NormalBg"));
    // The layout does not hide this picture, so the button itself must have done so on opening.
    EXPECT_FALSE(IsShown("A/HighLightBg"));
    MoveTo(MiddleOf("A"));
    EXPECT_FALSE(IsShown("A/NormalBg"));
    EXPECT_TRUE(IsShown("A/HighLightBg"));
    // The corner of the window is off the button, so the hover ends.
    MoveTo({0, 0});
    EXPECT_TRUE(IsShown("A/NormalBg"));
    Get<WorkTypeBtn>("A").SetState(true);
    Get<WorkTypeBtn>("A").SetState(true);
    // Unlike TabTypeBtn, this button stays silent when it is already on: two calls, one
    // announcement.
    EXPECT_EQ(announced, "91 ");
    EXPECT_TRUE(IsShown("A/CheckmarkBg"));
}
