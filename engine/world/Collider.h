#pragma once
// Solid shapes that rays hit and touch volumes feel. Nothing is pushed by them: the game places its roles itself.
#include <memory>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

struct Bounds {  // a box along the axes
    Vec3 low{1e30f}, high{-1e30f};
    void Add(Vec3 point) { low = glm::min(low, point), high = glm::max(high, point); }
    void Add(const Bounds& other) { low = glm::min(low, other.low), high = glm::max(high, other.high); }
    Vec3 GetCenter() const { return (low + high) * 0.5f; }
    Vec3 Clamp(Vec3 point) const { return glm::clamp(point, low, high); }
    Bounds MovedBy(const Mat4& matrix) const;
    // Whether the way from a point along `step` meets the box in its first `share` (0 to 1).
    bool IsCrossed(Vec3 from, Vec3 step, float share) const;
};

struct RayHit {
    Vec3 point{0}, normal{0, 1, 0};
    float distance = 0;
    Ref<Node> node;
};

class Rays {
public:
    // The nearest collider on a layer of the mask. The direction need not have unit length.
    static bool Cast(Vec3 from, Vec3 direction, float length, std::uint32_t layers, RayHit* hit = nullptr);
};

class Collider : public Component {
public:
    static void Describe(Class<Collider>& c);
    static const std::vector<Collider*>& GetActive();

    void Enabled() override;
    void Disabled() override;

    // The part of the way from a point along `step`, at most `share`, until the shape is met; nothing when it is not.
    std::optional<float> Cast(Vec3 from, Vec3 step, float share, Vec3& normal);
    // The point of the shape that is nearest to a place, itself when it lies inside.
    Vec3 GetNearest(Vec3 position);
    const Bounds& GetBounds();  // in the world

protected:
    virtual Bounds GetLocalBounds() const = 0;
    virtual std::optional<float> CastLocal(Vec3 from, Vec3 step, float share, Vec3& normal) const = 0;
    virtual Vec3 GetNearestLocal(Vec3 position) const = 0;
    void Changed() { placeVersion = 0; }  // after the shape was set anew

private:
    void Follow();
    std::uint32_t placeVersion = 0;
    Mat4 toLocal{1};
    Bounds bounds;
};

class BoxCollider : public Collider {
public:
    static void Describe(Class<BoxCollider>& c);
    void SetShape(Vec3 newCenter, Vec3 newSize) { center = newCenter, size = newSize, Changed(); }

protected:
    Bounds GetLocalBounds() const override { return {center - size * 0.5f, center + size * 0.5f}; }
    std::optional<float> CastLocal(Vec3 from, Vec3 step, float share, Vec3& normal) const override;
    Vec3 GetNearestLocal(Vec3 position) const override { return GetLocalBounds().Clamp(position); }

private:
    Vec3 center{0}, size{1};
};

// A ball, or with a height an upright post with round ends.
class RoundCollider : public Collider {
public:
    static void Describe(Class<RoundCollider>& c);
    void SetShape(Vec3 newCenter, float newRadius, float newHeight = 0) {
        center = newCenter, radius = newRadius, height = newHeight, Changed();
    }
    float GetRadius() const { return radius; }

protected:
    Bounds GetLocalBounds() const override;
    std::optional<float> CastLocal(Vec3 from, Vec3 step, float share, Vec3& normal) const override;
    Vec3 GetNearestLocal(Vec3 position) const override;

private:
    Vec3 GetAxisPoint(float y) const;  // the point of the post's middle line at that height
    Vec3 center{0};
    float radius = 0.5f, height = 0;
};

// Triangles sorted into a tree of boxes, from the ".hull" entries of a bundle: ground and scenery of a map.
class Hull : public Asset {
public:
    static std::shared_ptr<Hull> Load(Bundle& bundle, std::string_view name, std::string bytes);
    static std::shared_ptr<Hull> Make(std::vector<Vec3> points, std::vector<std::uint32_t> triangles);
    std::string ToBytes() const;

    const Bounds& GetBounds() const { return boxes[0].bounds; }
    std::optional<float> Cast(Vec3 from, Vec3 step, float share, Vec3& normal) const;
    Vec3 GetNearest(Vec3 position) const;

private:
    struct Box {
        Bounds bounds;
        std::uint32_t first = 0, count = 0;  // triangles of a leaf; without any, the children are first and first + 1
    };
    static std::shared_ptr<Hull> OfSorted(std::vector<Vec3> points, std::vector<std::uint32_t> triangles);
    void Split(std::uint32_t box, std::uint32_t first, std::uint32_t count);
    std::vector<Vec3> points;
    std::vector<std::uint32_t> triangles;
    std::vector<Box> boxes;
};

class HullCollider : public Collider {
public:
    static void Describe(Class<HullCollider>& c);
    void Created() override;
    void SetHull(std::shared_ptr<Hull> newHull) { hull = std::move(newHull), Changed(); }

protected:
    Bounds GetLocalBounds() const override;
    std::optional<float> CastLocal(Vec3 from, Vec3 step, float share, Vec3& normal) const override;
    Vec3 GetNearestLocal(Vec3 position) const override { return hull ? hull->GetNearest(position) : position; }

private:
    std::string asset;  // path of the hull
    std::shared_ptr<Hull> hull;
};
