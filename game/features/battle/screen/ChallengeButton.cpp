/*
 * Shows the kills on the main map as a charge from 0 to 1: a cover that burns away, a text, and a
 * glow once the charge is full. Draw first finds out whether the road goes on, because GetCharge
 * rests on that. New kills then redraw text and glow at once, while Update moves the fire after
 * them step by step.
 */
#include "game/features/battle/screen/ChallengeButton.h"

#include "engine/draw/Material.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/Widgets.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"
#include "views/uibattle/UIBattle.h"

namespace {
constexpr int nextLampText = 10940, lastLampText = 10943, killsText = 801720, chargedText = 801721;
constexpr int tooFewKillsText = 100155, roadEndsText = 100156;
constexpr const char* burnRadius = "_BurnRadius";
constexpr float unburnt = 3;
constexpr float burnSpeed = 6;  // share of the way left that the fire goes in a second

// Gives the main map's own record, not its successor's; next_id only decides whether there is a
// way on.
Rec<ResMapData> GetNextLamp() {
    const Rec<ResMapData> map = GetRecordById<ResMapData>(Net().GetMainMapId());
    return map && map->next_id != 0 ? map : nullptr;
}
}  // namespace

ChallengeButton::ChallengeButton(UIBattleView& view) : view(view) {
    scope.Listen(BattleCourse::Instance()->killsChanged, [this] { DrawCharge(); });
}

void ChallengeButton::Draw() {
    const Rec<ResMapData> lamp = GetNextLamp();
    goesOn = bool(lamp);
    view.Capter->SetText(lamp ? PageText(nextLampText, lamp->data.chapter, lamp->data.gate) : PageText(lastLampText));
    SetRadius(GetCharge(), true);
    DrawCharge();
}

void ChallengeButton::DrawCharge() {
    const BattleCourse& course = *BattleCourse::Instance();
    const float charge = GetCharge();
    SetRadiusFull(charge);
    Show(view.KillCount, goesOn);
    view.KillCount->SetText(charge >= 1 ? PageText(chargedText)
                                        : PageText(killsText, course.GetKills(), course.GetKillsNeeded()));
}

float ChallengeButton::GetCharge() const {
    if (!goesOn) return 0;
    const BattleCourse& course = *BattleCourse::Instance();
    const int needed = course.GetKillsNeeded();
    // 30 kills of 40 give 0.75, and 50 of 40 are cut to 1. Where no kills are needed the charge is
    // full, which also avoids dividing by zero.
    return needed > 0 ? std::min(float(course.GetKills()) / float(needed), 1.f) : 1;
}

void ChallengeButton::Update() {
    if (view.BossRhythm->IsShown()) SetRadius(GetCharge(), false);
}

void ChallengeButton::SetRadiusFull(float charge) {
    if (charge <= 1) view.BossCoverTween->Show(charge == 1);
}

void ChallengeButton::SetRadius(float charge, bool atOnce) {
    Material& cover = *view.BossCoverBtn->GetMaterial();
    // The radius runs against the charge: 0 gives 3, 0.5 gives 1.5 and 1 gives 0.
    const float now = cover.GetFloat(burnRadius), goal = unburnt * (1 - std::min(charge, 1.f));
    // The share is taken of what is left, so the fire slows near its goal; within 0.001 the
    // material is left alone.
    if (atOnce || std::abs(goal - now) > 0.001f)
        cover.SetFloat(burnRadius, Lerp(now, goal, atOnce ? 1 : burnSpeed * float(Clock::fixedStep)));
}

void ChallengeButton::Press() {
    const BattleCourse::Challenge answer = BattleCourse::Instance()->ChallengeMainMap();
    if (answer == BattleCourse::Challenge::TooFewKills) MessageTipSys::ShowMessage(tooFewKillsText);
    if (answer == BattleCourse::Challenge::RoadEnds) MessageTipSys::ShowMessage(roadEndsText);
}
