/*
 * Works on one piece of equipment with stones, and offers its skills on a second tab.
 * OpenEquipRebuild stores the piece and a callback before the page opens, Draw clears what the
 * last opening left, and m_selectStone then decides which parts show and what the button uses.
 * When E_UpdateEquipChoas arrives, UpdatePanel redraws the open tab from m_curEquip. btnCdTime,
 * counted down in SysUpdate, holds back the button after a use and when the chosen stone changes
 * by itself. Leaving the page runs the callback.
 */
#include "game/features/items/rebuild/EquipRebuildSys.h"

#include "engine/base/Clock.h"
#include "engine/ui/Pointers.h"
#include "game/core/records/ProtoHelper.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/common/Gate.h"
#include "game/features/common/Prices.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/guide/GuideNeeds.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/items/rebuild/AffixWindows.h"
#include "game/features/items/rebuild/StoneCell.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/items/AffixLocks.h"
#include "views/uiequiprebuild/UIEquipRebuild.h"
#include "views/uiequiprebuild/UIEquipRebuildItem.h"

DESCRIBED(EquipRebuildSys);

namespace {
constexpr int lockLimitText = 10042;
constexpr int noSkillsText = 10079;
constexpr int anyCountText = 10183;
constexpr int chooseStoneText = 100004;
constexpr int tooManySocketsText = 100065;
constexpr int notPurpleText = 100190;
constexpr int chooseThatStoneText = 803659, blightedText = 803660;

constexpr std::uint32_t qualityForAuto = 4;
constexpr std::uint32_t tryStep = 4006;  // of the guide
constexpr double btnCdMaxTime = 0.3;
constexpr double resultSeconds = 2;  // to look at what the guide's try has brought

void Close() { CGameRoot::CloseOverlapState(SystemEnum::EquipRebuild); }
// 0 stands for no wish about a colour, not for no socket of it.
std::string CountText(int count) { return count == 0 ? PageText(anyCountText) : ToText(count); }
}  // namespace

EquipRebuildSys::EquipRebuildSys() = default;
EquipRebuildSys::~EquipRebuildSys() = default;

void EquipRebuildSys::Describe(Class<EquipRebuildSys>& c) {
    c.base<CGameSystem>().function("OpenEquipRebuild", &OpenEquipRebuild);
}

void EquipRebuildSys::OpenEquipRebuild(const ItemBase& piece, std::function<void()> callback) {
    const Ref<EquipRebuildSys> page = Instance();
    // The page reads oneCS without further checks, so a piece without a record must not get in.
    if (!page || piece.IsNullData() || !piece.oneCS) return;
    // Comes before the new callback is stored, as leaving an open page runs the one it still has.
    Close();
    page->m_curEquip = piece;
    page->OnCallback = std::move(callback);
    CGameRoot::OverlapState(SystemEnum::EquipRebuild);
}

void EquipRebuildSys::SysUpdate() {
    if (!CtrlUI || btnCdTime <= 0) return;
    btnCdTime = std::max(btnCdTime - Clock::Delta(), 0.0);
    // The wait can be longer than btnCdMaxTime; the cover then stays full until 0.3 seconds are
    // left, and at 0.15 it is half.
    CtrlUI->ClickCover->SetFill(float(std::min(btnCdTime / btnCdMaxTime, 1.0)));
}

void EquipRebuildSys::SysLeave() {
    Page::SysLeave();
    // Emptied before the call, so it runs once and may open the page again with a callback of its
    // own.
    if (const auto callback = std::exchange(OnCallback, nullptr)) callback();
}

void EquipRebuildSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_UpdateEquipChoas, [this] { UpdatePanel(); });
}

void EquipRebuildSys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->BtnRebuild, ClickSound::Button, [this] { Rebuild(); }},
          {CtrlUI->SkillPanel->BtnReplace, SoundId::replace, [this] { skills.Replace(m_curEquip); }}});
    // Both tabs draw themselves when they open; the last function of the skill tab can refuse the
    // opening.
    tabs.Bind(scope,
              {{TabType::Equip_Rebuild, CtrlUI->ButtonRebuild, CtrlUI->RebuildPanel, [this] { UpdateRebuildPanel(); }},
               {TabType::Equip_Skill,
                CtrlUI->ButtonSkill,
                CtrlUI->SkillPanel,
                [this] { skills.Draw(m_curEquip, true); },
                {},
                [this] { return MayOpenSkills(); }}});
    skills.Bind(CtrlUI->SkillPanel);
    BindWindows();
    BindColors();
    OfferGuideSteps();
}

