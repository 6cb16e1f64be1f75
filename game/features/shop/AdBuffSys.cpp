/*
 * Offers buffs of one kind and starts the selected one once its video is watched. OpenSys goes
 * straight to Takeon when such a buff already runs; otherwise it sets m_currentType and opens the
 * page, and Draw, Select and Selected all work on that kind. The offer and the selected index are
 * kept for each kind in adBuffDict until Takeon's callback erases them. SysUpdate counts down and
 * closes the page when the time is up.
 */
#include "game/features/shop/AdBuffSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Buffs.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/player/ads/AdController.h"
#include "game/player/ads/AdInfo.h"
#include "views/uibag/uiadbuffcell.h"

DESCRIBED(AdBuffSys);

namespace {
constexpr int durationText = 10073, attributeTitle = 801220, dropTitle = 801221, lastsText = 801224;
constexpr double openSeconds = 20;
constexpr float secondsInMinute = 60;

UIAdBuffCellView& ViewOf(const Ref<ScrollViewCell>& cell) { return *cell->GetNode().Get<UIAdBuffCellView>(); }
}  // namespace

void AdBuffSys::Describe(Class<AdBuffSys>& c) { c.base<CGameSystem>().function("OpenSys", &OpenSys); }

void AdBuffSys::OpenSys(AdBuffTypeEnum adtype) {
    if (const Rec<ResAdBuffData> running = AdInfo(adtype).buffTab()) return Instance()->Takeon(adtype, running);
    // A page open for another kind goes before m_currentType changes, since its handlers read that
    // field.
    Close();
    Instance()->m_currentType = adtype;
    CGameRoot::OverlapState(SystemEnum::AdBuff);
}

void AdBuffSys::Close() { CGameRoot::CloseOverlapState(SystemEnum::AdBuff); }

// The video pays the buff that was asked for, whatever the page shows by then.
void AdBuffSys::Takeon(AdBuffTypeEnum kind, const Rec<ResAdBuffData>& buff) {
    if (!buff) return;
    // Checked before the video starts, so that nobody watches one for a buff that has no room.
    if (!AdInfo(kind).HasRoomFor(*buff)) return MessageTipSys::ShowMessage(lastsText);
    AdController::Instance()->ShowPosAds(AdType::BattleBuff, [this, kind, buff] {
        AdInfo::UseAdBuff(kind, buff);
        Close();
        // The next Draw of this kind finds no entry, draws a new offer and starts at index 0. This
        // also holds when a running buff was extended without the page.
        adBuffDict.erase(kind);
    });
}

void AdBuffSys::BindFunc() {
    Bind({{CtrlUI->CloseBgImg, ClickSound::None, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->TakeBtn, ClickSound::Button, [this] { Takeon(m_currentType, Selected()); }}});
    ScrollViewLooper& list = *CtrlUI->SkillFrame;
    list.onCellInit = [](Ref<ScrollViewCell> cell, int) {
        UIManager::Instance()->LoadUITextrue(*ViewOf(cell).BtmSkillIcon, cell->GetData<Rec<ResAdBuffData>>()->icon);
    };
    list.onCellSelected = [](Ref<ScrollViewCell> cell, int, bool selected) { Show(ViewOf(cell).CheckImg, selected); };
    list.onCellClick = [this](Ref<ScrollViewCell>, int index) {
        PlayClick();
        Select(index);
    };
}

void AdBuffSys::Draw() {
    // Looking up a kind for the first time creates an empty entry, which the next line fills. A
    // later opening finds the same buffs and the index chosen before.
    AdBuffCfg& offer = adBuffDict[m_currentType];
    if (offer.showCfg.empty()) offer.showCfg = AdInfo::DrawOffer(m_currentType);
    CtrlUI->TitleText->SetText(PageText(m_currentType == AdBuffTypeEnum::E_DropBuff ? dropTitle : attributeTitle));
    // The old selection is cleared before the new data is bound; Select then marks the stored
    // index again.
    CtrlUI->SkillFrame->ClearSelectCell();
    CtrlUI->SkillFrame->BindDataSource(offer.showCfg, true);
    Select(offer.index);
    // Must be set before SysUpdate runs, which would otherwise take the old time as run out and
    // close the page at once.
    closeTime = Clock::Unscaled() + openSeconds;
    SysUpdate();
}

Rec<ResAdBuffData> AdBuffSys::Selected() {
    const AdBuffCfg& offer = adBuffDict[m_currentType];
    // Null when the index lies past the end, as with an empty offer. Select then blanks the texts
    // and Takeon does nothing.
    return offer.index < offer.showCfg.Count() ? offer.showCfg[offer.index] : nullptr;
}

void AdBuffSys::Select(int index) {
    adBuffDict[m_currentType].index = index;
    const Rec<ResAdBuffData> buff = Selected();
    if (buff) CtrlUI->SkillFrame->SelectCell(index, false);
    CtrlUI->AdNameText->SetText(buff ? buff->name() : "");
    CtrlUI->AdDescText->SetText(buff ? buff->desc() : "");
    // Division by a float keeps parts of a minute: 90 seconds give 1.5.
    CtrlUI->AdCDText->SetText(buff ? PageText(durationText, buff->lastTime / secondsInMinute) : "");
}

void AdBuffSys::SysUpdate() {
    const double left = closeTime - Clock::Unscaled();
    if (left <= 0) return Close();
    // The fraction is cut off, so 19.9 seconds left are shown as 19.
    if (CtrlUI) CtrlUI->LeftTime->SetText(CUility::FormatTimeSecond(int(left)));
}
