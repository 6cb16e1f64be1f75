/*
 * Turns a text into placed characters in three steps that build on each other. Read makes one
 * entry for each character and gives it size, colour and advance; Break cuts the entries into
 * lines by index; Align measures the lines and sets the pens. Characters of tags stay in the list
 * with size 0, so that indices match the raw text, and the later steps tell them by that size. One
 * more entry at the end stands for the place behind the text.
 */
#include "engine/draw/TextLayout.h"

#include "engine/base/Strings.h"
#include "engine/draw/TextTags.h"

namespace {
constexpr float tabStop = 4;        // in characters
constexpr float largestSize = 400;  // pixels: a larger character would need a texture of its own

// Never below 1, because size 0 marks the characters of a tag.
std::uint16_t ToPixels(float size) { return std::uint16_t(std::lround(std::clamp(size, 1.f, largestSize))); }

bool IsIn(std::u32string_view set, char32_t c) { return set.find(c) != set.npos; }

// What must not stand at the beginning or at the end of a line.
bool ClosesBefore(char32_t c) { return IsIn(U"，。、；：？！）》」』】〕〉”’…—～·%,.;:?!)]}°℃", c); }
bool OpensAfter(char32_t c) { return IsIn(U"（《「『【〔〈“‘([{", c); }
bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == U'\u3000'; }
// Scripts written without blanks may be broken between any two characters.
bool IsWide(char32_t c) { return c >= 0x2e80 && !(c >= 0xfeff && c < 0xff00); }

// Blanks stay at the end of the line they follow: in "a b" the break is allowed before "b", not
// before the blank. Closing marks cling to what precedes them and opening marks to what follows,
// even between wide characters.
bool MayBreak(char32_t before, char32_t after) {
    if (IsBlank(after) || ClosesBefore(after) || OpensAfter(before)) return false;
    return IsBlank(before) || IsWide(before) || IsWide(after);
}
}  // namespace

void TextLayout::Arrange(std::string_view text, const TextStyle& style, Vec2 box) {
    characters.clear();
    lines.clear();
    colors.clear();
    Read(text, style);
    Break(style, style.wrap ? box.x : unlimited);
    Align(style, box);
}

// The picture takes the place of its tag's first character; the others take none.
bool TextLayout::ReadPicture(std::string_view text, std::size_t& at, const TextStyle& style, float characterSize) {
    const std::size_t end = text.find(']', at);
    // Without a closing bracket or a known name `at` stays put, and the bracket is read as plain
    // text.
    if (end == text.npos) return false;
    const auto found = style.pictures->places.find(text.substr(at, end + 1 - at));
    if (found == style.pictures->places.end()) return false;
    const std::uint16_t side = ToPixels(characterSize);
    // The code stands in the wide range, so a line may be broken on either side of the picture as
    // beside a wide character.
    characters.push_back(
        {.code = U'\u3013', .advance = side + style.spacing, .size = side, .drawn = true, .picture = &found->second});
    for (std::size_t i = at + 1; i <= end; ++i) characters.push_back({.code = char32_t(text[i])});
    at = end + 1;
    return true;
}

void TextLayout::Read(std::string_view text, const TextStyle& style) {
    TextTags tags(style.unit, colors);
    characters.reserve(text.size() / 2 + 2);
    for (std::size_t at = 0; at < text.size();) {
        // When the end equals the start there is no known tag here, and "<" is shown like any
        // other character.
        const std::size_t tagEnd = style.tags && text[at] == '<' ? tags.Read(text, at) : at;
        if (tagEnd != at) {
            while (at < tagEnd)
                characters.push_back({
                    .code = NextChar(text, at),
                });
            continue;
        }
        const float characterSize = tags.size > 0 ? tags.size : style.size;
        if (style.pictures && style.tags && text[at] == '[' && ReadPicture(text, at, style, characterSize)) continue;
        Character c{.code = NextChar(text, at)};
        c.size = ToPixels(characterSize);
        c.bold = style.bold || tags.bold > 0;
        c.color = std::int16_t(tags.color);
        c.drawn = c.code > ' ' && !IsBlank(c.code);
        // Control characters get no advance here; a tab receives its own in Break, where the pen
        // is known.
        if (c.code >= ' ') c.advance = Fonts::GetAdvance(style.font, c.bold, c.code) * float(c.size) + style.spacing;
        characters.push_back(c);
    }
    // Has the text's own size, so that it does not pass for part of a tag.
    characters.push_back({.size = ToPixels(style.size)});
}