void EquipRebuildSys::BindWindows() {
    const UIEquipRebuildView& view = *CtrlUI;
    Bind(
        {{view.EquipWordBtn, ClickSound::Button, [this] { AffixWindows::OpenWordPanel(*CtrlUI, m_curEquip); }},
         {view.BtnAutoRebuild, ClickSound::Button, [this] { OpenAutoRebuild(); }},
         {view.SearchWordBtn, ClickSound::Button, [this] { AffixWindows::ShowSearchWordPanel(*CtrlUI, m_curEquip); }}});
    const std::array<Ref<Node>, 3> windows[] = {{view.WordsPanel, view.RecordPageClose, view.WordsShade},
                                                {view.AutoRebuildPanel, view.AutoRebuildClose, view.AutoRebuildShade},
                                                {view.AutoWordsPanel, view.AutoWordClose, view.AutoWordShade}};
    for (const auto& [window, close, shade] : windows) {
        // Button and shade do the same. It also runs once here, so that the windows start hidden.
        const auto hide = [window] { window->Show(false); };
        Bind({{close, ClickSound::Close, hide}, {shade, ClickSound::Close, hide}});
        hide();
    }
}

void EquipRebuildSys::BindColors() {
    for (int color = 0; color < CtrlUI->Colors.Count(); ++color) {
        const UIColorRequestView& frame = *CtrlUI->Colors[color];
        const auto open = [this, list = frame.SelPanel] {
            // This hides the lists of all colours, so it must run before the one is shown, or that
            // would vanish again.
            SetColorStonePanel();
            list->Show(true);
        };
        Bind({{frame.UpBtn, SoundId::rise, open},
              {Ref<Node>(frame.SelPanel->Find("Outside")), SoundId::rise, [this] { SetColorStonePanel(); }}});
        // The place of an entry is its count: entry 2 asks for two sockets of the colour, entry 0
        // leaves it open.
        for (int count = 0; count < frame.Counts.Count(); ++count)
            scope.Listen(frame.Counts[count]->onValueChanged, [this, color, count, entry = frame.Counts[count]](bool) {
                PlayClick();
                if (count > m_curEquip.EquipHole()) {
                    // A refused entry is unticked at once, and `colors` keeps the earlier count.
                    entry->SetOnSilently(false);
                    return MessageTipSys::ShowMessage(tooManySocketsText);
                }
                colors[std::size_t(color)] = count;
                SetColorStonePanel();
            });
    }
}

// The guide's stones give results that its next steps rely on.
void EquipRebuildSys::OfferGuideSteps() {
    const auto look = [] {};
    // Gives a function and not the cell, because UpdateStonePanel binds the cells anew and the
    // guide must find the one of that moment.
    const auto cellOf = [this](Stone stone) { return [this, stone] { return FindStoneCell(stone); }; };
    const auto choose = [this, cellOf](std::uint32_t step, Stone stone) {
        return GuideSteps::Row{step, cellOf(stone), [this, stone] { SetStoneCell(stone); }};
    };
    // Where the chain ends before the touchstone is tried, a press on the button must do no harm.
    const auto lookAtChaos = [this] {
        if (GuideNeeds::FindWayRound(tryStep)) SetStoneCell(Stone::Chaos);
    };
    const auto tryOnce = [this] {
        SetStoneCell(Stone::Touch);
        Rebuild();
        // Kept so that Draw can stop it when the page opens again before the time is up.
        closing = CloseSoon();
    };
    const auto cutSockets = [this] {
        Net().EquipHoleReset(m_curEquip, ItemBase(Stones::Cost(Stone::Hole, m_curEquip)), true);
    };
    const auto dyeSockets = [this] {
        const ItemBase stone(Stones::Cost(Stone::Color, m_curEquip));
        Net().EquipHoleColorReset(m_curEquip, stone, colors[0], colors[1], colors[2], true);
    };
    GuideSteps::Offer(scope, {{4004, cellOf(Stone::Touch), look},
                              {4005, cellOf(Stone::Chaos), lookAtChaos},
                              {tryStep, CtrlUI->BtnRebuild, tryOnce},
                              {5004, CtrlUI->ButtonSkill, [this] { tabs.Press(TabType::Equip_Skill); }},
                              {5006, [this] { return skills.FindCell(skills.GuidedRow()); },
                               [this] { skills.Select(skills.GuidedRow()); }},
                              {5007, CtrlUI->SkillPanel->BtnReplace},
                              {5008, CtrlUI->ButtonRebuild, [this] { tabs.Press(TabType::Equip_Rebuild); }},
                              choose(5009, Stone::Hole),
                              {5010, CtrlUI->TopArea->RightSkillHole, look},
                              {5011, CtrlUI->BtnRebuild, cutSockets},
                              choose(5012, Stone::Color),
                              {5013, CtrlUI->BtnRebuild, dyeSockets},
                              {5014, CtrlUI->CloseBG},
                              choose(6004, Stone::Chaos)});
}

