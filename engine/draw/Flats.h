#pragma once
// Flat things in the world: pictures and texts that hang in the air, and marks that lie on the ground.
#include <string>

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextLayout.h"

class SpriteView : public Renderer {
public:
    static void Describe(Class<SpriteView>& c);
    void SetSprite(std::shared_ptr<Sprite> value);
    const std::shared_ptr<Sprite>& GetSprite() const { return sprite; }

    Vec2 size{1};  // in the node's space; around its middle
    Color color;
    float additive = 0;
    bool facesCamera = false;
    bool upright = false;  // turns to the camera, but stays plumb

    void Created() override;
    void Draw(DrawList& list) override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    std::string asset, picture;  // path of a sprite, or the name of an effect picture
    std::shared_ptr<Sprite> sprite;
    Area uv{0, 0, 1, 1};
};

// Faces along its node's z, or the camera. Understands the colour tags of page texts.
class TextView : public Renderer {
public:
    static void Describe(Class<TextView>& c);
    const std::string& GetText() const { return text; }
    void SetText(std::string value) { text = std::move(value), arranged = false; }

    float size = 0.5f;  // height of a line in the node's space
    Color color;
    float outline = 1;  // how strong the dark edge is
    FontRole font = FontRole::Simplified;
    bool bold = true, facesCamera = false;

    void Draw(DrawList& list) override;

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    std::string text;
    TextLayout layout;
    bool arranged = false;
};

// A disc of radius 1, a sector of it, or a square of side 1, scaled and turned by its node. How far it is cut and
// filled stands in its material: looks "Mark" and "MarkRing".
class GroundMark : public Renderer {
public:
    static void Describe(Class<GroundMark>& c);
    Color color;
    void Created() override;
    void Draw(DrawList& list) override;

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    std::string look = "Mark";
    bool square = false;
};
