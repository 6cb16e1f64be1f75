/*
 * Turns the bytes of models and clip sets into shared assets and prepares a model for drawing. The
 * constructor works out what follows from the joints and the box; the geometry waits for the first
 * GetGeometry, which also fills the patches of a wide model. There the indices are first sorted,
 * if the model is wide, and then repeated in a welded form, so both halves have the same order.
 */
#include "engine/draw/Model.h"

#include <algorithm>
#include <bit>
#include <map>

#include "engine/base/Log.h"

[[maybe_unused]] static const bool modelsKnown =
    AssetKind::Register<Model>(".model", &Model::Load) && AssetKind::Register<ClipSet>(".clips", &ClipSet::Load);

// Scales first, then turns, then moves: each column of the rotation is multiplied by its own axis'
// scale. Without rotation, scale 2 and position (5, 0, 0) give x = {2, 0, 0, 5}, which takes the
// point (1, 0, 0) to x = 7.
Affine::Affine(const JointPlace& place) {
    const glm::mat3 turn = glm::mat3_cast(place.rotation);
    const Vec3 s = place.scale, p = place.position;
    x = {turn[0].x * s.x, turn[1].x * s.y, turn[2].x * s.z, p.x};
    y = {turn[0].y * s.x, turn[1].y * s.y, turn[2].y * s.z, p.y};
    z = {turn[0].z * s.x, turn[1].z * s.y, turn[2].z * s.z, p.z};
}

// The constructor takes the four vectors as columns, but they are rows, hence the transpose.
Mat4 Affine::ToMatrix() const { return glm::transpose(Mat4(x, y, z, Vec4(0, 0, 0, 1))); }

// Clips

std::shared_ptr<ClipSet> ClipSet::Load(Bundle&, std::string_view name, std::string bytes) {
    std::optional<ClipData> data = ReadClips(std::move(bytes));
    if (data) return std::make_shared<ClipSet>(std::move(*data));
    Log::Error("the clips {0} cannot be read", name);
    return nullptr;
}

// Answers the first clip of that name, or null. The pointer leads into this set and is good only
// as long as the set lives.
const ModelClip* ClipSet::Find(std::string_view name) const {
    for (const ModelClip& clip : data.clips)
        if (clip.name == name) return &clip;
    return nullptr;
}

const ModelClip* ClipSet::FindNumber(int number) const {
    for (const ModelClip& clip : data.clips)
        if (clip.number == number) return &clip;
    return nullptr;
}

// Models

std::shared_ptr<Model> Model::Load(Bundle&, std::string_view name, std::string bytes) {
    std::optional<ModelData> data = ReadModel(std::move(bytes));
    if (data) return std::make_shared<Model>(std::move(*data));
    Log::Error("the model {0} cannot be read", name);
    return nullptr;
}

// One pass is enough because a parent always stands before its children, so its place in the model
// is already known. A joint 0.5 above a parent at height 1 rests at 1.5, and its inverse moves
// points down by 1.5. The radius is half the box's diagonal.
Model::Model(ModelData given) : data(std::move(given)) {
    std::vector<Affine> rest;
    for (const ModelJoint& joint : data.joints) {
        const Affine own(joint.rest);
        rest.push_back(joint.parent >= 0 ? rest[std::size_t(joint.parent)] * own : own);
        unrest.emplace_back(glm::inverse(rest.back().ToMatrix()));
    }
    radius = glm::length(data.high - data.low) * 0.5f;
}

int Model::FindJoint(std::string_view name) const {
    for (std::size_t i = 0; i < data.joints.size(); ++i)
        if (data.joints[i].name == name) return int(i);
    return -1;
}

