/*
 * Lays out a string inside its rectangle and turns the characters into textured quads of a shape.
 * Setters end in Changed, which drops the cached layout and sizes; GetLayout, GetWantedSize and
 * GetWantedHeight fill them again when asked, and Build makes the quads from the layout. Layouts
 * are kept in pixels and turned back into page units at the end. Live texts are also kept in one
 * list, through which a new language, a new plain font and the drawing of glyphs ahead of need
 * reach them.
 */
#include "engine/ui/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Canvas.h"

DESCRIBED(Text);
DESCRIBED_ENUM(FontRole, {{"Title", 0}, {"Simplified", 1}, {"Traditional", 2}, {"English", 3}});
DESCRIBED_ENUM(TextAlign, {{"UpperLeft", 0},
                           {"UpperCenter", 1},
                           {"UpperRight", 2},
                           {"MiddleLeft", 3},
                           {"MiddleCenter", 4},
                           {"MiddleRight", 5},
                           {"LowerLeft", 6},
                           {"LowerCenter", 7},
                           {"LowerRight", 8}});

namespace {
constexpr int typedText = -1;  // in place of a number: the text is shown letter for letter
std::vector<Text*> texts;
std::function<std::string(int)> lookup;

// On a dark ground pure red, purple and blue are too dark for thin strokes and pure green glares, so white is mixed
// into them. A colour that is not at nearly full strength is meant to be dim, and stays so.
Color Legible(Color color) {
    // Pure blue has a luma of 0.114 and needs (0.66 - 0.114) / (1 - 0.114) = 0.62 of white, so it
    // becomes (0.62, 0.62, 1). Pure green is bright enough but for its weakest channels, which ask
    // for more white than its luma does: it becomes (0.35, 1, 0.35).
    constexpr float fullStrength = 0.8f, leastLuma = 0.66f, leastChannel = 0.35f;
    const float luma = 0.299f * color.r + 0.587f * color.g + 0.114f * color.b;
    const auto [weakest, strongest] = std::minmax({color.r, color.g, color.b});
    if (strongest < fullStrength) return color;
    const auto whiteFor = [](float has, float least) { return has < least ? (least - has) / (1 - has) : 0; };
    const float white = std::max(whiteFor(luma, leastLuma), whiteFor(weakest, leastChannel));
    return {std::lerp(color.r, 1.f, white), std::lerp(color.g, 1.f, white), std::lerp(color.b, 1.f, white), color.a};
}
FontRole plainFont = FontRole::Simplified;
std::string commonCharacters = "0123456789+-.,:%/";
std::vector<GlyphStyle> knownStyles;  // whose common characters were asked for
std::size_t nextText = 0;             // to be looked at when there is time

// Asks for the common characters once for each style. SetCommonCharacters empties the list of
// known styles, so that a new set is asked for again.
void PrepareCommon(const GlyphStyle& style) {
    if (std::find(knownStyles.begin(), knownStyles.end(), style) != knownStyles.end()) return;
    knownStyles.push_back(style);
    Fonts::Prepare(style, commonCharacters);
}
}  // namespace

void Text::Describe(Class<Text>& c) {
    c.base<Graphic>()
        .property("text", &Text::GetText, &Text::SetText)
        .property(
            "font", [](Text& self) { return self.font.value_or(plainFont); },
            [](Text& self, FontRole role) { self.SetFont(role); })
        .property("bold", &Text::IsBold, &Text::SetBold)
        .property("fontSize", &Text::GetFontSize, &Text::SetFontSize)
        .property("align", &Text::GetAlign, &Text::SetAlign)
        .property("spacing", &Text::GetSpacing, &Text::SetSpacing)
        .property("lineSpacing", &Text::GetLineSpacing, &Text::SetLineSpacing)
        .property("wrap", &Text::IsWrapped, &Text::SetWrapped)
        .property("cutLines", &Text::CutsLines, &Text::SetCutsLines)
        .property("tags", &Text::ReadsTags, &Text::SetReadsTags)
        .property("smallest", &Text::GetSmallest, &Text::SetSmallest)
        .property("edge", &Text::GetEdge, &Text::SetEdge)
        .property("drop", &Text::GetDrop, &Text::SetDrop)
        .property("edgeColor", &Text::GetEdgeColor, &Text::SetEdgeColor);
}

// The size before the push is the index that this text is about to get.
Text::Text() : place(texts.size()) {
    takesHits = false;
    texts.push_back(this);
}

// The last text moves into the gap and learns its new index, so removal needs no search, but the
// order of the list is not kept. It also holds when this text is the last one itself.
Text::~Text() {
    texts[place] = texts.back();
    texts[place]->place = place;
    texts.pop_back();
}

// `text` holds only what was looked up, so the number is written out as "#12" again and sent
// through SetText. Texts without a number stay as they are.
void Text::SetLookup(std::function<std::string(int id)> newLookup) {
    lookup = std::move(newLookup);
    for (Text* text : texts)
        if (text->number > 0) text->SetText(Format("#{0}", text->number));
}

