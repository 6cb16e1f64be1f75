#pragma once
// Gathers flat shapes and draws them in the order given. Up to seven textures and the characters share a call, as long
// as that is cheaper than another call: in software every pixel pays for all textures of its call. What was gathered is
// kept and can be drawn again and again.
#include <optional>
#include <vector>

#include "engine/draw/Material.h"
#include "engine/draw/Shape2D.h"

class Painter {
public:
    // Where a shape lies on the target, in pixels from its lower left corner.
    struct Place {
        Vec2 right{1, 0}, up{0, 1}, origin{0};
        float alpha = 1;
        std::optional<Area> clip;  // pixels; what lies outside is cut off
        // Upright and of natural size: edges are moved to whole pixels, `anchor` being the shape's upper left corner.
        bool crisp = false;
        Vec2 anchor{0};
    };
    // A shader that materials of pages can name. `body` is the GLSL function `vec4 Look(vec4 color, vec2 share)`: it
    // gets the colour as it would be drawn and the place in the shape's rectangle, 0 to 1 from its lower left corner.
    static bool AddLook(ShaderLook look, std::string_view body);

    Painter();
    ~Painter();
    void Clear();
    // A material whose shader is no look of pages changes nothing.
    void Add(const Shape2D& shape, const Place& place, const std::shared_ptr<Material>& material = nullptr);
    // The next shapes are drawn in calls of their own, so that something else may come between. Answers their number.
    int Split();

    // All, or only what was added before and after Split number `part`. The target's size maps pixels to its area.
    void Draw(int targetWidth, int targetHeight);
    void Draw(int part, int targetWidth, int targetHeight);

private:
    static constexpr std::size_t slots = 7;
    struct Call {
        int first = 0, count = 0;
        int part = 0;
        std::vector<std::shared_ptr<Texture>> textures;
        std::shared_ptr<Material> material;
        bool hasGlyphs = false;
        float pixels = 0;  // that its shapes cover
    };
    std::uint8_t FindSlot(const std::shared_ptr<Texture>& texture);
    void BeginCall(std::shared_ptr<Material> material = nullptr);
    void FindCall(const Shape2D& shape, const Place& place, const std::shared_ptr<Material>& material);
    void AddTriangles(const Shape2D& shape, std::uint32_t first, const std::optional<Area>& clip);
    void Cut(std::uint32_t a, std::uint32_t b, std::uint32_t c, const Area& clip);
    void DrawCalls(int part, int targetWidth, int targetHeight);

    std::vector<Corner2D> corners;
    std::vector<std::uint32_t> triangles;
    std::vector<Call> calls;
    int part = 0;
    bool uploaded = false;
    Geometry geometry;
};
