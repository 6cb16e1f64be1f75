/*
 * Collects what one camera draws and what casts shadows there. Figures are grouped by model and
 * material, while the joints of all poses and the corners of all quads lie in two shared arrays.
 * Begin has to come first: it sets the views that the other methods test against and empties the
 * lists. A figure then goes into `seen`, `casting`, both or neither, and a quad belongs to the
 * effect that was begun last.
 */
#include "engine/draw/DrawList.h"

#include <algorithm>

namespace {
constexpr float farthestSway = 0.2f;  // in the wind

// Takes the first part of each row, which together are the x axis after placing. The other axes
// are taken to be scaled alike.
float ScaleOf(const ModelInstance& figure) {
    return glm::length(Vec3(figure.place.x.x, figure.place.y.x, figure.place.z.x));
}
}  // namespace

CameraView::CameraView(const Mat4& view, const Mat4& projection)
    : view(view), projection(projection), both(projection * view) {
    // The columns of the inverse are the camera's axes and its place in the world.
    const Mat4 back = glm::inverse(view);
    right = Vec3(back[0]), up = Vec3(back[1]), forward = Vec3(back[2]), eye = Vec3(back[3]);
    const Mat4 rows = glm::transpose(both);
    for (int i = 0; i < 6; ++i) {
        // Each plane is the last row plus or minus one of the first three: i = 3 gives row 3 minus
        // row 1, the upper edge. Divided by the length of its normal, a dot product is a distance
        // in units, which Sees can compare with a radius.
        const Vec4 side = rows[3] + rows[i / 2] * (i % 2 ? -1.0f : 1.0f);
        sides[std::size_t(i)] = side / glm::length(Vec3(side));
    }
}

bool CameraView::Sees(Vec3 from, Vec3 to, float radius) const {
    // Out of sight only when both ends lie more than the radius behind the same plane.
    for (const Vec4& side : sides)
        if (std::max(glm::dot(side, Vec4(from, 1)), glm::dot(side, Vec4(to, 1))) < -radius) return false;
    return true;
}

void DrawList::Begin(const CameraView& newView, const CameraView* newShadows) {
    view = newView;
    hasShadows = newShadows;
    if (newShadows) shadows = *newShadows;
    // Has to run before the lists are cleared, as it looks at what the last frame left in them. A
    // group goes once it has been empty for more than 300 frames in a row, and lets go of its
    // model and material.
    std::erase_if(figures,
                  [](Figures& entry) { return entry.seen.empty() && entry.casting.empty() && ++entry.idle > 300; });
    for (Figures& entry : figures) entry.seen.clear(), entry.casting.clear();
    joints.clear();
    jointsSent = false;
    effects.clear();
    corners.clear();
}

// Nothing stands or flies much higher above the ground that its shadow falls on.
bool DrawList::SeesShadow(Vec3 center, float radius) const {
    constexpr float highestDrop = 4, lowestSun = 0.1f;
    if (!hasShadows || !shadows.Sees(center, radius)) return false;
    // The way along the light until the shadow has dropped far enough: radius 1 and a light with y
    // = -0.5 give 5 / 0.5 = 10 units. The lower bound keeps a flat light from an endless length.
    const float length = (radius + highestDrop) / std::max(-shadows.forward.y, lowestSun);
    return view.Sees(center, center + shadows.forward * length, radius);
}

bool DrawList::Needs(Vec3 center, float radius, bool castsShadow) const {
    return view.Sees(center, radius) || (castsShadow && SeesShadow(center, radius));
}

DrawList::Figures& DrawList::FiguresOf(const std::shared_ptr<Model>& model, const std::shared_ptr<Material>& material) {
    for (Figures& entry : figures)
        if (entry.model == model && entry.material == material) {
            entry.idle = 0;
            return entry;
        }
    // The reference holds until the next new group, which may move the vector's entries.
    return figures.emplace_back(Figures{model, material, {}, {}});
}

