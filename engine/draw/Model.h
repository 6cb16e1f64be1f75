#pragma once
// A coloured mesh with joints, and the clips that move them. Shared by every figure that shows it.
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Gpu.h"
#include "engine/draw/ModelData.h"

struct Affine {  // the upper three rows of a matrix, as shaders take them
    Vec4 x{1, 0, 0, 0}, y{0, 1, 0, 0}, z{0, 0, 1, 0};

    Affine() = default;
    Affine(Vec4 x, Vec4 y, Vec4 z) : x(x), y(y), z(z) {}
    explicit Affine(const Mat4& m)
        : x(m[0].x, m[1].x, m[2].x, m[3].x), y(m[0].y, m[1].y, m[2].y, m[3].y), z(m[0].z, m[1].z, m[2].z, m[3].z) {}
    explicit Affine(const JointPlace& place);
    Affine operator*(const Affine& b) const { return {Row(x, b), Row(y, b), Row(z, b)}; }
    Vec3 operator*(Vec3 v) const {
        const Vec4 p(v, 1);
        return {glm::dot(x, p), glm::dot(y, p), glm::dot(z, p)};
    }
    Mat4 ToMatrix() const;

private:
    static Vec4 Row(const Vec4& a, const Affine& b) { return b.x * a.x + b.y * a.y + b.z * a.z + Vec4(0, 0, 0, a.w); }
};

class ClipSet : public Asset {  // from ".clips" entries
public:
    static std::shared_ptr<ClipSet> Load(Bundle& bundle, std::string_view name, std::string bytes);
    explicit ClipSet(ClipData data) : data(std::move(data)) {}
    const ModelClip* Find(std::string_view name) const;
    const ModelClip* FindNumber(int number) const;
    const ClipData& GetData() const { return data; }

private:
    ClipData data;
};

class Model : public Asset {  // from ".model" entries
public:
    static std::shared_ptr<Model> Load(Bundle& bundle, std::string_view name, std::string bytes);
    explicit Model(ModelData data);

    // Several parts of one figure as a single mesh on the joints of this model, so that he stays one draw call. Joints
    // are matched by name; what hangs on joints that this model lacks stays on its root.
    struct Part {
        std::shared_ptr<Model> model;
        Area uv{0, 0, 1, 1};  // where the part's picture lies in the common one: see PackPictures
    };
    std::shared_ptr<Model> Merge(std::span<const Part> parts) const;

    const std::vector<ModelJoint>& GetJoints() const { return data.joints; }
    const std::vector<ModelMarker>& GetMarkers() const { return data.markers; }
    int FindJoint(std::string_view name) const;  // -1 when there is none
    const ModelData& GetData() const { return data; }
    const std::vector<Affine>& GetUnrest() const { return unrest; }  // from the model to each joint at rest

    Vec3 GetCenter() const { return (data.low + data.high) * 0.5f; }
    float GetRadius() const { return radius; }
    // With room for ModelInstance. Its triangles stand in it twice: the second time for shadows, with corners that
    // differ only in how they look made one, which leaves a third of them to be moved.
    Geometry& GetGeometry();
    int GetIndexCount() const { return int(data.triangles.size()); }

    // A model as wide as a landscape is mostly out of sight, so its geometry lies in patches that can be left out.
    struct Patch {
        int first = 0, count = 0;  // indices
        Vec3 center{0};
        float radius = 0;
        float leastUp = 1;  // y of the normal of its steepest triangle
    };
    const std::vector<Patch>& GetPatches() const { return patches; }  // after GetGeometry; none for other models

private:
    ModelData data;
    std::vector<Affine> unrest;
    float radius = 0;
    std::unique_ptr<Geometry> geometry;
    std::vector<Patch> patches;
};

// Draws pictures side by side into one of that size and answers their places in it. They shrink when they do not fit. A
// part without a picture has none here either, and gets a place that is white.
std::shared_ptr<Texture> PackPictures(std::span<const std::shared_ptr<Texture>> pictures, int width, int height,
                                      std::vector<Area>& places);

struct ModelInstance {  // one figure of a draw call
    Affine place;
    Vec4 tint{1};   // multiplied; an alpha below 1 lets the background through in dots
    Vec4 shine{0};  // added: flashes of a hit. The last is the first texel of its joints
};
