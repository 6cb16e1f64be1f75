/*
 * Shows one text on an overlay page and may lead on to the offline earnings. OpenNoticePage stores
 * the text and the flag before it opens the page, because Draw and Close read them from the
 * instance.
 */
#include "game/features/account/NoticeSys.h"

#include "game/features/common/names/SoundId.h"
#include "game/features/modes/OfflineRewardSys.h"
#include "game/player/CNetSys.h"
#include "views/uisetting/UINotice.h"

DESCRIBED(NoticeSys);

NoticeSys::NoticeSys() = default;
NoticeSys::~NoticeSys() = default;

void NoticeSys::Describe(Class<NoticeSys>& c) { c.base<CGameSystem>().function("OpenNoticePage", &OpenNoticePage); }

void NoticeSys::OpenNoticePage(const std::string& content, bool goesOn) {
    if (!Instance()) return;
    Instance()->content = content;
    Instance()->gona = goesOn;
    CGameRoot::OverlapState(SystemEnum::Notice);
}

bool NoticeSys::LeadsToEarnings() { return Instance() && Instance()->CtrlUI && Instance()->gona && !Net().FirstGame; }

void NoticeSys::BindFunc() {
    const auto close = [this] { Close(); };
    Bind({{CtrlUI->CloseBgImg, SoundId::page, close},
          {CtrlUI->CloseBtn, SoundId::page, close},
          {CtrlUI->OkBtn, SoundId::page, close}});
}

void NoticeSys::Draw() {
    CtrlUI->ContentText->SetText(content);
    // Back to the top, or a new text would appear where the last one was scrolled to.
    CtrlUI->Scroll->content->SetAnchoredPosition({0, 0});
}

void NoticeSys::Close() {
    // Asked before closing, because LeadsToEarnings is true only while the page's view exists.
    const bool goesOn = LeadsToEarnings();
    CGameRoot::CloseOverlapState(SystemEnum::Notice);
    if (goesOn && Net().offlineRewards.GetMaxOfflineTime() > 0) OfflineRewardSys::OpenOfflineSys(false);
}