void DrawList::AddModel(const std::shared_ptr<Model>& model, const std::shared_ptr<Material>& material,
                        const ModelInstance& figure, const std::vector<Affine>* pose, bool castsShadow) {
    Figures& entry = FiguresOf(model, material);
    ModelInstance one = figure;
    // Where this figure's joints start, three for each Affine: after 20 joints it is 60, and -1
    // means no pose. It has to be read before the pose is appended.
    one.shine.w = pose ? float(joints.size() * 3) : -1;
    if (pose) joints.insert(joints.end(), pose->begin(), pose->end());
    const Vec3 center = figure.place * model->GetCenter();
    const float radius = model->GetRadius() * 1.3f * ScaleOf(figure);
    if (view.Sees(center, radius)) entry.seen.push_back(one);
    if (castsShadow && SeesShadow(center, radius)) entry.casting.push_back(one);
}

void DrawList::AddMany(const std::shared_ptr<Model>& model, const std::shared_ptr<Material>& material,
                       const std::vector<ModelInstance>& copies, Vec3 center, float radius, bool castsShadow) {
    // Tests the whole crowd first, so one out of sight costs no look at its copies. The ball given
    // has to hold them all.
    const bool casts = castsShadow && SeesShadow(center, radius), seen = view.Sees(center, radius);
    if (!casts && !seen) return;
    Figures& entry = FiguresOf(model, material);
    for (const ModelInstance& copy : copies) {
        const Vec3 middle = copy.place * model->GetCenter();
        const float reach = model->GetRadius() * ScaleOf(copy) + farthestSway;
        if (seen && view.Sees(middle, reach)) entry.seen.push_back(copy);
        if (casts && SeesShadow(middle, reach)) entry.casting.push_back(copy);
    }
}

void DrawList::BeginEffect(const std::shared_ptr<Material>& material, int sortingOrder, Vec3 center) {
    effects.push_back({material, material->GetQueue(), sortingOrder, glm::dot(center - view.eye, view.forward),
                       std::uint32_t(corners.size() / 4), 0});
}

void DrawList::AddQuad(const EffectCorner (&quad)[4]) {
    corners.insert(corners.end(), quad, quad + 4);
    // Needs a BeginEffect after the last Begin, or there is no effect to count the quad in.
    ++effects.back().count;
    effects.back().isText = quad[0].glyph;
}

void DrawList::AddPicture(Vec3 at, Vec3 right, Vec3 up, const Area& uv, Tint color, float additive, bool faces,
                          const Area& shown) {
    if (color.a == 0) return;
    const auto add = std::uint8_t(std::clamp(additive, 0.0f, 1.0f) * 255);
    // An `up` of length 2 gives 76; from about 6.6 on it stays at 255, the most a byte holds.
    const auto pull = std::uint8_t(faces ? std::min(glm::length(up) * 1.2f * 32, 255.0f) : 0);
    const auto corner = [&](float x, float y) {
        const Vec2 on{uv.x + uv.width * x, uv.y + uv.height * y};
        return EffectCorner{at + right * (x * 2 - 1) + up * (y * 2 - 1), on, color, add, 0, 0, pull};
    };
    // Place and uv are cut by the same shares, so the picture keeps its size: x 0.25 and width 0.5
    // put the corners at -0.5 and +0.5 of `right`.
    const float left = shown.x, low = shown.y, end = left + shown.width, high = low + shown.height;
    AddQuad({corner(left, high), corner(end, high), corner(end, low), corner(left, low)});
}

int DrawList::CountBatches() const {
    int count = 0;
    for (const Figures& entry : figures) count += !entry.seen.empty();
    // Only neighbours share a call: materials A, A, B, A take three.
    for (std::size_t i = 0; i < effects.size(); ++i) count += i == 0 || !effects[i].SharesCall(effects[i - 1]);
    return count;
}
