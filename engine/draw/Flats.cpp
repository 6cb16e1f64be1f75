/*
 * Draws pictures, texts and ground marks as flat quads placed by their nodes. Each Draw asks the
 * draw list whether the thing is needed at its place and reach, and only then calls BeginEffect
 * with the material and adds corners. Axes come from the node's matrix or from the camera. Sprites
 * and texts keep results between draws: the part of the picture to show, and a layout that lasts
 * until the text is set again.
 */
#include "engine/draw/Flats.h"

#include "engine/assets/Assets.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/EffectPictures.h"

DESCRIBED(SpriteView);
DESCRIBED(TextView);
DESCRIBED(GroundMark);

// The node's own axes, or the camera's at the node's scale.
static void GetAxes(const Node& node, const CameraView& view, bool facesCamera, Vec3& right, Vec3& up) {
    const Mat4& place = node.GetMatrix();
    right = Vec3(place[0]), up = Vec3(place[1]);
    // Only the directions are the camera's. The lengths stay the node's, so scaling the node still
    // scales what faces the camera.
    if (facesCamera) right = view.right * glm::length(right), up = view.up * glm::length(up);
}

// Pictures

void SpriteView::Describe(Class<SpriteView>& c) {
    c.base<Renderer>()
        .field("sprite", &SpriteView::asset)
        .field("picture", &SpriteView::picture)
        .field("size", &SpriteView::size)
        .field("color", &SpriteView::color)
        .field("additive", &SpriteView::additive)
        .field("facesCamera", &SpriteView::facesCamera)
        .field("upright", &SpriteView::upright);
}

std::shared_ptr<Material> SpriteView::MakeMaterial() const {
    return EffectPictures::GetMaterial(sprite ? sprite->GetTexture() : nullptr);
}

void SpriteView::Created() {
    // A sprite's path comes first. Without one, a sprite that was set or copied before keeps its
    // uv, and the picture's name counts only when there is no sprite at all.
    if (!asset.empty())
        SetSprite(Assets::Load<Sprite>(asset));
    else if (!sprite)
        uv = EffectPictures::Find(picture);
}

void SpriteView::SetSprite(std::shared_ptr<Sprite> value) {
    sprite = std::move(value);
    uv = sprite ? sprite->GetUv() : Area{0, 0, 1, 1};
    // MakeMaterial builds on the sprite's texture, so a material made for the old sprite must not
    // stay.
    SetMaterial(nullptr);
}

void SpriteView::CopyFrom(const Component& original, const CopyMap& copies) {
    // Neither of these is a described field, so they are carried over by hand. The original has to
    // be a SpriteView.
    sprite = static_cast<const SpriteView&>(original).sprite;
    uv = static_cast<const SpriteView&>(original).uv;
    Renderer::CopyFrom(original, copies);
}

void SpriteView::Draw(DrawList& list) {
    Vec3 right, up;
    GetAxes(GetNode(), list.GetView(), facesCamera, right, up);
    if (upright) {
        const Vec3 across = list.GetView().right;
        // Overrides what GetAxes chose: the camera's right is flattened to the horizontal and up
        // becomes the world's y, both at their former lengths.
        right = glm::normalize(Vec3(across.x, 0, across.z)) * glm::length(right), up = {0, glm::length(up), 0};
    }
    const Vec3 at = GetNode().GetPosition();
    // A generous reach: a picture of size 1 by 1 at scale 1 asks with 2, though its corners are
    // only about 0.71 away.
    if (!list.Needs(at, glm::length(right) * size.x + glm::length(up) * size.y, false)) return;
    list.BeginEffect(GetMaterial(), GetSortingOrder(), at);
    list.AddPicture(at, right * size.x * 0.5f, up * size.y * 0.5f, uv, Tint(color), additive, facesCamera,
                    EffectPictures::FindShown(*GetMaterial(), uv));
}

// Texts