// Fills each line as far as it goes, then steps back to the last place where it may be broken.
void TextLayout::Break(const TextStyle& style, float width) {
    const int end = int(characters.size()) - 1;  // the last one stands for the end
    int first = 0, mayBreak = 0;                 // before this character
    float pen = 0;
    const Character* before = nullptr;  // the last one that shows
    auto finish = [&](int next) {
        lines.push_back({.first = first, .end = next});
        first = mayBreak = next;
        pen = 0;
        before = nullptr;
    };
    for (int i = 0; i < end; ++i) {
        Character& c = characters[std::size_t(i)];
        // A line break inside a tag has size 0 and ends no line. A real one belongs to the line it
        // ends.
        if (c.code == '\n' && c.size > 0) {
            finish(i + 1);
            continue;
        }
        if (c.size == 0) continue;  // of a tag
        if (before && MayBreak(before->code, c.code)) mayBreak = i;
        // Reaches to the next stop beyond the pen: at size 20 stops are 80 pixels apart, so a pen
        // at 100 gives (1 + 1) * 80 - 100 = 60.
        if (c.code == '\t') c.advance = (std::floor(pen / (tabStop * c.size)) + 1) * tabStop * c.size - pen;
        // Blanks may hang over the width, and the spacing behind the last character does not
        // count. Asking for `before` leaves at least one character on each line, without which a
        // very narrow box would loop forever.
        if (!IsBlank(c.code) && before && pen + c.advance - style.spacing > width + 0.01f) {
            // A word longer than the line has no place to break and is cut right here.
            const int next = mayBreak > first ? mayBreak : i;
            finish(next);
            // The loop's own step leads to `next`; what was stepped back over is measured again
            // from pen 0, tabs included.
            i = next - 1;
            continue;
        }
        pen += c.advance;
        before = &c;
    }
    // Takes in the entry behind the text, so even an empty text has one line.
    finish(end + 1);
}

void TextLayout::Align(const TextStyle& style, Vec2 box) {
    size = Vec2(0);
    const float plainSize = std::round(style.size);
    for (Line& line : lines) {
        float largest = 0, pen = 0;
        for (int i = line.first; i < line.end; ++i) {
            const Character& c = characters[std::size_t(i)];
            pen += c.advance;
            // Set only at characters that show, so blanks at the end do not widen the line.
            if (c.drawn) line.width = pen - style.spacing;
            if (c.drawn) largest = std::max(largest, float(c.size));
        }
        // A line without anything to show still takes the height of plain text.
        if (largest == 0) largest = plainSize;
        line.height = std::ceil((Fonts::ascent + Fonts::descent) * largest * style.lineSpacing);
        // What the line spacing adds or removes is shared equally above and below the characters.
        line.base = size.y + (line.height - (Fonts::ascent + Fonts::descent) * largest) / 2 + Fonts::ascent * largest;
        size = {std::max(size.x, line.width), size.y + line.height};
    }
    complete = size.y <= box.y + 0.5f && size.x <= box.x + 0.5f;

    // Relies on the order of the enum: MiddleRight is 5, which gives column 2 and row 1, so all
    // the spare width goes to the left and half the spare height above.
    const int column = int(style.align) % 3, row = int(style.align) / 3;
    const float down = std::round((box.y - size.y) * float(row) / 2);
    const bool cut = style.cutLines && size.y > box.y + 0.5f;
    float bottom = 0;
    for (Line& line : lines) {
        bottom += line.height;
        // When lines are cut the text starts at the top, so that its beginning is what remains.
        // The sign turns y upwards.
        line.base = -std::round(line.base + (cut ? 0 : down));
        // The first line stays even when the box is too low for it.
        const bool leftOut = cut && bottom > box.y + 0.5f && &line != &lines.front();
        // In a box without limit there is no middle or right side to reckon from, so lines start
        // at 0.
        float pen = style.wrap || box.x < unlimited ? (box.x - line.width) * float(column) / 2 : 0;
        for (int i = line.first; i < line.end; ++i) {
            Character& c = characters[std::size_t(i)];
            // Only the stored pen is rounded; the running one keeps its fraction, so errors do not
            // add up along the line.
            c.pen = {std::round(pen), line.base};
            c.drawn = c.drawn && !leftOut;
            pen += c.advance;
        }
    }
}
