/*
 * Joins several models into one mesh and their pictures into one texture. PackPictures answers a
 * place for each picture as shares of the whole, the form that Merge expects in a part's uv to
 * move the corners' coordinates there.
 */
#include <algorithm>

#include "engine/draw/Model.h"
#include "engine/draw/Painter.h"

std::shared_ptr<Model> Model::Merge(std::span<const Part> parts) const {
    ModelData merged;
    merged.joints = data.joints;
    merged.markers = data.markers;
    // The box starts inside out, so that the first part's box replaces it.
    merged.low = Vec3(1e9f), merged.high = Vec3(-1e9f);
    for (const Part& part : parts) {
        const ModelData& source = part.model->data;
        std::vector<std::uint8_t> jointOf;
        for (const ModelJoint& joint : source.joints)
            jointOf.push_back(std::uint8_t(std::max(FindJoint(joint.name), 0)));
        const std::size_t first = merged.vertices.size();
        // A part that would go past the limit ends the merge: neither it nor the parts after it
        // are in the result.
        if (first + source.vertices.size() > 65535) break;  // corners are counted in two bytes
        for (ModelVertex vertex : source.vertices) {
            // Only the first two bytes are joint numbers; the share and the wind stay as they are.
            for (int i = 0; i < 2; ++i)
                vertex.joints[i] = vertex.joints[i] < jointOf.size() ? jointOf[vertex.joints[i]] : std::uint8_t(0);
            // Coordinates outside 0 to 1 would reach into a neighbour's picture. With a place at
            // 0.5 and 0.25 wide, 0.4 becomes 0.6.
            const Vec2 uv = glm::clamp(vertex.uv, Vec2(0), Vec2(1));
            vertex.uv = {part.uv.x + uv.x * part.uv.width, part.uv.y + uv.y * part.uv.height};
            merged.vertices.push_back(vertex);
        }
        for (std::uint16_t corner : source.triangles) merged.triangles.push_back(std::uint16_t(first + corner));
        merged.low = glm::min(merged.low, source.low), merged.high = glm::max(merged.high, source.high);
    }
    return std::make_shared<Model>(std::move(merged));
}

std::shared_ptr<Texture> PackPictures(std::span<const std::shared_ptr<Texture>> given, int width, int height,
                                      std::vector<Area>& places) {
    std::vector<std::shared_ptr<Texture>> pictures(given.begin(), given.end());
    for (std::shared_ptr<Texture>& picture : pictures)
        if (!picture) picture = Texture::White();
    // Rows from the upper edge down; as often smaller as it takes.
    std::vector<Vec2> corners;
    float scale = 1;
    // Lays everything out anew at each size and shrinks only after a failure, so the scale left at
    // the end belongs to the corners. Pictures of 60x60 and 50x50 do not fit into 100x60 at first;
    // at 0.9 they stand side by side, 54 + 45 wide.
    for (bool fits = false; !fits; scale *= fits ? 1 : 0.9f) {
        corners.clear();
        Vec2 pen(0);
        float row = 0;
        fits = true;
        for (const std::shared_ptr<Texture>& picture : pictures) {
            const Vec2 size = Vec2(picture->GetWidth(), picture->GetHeight()) * scale;
            if (pen.x > 0 && pen.x + size.x > float(width)) pen = {0, pen.y + row}, row = 0;
            fits = fits && pen.x + size.x <= float(width) && pen.y + size.y <= float(height);
            corners.push_back(pen);
            pen.x += size.x, row = std::max(row, size.y);
        }
    }
    places.clear();
    Painter painter;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const Vec2 size = Vec2(pictures[i]->GetWidth(), pictures[i]->GetHeight()) * scale;
        // The pen counts down from the upper edge, the area up from the lower one: at height 256,
        // a picture 64 high in the first row gets y = 192.
        const Area area{corners[i].x, float(height) - corners[i].y - size.y, size.x, size.y};
        places.push_back(
            {area.x / float(width), area.y / float(height), size.x / float(width), size.y / float(height)});
        Shape2D shape;
        shape.textures = {pictures[i]};
        shape.AddQuad(area, {0, 0, 1, 1}, {});
        painter.Add(shape, {});
    }
    RenderTarget target(width, height, {.depth = false});
    target.Begin();
    Gpu::Clear(Color{0, 0, 0, 0}, false);
    painter.Draw(width, height);
    target.End();
    return target.GetTexture();
}
