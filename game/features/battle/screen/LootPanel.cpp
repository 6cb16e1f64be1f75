/*
 * Shows gathered loot as a list and sends rewards flying across the screen, both prompted by
 * MapDrops. The list appears with the first gathering and is emptied on a change of map. Flights
 * start where the reward lies in the world and end at the counter or button that takes it.
 */
#include "game/features/battle/screen/LootPanel.h"

#include "game/core/framework/CGameRoot.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/common/Flight.h"
#include "game/features/items/ItemCells.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/MapDrops.h"
#include "game/player/items/CDropTempCS.h"
#include "game/player/items/ItemBase.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibattle/UIBattle.h"

namespace {
constexpr Flight find{11000002, 11000003, 80, 0.8f, {-30, 60}, {1.3f, 1.6f}};
}  // namespace

LootPanel::LootPanel(UIBattleView& view) : view(view) {
    CleanmapDrop();
    scope.Listen(MapDrops::gathered, [this] { SetmapDrop(); });
    scope.Listen(MapDrops::rewardFlies, [this](int kind, Vec3 from) { BattleTween(kind, from); });
    scope.Listen(Pb::CNetMsgID::E_ChangeMap, [this] { CleanmapDrop(); });
}

void LootPanel::Update() { view.ImageTween->Show(!CGameRoot::IsOverSysOn()); }

void LootPanel::SetmapDrop() {
    // The list is read anew at each gathering, so nothing has to be added up here.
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
    // Coins fly whenever there is a camera to project their start. Experience flies only while
    // BossRhythm, its goal, is shown; other kinds are dropped.
    if (!camera || (!isCoin && (kind != MapDrops::expFlight || !view.BossRhythm->IsShown()))) return;
    const Flight& flight = isCoin ? Flight::coin : find;
    const Vec3 goal = isCoin ? view.ImageCoin->GetNode().GetPosition() : view.BossRhythm->GetPosition();
    // The start goes from the world to the screen and from there to the canvas, so that it shares
    // its space with the goal.
    flight.Fly(*view.ImageTween, Canvas::ToWorld(Vec2(camera->WorldToScreen(from))), goal);
}
