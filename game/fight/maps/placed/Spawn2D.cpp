#include "game/fight/maps/placed/Spawn2D.h"

#include "game/core/resources/ResMgr.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/roles/RoleSys.h"
#include "game/player/heroes/HeroDataCache.h"

namespace {
constexpr std::uint32_t fogEffect = 12000005;
// Units from the camera at which the haze begins and is complete while no circle is clear.
constexpr float hazeStart = 7, hazeEnd = 22;
}  // namespace

void Spawn2D::JoinMap() {
    fogDist = 0;
    SetEnabled(SceneLoader::Instance()->fogRate);
    if (!IsEnabled()) return;
    clearAir = Scenes::GetSurroundings();
    fog = ResMgr::CreateGoRes(fogEffect, false, GetPosition(), GetNode().GetForward());
    if (!fog) return Log::Error("fly resId is null:{0}", fogEffect);
    splat = fog->obj()->FindDeep("splat");
}

// By the frame, not by the second.
void Spawn2D::Frame() {
    const Rec<HeroDataCache> hero = RoleSys::Instance() ? RoleSys::Instance()->GetRole() : nullptr;
    if (hero) fogDist += hero->roleAttr().fogSpreadSpeed;
    if (splat) splat->SetLocalScale(Vec3(fogDist, 1, fogDist));  // it is made with a radius of 1
    Surroundings& air = Scenes::GetSurroundings();
    air.fogStart = std::min(hazeStart + fogDist, clearAir.fogStart);
    air.fogEnd = std::min(hazeEnd + 2 * fogDist, clearAir.fogEnd);
}

void Spawn2D::OnClear2D() {
    splat = nullptr;
    ResMgr::UnloadCreate(std::exchange(fog, nullptr));
    fogDist = 0;
}
