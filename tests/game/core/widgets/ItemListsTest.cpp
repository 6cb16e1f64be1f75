/*
 * Binds item lists, a queue of notices, tweens and size followers to small layouts and checks what
 * is shown, filled and announced. Lists take the children they already have, copy a template when
 * these are too few and hide what is left over. Tweens and notices run on simulated time, so the
 * waits are chosen to fall before or after a known end. The last test drives the same lists from a
 * script.
 */
#include "game/core/widgets/ItemLists.h"

#include "engine/script/Script.h"
#include "game/core/widgets/UITween.h"
#include "game/core/widgets/spare/LayoutFollowers.h"
#include "tests/engine/Harness.h"

class ItemListsTest : public PageTest {
protected:
    // Hides the page that PageTest offers, so within this fixture the name means the layout text.
    // {0} takes the list component under test. List starts with two children, and Item is the
    // hidden template for further ones.
    static constexpr const char* page =
        R"(<Node fill="0"><Node name="Item" size="80 40" hidden="1"><Text name="T" fill="0"/></Node>
        <Node name="List" size="400 400">{0}<Node name="0" size="80 40"><Text name="T" fill="0"/></Node><Node name="1" size="80 40"/></Node></Node>)";
    std::string filled;
    // Makes a fill callback that notes its mark and the index, which shows both how often and in
    // what order items were filled.
    ItemList::UpdateItem Fill(std::string mark) {
        return [this, mark](Node&, int index) { filled += mark + ToText(index) + " "; };
    }
    int CountShown(Node& list) {
        int count = 0;
        for (Node* child : list.GetChildren()) count += child->IsShown();
        return count;
    }
};

TEST_F(ItemListsTest, ItemsAreReusedCopiedAndHidden) {
    Open(Format(page, R"(<GridGroup cell="80 40"/><GridLayoutHelper itemPrefab="Item"/>)"));
    auto& grid = Get<GridLayoutHelper>("List");
    EXPECT_EQ(CountShown(At("List")), 0) << "an unbound list shows nothing";
    grid.BindDataSource(1, Fill("a"));
    EXPECT_EQ(CountShown(At("List")), 1);
    // The second child is hidden and not destroyed, so it can be used again.
    EXPECT_EQ(At("List").GetChildCount(), 2);
    grid.BindDataSource(5, Fill("b"));
    // Two children were there, so three are copies of Item. They must be shown although the
    // template itself is hidden.
    EXPECT_EQ(CountShown(At("List")), 5);
    EXPECT_EQ(filled, "a0 b0 b1 b2 b3 b4 ");
    filled.clear();
    grid.RefreshDataSource(5, Fill("c"));
    EXPECT_EQ(filled, "c0 c1 c2 c3 c4 ");
    grid.RefreshDataSource(2, Fill("c"));
    EXPECT_EQ(CountShown(At("List")), 2);
    grid.CleanDataSource();
    EXPECT_EQ(CountShown(At("List")), 0);
    // Cleaning hides the items but keeps the count of the last refresh.
    EXPECT_EQ(grid.Count(), 2);
}

TEST_F(ItemListsTest, AColumnTellsWhatWasClickedAndSelected) {
    Open(Format(page, R"(<VerticalGroup/><VerticalLayoutHelper itemPrefab="Item"/>)"));
    auto& list = Get<VerticalLayoutHelper>("List");
    list.OnItemClicked.Add([&](int index, Ref<Node>) { filled += Format("click{0} ", index); });
    list.OnItemSelected.Add(
        [&](int index, Ref<Node> item) { filled += Format("select{0}{1} ", index, item ? "" : "none"); });
    // A list without a fill callback is allowed. Children 0 and 1 exist already, so the third item
    // is the copy and bears the template's name: List/Item is index 2.
    list.BindDataSource(3, nullptr);
    RunFrame();
    Press("List/Item");
    Press("List/Item");
    // The click is told before the selection, and a second click on the selected item does not
    // select it again.
    EXPECT_EQ(filled, "click2 select2 click2 ");
    filled.clear();
    list.BindDataSource(3, nullptr);
    // Binding drops the selection and says so with index -1 and an empty item, so a handler must
    // check the item before using it.
    EXPECT_EQ(filled, "select-1none ");
}

TEST_F(ItemListsTest, NoticesRiseFadeAndComeBack) {
    Open(
        R"(<Node fill="0"><Node name="Item" size="300 40" hidden="1"/><Node name="Q"><QueueTableHelper itemPrefab="Item" initCount="2"/></Node></Node>)");
    auto& queue = Get<QueueTableHelper>("Q");
    std::vector<Ref<Node>> shown;
    for (int i = 0; i < 3; ++i) {
        // Each notice lives for 1 second and pushes the older ones up by 40. With 0.3 seconds
        // between them, the first is 0.9 seconds old after the loop: still shown, and pushed up
        // twice to 80.
        queue.OnFlush([&](Node& item) { shown.push_back(item); }, 40, 1);
        RunSeconds(0.3);
    }
    EXPECT_EQ(shown[0]->GetRect()->GetAnchoredPosition().y, 80);
    // One more than initCount, so the queue makes another item when all are in use.
    EXPECT_EQ(queue.CountShown(), 3);
    queue.OnClear();
    queue.OnFlush([&](Node& item) { shown.push_back(item); }, 40, 1);
    // Without the clearing the three old notices would have ended after about 0.1, 0.4 and 0.7
    // seconds, all within this wait. The new one is 0.8 seconds old and still has 0.2 to go.
    RunSeconds(0.8);
    EXPECT_EQ(queue.CountShown(), 1) << "the end of an old fade is no longer heard";
    EXPECT_TRUE(shown.back()->IsShown());
    RunSeconds(1);
    EXPECT_EQ(queue.CountShown(), 0);
}