// Texts with a font of their own change too: what Title stands for in GetPixelStyle depends on the
// plain font.
void Text::SetPlainFont(FontRole role) {
    plainFont = role;
    for (Text* text : texts) text->Changed();
}

void Text::SetCommonCharacters(std::string characters) {
    commonCharacters = "0123456789+-.,:%/" + characters;
    knownStyles.clear();
}

// An active text gets its own glyphs through Fonts::Get when it is built, so only a hidden one
// asks for them here.
void Text::PrepareCharacters() {
    prepared = true;
    const GlyphStyle glyphStyle = GetGlyphStyle(GetLayout().characters.back());
    PrepareCommon(glyphStyle);
    if (!IsActive()) Fonts::Prepare(glyphStyle, text);
}

void Text::DrawAhead(double seconds) {
    constexpr int looks = 4;  // texts in one frame
    // The counter runs on from frame to frame, so each call continues where the last one stopped:
    // of ten texts, the first frame looks at 0 to 3, the next at 4 to 7, the third at 8, 9, 0 and
    // 1. The remainder keeps the index valid after texts have gone.
    for (int i = 0; i < looks && !texts.empty(); ++i) {
        Text* next = texts[nextText++ % texts.size()];
        if (!next->prepared && !next->text.empty()) next->PrepareCharacters();
    }
    Fonts::DrawPrepared(seconds);
}

void Text::SetText(std::string value) {
    // Coming from typed text, the layout is dropped even if the string is the same, because tags
    // and pictures count again from now on.
    if (std::exchange(number, 0) == typedText) Changed();
    // A lone "#" is shown as it is, and a negative number counts as none. Without a lookup, the
    // "#12" itself is shown until SetLookup brings one.
    if (value.size() > 1 && value[0] == '#')
        number = std::max(int(ParseInt(std::string_view(value).substr(1)).value_or(0)), 0);
    if (number > 0 && lookup) value = lookup(number);
    Set(text, std::move(value));
}

void Text::SetPlainText(std::string value) {
    if (std::exchange(number, typedText) != typedText) Changed();
    Set(text, std::move(value));
}
bool Text::IsPlain() const { return number == typedText; }

// A copy follows the language like its original.
void Text::CopyFrom(const Component& original, const CopyMap&) {
    // The fields are read directly, as the properties would lose something: GetText gives the
    // looked-up words without their number, and "font" gives the plain font where none is set.
    const auto& from = static_cast<const Text&>(original);
    number = from.number;
    text = from.text;
    font = from.font;
    Changed();
}

void Text::Changed() {
    // A size of -1 marks a cache as empty.
    box = wanted = Vec2(-1);
    heightWidth = -1;
    prepared = false;
    MarkSizeChanged();
}

// The style with its lengths in pixels: size 20 at scale 1.5 becomes 30. Line spacing is a share
// and is not scaled. Typed text gets neither tags nor pictures, so that a player's brackets stay
// letters.
TextStyle Text::GetPixelStyle() const {
    const float scale = Canvas::GetScale();
    TextStyle pixels = style;
    pixels.font = font.value_or(plainFont);
    if (pixels.font == FontRole::Title && plainFont == FontRole::Traditional) pixels.font = FontRole::TraditionalTitle;
    pixels.tags = style.tags && number != typedText;
    pixels.pictures = number == typedText ? nullptr : GetPictures();
    pixels.unit = scale;
    pixels.size *= scale;
    pixels.spacing *= scale;
    return pixels;
}

GlyphStyle Text::GetGlyphStyle(const TextLayout::Character& character) const {
    const float scale = Canvas::GetScale();
    auto pixels = [scale](float units) {
        // A thin outline does not vanish on a small screen: 1 unit at scale 0.4 would round to 0
        // but is kept at 1 pixel. Only 0 or less means none.
        return std::uint8_t(units > 0 ? std::max(std::lround(units * scale), 1l) : 0);
    };
    return {GetPixelStyle().font, character.bold, character.size, {pixels(edge), pixels(drop)}};
}

void Text::Shrink(TextStyle& pixels, Vec2 room) const {
    int low = int(std::lround(smallest * pixels.unit)), high = int(std::lround(pixels.size));
    while (low < high) {  // `low` is taken in any case
        // Halves the range of whole pixel sizes. Rounding up makes `low = middle` always a step
        // forward; rounding down would hang at 16 and 17. From 10 to 20 with 16 the largest that
        // fits, it tries 15, 18, 16 and 17. The last try may be one that failed, so GetLayout
        // arranges once more.
        const int middle = (low + high + 1) / 2;
        pixels.size = float(middle);
        layout.Arrange(text, pixels, room);
        layout.complete ? low = middle : high = middle - 1;
    }
    pixels.size = float(low);
}

