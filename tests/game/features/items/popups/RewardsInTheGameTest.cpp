#include "game/core/rules/AppHelper.h"
#include "tests/game/support/GameTest.h"

TEST_F(GameTest, AGrantShowsItsPopupAndTheTipOpensAboveIt) {
    Launch();
    SetLanguage(Language::English);
    Net().AddItems(List<SGReward>{{AppHelper::base_weapon, 1, 4}, {AppHelper::gold_stone, 50}}, true);
    ASSERT_TRUE(IsOpen(SystemEnum::ItemShow));
    Picture("gained", 1625);
    Tap("Cell");
    ASSERT_TRUE(IsOpen(SystemEnum::ItemTip));
    Picture("gained-tip", 1625);
    Tap("CloseBtn");
    Tap("CloseBgImg");
    EXPECT_FALSE(CGameRoot::IsOverSysOn());
}
