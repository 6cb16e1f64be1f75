/*
 * Shows the world map one stage at a time and opens a chapter's page when its cell is pressed.
 * Draw fills and binds the cells, shows the locks and ends in SetSelMapStage with the stored
 * stage. PressStage stores a reached stage and goes through the same SetSelMapStage, so the next
 * Draw begins where the player last looked. A bag update refills the cells without a full Draw.
 * Stage paintings are loaded when their stage is shown and let go in SysLeave.
 */
#include "game/features/hosting/worldmap/MapSys.h"

#include "engine/draw/Gpu.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/resources/ResMgr.h"
#include "game/features/common/Gate.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/Stages.h"
#include "game/features/common/names/TextId.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/worldmap/MapInfoCell.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "game/player/CNetSys.h"
#include "views/uimap/UIMap.h"

namespace {
constexpr const char* stageKey = "MapSelStage";
constexpr std::uint32_t firstChapterStep = 7003;

// Stage 1 is open whatever GetMainMapStage returns, so there is a stage to show from the start.
bool IsReached(int stage) { return stage == 1 || stage <= int(Net().GetMainMapStage()); }

void OpenChapter(const MapInfoCell& cell) {
    if (!cell.IsReached()) return MessageTipSys::ShowMessage(TextId::chapterNotReached);
    MapInfoSys::OpenMapInfo(cell.mapId);
}

Rect& RectOf(Node& node) { return *Ref(node.Get<Rect>()); }
}  // namespace

MapSys::MapSys() = default;
MapSys::~MapSys() = default;

// A missing value gives 1 and a stored one is clamped, because stage - 1 indexes the lists of
// stages, frames and lands.
int MapSys::selectStage() { return std::clamp(SGPrefs::GetInt(stageKey, 1), 1, Stages::count); }

void MapSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_UpdateBagItem, [this] {
        for (const Ref<MapInfoCell>& cell : CtrlUI->Cells) cell->SetMapInfo();
    });
    RedDots::Show(scope, {{CtrlUI->OfflineNode, {MapHostSys::HasHeroReturned}}});
    GuideSteps::Offer(scope, {{firstChapterStep, CtrlUI->Cells.front()}});
}

void MapSys::BindFunc() {
    Bind({{CtrlUI->BackImage, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Map); }},
          Gate::Row(CtrlUI->MapHostBtn, ClickSound::Button, FunctionId::hosting, MapHostSys::OpenMapHost)});
    // The stage is captured by value, since a press comes after the loop variable is gone.
    for (int stage = 1; stage <= Stages::count; ++stage)
        Bind({{CtrlUI->StageBtns[stage - 1], ClickSound::Button, [=, this] { PressStage(stage); }}});
}

void MapSys::Draw() {
    SetMapCell(CtrlUI->Cells);
    for (int stage = 1; stage <= Stages::count; ++stage) Show(CtrlUI->StageLocks[stage - 1], !IsReached(stage));
    SetSelMapStage(selectStage());
}

void MapSys::SysLeave() {
    if (CtrlUI)
        for (const Ref<RawImage>& land : CtrlUI->Lands) land->SetTexture(nullptr);  // the paintings are large
    Page::SysLeave();
}

void MapSys::SetMapCell(const List<Ref<MapInfoCell>>& cells) {
    for (const Ref<MapInfoCell>& cell : cells) {
        cell->SetMapInfo();
        Bind({{cell, ClickSound::Button, [cell] { OpenChapter(*cell); }}});
    }
}

void MapSys::PressStage(int stage) {
    if (!IsReached(stage)) return MessageTipSys::ShowMessage(TextId::stageNotReached);
    SGPrefs::SetInt(stageKey, stage);
    SetSelMapStage(stage);
}

// The road runs upwards. The view begins at the hero's chapter, or at the foot of a stage that he is not in.
void MapSys::SetSelMapStage(int stage) {
    // The stages are switched before the search for the hero's cell below, which counts only cells
    // that are active by then.
    for (int index = 0; index < Stages::count; ++index) {
        Show(CtrlUI->Stages[index], index + 1 == stage);
        Show(CtrlUI->StageFrames[index], index + 1 == stage);
    }
    CtrlUI->Lands[stage - 1]->SetTexture(ResMgr::LoadAsset<Texture>(Format("uisprites/uimap/stage{0}", stage)));
    const float height = RectOf(*CtrlUI->Stages[stage - 1]).GetSize().y;
    float middle = 0;
    for (const Ref<MapInfoCell>& cell : CtrlUI->Cells)
        if (cell->GetNode().IsActive() && cell->IsCurrent()) middle = RectOf(cell->GetNode()).GetAnchoredPosition().y;

    ScrollView& scroll = *CtrlUI->Scroll;
    const float seen = scroll.GetViewport().GetSize().y;
    scroll.Stop();
    scroll.content->SetHeight(height);
    // The place is a fraction of the height that does not fit. With height 3000, seen 1000 and
    // middle 1800 it is (1800 - 500) / 2000 = 0.65; a middle of 300 gives -0.1, clamped to 0.
    // Content no taller than the viewport takes 0, which also avoids a division by zero.
    scroll.SetPlace({0.5f, height > seen ? std::clamp((middle - seen / 2) / (height - seen), 0.f, 1.f) : 0});
}
