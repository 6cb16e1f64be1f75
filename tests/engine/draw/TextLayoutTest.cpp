/*
 * Arranges short texts with TextLayout and checks line breaks, tags, size limits, fit and
 * alignment without drawing a pixel. Most line-break checks go through one helper, which turns the
 * arranged characters back into strings. The other tests read the layout's characters, colors and
 * flags directly after each Arrange.
 */
#include "engine/draw/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"

namespace {
// The text's lines as they would be read, without tags and with blanks where they are.
std::vector<std::string> Lines(std::string_view text, float width, TextStyle style = {}) {
    TextLayout layout;
    // The height is unlimited, so the width alone decides where lines break.
    layout.Arrange(text, style, {width, TextLayout::unlimited});
    std::vector<std::string> lines;
    for (const TextLayout::Line& line : layout.lines) {
        std::string& out = lines.emplace_back();
        for (int i = line.first; i < line.end; ++i) {
            const TextLayout::Character& c = layout.characters[std::size_t(i)];
            if (c.drawn || c.code == ' ') AppendUtf8(out, c.code);
        }
        while (!out.empty() && out.back() == ' ') out.pop_back();
    }
    return lines;
}
using List = std::vector<std::string>;
}  // namespace

TEST(TextLayoutTest, BreaksWhereAReaderExpectsIt) {
    // A width of 24 * 4 holds four of these characters in the default style, so six of them split
    // into four and two.
    EXPECT_EQ(Lines("红宝石的力量", 24 * 4), (List{"红宝石的", "力量"}));
    EXPECT_EQ(Lines("红宝石的，力量", 24 * 4), (List{"红宝石", "的，力量"})) << "no line begins with a comma";
    EXPECT_EQ(Lines("得到了《书》", 24 * 4), (List{"得到了", "《书》"})) << "no line ends with an opening mark";
    EXPECT_EQ(Lines("one two three", 24 * 4), (List{"one two", "three"}));
    EXPECT_EQ(Lines("a\n\nb", 500), (List{"a", "", "b"}));
    EXPECT_EQ(Lines("Supercalifragilistic", 24 * 4).size(), 3u) << "a word without end is broken anywhere";
    EXPECT_EQ(Lines("红宝石的力量", 10, {.wrap = false}), (List{"红宝石的力量"}));
}

TEST(TextLayoutTest, ReadsTagsAndLeavesOtherBracketsAlone) {
    TextLayout layout;
    layout.Arrange("1<color=#ff0000>2<color=\"white\">3</color>4</color>5 a<b>c", {}, {500, 100});
    auto colorOf = [&](char32_t code) {
        // The first drawn match counts, so each code asked for must be drawn once. A negative
        // color index means that no tag colors the character, reported here as alpha 0.
        for (const auto& c : layout.characters)
            if (c.code == code && c.drawn) return c.color < 0 ? Color{0, 0, 0, 0} : layout.colors[std::size_t(c.color)];
        return Color{};
    };
    EXPECT_EQ(colorOf('1').a, 0);
    EXPECT_EQ(colorOf('2'), (Color{1, 0, 0, 1}));
    EXPECT_EQ(colorOf('3'), (Color{1, 1, 1, 1}));
    EXPECT_EQ(colorOf('4'), (Color{1, 0, 0, 1}));
    EXPECT_EQ(colorOf('5').a, 0);
    EXPECT_EQ(layout.characters.size(),
              std::size_t(std::string("1<color=#ff0000>2<color=\"white\">3</color>4</color>5 a<b>c").size() + 1))
        << "effects count every character of the raw text and a last one";
    EXPECT_EQ(Lines("a < b <3 <color=nocolor>", 900), (List{"a < b <3 <color=nocolor>"}));
}

TEST(TextLayoutTest, NoTagMakesACharacterThatCannotBeDrawn) {
    TextLayout layout;
    // A NaN would fail the check below as well, since it compares false with everything.
    for (const char* size : {"5000", "1e30", "nan"}) {
        layout.Arrange(Format("<size={0}>A</size>", size), {}, {500, 100});
        for (const TextLayout::Character& c : layout.characters) EXPECT_LE(c.size, 400) << size;
    }
}

TEST(TextLayoutTest, TellsWhetherEverythingFits) {
    TextLayout layout;
    // Three characters of 20 fill a width of 60, so six make two lines; a seventh would need a
    // third line, which does not fit.
    layout.Arrange("红宝石的力量", {.size = 20}, {60, 60});
    EXPECT_TRUE(layout.complete);
    EXPECT_EQ(layout.size.x, 60);
    layout.Arrange("红宝石的力量啊", {.size = 20, .cutLines = true}, {60, 60});
    EXPECT_FALSE(layout.complete);
    EXPECT_TRUE(layout.characters[5].drawn);
    EXPECT_FALSE(layout.characters[6].drawn);
}

TEST(TextLayoutTest, AlignsByTheLettersNotTheBlanksBehindThem) {
    TextLayout layout;
    // Characters 0 and 1 are letters, 2 to 4 blanks, 5 the line break and 6 the last letter. Flush
    // right, the lines begin at 100 - 2 * 20 = 60 and 100 - 20 = 80.
    layout.Arrange("红红   \n红", {.size = 20, .align = TextAlign::LowerRight}, {100, 100});
    EXPECT_EQ(layout.characters[0].pen.x, 60);
    EXPECT_EQ(layout.characters[6].pen.x, 80);
    EXPECT_LT(layout.characters[6].pen.y, -90);
}
