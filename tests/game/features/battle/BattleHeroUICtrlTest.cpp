/*
 * Builds a small page from a head, a mask and a time text, and follows one hero through his death.
 * The press before it reports actor 7. Afterwards a countdown that ends at 0 must neither lift the
 * mask nor let a second press through, so the list holds a single 7.
 */
#include "game/features/battle/spare/BattleHeroUICtrl.h"

#include "tests/engine/Harness.h"

namespace {
class BattleHeroUICtrlTest : public PageTest {};
}  // namespace

TEST_F(BattleHeroUICtrlTest, ADeadHeroStaysMaskedAndAnswersNoPress) {
    Open(R"(<Node name="Page" fill="0"><BattleHeroUICtrl heroUIRoot="Head" deadMask="Mask" txtCD="Time" actor_id="7"/>
              <Image name="Mask" size="80 80"/><Text name="Time" size="80 80"/><Node name="Head" size="80 80"/></Node>)");
    BattleHeroUICtrl& hero = Get<BattleHeroUICtrl>("");
    std::vector<std::uint32_t> pressed;
    hero.pressAction = [&](std::uint32_t actor, Ref<BattleHeroUICtrl>) { pressed.push_back(actor); };
    hero.awake();
    EXPECT_FALSE(IsShown("Mask"));
    Press("Head");

    hero.RoleDie();
    hero.SetCD(5);
    EXPECT_EQ(Read("Time"), "5");
    hero.SetCD(0);
    EXPECT_TRUE(IsShown("Mask"));
    Press("Head");
    EXPECT_EQ(pressed, std::vector{7u});
}
