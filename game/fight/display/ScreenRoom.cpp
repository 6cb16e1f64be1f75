/*
 * Measures figures as boxes on the page and finds the height at which a new box is free. Only
 * boxes given to Take count, so those that ask first keep their place and later ones move up.
 */
#include "game/fight/display/ScreenRoom.h"

#include "engine/ui/Canvas.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"

namespace {
constexpr float heroHalfWidth = 40;
constexpr float hair = 0.01f;  // so that a box that was put on another no longer touches it
}  // namespace

std::optional<ScreenBox> ScreenBox::Of(const RoleBase& role) {
    const Camera* camera = CameraMotion::Main();
    // A depth of 0 or less is not in front of the camera, where a projected place would mean
    // nothing.
    if (!camera || camera->WorldToScreen(role.m_position).z <= 0) return {};
    const auto seen = [camera](Vec3 place) { return Vec2(Canvas::ToWorld(Vec2(camera->WorldToScreen(place)))); };
    const Vec2 feet = seen(role.m_position), top = seen(role.GetPos(E_RolePos::E_Head).GetPosition());
    const Vec2 side = seen(role.m_position + camera->GetNode().GetRight() * role.radiu);
    return ScreenBox{(feet + top) / 2.f, {std::abs(side.x - feet.x), std::abs(top.y - feet.y) / 2}};
}

std::optional<ScreenBox> ScreenBox::OfHero() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    std::optional<ScreenBox> box = hero ? Of(*hero) : std::nullopt;
    if (box) box->half.x = heroHalfWidth;
    return box;
}

float ScreenRoom::GetRise(ScreenBox box) const {
    const float from = box.middle.y;
    // Each pass puts the box on top of one that it touches: at height 0 and half 10, over one at 5
    // and half 10, it goes to 25.01. As it only rises, it never meets the same box twice, so one
    // pass for each taken box is enough.
    for (std::size_t tries = 0; tries < taken.size(); ++tries) {
        const auto other = std::ranges::find_if(taken, [&box](const ScreenBox& one) { return box.Overlaps(one); });
        if (other == taken.end()) break;
        box.middle.y = other->middle.y + other->half.y + box.half.y + hair;
    }
    return box.middle.y - from;
}
