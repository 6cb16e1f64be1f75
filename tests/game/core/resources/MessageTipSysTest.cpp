/*
 * Shows tips and reads back which ones stand on the screen, from the newest at the bottom to the
 * oldest at the top. A tip moves up as newer ones come and leaves after a little over two seconds.
 * Ten can be shown together, so an eleventh takes over the oldest.
 */
#include "game/core/resources/MessageTipSys.h"

#include "engine/ui/Canvas.h"
#include "tests/game/SystemTest.h"

namespace {
struct MessageTipSysTest : SystemTest {
    MessageTipSysTest() : SystemTest({Row<MessageTipSys>(SystemEnum::MessageTip)}) {}

    // What is to be read, from the newest to the oldest as they stand above each other.
    std::vector<std::string> Read() {
        // The map sorts by height, lowest first. Two items at the same height would fall together
        // into one text, so the tips must have moved apart before this is called.
        std::map<float, std::string> byHeight;
        for (auto* item : Scenes::FindFirst<UIMessageTipView>()->GetNode().GetAllBelow<UIMessageTipItemView>())
            if (item->GetNode().IsActive()) byHeight[HeightOf(*item)] = item->Text->GetText();
        std::vector<std::string> texts;
        for (const auto& [height, text] : byHeight) texts.push_back(text);
        return texts;
    }
    static float HeightOf(UIMessageTipItemView& item) { return item.GetNode().GetRect()->GetAnchoredPosition().y; }
    using Texts = std::vector<std::string>;
};
}  // namespace

TEST_F(MessageTipSysTest, OlderOnesMakeRoomAndLeaveFirst) {
    for (const char* text : {"one", "two", "three"}) {
        MessageTipSys::ShowMessage(text);
        RunSeconds(0.4);
    }
    EXPECT_EQ(Read(), (Texts{"three", "two", "one"}));
    // The tips are now 2.55, 2.15 and 1.75 seconds old, and just the first is past its time.
    RunSeconds(1.35);  // the first has gone its way
    EXPECT_EQ(Read(), (Texts{"three", "two"}));
    RunSeconds(3);
    EXPECT_EQ(Read(), Texts());
}

TEST_F(MessageTipSysTest, TakesOverTheOldestWhenAllAreInUse) {
    for (int i = 1; i <= 12; ++i) MessageTipSys::ShowMessage("{0}", {i});
    RunSeconds(0.3);
    EXPECT_EQ(Read(), (Texts{"12", "11", "10", "9", "8", "7", "6", "5", "4", "3"}));
    const Area screen = Scenes::FindFirst<UIMessageTipView>()->GetNode().GetRect()->GetWorldArea();
    for (auto* item : Scenes::FindFirst<UIMessageTipView>()->GetNode().GetAllBelow<UIMessageTipItemView>()) {
        const Area area = item->GetNode().GetRect()->GetWorldArea();
        EXPECT_LE(area.y + area.height, screen.y + screen.height + 1) << item->Text->GetText();
    }
    RunSeconds(3);
    EXPECT_EQ(Read(), Texts());
}

TEST_F(MessageTipSysTest, LeavesWhileTheGameStandsStill) {
    // Scaled time stands still, so the tip has to leave by another clock.
    Clock::SetScale(0);
    MessageTipSys::ShowMessage("quiet {0}");
    RunFrame();
    EXPECT_EQ(Read(), Texts{"quiet {0}"});
    RunSeconds(3);
    EXPECT_EQ(Read(), Texts());
}
