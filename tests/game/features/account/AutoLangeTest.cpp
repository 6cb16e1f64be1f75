/*
 * Reads small scenes from markup and checks two components: a label that follows the current
 * language, and a node that stands in for another. Each change is followed by at least one frame
 * before the result is read.
 */
#include "game/features/account/spare/AutoLange.h"

#include "game/core/widgets/TextEffects.h"
#include "game/features/common/Widgets.h"
#include "tests/game/support/PlayerTest.h"

using AutoLangeTest = PlayerTest;

TEST_F(AutoLangeTest, TheLastNumberIsShownInTheLanguagesFontAndSpacing) {
    Node& node = Open(R"(<Text size="200 40"><ETextSpacing/><AutoLange/></Text>)");
    AutoLange& label = *node.Get<AutoLange>();
    label.spaceScript = node.Get<ETextSpacing>();
    for (auto [language, font] :
         {std::pair{Language::English, FontRole::English}, {Language::Chinese, FontRole::Simplified}}) {
        SetCurrentLanguage(language);
        // Two numbers are set before any frame runs; just the second may be shown.
        label.SetContent(10676);
        label.SetContent(10838);
        RunFrames(2);
        EXPECT_EQ(Read(""), PageText(10838));
        EXPECT_EQ(node.Get<Text>()->GetFont(), font);
        EXPECT_EQ(label.spaceScript->IsEnabled(), language == Language::Chinese);
    }
}

TEST_F(AutoLangeTest, ASubstituteTakesPlaceAndTurnOfItsNodeUntilThatIsGone) {
    Node& root = *Template::Read(R"(<Node name="root" at="5 0 0"><Node name="hand" at="1 2 3" turn="0 90 0"/>
        <Node name="aside" at="7 7 7" turn="0 30 0"><Node name="double"><ObjSubstitute obj="hand"/></Node></Node></Node>)",
                                 "scene.xml")
                      ->Make();
    const Node& substitute = *root.FindDeep("double");
    // The first pass has the hand, the second runs after it was destroyed and expects the same
    // place and turn.
    for (int frames = 0; frames < 2; ++frames) {
        RunFrame();
        // The root's 5 0 0 and the hand's 1 2 3 add up to 6 2 3, wherever "aside" stands; the turn
        // by 90 points forward along x.
        EXPECT_LT(glm::distance(substitute.GetPosition(), Vec3(6, 2, 3)), 0.001);
        EXPECT_NEAR(substitute.GetForward().x, 1, 0.001);
        if (Node* hand = root.Find("hand")) hand->Destroy();
    }
}
