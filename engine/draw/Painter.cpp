/*
 * Collects shapes into one list of corners and one of triangles, and draws them later as a row of
 * calls, each a range of the triangles with its own textures and material. Add chooses or opens a
 * call, gives the shape's textures slots in it, moves the corners to target pixels and then
 * appends the triangles, cut to the clip if needed. That order matters, because a call's range
 * starts where the triangles ended when it was opened. Drawing uploads the lists once after a
 * change and runs the calls in the order they were made, with shaders built on first need.
 */
#include "engine/draw/Painter.h"

#include "engine/base/Format.h"
#include "engine/draw/Font.h"

namespace {
// The numbers are the locations in the vertex stage. The last entry reads two whole bytes
// beginning at picture: the shader takes the first as the slot and the second as greyness.
const VertexLayout layout{sizeof(Corner2D),
                          {{0, 2, VertexAttribute::Type::Float, offsetof(Corner2D, at)},
                           {1, 2, VertexAttribute::Type::Float, offsetof(Corner2D, uv)},
                           {2, 4, VertexAttribute::Type::Byte, offsetof(Corner2D, color)},
                           {3, 4, VertexAttribute::Type::Byte, offsetof(Corner2D, edge)},
                           {4, 2, VertexAttribute::Type::WholeByte, offsetof(Corner2D, picture)}}};

// Colours are multiplied by their alpha here, so the later stages mix premultiplied values. The
// edge serves twice: as the rim colour of characters and, by its red and green, as the place that
// a look receives.
constexpr std::string_view vertexStage = R"(
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 edge;
layout(location = 4) in vec2 kind;
uniform vec2 targetSize;
out vec2 atTexture;
out vec4 tint, rim;
out vec2 share;
flat out vec2 kindOf;
void main() {
    atTexture = uv;
    tint = vec4(color.rgb * color.a, color.a);
    rim = vec4(edge.rgb * edge.a, edge.a) * color.a;
    share = edge.rg;
    kindOf = kind;
    gl_Position = vec4(at / targetSize * 2.0 - 1.0, 0.0, 1.0);
}
)";

// PICK_PICTURE is a define written by GetShader; where no slot matches, the colour stays white and
// the tint alone shows. Characters replace the result after the look has run, so a look does not
// alter them. Their rim shows just where the fill leaves room.
constexpr std::string_view fragmentStage = R"(
uniform sampler2D glyphs, picture0, picture1, picture2, picture3, picture4, picture5, picture6;
in vec2 atTexture;
in vec4 tint, rim;
in vec2 share;
flat in vec2 kindOf;
out vec4 result;
void main() {
    int slot = int(kindOf.x);
    vec4 color = vec4(1.0);
    PICK_PICTURE
    float grey = dot(color.rgb, vec3(0.299, 0.587, 0.114)) * 0.8;
    result = mix(color, vec4(vec3(grey), color.a), kindOf.y / 255.0) * tint;
#ifdef HAS_LOOK
    result = Look(result, share);
#endif
#ifdef HAS_GLYPHS
    vec2 cover = texture(glyphs, atTexture).rg;
    if (slot == 255) result = tint * cover.r + rim * cover.g * (1.0 - cover.r);
#endif
}
)";

// A static inside the function exists from its first use, so AddLook can run while the statics of
// other files are still being made.
std::map<std::string, std::string, std::less<>>& Looks() {
    static std::map<std::string, std::string, std::less<>> looks;
    return looks;
}

// By the name of a look; the plain one has none.
const Shader& GetShader(const std::string& look, std::size_t pictures, bool hasGlyphs) {
    static std::map<std::tuple<std::string, std::size_t, bool>, std::shared_ptr<Shader>> shaders;
    std::shared_ptr<Shader>& shader = shaders[{look, pictures, hasGlyphs}];
    if (shader) return *shader;
    // The name and its text are one define. Two pictures give a test for slot 0 that reads
    // picture0, then one for slot 1 that reads picture1; no pictures leave it empty.
    std::string pick = "PICK_PICTURE";
    for (std::size_t i = 0; i < pictures; ++i)
        pick += Format(" if (slot == {0}) color = texture(picture{0}, atTexture);", i);
    std::vector<std::string_view> defines{pick};
    if (!look.empty()) defines.push_back("HAS_LOOK");
    if (hasGlyphs) defines.push_back("HAS_GLYPHS");
    // The look's body stands before the stage, because main calls Look.
    const std::string fragment = (look.empty() ? "" : Looks()[look]) + std::string(fragmentStage);
    shader = Shader::Make("pages " + look, vertexStage, fragment, defines);
    // Characters use texture unit 0 and pictures 1 to 7, just as DrawCalls binds them.
    shader->Set("glyphs", 0);
    for (int i = 0; i < 7; ++i) shader->Set(Format("picture{0}", i), i + 1);
    return *shader;
}