void TextView::Describe(Class<TextView>& c) {
    c.base<Renderer>()
        .property("text", &TextView::GetText, &TextView::SetText)
        .field("size", &TextView::size)
        .field("color", &TextView::color)
        .field("outline", &TextView::outline)
        .field("font", &TextView::font)
        .field("bold", &TextView::bold)
        .field("facesCamera", &TextView::facesCamera);
}

std::shared_ptr<Material> TextView::MakeMaterial() const { return EffectPictures::GetMaterial(); }

void TextView::Draw(DrawList& list) {
    constexpr float pixels = 48;  // drawn at this size, whatever its size in the world
    const Vec3 at = GetNode().GetPosition();
    // The reach counts bytes, not characters: ten plain letters at size 0.5 give 2.5, and
    // characters of several bytes give more.
    if (text.empty() || !list.Needs(at, size * float(text.size()) * 0.5f, false)) return;
    if (!arranged) {
        TextStyle style;
        style.font = font, style.bold = bold, style.size = pixels, style.unit = pixels / 24, style.wrap = false;
        layout.Arrange(text, style, Vec2(0));
        arranged = true;
    }
    Vec3 right, up;
    GetAxes(GetNode(), list.GetView(), facesCamera, right, up);
    // The layout is in pixels of the 48 pixel drawing. At size 0.5 one pixel becomes 0.5 / 48, so
    // 48 of them span 0.5 in the node's space.
    right *= size / pixels, up *= size / pixels;
    list.BeginEffect(GetMaterial(), GetSortingOrder(), at);
    for (const TextLayout::Character& character : layout.characters) {
        if (!character.drawn) continue;
        const GlyphStyle style{font, character.bold, character.size, {3, 0}};
        // Fetched at every draw and not kept in the layout, because a glyph is valid only until
        // the era changes.
        const Glyph glyph = Fonts::Get(style, character.code);
        // A negative index means that no colour of the layout applies.
        const Color own = character.color >= 0 ? layout.colors[std::size_t(character.color)] : color;
        const Tint tint(own.WithAlpha(own.a * color.a));
        const auto corner = [&](float x, float y) {
            const Vec2 place =
                character.pen + Vec2(glyph.box.x + glyph.box.width * x, glyph.box.y + glyph.box.height * y);
            const Vec2 uv{glyph.uv.x + glyph.uv.width * x, glyph.uv.y + glyph.uv.height * y};
            // The outline must lie within 0..1, as 1 already fills the byte with 255.
            return EffectCorner{at + right * place.x + up * place.y, uv, tint, 0, 255, std::uint8_t(outline * 255)};
        };
        // Upper left, upper right, lower right, lower left: clockwise from the front, as front
        // faces are.
        list.AddQuad({corner(0, 1), corner(1, 1), corner(1, 0), corner(0, 0)});
    }
}

// Marks on the ground

void GroundMark::Describe(Class<GroundMark>& c) {
    c.base<Renderer>()
        .field("look", &GroundMark::look)
        .field("square", &GroundMark::square)
        .field("color", &GroundMark::color);
}

std::shared_ptr<Material> GroundMark::MakeMaterial() const { return Material::GetShared(look); }
void GroundMark::Created() {
    // MakeMaterial hands out the material shared by its look, so the flag is set through
    // OwnMaterial instead.
    if (square) OwnMaterial().SetFloat("_Square", 1);
}

void GroundMark::Draw(DrawList& list) {
    const Mat4& place = GetNode().GetMatrix();
    // AddPicture takes the way from the middle to the edge: 1 for a disc of radius 1, 0.5 for a
    // square of side 1.
    const float half = square ? 0.5f : 1;
    const Vec3 right = Vec3(place[0]) * half, ahead = Vec3(place[2]) * half, at(place[3]);
    if (!list.Needs(at, glm::length(right) + glm::length(ahead), false)) return;
    list.BeginEffect(GetMaterial(), GetSortingOrder(), at);
    list.AddPicture(at, right, ahead, {0, 0, 1, 1}, Tint(color), 0);
}
