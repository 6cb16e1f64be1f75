#include "game/features/battle/screen/LootPanel.h"

#include "engine/base/Random.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/SceneHelpers.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/items/ItemCells.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/MapDrops.h"
#include "game/player/items/CDropTempCS.h"
#include "game/player/items/ItemBase.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibattle/UIBattle.h"

namespace {
constexpr float landingSeconds = 1;

struct Flight {
    std::uint32_t flyer, landing;  // resources
    float scale, landingScale;
    Vec2 height, seconds;  // drawn between the two
};
constexpr Flight coin{11000005, 11000004, 1, 0.5f, {-10, 10}, {1, 1.3f}};
constexpr Flight find{11000002, 11000003, 80, 0.8f, {-30, 60}, {1.3f, 1.6f}};

Ref<GopoolRes> Place(UIBattleView& view, std::uint32_t resource, Vec3 position, float scale) {
    const Ref<GopoolRes> taken = ResMgr::CreateGoRes(resource);
    if (!taken) return nullptr;
    taken->obj()->SetParent(view.ImageTween.Get(), false);
    taken->obj()->SetPosition(position);
    taken->obj()->SetLocalScale(scale);
    return taken;
}
}  // namespace

LootPanel::LootPanel(UIBattleView& view) : view(view) {
    CleanmapDrop();
    scope.Listen(MapDrops::gathered, [this] { SetmapDrop(); });
    scope.Listen(MapDrops::rewardFlies, [this](int kind, Vec3 from) { BattleTween(kind, from); });
    scope.Listen(Pb::CNetMsgID::E_ChangeMap, [this] { CleanmapDrop(); });
}

void LootPanel::Update() { view.ImageTween->Show(!CGameRoot::IsOverSysOn()); }

void LootPanel::SetmapDrop() {
    const List<SGReward>& loot = CDropTempCS::Current().list;
    view.MapDropPanel->Show(true);
    view.MapDropGrid->RefreshDataSource(loot.Count(), [loot](Node& cell, int index) {
        ItemCells::Fill(*cell.Get<UIBagItemView>(), ItemBase(loot[std::size_t(index)]), {.showTxtInfo = false});
    });
}

void LootPanel::CleanmapDrop() {
    view.MapDropGrid->CleanDataSource();
    view.MapDropPanel->Show(false);
}

void LootPanel::BattleTween(int kind, Vec3 from) {
    const bool isCoin = kind == MapDrops::coinFlight;
    const Camera* camera = CameraMotion::Main();
    if (!camera || (!isCoin && (kind != MapDrops::expFlight || !view.BossRhythm->IsShown()))) return;
    const Flight& flight = isCoin ? coin : find;
    const Vec3 goal = isCoin ? view.ImageCoin->GetNode().GetPosition() : view.BossRhythm->GetPosition();
    const Ref<GopoolRes> flyer =
        Place(view, flight.flyer, Canvas::ToWorld(Vec2(camera->WorldToScreen(from))), flight.scale);
    if (!flyer) return;
    const float height = Random::Range(flight.height.x, flight.height.y);
    Tween::Jump(*flyer->obj(), goal, height, 1, Random::Range(flight.seconds.x, flight.seconds.y))
        .Ease(EaseKind::InCirc)
        .Then([flyer, page = Ref<UIBattleView>(view), &flight, goal] {
            ResMgr::UnloadCreate(flyer);
            if (page && page->ImageTween->IsActive()) PlayFx(*page, flight.landing, goal, flight.landingScale);
        });
}

void LootPanel::PlayFx(UIBattleView& view, std::uint32_t effect, Vec3 position, float scale) {
    if (const Ref<GopoolRes> taken = Place(view, effect, position, scale))
        taken->AddComponent<ObjectDelayDestroy>()->Init(taken, landingSeconds);
}
