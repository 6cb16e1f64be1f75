/*
 * Shows the text of a map's curse and marks it as seen. OpenCurse refuses unlisted or seen maps
 * and keeps the id for Draw, which fills the page and sets the timer that closes it.
 */
#include "game/features/battle/DescriptionSys.h"

#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"
#include "views/uitalent/UIDescription.h"

DESCRIBED(DescriptionSys);

namespace {
constexpr std::uint32_t cursedMaps[] = {121001, 116001};  // of the main line, the later one first
constexpr double shownSeconds = 3;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::Curse); }
}  // namespace

DescriptionSys::DescriptionSys() = default;
DescriptionSys::~DescriptionSys() = default;

void DescriptionSys::Describe(Class<DescriptionSys>& c) {
    c.base<CGameSystem>().function("OpenCurse", &DescriptionSys::OpenCurse);
}

void DescriptionSys::OpenCurse(std::uint32_t mapId) {
    if (!std::ranges::count(cursedMaps, mapId) || Net().GetCurseData(mapId)) return;
    Instance()->curseID = mapId;
    CGameRoot::SwitchOverLapState(SystemEnum::Curse);
}

void DescriptionSys::OpenReachedCurse() {
    // The first map reached ends the search, even if its curse was seen. At 118000, 121001 is
    // still ahead and 116001 is taken; from 121001 on, the earlier one is no longer offered.
    for (const std::uint32_t map : cursedMaps)
        if (Net().GetMainMapId() >= map) return OpenCurse(map);
}

void DescriptionSys::BindFunc() { Bind({{CtrlUI->MohuBgImg, ClickSound::Close, Close}}); }

void DescriptionSys::Draw() {
    const auto curse = GetRecordById<ResCurseData>(curseID);
    // Without a record the page closes at once, and the curse isn't marked as seen.
    if (!curse) return Close();
    SetPicture(CtrlUI->UpTalentName, curse->data.title_id);
    CtrlUI->UpAttrDesc->SetText(curse->content());
    CtrlUI->ChapterDesc->SetText(curse->description());
    Net().AddCurseData(curseID);
    After(shownSeconds, Close);
}

void DescriptionSys::SysLeave() {
    // After a tap the timer is still waiting, and would cut short a page opened soon after.
    GetNode().CancelTimers();
    Page::SysLeave();
}
