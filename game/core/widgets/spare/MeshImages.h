#pragma once
// Images cut to a polygon. The polygon stands in a MeshMask, which may lie on another node than what it cuts.
#include "engine/ui/Image.h"
#include "game/core/widgets/spare/Polygons.h"

class MeshMask : public Component {
public:
    static void Describe(Class<MeshMask>& c);
    List<int> triangles;
    List<Vec2> vertices;  // in this node's own coordinates
    Ref<Image> image() const { return GetNode().Get<Image>(); }
    // The polygon as another node sees it.
    List<Vec2> SeenFrom(const Node& node) const;
    void Created() override;  // cuts every raw image below it
};

// Replaces the rectangle of the image beside it by the mask's polygon.
class MeshEffectByMask : public MeshEffect {
public:
    static void Describe(Class<MeshEffectByMask>& c);
    Ref<MeshMask> mask;
    bool isRebuildMeshMask = false;  // cuts the polygon at the image's own edges first
    List<Vec2> vertices;             // as last drawn

    void ModifyShape(Shape2D& shape) override;
    void LateFrame() override;

private:
    virtual Area GetUvRange(std::shared_ptr<Texture>& texture) const = 0;
    Vec3 lastPos{0}, lastScale{1};
    Quat lastRot{1, 0, 0, 0};
};

class MeshImage : public MeshEffectByMask {
public:
    static void Describe(Class<MeshImage>& c);

private:
    Area GetUvRange(std::shared_ptr<Texture>& texture) const override;
};

class MeshRawImage : public MeshEffectByMask {
public:
    static void Describe(Class<MeshRawImage>& c);

private:
    Area GetUvRange(std::shared_ptr<Texture>& texture) const override;
};

// Takes the pointer only inside the polygon.
class MeshButton : public Component, public HitFilter {
public:
    static void Describe(Class<MeshButton>& c);
    Ref<MeshMask> mask;
    bool AcceptsHit(Vec2 point) override;
};

// A sprite without borders, fills or other ways to draw it: the base of graphics with a shape of their own.
class BaseImage : public Graphic {
public:
    static void Describe(Class<BaseImage>& c);
    const std::shared_ptr<Sprite>& GetSprite() const { return m_Sprite; }
    void SetSprite(std::shared_ptr<Sprite> value);
    // Shown instead while it is set.
    void SetOverrideSprite(std::shared_ptr<Sprite> value);
    const std::shared_ptr<Sprite>& GetShownSprite() const { return m_OverrideSprite ? m_OverrideSprite : m_Sprite; }
    LayoutSize GetLayoutSize(int axis) const override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;

protected:
    void Build(Shape2D& shape) override;
    std::string GetPath() const { return ""; }
    void SetPath(std::string path);

private:
    std::shared_ptr<Sprite> m_Sprite, m_OverrideSprite;
};

// A disc or a ring, whole or in part, that takes the pointer only where it is drawn.
class CircleImage : public BaseImage {
public:
    static void Describe(Class<CircleImage>& c);
    float fillPercent = 1;  // of the full turn
    bool fill = true;       // a disc; off, a ring
    float thickness = 5;    // of the ring
    int segements = 20;     // of a full turn
    bool AcceptsHit(Vec2 point) override;

protected:
    void Build(Shape2D& shape) override;

private:
    List<Vec2> innerVertices, outterVertices;  // the rims as last drawn
};
