/*
 * Finds font files with fontconfig, opens them with FreeType and draws characters on demand into
 * one shared texture. Fonts::Get looks in the cache first; on a miss Draw makes grey masks of body
 * and edge, and Place packs both into the two channels. When there is no room, everything is
 * thrown out, the era rises and the character is drawn again. Advances are kept apart from this
 * and need no graphics processor. Prepare only queues characters, which DrawPrepared later sends
 * through Get. The cache and faces are shared without locks, so calls must not overlap.
 */
#include "engine/draw/Font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <chrono>
#include <deque>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

namespace {
constexpr int smallestTexture = 2048, largestTexture = 4096;
constexpr int gap = 1;  // between characters, so that smoothing never reaches a neighbour

// Two regions of one typeface in two weights, and one with serifs for titles; without it, whatever the system has for
// Chinese.
constexpr struct {
    const char* family;
    bool bold;
} cuts[] = {{"Noto Sans CJK SC", false}, {"Noto Sans CJK SC", true},  {"Noto Sans CJK TC", false},
            {"Noto Sans CJK TC", true},  {"Noto Serif CJK SC", true}, {"Noto Serif CJK TC", true}};
// Indexed by FontRole, so the order must match the enum: Title 4, Simplified 0, Traditional 2,
// English 0, TraditionalTitle 5. Below firstTitle each regular cut is followed directly by its
// bold one.
constexpr int firstTitle = 4, cutOf[] = {firstTitle, 0, 2, 0, firstTitle + 1};  // by role

struct FontFile {
    std::string path;
    int face = 0;  // in a collection
};

// Leaves the path empty when nothing is found. Otherwise it is the nearest match, which may be
// another family than the one asked for.
FontFile FindFile(const char* family, bool bold) {
    FcPattern* wanted = FcPatternCreate();
    // Families count in the order they are added, so "sans" is only the fallback.
    for (const char* name : {family, "sans"})
        FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(name));
    FcPatternAddString(wanted, FC_LANG, reinterpret_cast<const FcChar8*>("zh"));
    FcPatternAddInteger(wanted, FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    // FcFontMatch expects a pattern that has been through both substitutions.
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result = FcResultNoMatch;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    FcPatternDestroy(wanted);
    FontFile file;
    if (!found) return file;
    FcChar8* path = nullptr;
    // The string belongs to the found pattern, so it is copied before that is destroyed.
    if (FcPatternGetString(found, FC_FILE, 0, &path) == FcResultMatch) file.path = reinterpret_cast<const char*>(path);
    FcPatternGetInteger(found, FC_INDEX, 0, &file.face);
    FcPatternDestroy(found);
    return file;
}

// All at once: the library that finds them then gives its memory back.
const FontFile& FileOf(int cut) {
    static const std::vector<FontFile> files = [] {
        std::vector<FontFile> found;
        for (const auto& each : cuts) found.push_back(FindFile(each.family, each.bold));
        FcFini();
        return found;
    }();
    return files[std::size_t(cut)];
}

// An opened font with the pixel size set last, so that the size is only changed when it differs.
// The face stays null when opening failed. Advances are in shares of the font's size and thus hold
// for all sizes.
struct Face {
    FT_Face face = nullptr;
    int size = 0;
    std::unordered_map<char32_t, float> advances;
};

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) Log::Error("no characters can be drawn");
        return made;
    }();
    return library;
}

Face& FaceOf(FontRole font, bool bold) {
    static Face faces[std::size(cuts)];
    static bool opened[std::size(cuts)] = {};
    int cut = cutOf[int(font)];
    // Bold Simplified goes from cut 0 to 1, while a bold Title stays at 4.
    if (bold && cut < firstTitle) ++cut;  // titles are always bold
    // Marked as opened before the attempt, so a font that fails is tried and logged once and its
    // null face is returned from then on.
    if (std::exchange(opened[cut], true)) return faces[cut];
    const FontFile& file = FileOf(cut);
    if (file.path.empty() || FT_New_Face(Library(), file.path.c_str(), file.face, &faces[cut].face) != 0)
        Log::Error("the font {0} cannot be opened", cuts[cut].family);
    return faces[cut];
}

// A grey picture of an outline, placed by its upper left corner from the pen.
struct Mask {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    std::uint8_t At(int x, int y) const {  // from the pen, y up
        // Row 0 is the top one: with top = 9, y = 9 reads row 0 and y = 0 reads row 9. Places
        // outside count as empty, so Place may ask for any pixel around both masks.
        const int column = x - left, row = top - y;
        if (column < 0 || row < 0 || column >= width || row >= height) return 0;
        return pixels[std::size_t(row) * std::size_t(width) + std::size_t(column)];
    }
};