const TextLayout& Text::GetLayout() const {
    const Vec2 room = GetRect().GetSize() * Canvas::GetScale();
    if (room == box) return layout;
    box = room;
    TextStyle pixels = GetPixelStyle();
    layout.Arrange(text, pixels, room);
    if (smallest > 0 && !layout.complete) {
        Shrink(pixels, room);
        layout.Arrange(text, pixels, room);
    }
    return layout;
}

Vec2 Text::GetWantedSize() const {
    if (wanted.x >= 0) return wanted;
    TextLayout free;
    // Without limits only the text's own line breaks count. A width of 100.3 pixels at scale 2
    // gives 101 / 2 + 0.01 = 50.51 units.
    free.Arrange(text, GetPixelStyle(), Vec2(TextLayout::unlimited));
    // A hair wider, so that it is not broken by rounding when it gets just this room.
    return wanted = glm::ceil(free.size) / Canvas::GetScale() + Vec2(0.01f, 0);
}

float Text::GetWantedHeight(float width) const {
    if (!style.wrap || width >= GetWantedSize().x) return GetWantedSize().y;
    if (heightWidth == width) return height;
    TextLayout narrow;
    narrow.Arrange(text, GetPixelStyle(), {width * Canvas::GetScale(), TextLayout::unlimited});
    heightWidth = width;
    return height = narrow.size.y / Canvas::GetScale();
}

LayoutSize Text::GetLayoutSize(int axis) const {
    // The height depends on the width the rectangle has at this moment, so the width must be
    // settled before axis 1 is asked.
    return {0, axis == 0 ? GetWantedSize().x : GetWantedHeight(GetRect().GetWidth()), 0};
}

bool Text::IsOutdated() const {
    return Graphic::IsOutdated() || builtEra != Fonts::GetEra() || builtScale != Canvas::GetScale();
}

void Text::Build(Shape2D& shape) {
    // The room in pixels does not tell that the scale changed: 200 units at scale 1 and 100 at
    // scale 2 are both 200 pixels, yet the characters differ in size.
    if (builtScale != Canvas::GetScale()) box = wanted = Vec2(-1);
    builtScale = Canvas::GetScale();
    // Noted before the glyphs are fetched: should the era move on meanwhile, IsOutdated notices
    // and the shape is built again.
    builtEra = Fonts::GetEra();
    AddCharacters(shape, GetLayout());
}

void Text::AddCharacters(Shape2D& shape, const TextLayout& from) const {
    if (const TextPictures* pictures = GetPictures()) shape.textures.push_back(pictures->texture);
    shape.corners.reserve(from.characters.size() * 4);
    shape.triangles.reserve(from.characters.size() * 6);
    GlyphStyle glyphStyle = GetGlyphStyle(from.characters.back());
    for (const TextLayout::Character& c : from.characters) {
        glyphStyle.size = c.size;
        glyphStyle.bold = c.bold;
        Color tint = GetColor();
        if (c.color >= 0) {
            const Color tagged = Legible(from.colors[std::size_t(c.color)]);
            // A tag replaces the colour but not the fading: alpha 0.5 in both gives 0.25.
            tint = tagged.WithAlpha(tagged.a * tint.a);
        }
        if (c.picture)
            AddPicture(shape, c);
        else
            AddCharacter(shape, c, glyphStyle, tint);
    }
}

void Text::AddCharacter(Shape2D& shape, const TextLayout::Character& c, const GlyphStyle& glyphStyle, Tint tint) const {
    const Glyph glyph = c.drawn ? Fonts::Get(glyphStyle, c.code) : Glyph{{0, 0, c.advance, 0}, {}};
    shape.AddQuad(ToUnits(c.pen, glyph.box), glyph.uv, tint, Corner2D::glyphs);
    for (std::size_t i = 0; i < 4; ++i) shape.corners[shape.corners.size() - 1 - i].edge = edgeColor;
    // A character that does not show loses its triangles but keeps its four corners, so corner 4 *
    // i still belongs to character i.
    if (!c.drawn) shape.triangles.resize(shape.triangles.size() - 6);
}

// As high as the font, its middle level with that of the characters.
void Text::AddPicture(Shape2D& shape, const TextLayout::Character& c) const {
    // With an ascent of 0.9 and a descent of 0.2, the picture reaches from -0.15 to 0.85 of its
    // side; its middle, 0.35, is that of the characters.
    const float side = c.size, low = (Fonts::ascent - Fonts::descent - 1) / 2 * side;
    shape.AddQuad(ToUnits(c.pen, {0, std::round(low), side, side}), *c.picture, Color{1, 1, 1, GetAlpha()});
}

// The pen counts from the upper left corner with y upwards, so lines below have a negative y: in
// an area from 100 to 150 at scale 2, a pen at -20 is at 140.
Area Text::ToUnits(Vec2 pen, const Area& pixels) const {
    const float unit = 1 / Canvas::GetScale();
    const Area area = GetRect().GetArea();
    return {area.x + (pen.x + pixels.x) * unit, area.y + area.height + (pen.y + pixels.y) * unit, pixels.width * unit,
            pixels.height * unit};
}
