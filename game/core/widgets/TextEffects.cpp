/*
 * Puts pictures into text and shifts characters that are already laid out. EmojiText gives its
 * base class a table of tags and texture places, read from an asset. The two spacing effects move
 * corners in the Shape2D they are handed, four corners to a character, and leave the text's own
 * layout as it was.
 */
#include "game/core/widgets/TextEffects.h"

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "game/core/types/Language.h"

DESCRIBED(EmojiText);
DESCRIBED(ETextSpacing);
DESCRIBED(TextSpacing);
DESCRIBED(ShrinkText);

void EmojiText::Describe(Class<EmojiText>& c) { c.base<Text>(); }
void ShrinkText::Describe(Class<ShrinkText>& c) { c.base<Text>(); }
void ETextSpacing::Describe(Class<ETextSpacing>& c) {
    c.base<Component>().field("Spacing", &ETextSpacing::Spacing).field("LineSpacing", &ETextSpacing::LineSpacing);
}
void TextSpacing::Describe(Class<TextSpacing>& c) {
    c.base<Component>().field("textSpacing", &TextSpacing::textSpacing);
}

namespace {
// A heading, then a line for each picture: number, tag, name, x, y and size in the texture of the same name.
TextPictures ReadEmojis() {
    constexpr const char* path = "datas/comm/emoji";
    TextPictures pictures;
    const auto table = Assets::Load<Bytes>(path);
    // Without the table the result stays empty, and the texture is not asked for.
    if (!table) return pictures;
    pictures.texture = Assets::Load<Texture>(path);
    const std::vector<std::string_view> lines = Split(table->text, '\n');
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const std::vector<std::string_view> cells = Split(Trim(lines[i]), '\t');
        // Blank or short lines are passed over silently; only a full line with a bad number is
        // logged.
        if (cells.size() < 6) continue;
        const auto x = ParseNumber(cells[3]), y = ParseNumber(cells[4]), size = ParseNumber(cells[5]);
        if (!x || !y || !size) {
            Log::Error("{0}: line {1} has no place in the picture", path, i + 1);
            continue;
        }
        // A hair inside its cell, so that no neighbour shows at the edge.
        const float side = float(*size), inset = side / 64;
        // A cell of size 64 at 128, 0 has an inset of 1 and becomes a square of 62 at 129, 1. A
        // tag that occurs twice keeps its later line.
        pictures.places[std::string(cells[1])] = {float(*x) + inset, float(*y) + inset, side - 2 * inset,
                                                  side - 2 * inset};
    }
    return pictures;
}

enum class Side { Left, Center, Right };
// For three characters and a spacing of 2 the shifts are 0, 2, 4 from the left, -4, -2, 0 from the
// right and -2, 0, 2 from the center, so the aligned edge or middle stays in place.
float Shift(Side side, float spacing, int number, int count) {
    if (side == Side::Left) return spacing * float(number);
    if (side == Side::Right) return spacing * float(number - count + 1);
    return spacing * (float(number) - float(count - 1) / 2);
}
}  // namespace

const TextPictures* EmojiText::GetPictures() const {
    // Read at the first call and then shared by all texts of this class; an empty result is kept
    // as well.
    static const TextPictures pictures = ReadEmojis();
    return &pictures;
}

void ETextSpacing::ModifyShape(Shape2D& shape) {
    if (CurrentLanguage() == Language::English) return;
    const Text* text = GetNode().Get<Text>();
    if (!text) return Log::Error("Missing Text component");
    // Relies on the alignment values running left, center, right in threes: a value of 4 gives 1,
    // the center.
    const Side side = Side(int(text->GetAlign()) % 3);
    const TextLayout& layout = text->GetLayout();
    for (std::size_t row = 0; row < layout.lines.size(); ++row) {
        // Characters that are not drawn take no step and do not count towards the width of the
        // line.
        std::vector<std::size_t> drawn;
        for (int i = layout.lines[row].first; i < layout.lines[row].end; ++i)
            if (layout.characters[std::size_t(i)].drawn) drawn.push_back(std::size_t(i));
        // Character 5 owns corners 20 to 23; the upper bound guards against a shape with fewer
        // corners than the layout has characters. The first line keeps its height, and row 2 moves
        // by twice LineSpacing.
        for (std::size_t k = 0; k < drawn.size(); ++k)
            for (std::size_t corner = drawn[k] * 4; corner < std::min(drawn[k] * 4 + 4, shape.corners.size()); ++corner)
                shape.corners[corner].at +=
                    Vec2(Shift(side, Spacing, int(k), int(drawn.size())), -float(row) * LineSpacing);
    }
}

void TextSpacing::ModifyShape(Shape2D& shape) {
    // Starts at 4 because the first character stays where it is. Corner 9 belongs to character 2
    // and moves by two spacings; the count runs through the whole shape, not line by line.
    for (std::size_t i = 4; i < shape.corners.size(); ++i) shape.corners[i].at.x += textSpacing * float(i / 4);
}
