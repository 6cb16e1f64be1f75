#include "game/fight/display/ScreenRoom.h"

#include "engine/ui/Canvas.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"

namespace {
constexpr float heroHalfWidth = 40;
constexpr float hair = 0.01f;  // so that a box that was put on another no longer touches it
}  // namespace

std::optional<ScreenBox> ScreenBox::OfHero() {
    const Camera* camera = CameraMotion::Main();
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!camera || !hero) return {};
    const auto seen = [camera](Vec3 place) { return Vec2(Canvas::ToWorld(Vec2(camera->WorldToScreen(place)))); };
    const Vec2 feet = seen(hero->m_position), top = seen(hero->GetPos(E_RolePos::E_Head).GetPosition());
    return ScreenBox{(feet + top) / 2.f, {heroHalfWidth, std::abs(top.y - feet.y) / 2}};
}

float ScreenRoom::GetRise(ScreenBox box) const {
    const float from = box.middle.y;
    for (std::size_t tries = 0; tries < taken.size(); ++tries) {
        const auto other = std::ranges::find_if(taken, [&box](const ScreenBox& one) { return box.Overlaps(one); });
        if (other == taken.end()) break;
        box.middle.y = other->middle.y + other->half.y + box.half.y + hair;
    }
    return box.middle.y - from;
}
