#include "game/features/guide/GuideSys.h"
#include "tests/game/support/GameTest.h"

namespace {
using WorkbenchGuideTest = GameTest;

TEST_F(WorkbenchGuideTest, EveryChainRunsToItsEndByTappingWhereItPoints) {
    session.Launch(30, Guide::On);
    CGameRoot::CloseAllOverlapState();
    for (const auto& [first, last] : {std::pair(4001u, 4006u), {5001u, 5014u}, {6001u, 6004u}}) {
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
}  // namespace
