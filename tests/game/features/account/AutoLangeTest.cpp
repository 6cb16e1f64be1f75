#include "game/features/account/AutoLange.h"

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
        label.SetContent(10676);
        label.SetContent(10838);
        RunFrames(2);
        EXPECT_EQ(Read(""), PageText(10838));
        EXPECT_EQ(node.Get<Text>()->GetFont(), font);
        EXPECT_EQ(label.spaceScript->IsEnabled(), language == Language::Chinese);
    }
}
