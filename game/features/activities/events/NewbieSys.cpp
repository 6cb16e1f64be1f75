/*
 * Shows the newcomer's event through the shared panel and adds the time that is left.
 */
#include "game/features/activities/events/NewbieSys.h"

#include "game/core/framework/CUility.h"
#include "game/features/common/names/TextId.h"
#include "game/player/CNetSys.h"
#include "views/uinewbie/UIDayEvent.h"
#include "views/uinewbie/UINewbie.h"

NewbieSys::NewbieSys() = default;
NewbieSys::~NewbieSys() = default;

void NewbieSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Newbie); }}});
}

void NewbieSys::Draw() {
    panel.Open(scope, CtrlUI->Event);
    // Fills in the time at once instead of waiting for the next regular call.
    SysUpdateOne();
}

void NewbieSys::SysUpdateOne() {
    if (!CtrlUI) return;
    // A time that has run out shows as zero, not as a negative one.
    const std::int64_t ticks = std::max<std::int64_t>(0, Net().GetNewBieLeftTime());
    CtrlUI->RefreshTimeText->SetText(PageText(TextId::timeLeft, CUility::FormatTimeSecond(ticks)));
}