// What one more call costs, in pixels that read one more texture.
constexpr float priceOfCall = 10000;

// Before any clip.
float CountPixels(const Shape2D& shape, const Painter::Place& place) {
    // The area of the bounding box, scaled by the determinant of the place: a box of 100 by 50 at
    // double size counts 5000 * 4 = 20000 pixels.
    Vec2 low(INFINITY), high(-INFINITY);
    for (const Corner2D& corner : shape.corners) low = glm::min(low, corner.at), high = glm::max(high, corner.at);
    return (high.x - low.x) * (high.y - low.y) * std::abs(place.right.x * place.up.y - place.right.y * place.up.x);
}

struct Lists {
    std::vector<Corner2D> corners;
    std::vector<std::uint32_t> triangles;
};
constexpr std::size_t mostSpares = 4;
std::vector<Lists>& Spares() {
    static auto* spares = new std::vector<Lists>;  // never destroyed: painters may end after the statics
    return *spares;
}

// Only place and texture position are mixed; the other values come whole from the nearer end,
// since a slot number between two others would name a wrong picture.
Corner2D Between(const Corner2D& a, const Corner2D& b, float share) {
    Corner2D result = share < 0.5f ? a : b;
    result.at = glm::mix(a.at, b.at, share);
    result.uv = glm::mix(a.uv, b.uv, share);
    return result;
}

// How far a corner lies inside one side of the area.
float Inside(const Corner2D& corner, const Area& area, int side) {
    // Left, right, bottom, top; below 0 is outside. With x 10 and width 100, a corner at 120 gives
    // -10 for side 1.
    switch (side) {
        case 0:
            return corner.at.x - area.x;
        case 1:
            return area.x + area.width - corner.at.x;
        case 2:
            return corner.at.y - area.y;
        default:
            return area.y + area.height - corner.at.y;
    }
}
}  // namespace

bool Painter::AddLook(ShaderLook look, std::string_view body) {
    Looks()[look.name] = body;
    return Material::AddLook(std::move(look));
}

// A page that opens takes over the memory of one that closed, instead of growing its lists from nothing.
Painter::Painter() : geometry(layout) {
    if (Spares().empty()) return;
    corners = std::move(Spares().back().corners);
    triangles = std::move(Spares().back().triangles);
    Spares().pop_back();
}

Painter::~Painter() {
    // Empties the lists but keeps their memory, which is what the next painter takes over.
    Clear();
    if (Spares().size() < mostSpares) Spares().push_back({std::move(corners), std::move(triangles)});
}

void Painter::Clear() {
    corners.clear();
    triangles.clear();
    calls.clear();
    part = 0;
    uploaded = false;
}

// The call opened here still bears the old number and stays empty. The next Add sees that the
// number differs and opens another. Shapes before the first Split are part 0, those after it part
// 1.
int Painter::Split() {
    BeginCall();
    return ++part;
}

// Closes the call before it: if 30 indices are there, that one ends at 30 and the new one begins
// there.
void Painter::BeginCall(std::shared_ptr<Material> material) {
    if (!calls.empty()) calls.back().count = int(triangles.size()) - calls.back().first;
    calls.push_back({.first = int(triangles.size()), .part = part, .material = std::move(material)});
}

