#pragma once
// What one camera is about to draw. Renderers fill it; it is then sorted into few draw calls: a call for all figures of
// a model, and one for neighbouring effects with the same picture.
#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/Material.h"
#include "engine/draw/Model.h"
#include "engine/draw/Shape2D.h"

struct CameraView {
    Mat4 view{1}, projection{1}, both{1};
    Vec3 eye{0}, right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};

    CameraView() = default;
    CameraView(const Mat4& view, const Mat4& projection);
    bool Sees(Vec3 center, float radius) const { return Sees(center, center, radius); }
    bool Sees(Vec3 from, Vec3 to, float radius) const;  // a ball anywhere on that way; may err towards yes

private:
    std::array<Vec4, 6> sides;
};

struct EffectCorner {
    Vec3 at{0};
    Vec2 uv{0};
    Tint color;                // not premultiplied
    std::uint8_t add = 0;      // 255 adds its light to what is behind it, 0 covers it
    std::uint8_t glyph = 0;    // 255 takes the shape of a character
    std::uint8_t outline = 0;  // of a character: how strong its dark edge is
    std::uint8_t pull = 0;     // in 32nds of a unit: hidden only by what is so much nearer
};

class DrawList {
public:
    // Forgets the last frame's content, not its memory.
    void Begin(const CameraView& view, const CameraView* shadows);
    const CameraView& GetView() const { return view; }
    // Whether the camera sees a ball, or its shadow may fall into the picture.
    bool Needs(Vec3 center, float radius, bool castsShadow) const;

    void AddModel(const std::shared_ptr<Model>& model, const std::shared_ptr<Material>& material,
                  const ModelInstance& figure, const std::vector<Affine>* pose, bool castsShadow);

    // Many that stand together and keep still.
    void AddMany(const std::shared_ptr<Model>& model, const std::shared_ptr<Material>& material,
                 const std::vector<ModelInstance>& copies, Vec3 center, float radius, bool castsShadow);

    // Quads follow until the next Begin. Drawn by order, then from the farthest to the nearest center.
    void BeginEffect(const std::shared_ptr<Material>& material, int sortingOrder, Vec3 center);
    void AddQuad(const EffectCorner (&corners)[4]);
    // A picture around a point, half as wide as `right` and half as high as `up`. One that faces the camera is pulled
    // towards it, or the ground would cut off its lower end. Of the picture only the part that is `shown` is drawn.
    void AddPicture(Vec3 at, Vec3 right, Vec3 up, const Area& uv, Tint color, float additive, bool faces = false,
                    const Area& shown = {0, 0, 1, 1});

    int CountBatches() const;  // draw calls that the picture will take, without shadows

private:
    friend class WorldPainter;
    struct Figures {
        std::shared_ptr<Model> model;
        std::shared_ptr<Material> material;
        std::vector<ModelInstance> seen, casting;
        int idle = 0;  // frames without any
    };
    struct Effect {
        std::shared_ptr<Material> material;
        int queue, order;
        float distance;
        std::uint32_t first, count;  // quads
        bool isText = false;
        // In software each pixel pays for all that its call reads, so pictures and texts go apart.
        bool SharesCall(const Effect& other) const { return material == other.material && isText == other.isText; }
    };
    bool SeesShadow(Vec3 center, float radius) const;
    Figures& FiguresOf(const std::shared_ptr<Model>& model, const std::shared_ptr<Material>& material);
    CameraView view, shadows;
    bool hasShadows = false;
    std::vector<Figures> figures;
    std::vector<Affine> joints;
    bool jointsSent = false;  // to the GPU: the shadows need them first
    std::vector<Effect> effects;
    std::vector<EffectCorner> corners;
};