TEST_F(ItemListsTest, APanelsTweenShowsItAndHidesItAfterwards) {
    Open(
        R"(<Node fill="0"><Node name="Panel" size="100 100"><UITweenScale to="1 1 1" duration="0.2" autoPlay="1" tweenOnActive="RestartTween" attachRoot="Cover"/>
        <Image fill="0"/></Node><Node name="Cover" hidden="1"/></Node>)");
    EXPECT_TRUE(IsShown("Cover"));
    // Autoplay has put the panel at the small start of its tween as soon as the page is open.
    EXPECT_LT(At("Panel").GetLocalScale().x, 0.5f);
    RunSeconds(0.3);
    EXPECT_EQ(At("Panel").GetLocalScale().x, 1);
    auto& tween = Get<UITweenScale>("Panel");
    int ends = 0;
    // Tells the ends apart in one number: 10 for a forward end, 1 for a backward one.
    tween.OnFinishCallBack = [&](bool forward) { ends += forward ? 10 : 1; };
    tween.Play(false);
    RunSeconds(0.3);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(IsShown("Panel"));
    EXPECT_FALSE(IsShown("Cover"));
    // tweenOnActive starts the tween again here. Its forward end would make ends 11 if the
    // callback were still kept.
    At("Panel").Show(true);
    RunSeconds(0.3);
    EXPECT_EQ(ends, 1) << "the callback is for one end";
}

TEST_F(ItemListsTest, AGroupOfTweensPlaysTogetherAfterItsDelay) {
    Open(R"(<Node fill="0"><Image name="Panel" size="100 100">
        <UITweenRotate group="1" to="0 0 90" duration="0.5"/><UITweenPosition group="1" to="40 0 0" duration="0.5"/>
        <UITweenScale group="2" to="3 3 3" duration="0.1"/><UITweenGroupMag/>
    </Image></Node>)");
    auto& groups = Get<UITweenGroupMag>("Panel");
    int finished = 0;
    groups.SetFinishFunc(1, [&](bool) { ++finished; });
    // The arguments are group, direction and delay. After 0.9 seconds nothing may have moved; the
    // tweens run from 1.0 to 1.5, so at 1.7 they are done.
    groups.Play(1, true, 1);
    RunSeconds(0.9);
    EXPECT_EQ(Get<Rect>("Panel").GetAnchoredPosition().x, 0);
    RunSeconds(0.8);
    EXPECT_EQ(Get<Rect>("Panel").GetAnchoredPosition().x, 40);
    EXPECT_NEAR(At("Panel").GetEuler().z, 90, 0.01f);
    // The scale tween belongs to group 2 and must not have run.
    EXPECT_EQ(At("Panel").GetLocalScale(), Vec3(1));
    groups.Play(1, false, 0);
    RunSeconds(1);
    // Played backwards, the group hides its panel at the end.
    EXPECT_FALSE(IsShown("Panel"));
    // Two tweens ended and the group was played twice, yet the function was called once: it stands
    // for the end of the whole group and is dropped afterwards.
    EXPECT_EQ(finished, 1);
}

TEST_F(ItemListsTest, FollowersTakeTheSizeThatOthersLeaveOrNeed) {
    Open(R"(<Node fill="0">
        <Node name="Row"><ContentSizeFitterHGroup max="500" size="Rest" fitter="Label"/>
            <Node name="Label" size="120 40"/><Node name="Rest" size="10 40"/></Node>
        <Node name="Box" size="100 500"><ContentSizeYAuto compareRt="Head"/>
            <Node name="Head" size="100 40"/><Node name="Foot" size="100 60" at="0 -100"/></Node>
    </Node>)");
    RunFrame();
    // Rest gets what Label leaves of the maximum: 500 - 120 = 380. Its own width of 10 plays no
    // part.
    EXPECT_EQ(Get<Rect>("Row/Rest").GetWidth(), 380);
    // From the top of Head at 20 down to the bottom of Foot at -100 - 30 = -130 makes 150. A
    // hidden child no longer counts, which leaves the 40 of Head.
    EXPECT_NEAR(Get<Rect>("Box").GetHeight(), 150, 0.01f);
    At("Box/Foot").Show(false);
    RunFrame();
    EXPECT_NEAR(Get<Rect>("Box").GetHeight(), 40, 0.01f);
}

TEST_F(ItemListsTest, AScriptFillsAListAndShowsANotice) {
    Open(R"(<Node fill="0"><Node name="List"><GroupHelper itemPrefab="Item"/><Node name="Item"/></Node>
        <Node name="Notices"><QueueTableHelper itemPrefab="Notice"/><Node name="Notice" size="10 10"/></Node></Node>)");
    Script lua;
    ASSERT_TRUE(lua.Run(R"(function Fill(list, notices)
        local sum = 0
        ItemList.BindDataSource(list, 3, function(item, index) sum = sum + 10 + list:FindIndex(item) end)
        QueueTableHelper.OnFlush(notices, function(item) sum = sum + 100 end, 40, 2)
        return sum
    end)",
                        "fill"));
    const Value parts[] = {ToValue(&Get<GroupHelper>("List")), ToValue(&Get<QueueTableHelper>("Notices"))};
    // The items give 10 + 11 + 12 = 33, so FindIndex must already know an item while it is being
    // filled. The notice adds 100 before OnFlush returns.
    EXPECT_EQ(lua.Call("Fill", parts).value_or(Value()).AsWhole(), 133);
    EXPECT_EQ(Get<QueueTableHelper>("Notices").CountShown(), 1);
}