// Goes on with the last call as long as everything in it can be drawn together, and is cheaper so.
void Painter::FindCall(const Shape2D& shape, const Place& place, const std::shared_ptr<Material>& material) {
    const std::shared_ptr<Material> look = material && Looks().contains(material->GetShader()) ? material : nullptr;
    // Materials are compared by pointer, so two equal ones still part the calls.
    if (calls.empty() || calls.back().part != part || calls.back().material != look) BeginCall(look);
    // Taken after BeginCall, which may move the calls in memory; after the next BeginCall it must
    // not be used.
    const Call& last = calls.back();
    const bool hasGlyphs = std::ranges::any_of(shape.corners, [](auto& at) { return at.picture == Corner2D::glyphs; });
    const std::size_t missing = std::size_t(std::ranges::count_if(
        shape.textures, [&](auto& texture) { return std::ranges::count(last.textures, texture) == 0; }));
    const float pixels = CountPixels(shape, place), own = float(shape.textures.size() + hasGlyphs),
                present = float(last.textures.size() + last.hasGlyphs),
                added = float(missing + (hasGlyphs && !last.hasGlyphs));
    // Old pixels pay for the textures added, new ones for those they don't use. A call of 40000
    // pixels with one texture and a shape of 2000 with another give 40000 + 2000 = 42000, so a new
    // call is cheaper; with 5000 and 3000 it is 8000 and they share.
    const float needlessReads = last.pixels * added + pixels * (present + added - own);
    if (last.textures.size() + missing > slots || needlessReads > priceOfCall) BeginCall(look);
    calls.back().hasGlyphs |= hasGlyphs;
    calls.back().pixels += pixels;
}

// Needs FindCall to have run for the shape, as that leaves enough free slots in the last call.
std::uint8_t Painter::FindSlot(const std::shared_ptr<Texture>& texture) {
    std::vector<std::shared_ptr<Texture>>& textures = calls.back().textures;
    const auto found = std::find(textures.begin(), textures.end(), texture);
    const std::size_t slot = std::size_t(found - textures.begin());
    if (found == textures.end()) textures.push_back(texture);
    return std::uint8_t(slot);
}

void Painter::Add(const Shape2D& shape, const Place& place, const std::shared_ptr<Material>& material) {
    // Left before uploaded is reset, so an invisible shape costs no new upload.
    if (shape.triangles.empty() || place.alpha <= 0.002f) return;
    uploaded = false;
    FindCall(shape, place, material);
    // From the shape's own picture numbers to the slots of the call: its picture 0 may be slot 2
    // here.
    std::uint8_t slotOf[slots] = {};
    for (std::size_t i = 0; i < shape.textures.size() && i < slots; ++i) slotOf[i] = FindSlot(shape.textures[i]);

    const std::uint32_t first = std::uint32_t(corners.size());
    Vec2 origin = place.origin;
    // Shifts the whole shape so that its anchor meets a whole pixel: origin 10.3 and anchor 5 give
    // 15.3, so the origin becomes 10.
    if (place.crisp) {
        const Vec2 anchor = origin + place.right * place.anchor.x + place.up * place.anchor.y;
        origin += glm::round(anchor) - anchor;
    }
    corners.insert(corners.end(), shape.corners.begin(), shape.corners.end());
    const Vec2 right = place.right, up = place.up;
    const float alpha = place.alpha;
    const bool rounds = place.crisp && shape.upright;
    for (Corner2D& corner : std::span(corners).subspan(first)) {
        corner.at = origin + right * corner.at.x + up * corner.at.y;
        // Characters keep their mark and their exact corners; rounding each corner would change
        // the widths of letters.
        if (corner.picture != Corner2D::glyphs) {
            corner.picture = slotOf[std::min<std::size_t>(corner.picture, slots - 1)];
            if (rounds) corner.at = glm::round(corner.at);
        }
        // The edge needs no change, as the vertex stage multiplies the rim by this alpha too.
        // Adding 0.5 rounds: 255 at half gives 128.
        if (alpha != 1) corner.color.a = std::uint8_t(float(corner.color.a) * alpha + 0.5f);
    }
    AddTriangles(shape, first, place.clip);
    // Kept right after each shape, so the last call can be drawn without being closed.
    calls.back().count = int(triangles.size()) - calls.back().first;
}

