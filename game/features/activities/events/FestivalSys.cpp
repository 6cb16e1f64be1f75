/*
 * Connects the close button and hands the page's event view to the shared panel, which does
 * everything else.
 */
#include "game/features/activities/events/FestivalSys.h"

#include "views/uifestival/UIFestival.h"
#include "views/uinewbie/UIDayEvent.h"

FestivalSys::FestivalSys() = default;
FestivalSys::~FestivalSys() = default;

void FestivalSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Festival); }}});
}

void FestivalSys::Draw() { panel.Open(scope, CtrlUI->Event); }
