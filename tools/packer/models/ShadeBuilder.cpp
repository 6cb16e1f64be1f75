#include <algorithm>

#include "engine/world/Collider.h"
#include "tools/packer/models/ModelBuilder.h"

// Rays from each corner over its half of the sky; those that meet the model soon take light away.
void ShadeCorners(std::vector<ModelVertex>& vertices, const std::vector<std::uint32_t>& triangles, float reach,
                  bool ground) {
    constexpr int rays = 40;
    constexpr float strength = 0.7f;
    std::vector<Vec3> points;
    for (const ModelVertex& vertex : vertices) points.push_back(vertex.place);
    // Corners lie on the edges of their neighbours: a little way into their own face they see what the face sees.
    std::vector<Vec3> inner = points;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const Vec3 middle = (points[triangles[i]] + points[triangles[i + 1]] + points[triangles[i + 2]]) / 3.0f;
        for (std::size_t k = i; k < i + 3; ++k) inner[triangles[k]] = glm::mix(points[triangles[k]], middle, 0.25f);
    }
    const std::shared_ptr<Hull> hull = Hull::Make(points, triangles);
    for (std::size_t corner = 0; corner < vertices.size(); ++corner) {
        ModelVertex& vertex = vertices[corner];
        const Vec3 normal = glm::normalize(vertex.GetNormal());
        const Vec3 side = glm::normalize(glm::cross(normal, std::abs(normal.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0)));
        const Vec3 other = glm::cross(normal, side), from = inner[corner] + normal * (reach * 0.015f);
        float lost = 0;
        for (int i = 0; i < rays; ++i) {
            const float part = (float(i) + 0.5f) / rays,
                        angle = float(i) * 2.399963f;  // spread like a sunflower's seeds
            const float flat = std::sqrt(part);
            const Vec3 way = normal * std::sqrt(1 - part) + (side * std::cos(angle) + other * std::sin(angle)) * flat;
            Vec3 ignored;
            float free = hull->Cast(from, way * reach, 1, ignored).value_or(1);
            if (ground && way.y < 0) free = std::min(free, std::clamp(from.y / -way.y / reach, 0.3f, 1.0f));
            lost += 1 - free;
        }
        vertex.color[3] = std::uint8_t(std::clamp(1 - lost / rays * strength, 0.15f, 1.0f) * 255);
    }
}
