/*
 * Follows the guide across the workbench in a launched game, tapping wherever it points. One test
 * runs three chains of steps to their ends; the other checks what becomes of the bench after step
 * 4006, depending on whether the player goes on using it.
 */
#include "game/core/records/SGItemOneCS.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/items/rebuild/EquipRebuildSys.h"
#include "tests/game/support/GameTest.h"
#include "twins/maps.h"

namespace {
class WorkbenchGuideTest : public GameTest {
protected:
    void LaunchWithStones() {
        session.Launch(30, Guide::On);
        for (const std::uint32_t stone : {AppHelper::touch_stone_1, AppHelper::hole_stone_1, AppHelper::color_stone_1})
            Net().AddItemOne(stone, 10);
    }
    // One that every stone works on.
    static void TakePlainWeapon() {
        // Runs before each chain, because the stones change the weapon. Open windows are closed
        // first, then the worn weapon is put back to quality 1 with one socket.
        CGameRoot::CloseAllOverlapState();
        SGItemOneCS& weapon = *Net().GetCurrentSlotEquip(int(ItemSlot::E_Weapon));
        weapon.quality = 1;
        weapon.equip_hole = 1;
    }
};

TEST_F(WorkbenchGuideTest, EveryChainRunsToItsEndByTappingWhereItPoints) {
    LaunchWithStones();
    // The first pair names its type, and the two braced ones after it take theirs from it.
    for (const auto& [first, last] : {std::pair(4001u, 4006u), {5001u, 5014u}, {6001u, 6004u}}) {
        TakePlainWeapon();
        // Leaves a guide that is still running, so that the chain starts from its own first step.
        if (IsOpen(SystemEnum::Guide)) Tap("JumpBtn");
        GuideSys::OpenGuidePage(first);
        for (std::uint32_t step = first; step <= last; ++step) {
            if (step == 5005) continue;  // there is none
            ASSERT_TRUE(RunUntil([step] { return GuideSys::IsShowing(step); }, 4)) << step;
            Picture(Format("guide-{0}", step));
            Tap("Click_Button");
            EXPECT_TRUE(Net().GuildIsDone(step)) << step;
            if (step == 4006) {
                RunSeconds(1.5);
                EXPECT_TRUE(IsOpen(SystemEnum::EquipRebuild)) << "its result can be looked at";
            }
        }
    }
    EXPECT_TRUE(Sees("LockNumText") && Sees("ClickImage"));
}

TEST_F(WorkbenchGuideTest, AfterItsTryTheBenchClosesOnlyForAPlayerWhoWaits) {
    LaunchWithStones();
    for (const bool goesOn : {false, true}) {
        TakePlainWeapon();
        // The step is struck from those already done so that the guide can show it again in each
        // round.
        Net().mapCS->guid_id.Remove(4006);
        EquipRebuildSys::OpenEquipRebuild(ItemBase(Net().GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))));
        GuideSys::OpenGuidePage(4006);
        ASSERT_TRUE(RunUntil([] { return GuideSys::IsShowing(4006); }, 4));
        Tap("Click_Button");
        RunSeconds(1);
        // A tap within the first second keeps the bench open. Without it the bench has closed by
        // itself when three seconds are over, though the test above still finds it open after 1.5.
        if (goesOn) Tap("EquipWordBtn");
        RunSeconds(2);
        EXPECT_EQ(IsOpen(SystemEnum::EquipRebuild), goesOn);
    }
}
}  // namespace