// Only a shape that lies across the edge of the clip is cut triangle by triangle.
void Painter::AddTriangles(const Shape2D& shape, std::uint32_t first, const std::optional<Area>& clip) {
    const std::vector<std::uint16_t>& own = shape.triangles;
    if (clip) {
        Vec2 low = corners[first].at, high = low;
        for (const Corner2D& corner : std::span(corners).subspan(first)) {
            low = glm::min(low, corner.at);
            high = glm::max(high, corner.at);
        }
        const Vec2 from(clip->x, clip->y), to = from + Vec2(clip->width, clip->height);
        // Nothing refers to the new corners yet, so they can simply be taken back.
        if (high.x < from.x || high.y < from.y || low.x > to.x || low.y > to.y) return corners.resize(first);
        if (low.x < from.x || low.y < from.y || high.x > to.x || high.y > to.y) {
            for (std::size_t i = 0; i + 2 < own.size(); i += 3)
                Cut(first + own[i], first + own[i + 1], first + own[i + 2], *clip);
            return;
        }
    }
    const std::size_t before = triangles.size();
    triangles.resize(before + own.size());
    std::ranges::transform(own, triangles.data() + before, [first](std::uint32_t index) { return first + index; });
}

// Drops a triangle that lies wholly beyond one side, keeps one that is wholly inside with its own
// corners, and cuts the rest. Three corners beyond different sides prove nothing, as the middle
// may still be visible.
void Painter::Cut(std::uint32_t a, std::uint32_t b, std::uint32_t c, const Area& clip) {
    const std::uint32_t indices[3] = {a, b, c};
    bool whole = true;
    for (int side = 0; side < 4; ++side) {
        int outside = 0;
        for (const std::uint32_t index : indices) outside += Inside(corners[index], clip, side) < 0;
        if (outside == 3) return;
        whole = whole && outside == 0;
    }
    if (whole) {
        triangles.insert(triangles.end(), {a, b, c});
        return;
    }
    std::vector<Corner2D> polygon{corners[a], corners[b], corners[c]}, next;
    // Each side cuts what the side before left over, so a triangle may gain corners, or lose all
    // of them.
    for (int side = 0; side < 4; ++side) {
        next.clear();
        for (std::size_t i = 0; i < polygon.size(); ++i) {
            const Corner2D &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
            const float start = Inside(from, clip, side), end = Inside(to, clip, side);
            if (start >= 0) next.push_back(from);
            // Start and end have different signs here, so the divisor is not 0. From 6 inside to 2
            // outside the crossing lies at 6 / 8 = 0.75 of the way.
            if ((start >= 0) != (end >= 0)) next.push_back(Between(from, to, start / (start - end)));
        }
        std::swap(polygon, next);
    }
    // A fan around the first corner: five corners give three triangles, fewer than three give
    // none.
    const std::uint32_t first = std::uint32_t(corners.size());
    corners.insert(corners.end(), polygon.begin(), polygon.end());
    for (std::uint32_t i = 2; i < polygon.size(); ++i)
        triangles.insert(triangles.end(), {first, first + i - 1, first + i});
}

void Painter::Draw(int targetWidth, int targetHeight) { DrawCalls(-1, targetWidth, targetHeight); }
void Painter::Draw(int wanted, int targetWidth, int targetHeight) { DrawCalls(wanted, targetWidth, targetHeight); }

// A negative number means all parts. Without a GPU nothing is marked as uploaded, so the lists
// still go up at a later draw.
void Painter::DrawCalls(int wanted, int targetWidth, int targetHeight) {
    if (!Gpu::IsOn() || triangles.empty()) return;
    if (!uploaded) {
        geometry.SetVertices(corners, true);
        geometry.SetIndices(std::span<const std::uint32_t>(triangles), true);
        uploaded = true;
    }
    Gpu::SetState({.blend = DrawState::Blend::Normal});
    Fonts::GetTexture().Bind(0);
    for (const Call& call : calls) {
        if (call.count == 0 || (wanted >= 0 && call.part != wanted)) continue;
        for (std::size_t i = 0; i < call.textures.size(); ++i)
            (call.textures[i] ? call.textures[i] : Texture::White())->Bind(int(i) + 1);
        const Shader& shader =
            GetShader(call.material ? call.material->GetShader() : "", call.textures.size(), call.hasGlyphs);
        shader.Use();
        shader.Set("targetSize", Vec2(targetWidth, targetHeight));
        // Unit 8 is the first one behind the characters and the seven pictures.
        if (call.material) call.material->Apply(shader, int(slots) + 1);
        geometry.Draw(call.first, call.count);
    }
}