namespace {
constexpr float patchSize = 6, smallestInPatches = 20;  // a side, and the radius of the whole

// Needs whole triangles and at least one of them, or the box stays infinite. A triangle without
// area has a NaN normal; as the second argument of std::min it leaves the old value standing.
Model::Patch MeasurePatch(const std::vector<ModelVertex>& vertices, std::span<const std::uint16_t> indices) {
    Model::Patch patch{.count = int(indices.size())};
    Vec3 low(INFINITY), high(-INFINITY);
    for (std::size_t i = 0; i < indices.size(); i += 3) {
        const Vec3 a = vertices[indices[i]].place, b = vertices[indices[i + 1]].place,
                   c = vertices[indices[i + 2]].place;
        low = glm::min(glm::min(low, a), glm::min(b, c));
        high = glm::max(glm::max(high, a), glm::max(b, c));
        patch.leastUp = std::min(patch.leastUp, glm::normalize(glm::cross(b - a, c - a)).y);
    }
    patch.center = (low + high) / 2.0f;
    patch.radius = glm::distance(low, high) / 2;
    return patch;
}

// Answers the indices in the order of the patches, which is row by row.
std::vector<std::uint16_t> SortIntoPatches(const ModelData& data, std::vector<Model::Patch>& patches) {
    std::map<std::pair<int, int>, std::vector<std::uint16_t>> cells;
    for (std::size_t i = 0; i + 2 < data.triangles.size(); i += 3) {
        // The first corner alone decides the cell, so a triangle may reach beyond it; that is why
        // MeasurePatch goes by the real corners. Floor keeps both sides of zero apart: x = 13, z =
        // -1 falls into column 2, row -1.
        const Vec3 cell = glm::floor(data.vertices[data.triangles[i]].place / patchSize);
        std::vector<std::uint16_t>& indices = cells[{int(cell.z), int(cell.x)}];
        indices.insert(indices.end(), &data.triangles[i], &data.triangles[i] + 3);
    }
    std::vector<std::uint16_t> sorted;
    for (const auto& [cell, indices] : cells) {
        // The start is taken before the indices are appended, so the patches follow each other
        // without gaps: after one of 300 indices the next begins at 300.
        patches.emplace_back(MeasurePatch(data.vertices, indices)).first = int(sorted.size());
        sorted.insert(sorted.end(), indices.begin(), indices.end());
    }
    return sorted;
}

// Maps every corner to the first with the same place and the same four joint bytes, ignoring
// normal, colour and uv. If corner 3 moves like corner 0, the indices 1, 2, 3 are repeated as 1,
// 2, 0.
void AppendWelded(const std::vector<ModelVertex>& vertices, std::vector<std::uint16_t>& indices) {
    std::map<std::tuple<float, float, float, std::uint32_t>, std::uint16_t> firsts;
    std::vector<std::uint16_t> firstLike;
    for (const ModelVertex& vertex : vertices) {
        const std::tuple motion{vertex.place.x, vertex.place.y, vertex.place.z,
                                std::bit_cast<std::uint32_t>(vertex.joints)};
        firstLike.push_back(firsts.try_emplace(motion, std::uint16_t(firstLike.size())).first->second);
    }
    // The count is taken beforehand because the list grows in the loop. Index i has its twin at i
    // + count.
    for (std::size_t i = 0, count = indices.size(); i < count; ++i) indices.push_back(firstLike[indices[i]]);
}
}  // namespace

Geometry& Model::GetGeometry() {
    using Type = VertexAttribute::Type;
    static const VertexLayout corners{sizeof(ModelVertex),
                                      {{0, 3, Type::Float, offsetof(ModelVertex, place)},
                                       {1, 4, Type::Byte, offsetof(ModelVertex, normal)},
                                       {2, 4, Type::Byte, offsetof(ModelVertex, color)},
                                       {3, 4, Type::WholeByte, offsetof(ModelVertex, joints)},
                                       {4, 2, Type::Float, offsetof(ModelVertex, uv)}}};
    // These locations go on where those of the corners end, since both layouts feed the same
    // shader.
    static const VertexLayout figures{sizeof(ModelInstance),
                                      {{5, 4, Type::Float, offsetof(ModelInstance, place.x)},
                                       {6, 4, Type::Float, offsetof(ModelInstance, place.y)},
                                       {7, 4, Type::Float, offsetof(ModelInstance, place.z)},
                                       {8, 4, Type::Float, offsetof(ModelInstance, tint)},
                                       {9, 4, Type::Float, offsetof(ModelInstance, shine)}}};
    if (!geometry) {
        geometry = std::make_unique<Geometry>(corners, figures);
        geometry->SetVertices(data.vertices);
        // Patches are measured at rest, and joints moving separately would carry corners out of
        // them, so only models with at most one joint are split.
        const bool isWide = data.joints.size() <= 1 && radius >= smallestInPatches;
        std::vector<std::uint16_t> indices = isWide ? SortIntoPatches(data, patches) : data.triangles;
        AppendWelded(data.vertices, indices);
        geometry->SetIndices(std::span<const std::uint16_t>(indices));
    }
    return *geometry;
}
