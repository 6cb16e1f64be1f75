/*
 * Lays out text without opening a drawing window and reads the resulting corners and triangles, so
 * each effect is measured on what would be drawn. Write puts each text on a page of its own with
 * the same size and alignment and runs a frame, after which two texts differ just by the tag or
 * effect under test.
 */
#include "game/core/widgets/TextEffects.h"

#include "engine/draw/Picture.h"
#include "tests/game/core/resources/BundleFolder.h"

namespace {
struct TextEffectsTest : BundleFolderTest {
    TextEffectsTest() { Window::Open(Window::Mode::NoDrawing); }
    template <class T>
    T& Write(std::string words) {
        Node* page = Node::Create("Page");
        page->Add<Canvas>();
        Node* node = Node::Create("Text", page);
        node->GetOrAdd<Rect>()->SetSize({600, 80});
        T& text = *node->Add<T>();
        text.SetAlign(TextAlign::MiddleLeft);
        text.SetText(std::move(words));
        RunFrame();
        return text;
    }
    // The left edge of a character.
    static float PlaceOf(Text& text, std::size_t character) { return text.GetShape().corners.at(character * 4).at.x; }
};
}  // namespace

TEST_F(TextEffectsTest, AKnownTagBecomesOnePictureAndOthersStayWords) {
    const Picture sheet{2, 2, std::vector<std::uint8_t>(16, 255)};
    WriteBundle("datas/comm",
                {{"emoji.txt", "heading\n1\t[smile]\tsmile\t0.5\t0\t0.5\n"}, {"emoji.png", sheet.ToPng()}});
    auto &known = Write<EmojiText>("[smile]a"), &unknown = Write<EmojiText>("[smile2]a");
    constexpr std::size_t quad = 6;  // corners of its two triangles
    EXPECT_EQ(known.GetShape().triangles.size(), 2 * quad);
    // The nine characters of "[smile2]a" keep a quad each, while the known tag and its "a" need
    // just two.
    EXPECT_EQ(unknown.GetShape().triangles.size(), 9 * quad);
    // Character 7 is the "a" behind the seven characters of "[smile]". The shape keeps corners for
    // those characters although one picture replaces them, so indexes into the text still work.
    EXPECT_LT(PlaceOf(known, 7) - PlaceOf(known, 0), float(known.GetFontSize()) * 1.5f) << "the gap is closed";
    for (std::size_t corner = 0; corner < 4; ++corner) EXPECT_GT(known.GetShape().corners[corner].uv.x, 0.5f);
}

TEST_F(TextEffectsTest, EachCharacterMovesFurtherThanTheOneBefore) {
    Text &plain = Write<Text>("abc"), &spread = Write<Text>("abc");
    spread.GetNode().Add<TextSpacing>()->textSpacing = 3;
    spread.MarkChanged();
    // With a spacing of 3 the characters move by 0, 3 and 6.
    for (std::size_t i = 0; i < 3; ++i) EXPECT_NEAR(PlaceOf(spread, i) - PlaceOf(plain, i), 3.0 * double(i), 0.01);
}
