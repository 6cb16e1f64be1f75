/*
 * Grants goods with the popup flag set in a launched game and checks how the windows share the
 * screen: an item's tip opens above the popup and both can be closed, and the messages about many
 * goods leave the popup uncovered.
 */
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

TEST_F(GameTest, HoweverManyGoodsAreToldTheirWindowStaysFree) {
    Launch();
    List<SGReward> goods;
    for (std::uint32_t stone = 210001; goods.Count() < 25; ++stone)
        if (AppHelper::GetItemData(stone)) goods.Add({stone, 2});
    Net().AddItems(goods, true);
    RunSeconds(0.5);
    Picture("gained-many");
    // The window is measured once, after half a second. Each of the ten message bands, item0 to
    // item9, must exist and stay clear of it.
    const Area window = Find("Tweener/BgImg")->GetRect()->GetWorldArea();
    for (int message = 0; message < 10; ++message) {
        const Node* band = Find(Format("item{0}/Band", message));
        ASSERT_TRUE(band) << message;
        EXPECT_FALSE(band->GetRect()->GetWorldArea().Overlaps(window)) << message;
    }
}
