/*
 * Moves a pooled object in one jump to its goal, gives it back on landing and plays a burst there.
 * Place takes and positions the object for both stages, and when the pool has none, that stage is
 * skipped.
 */
#include "game/features/common/Flight.h"

#include "engine/base/Random.h"
#include "engine/ui/Tween.h"
#include "game/core/framework/SceneHelpers.h"
#include "game/core/resources/ResMgr.h"

namespace {
constexpr float burstSeconds = 1;

Ref<GopoolRes> Place(Node& layer, std::uint32_t resource, Vec3 position, float scale) {
    const Ref<GopoolRes> taken = ResMgr::CreateGoRes(resource);
    if (!taken) return nullptr;
    taken->obj()->SetParent(&layer, false);
    // The world position comes after the parent, since the parent's transform would otherwise
    // shift it.
    taken->obj()->SetPosition(position);
    taken->obj()->SetLocalScale(scale);
    return taken;
}
}  // namespace

const Flight Flight::coin{11000005, 11000004, 1, 0.5f, {-10, 10}, {1, 1.3f}};

void Flight::Fly(Node& layer, Vec3 from, Vec3 goal) const {
    const Ref<GopoolRes> flying = Place(layer, flyer, from, scale);
    if (!flying) return;
    const float jump = Random::Range(height.x, height.y);
    Tween::Jump(*flying->obj(), goal, jump, 1, Random::Range(seconds.x, seconds.y))
        .Ease(EaseKind::InCirc)
        .Then([this, flying, layer = Ref<Node>(layer), goal] {
            ResMgr::UnloadCreate(flying);
            if (layer && layer->IsActive()) PlayFx(*layer, landing, goal, landingScale);
        });
}

void Flight::PlayFx(Node& layer, std::uint32_t effect, Vec3 position, float effectScale) {
    if (const Ref<GopoolRes> taken = Place(layer, effect, position, effectScale))
        taken->AddComponent<ObjectDelayDestroy>()->Init(taken, burstSeconds);
}