Mask Draw(FT_Glyph outline) {
    Mask mask;
    FT_Glyph drawn = outline;
    // The zero keeps the outline alive: the bitmap is a new glyph, released below, and the outline
    // stays with the caller.
    if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, 0) != 0) return mask;
    const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(drawn);
    mask.left = bitmap->left;
    // FreeType gives the upper edge of the picture; one less is the y of its highest row of
    // pixels.
    mask.top = bitmap->top - 1;
    mask.width = int(bitmap->bitmap.width);
    mask.height = int(bitmap->bitmap.rows);
    mask.pixels.resize(std::size_t(mask.width) * std::size_t(mask.height));
    // Row by row, because the pitch of the bitmap can be larger than its width.
    for (int y = 0; y < mask.height; ++y)
        std::memcpy(mask.pixels.data() + y * mask.width, bitmap->bitmap.buffer + y * bitmap->bitmap.pitch,
                    std::size_t(mask.width));
    FT_Done_Glyph(drawn);
    return mask;
}

Mask DrawEdge(FT_Glyph outline, int width) {
    static const FT_Stroker stroker = [] {
        FT_Stroker made = nullptr;
        FT_Stroker_New(Library(), &made);
        return made;
    }();
    // The radius is in 1/64 of a pixel: a width of 3 becomes 192.
    FT_Stroker_Set(stroker, width * 64, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph wide = outline;
    // Takes the outer border only, which fills to a shape that covers the body too. If this fails,
    // the plain body serves as the edge.
    if (FT_Glyph_StrokeBorder(&wide, stroker, 0, 0) != 0) return Draw(outline);
    Mask mask = Draw(wide);
    FT_Done_Glyph(wide);
    return mask;
}

// Characters stand in rows, each as high as its first one needs.
class Shelves {
public:
    void Clear(int textureSize) { size = textureSize, x = gap, y = gap, height = 0; }
    // Places from left to right and never returns to an earlier row. With size 2048, a width of 30
    // at x = 2030 would need 2061, so a new row begins above the highest character of this one.
    // Left and bottom are set only on success.
    bool Take(int width, int wantedHeight, int& left, int& bottom) {
        if (x + width + gap > size) {
            x = gap;
            y += height + gap;
            height = 0;
        }
        if (y + std::max(height, wantedHeight) + gap > size) return false;
        left = x;
        bottom = y;
        x += width + gap;
        height = std::max(height, wantedHeight);
        return true;
    }

private:
    int size = smallestTexture, x = gap, y = gap, height = 0;
};

std::uint64_t KeyOf(const GlyphStyle& style, char32_t character) {
    // Each part has its own bits: 21 for the character, 16 for the size, 8 each for the edge's
    // width and drop, 3 for the font, then bold. A ninth font role would run into the bold bit.
    return std::uint64_t(character) | std::uint64_t(style.size) << 21 | std::uint64_t(style.edge.width) << 37 |
           std::uint64_t(style.edge.drop) << 45 | std::uint64_t(style.font) << 53 | std::uint64_t(style.bold) << 56;
}

struct {
    std::unordered_map<std::uint64_t, Glyph> glyphs;
    std::deque<std::pair<GlyphStyle, char32_t>> prepared;
    std::shared_ptr<Texture> texture;
    int textureSize = smallestTexture;
    Shelves shelves;
    std::uint32_t era = 1;
    std::int64_t fullIn = -1;  // the frame in which the texture was full last
    bool drawn = false;        // the glyphs were made while something could be drawn
} cache;

// Forgets where everything stands but keeps the texture, whose pixels are overwritten bit by bit.
// The higher era tells holders of glyphs that their uv no longer holds.
void BeginAnew() {
    cache.glyphs.clear();
    cache.shelves.Clear(cache.textureSize);
    ++cache.era;
    cache.drawn = Gpu::IsOn();
}

// It fills up over the hours. Twice in a frame means that it is too small for what is on the screen.
void MakeRoom() {
    const bool grows = cache.fullIn == Clock::FrameCount() && cache.textureSize < largestTexture;
    cache.fullIn = Clock::FrameCount();
    // Dropping the texture lets GetTexture make one of the new size. This must come before
    // BeginAnew, which gives the size to the shelves. At 4096 it no longer grows and is only
    // emptied.
    if (grows) cache.textureSize *= 2, cache.texture = nullptr;
    BeginAnew();
}

bool Place(const Mask& body, const Mask& edge, int drop, Glyph& glyph) {
    const bool hasEdge = edge.width > 0;
    const int left = hasEdge ? std::min(body.left, edge.left) : body.left;
    const int right = hasEdge ? std::max(body.left + body.width, edge.left + edge.width) : body.left + body.width;
    const int top = hasEdge ? std::max(body.top, edge.top) : body.top;
    // The lowest row, itself included: a body with top 9 and height 10 ends at 9 - 10 + 1 = 0. The
    // drop moves only the edge's lower end.
    const int bottom =
        (hasEdge ? std::min(body.top - body.height, edge.top - edge.height - drop) : body.top - body.height) + 1;
    const int width = right - left, height = top - bottom + 1;
    int x = 0, y = 0;
    if (!cache.shelves.Take(width, height, x, y)) return false;
    std::vector<std::uint8_t> pixels;
    pixels.reserve(std::size_t(width) * std::size_t(height) * 2);
    // From the bottom up, since Update takes the lower row first.
    for (int row = bottom; row <= top; ++row)
        for (int column = left; column < right; ++column) {
            std::uint8_t around = 0;
            // The shadow is the edge smeared downwards: with a drop of 2, row 0 takes the
            // strongest of the edge's rows 0, 1 and 2.
            for (int fall = 0; hasEdge && fall <= drop; ++fall) around = std::max(around, edge.At(column, row + fall));
            pixels.push_back(body.At(column, row));
            pixels.push_back(around);
        }
    Fonts::GetTexture().Update(x, y, width, height, pixels.data());
    glyph.box = {float(left), float(bottom), float(width), float(height)};
    const float unit = 1.f / float(cache.textureSize);
    glyph.uv = {float(x) * unit, float(y) * unit, float(width) * unit, float(height) * unit};
    return true;
}

// False when the texture is full.
bool Draw(const GlyphStyle& style, char32_t character, Glyph& glyph) {
    Face& face = FaceOf(style.font, style.bold);
    // Failures return true as well: the glyph stays empty and is kept as a blank, where false
    // would make the caller empty the texture for nothing.
    if (!face.face) return true;
    if (face.size != style.size) FT_Set_Pixel_Sizes(face.face, 0, style.size);
    face.size = style.size;
    const FT_UInt index = FT_Get_Char_Index(face.face, character);
    FT_Glyph outline = nullptr;
    if (FT_Load_Glyph(face.face, index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return true;
    // A copy of our own, because the face's slot is overwritten by the next load. It has to be
    // released below.
    if (FT_Get_Glyph(face.face->glyph, &outline) != 0) return true;
    const Mask body = Draw(outline);
    bool fits = true;
    // Blanks such as spaces have no pixels and take no room.
    if (body.width > 0) {
        const bool hasEdge = style.edge.width > 0 || style.edge.drop > 0;
        // A drop without a width needs no stroke: the body itself is what falls as a shadow.
        const Mask edge = !hasEdge ? Mask{} : style.edge.width > 0 ? DrawEdge(outline, style.edge.width) : body;
        fits = Place(body, edge, style.edge.drop, glyph);
    }
    FT_Done_Glyph(outline);
    return fits;
}
}  // namespace

float Fonts::GetAdvance(FontRole font, bool bold, char32_t character) {
    Face& face = FaceOf(font, bold);
    // Half the font's size is entered first and remains when the face or the advance cannot be
    // read.
    const auto [known, isNew] = face.advances.try_emplace(character, 0.5f);
    if (!isNew || !face.face) return known->second;
    // Unscaled font units leave the face's pixel size alone: 500 units at 1000 per em give 0.5.
    FT_Fixed units = 0;
    if (FT_Get_Advance(face.face, FT_Get_Char_Index(face.face, character), FT_LOAD_NO_SCALE, &units) == 0)
        known->second = float(units) / float(face.face->units_per_EM);
    return known->second;
}

Glyph Fonts::Get(const GlyphStyle& style, char32_t character) {
    // Glyphs made while nothing could be drawn are empty, so they must go once drawing is
    // possible, and the reverse.
    if (cache.drawn != Gpu::IsOn()) BeginAnew();
    const auto [known, isNew] = cache.glyphs.try_emplace(KeyOf(style, character));
    if (!isNew || !cache.drawn) return known->second;
    Glyph glyph;
    if (!Draw(style, character, glyph)) {
        MakeRoom();
        Draw(style, character, glyph);
        // MakeRoom cleared the map, so the reference in known is gone and the entry is looked up
        // anew. A character that does not fit even now is kept as a blank.
        return cache.glyphs[KeyOf(style, character)] = glyph;
    }
    return known->second = glyph;
}

Texture& Fonts::GetTexture() {
    const int size = cache.textureSize;
    // Made at the first use and again after growing, so the reference must not be held across
    // calls to Get.
    if (!cache.texture) cache.texture = Texture::Make(size, size, Texture::Format::Pair, {});
    return *cache.texture;
}

std::uint32_t Fonts::GetEra() {
    // Checked here too, so that the era already tells of a switch before the first glyph is
    // fetched.
    if (cache.drawn != Gpu::IsOn()) BeginAnew();
    return cache.era;
}

void Fonts::Prepare(const GlyphStyle& style, std::string_view characters) {
    for (const char32_t character : ToUtf32(characters)) cache.prepared.emplace_back(style, character);
}

void Fonts::DrawPrepared(double seconds) {
    using std::chrono::steady_clock;
    if (!Gpu::IsOn() || cache.prepared.empty()) return;
    const auto end = steady_clock::now() + std::chrono::duration<double>(seconds);
    // Time is checked between characters, so the last one may run past the end.
    while (!cache.prepared.empty() && steady_clock::now() < end) {
        // Copies, because the entry is destroyed by the next line.
        const auto [style, character] = cache.prepared.front();
        cache.prepared.pop_front();
        const std::uint32_t era = GetEra();
        Get(style, character);
        // Going on would only push out characters that were just drawn.
        if (GetEra() != era) cache.prepared.clear();  // the texture is too small for all of them
    }
}