// Unless the player touches something meanwhile: then he goes on by himself.
Routine EquipRebuildSys::CloseSoon() {
    // The end is fixed at the start: begun at game time 40, the page closes in the first frame at
    // or after 42.
    for (const double end = Clock::Game() + resultSeconds; Clock::Game() < end;) {
        co_await NextFrame();
        if (!Pointers::GetTouches().empty()) co_return;
    }
    Close();
}

bool EquipRebuildSys::MayOpenSkills() const {
    if (!Gate::Pass(FunctionId::mainSkill)) return false;
    const bool takesSkills = GameItemHelper::JudgeCanPutSkill(m_curEquip.equipTab);
    if (!takesSkills) MessageTipSys::ShowMessage(noSkillsText);
    return takesSkills;
}

void EquipRebuildSys::SetStoneCell(Stone stone) {
    // The guide may ask for a stone that the piece does not take; the earlier choice then stays.
    if (!m_cachedList.Contains(stone)) return;
    m_selectStone = stone;
    // A wait of 1.2 seconds becomes 0.3, while one of 0.1 stays.
    btnCdTime = std::min(btnCdTime, btnCdMaxTime);  // he has seen what he chose
    UpdateStonePanel();
    UpdateExtraAttr();
}

Widget EquipRebuildSys::FindStoneCell(Stone stone) const {
    // A stone that is not listed gives the size of the list as index, past the last cell; the
    // whole panel is returned when no cell is found.
    const Widget cell = CtrlUI->ItemPanel->Find(int(std::ranges::find(m_cachedList, stone) - m_cachedList.begin()));
    return cell ? cell : Widget(CtrlUI->ItemPanel);
}

void EquipRebuildSys::Rebuild() {
    if (btnCdTime > 0) return;
    if (!m_selectStone) return MessageTipSys::ShowMessage(chooseStoneText);
    // Only a use that went through starts the wait. Use may already have led to UpdateStonePanel
    // and its own wait, which std::max keeps if it is longer.
    if (Stones::Use(*m_selectStone, m_curEquip, colors)) btnCdTime = std::max(btnCdTime, btnCdMaxTime);
}

void EquipRebuildSys::OpenAutoRebuild() {
    if (m_curEquip.ItemQuality() != qualityForAuto) return MessageTipSys::ShowMessage(notPurpleText);
    if (m_curEquip.IsWoer()) return MessageTipSys::ShowMessage(blightedText);
    // Also true with no stone chosen, since an empty optional equals no value.
    if (m_selectStone != Stone::Chaos)
        return MessageTipSys::ShowMessage(chooseThatStoneText, Stones::Cost(Stone::Chaos, m_curEquip).id, 0);
    AffixWindows::OpenAutoRebuildPanel(*CtrlUI, m_curEquip);
}

void EquipRebuildSys::Draw() {
    closing.Stop();
    // With no stone chosen, UpdateStonePanel takes the first one without a wait, which is meant
    // for a change during the work.
    m_selectStone.reset();
    colors = {};
    btnCdTime = 0;
    CtrlUI->ClickCover->SetFill(0);
    ShowPlayerId(*CtrlUI->PlayerIDText);
    CtrlUI->Affixes->content->SetAnchoredPosition(Vec2(0));
    FillEquipHead(*CtrlUI->TopArea, m_curEquip);
    // Comes last, as it draws the tab from the values set above.
    tabs.Open(TabType::Equip_Rebuild);
}

// Unlike Draw it keeps the tab, and the chosen stone and colour counts as far as the piece still
// allows them.
void EquipRebuildSys::UpdatePanel() {
    FillEquipHead(*CtrlUI->TopArea, m_curEquip);
    if (tabs.GetOpen() == TabType::Equip_Skill)
        skills.Draw(m_curEquip, false);
    else
        UpdateRebuildPanel();
}

void EquipRebuildSys::UpdateRebuildPanel() {
    const AffixLines& base = m_curEquip.oneCS->equip_attr;
    Show(CtrlUI->WoerText, m_curEquip.IsWoer());
    CtrlUI->WoerText->SetText(PageText(TextId::blighted, m_curEquip.WoerNum()));
    CtrlUI->BaseTitle->Show(!base.empty());
    CtrlUI->AttrText->SetText(AppHelper::CalAffixsToStr(base));
    // Before UpdateExtraAttr, which shows the affixes as clickable or not by the stone that is
    // settled here.
    UpdateStonePanel();
    UpdateExtraAttr();
}

void EquipRebuildSys::UpdateStonePanel() {
    m_cachedList = Stones::ListFor(m_curEquip);
    if (!m_selectStone || !m_cachedList.Contains(*m_selectStone)) {
        // The chosen stone no longer fits the piece and another takes its place. The wait keeps a
        // quick second press from using a stone that the player has not noticed.
        if (m_selectStone) btnCdTime = StoneChange::secondsToSee;
        m_selectStone = m_cachedList.empty() ? std::nullopt : std::optional(m_cachedList.front());
    }
    CtrlUI->ItemPanel->BindDataSource(m_cachedList.Count(), [this](Node& cell, int index) {
        const Stone stone = m_cachedList[index];
        FillStoneCell(cell, Stones::Cost(stone, m_curEquip), stone == m_selectStone,
                      [this, stone] { SetStoneCell(stone); });
    });
    CtrlUI->TipText->SetText(m_selectStone ? Stones::Explain(*m_selectStone, m_curEquip) : PageText(TextId::nothing));
    SetColorStonePanel();
}

void EquipRebuildSys::UpdateExtraAttr() {
    const List<std::uint32_t> affixes = AppHelper::GetEquipAffixList(m_curEquip.Wash_Attr());
    CtrlUI->WashTitle->Show(!affixes.empty());
    CtrlUI->Lines->BindDataSource(affixes.Count(), [this, affixes](Node& line, int index) {
        FillAffix(*line.Get<UIEquipReBuildItemView>(), affixes[index]);
    });
    CtrlUI->LockNumText->SetText(PageText(lockLimitText, AffixLocks::GetLimit(m_curEquip)));
    const auto [single, several] = Stones::LockCost(m_curEquip);
    for (const auto& [price, cost] :
         {std::pair(CtrlUI->LockStone, single), std::pair(CtrlUI->DoubleLockStone, several)}) {
        // A price of nothing is hidden rather than shown as 0.
        Show(price, cost.count > 0);
        price->ShowStock(cost.id, cost.count);
    }
}

void EquipRebuildSys::FillAffix(UIEquipReBuildItemView& line, std::uint32_t affix) {
    const bool locked = m_curEquip.Lock_Attr().Contains(affix);
    line.BortomImg->Show(ProtoHelper::CheckAffixCom(m_curEquip.Wash_Attr(), affix));
    line.AttrText->SetText(AppHelper::GetEquipAffixStr(*m_curEquip.oneCS, m_curEquip.Wash_Attr(), affix));
    line.ClickImage->Show(m_selectStone == Stone::Chaos);
    line.LockImg->Show(locked);
    line.UnLockImg->Show(!locked);
    // `locked` is the state before the press, so the sound is that of the new one. UpdateExtraAttr
    // then binds the lines again, which gives them handlers with the new state.
    UIEventListener::Get(*line.ClickImage)->onClick = [this, affix, locked] {
        if (!AffixLocks::Toggle(m_curEquip, affix)) return;
        PlayLockSound(!locked);
        UpdateExtraAttr();
    };
}

// Besides filling the colour frames it hides their lists, so it also serves as the way to close
// them.
void EquipRebuildSys::SetColorStonePanel() {
    CtrlUI->ColorRequest->Show(m_selectStone == Stone::Color);
    CtrlUI->Locks->Show(m_selectStone == Stone::Chaos);
    const int sockets = m_curEquip.EquipHole();
    for (int color = 0; color < CtrlUI->Colors.Count(); ++color) {
        const UIColorRequestView& frame = *CtrlUI->Colors[color];
        // A reference, so a count cut down here is also what the next use asks for: 3 on a piece
        // with 2 sockets left becomes 2.
        int& shown = colors[std::size_t(color)];
        shown = std::min(shown, sockets);  // the piece may have lost some
        frame.SelPanel->Show(false);
        frame.NumText->SetText(CountText(shown));
        for (int count = 0; count < frame.Counts.Count(); ++count) {
            const TextColor tint = count > sockets ? TextColor::Normal_Gray : TextColor::Quality_Orange;
            Text& label = *PartOf(*frame.Counts[count], "Text").Get<Text>();
            // Counts above the sockets stay in the list in grey; the listener in BindColors
            // refuses them.
            label.SetText(count == 0 ? CountText(0) : GameItemHelper::GetStrWithColor(CountText(count), tint));
            // Silently, because the listener in BindColors calls this method and would start it
            // over.
            frame.Counts[count]->SetOnSilently(count == shown);
        }
    }
}
