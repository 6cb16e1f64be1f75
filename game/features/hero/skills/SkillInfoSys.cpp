/*
 * Shows one skill in a window with its level, its words, its next step and the buttons that take
 * that step. Both OpenSkillInfo overloads end in Open, which stores the request in `shown`; the
 * other methods read it from there. The skill's state is looked up anew at each drawing and each
 * press, so the window follows changes of hero, coins and bag. The window's height is fitted once
 * per opening, while the contents may be drawn many times.
 */
#include "game/features/hero/skills/SkillInfoSys.h"

#include "engine/device/Device.h"
#include "engine/ui/Layout.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/SkillSteps.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/skills/SkillReplaceSys.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/rebuild/SkillRebuildSys.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "views/uibag/UIBagItem.h"
#include "views/uiskill/UISkillInfoPanel.h"

DESCRIBED(SkillInfoSys);

namespace {
constexpr float tallestWindow = 900, leastSheet = 110, spareSheet = 24;

namespace text {
constexpr int doesNotHelp = 10014, nextLevel = 10015, nextStage = 10016, notLearned = 10112, helps = 10182,
              cannotLevel = 100034, cannotBreak = 100037, stepBack = 100086;
}

void Close() { CGameRoot::CloseOverlapState(SystemEnum::SkillInfo); }

// A line that is left out when it has nothing to say.
void ShowLine(const Ref<Text>& line, int pattern, const std::string& words) {
    Show(line, !words.empty());
    line->SetText(PageText(pattern, words));
}

// The authority tells every other refusal itself.
void TellIfNotOwned(SkillResult result, int pageText) {
    if (result == SkillResult::NotOwned) MessageTipSys::ShowMessage(pageText);
}
}  // namespace

SkillInfoSys::SkillInfoSys() = default;
SkillInfoSys::~SkillInfoSys() = default;

void SkillInfoSys::Describe(Class<SkillInfoSys>& c) {
    // The two overloads share a name in C++, so each is registered under a name of its own through
    // a small function that picks it.
    c.base<CGameSystem>()
        .function(
            "OpenSkillInfo", +[](int slot, int hole, bool equiped, bool showReplace,
                                 bool stacked) { OpenSkillInfo(slot, hole, equiped, showReplace, stacked); })
        .function(
            "OpenSkillInfoById", +[](std::uint32_t id, bool equiped, bool showBtmBtns, bool showReplace, bool unlock,
                                     std::function<void()> onLeave) {
                OpenSkillInfo(id, equiped, showBtmBtns, showReplace, unlock, std::move(onLeave));
            });
}

void SkillInfoSys::OpenSkillInfo(int slot, int hole, bool equiped, bool showReplace, bool stacked) {
    // Looked up before anything closes, so a press on an empty socket leaves the open overlays
    // alone.
    const std::uint32_t skill = SkillRules::SkillIn(slot, hole)->id;
    if (skill == 0) return;
    if (!stacked) CGameRoot::CloseAllOverlapState();
    Open({.skillId = skill, .equiped = equiped, .showReplace = showReplace, .slot = slot, .hole = hole});
}

// The zeros for slot and hole mark a request that comes from no socket; Draw then hides the
// replace button whatever showReplace says.
void SkillInfoSys::OpenSkillInfo(std::uint32_t skillId, bool equiped, bool showBtmBtns, bool showReplace, bool unlock,
                                 std::function<void()> onLeave) {
    Open({skillId, equiped, showBtmBtns, showReplace, unlock, 0, 0, std::move(onLeave)});
}

void SkillInfoSys::Open(Request request) {
    // An id without a skill stone row is refused here, because Draw reads skillStoneTab without a
    // test.
    if (!Instance() || !ItemBase(request.skillId, 1).skillStoneTab) return;
    // The open window closes before `shown` is replaced, so that SysLeave finds the onLeave of the
    // old request and not that of the new one.
    if (CGameRoot::SystemIsOn(SystemEnum::SkillInfo)) Close();
    Instance()->shown = std::move(request);
    CGameRoot::OverlapState(SystemEnum::SkillInfo);
}

void SkillInfoSys::SysLeave() {
    // Taken out of the request first, so it runs at most once, and called last, after the page has
    // left. It may then open this window again without its new request being touched.
    const auto onLeave = std::exchange(shown.onLeave, nullptr);
    Page::SysLeave();
    if (onLeave) onLeave();
}

void SkillInfoSys::AddListener() {
    for (const auto change : {Pb::CNetMsgID::E_UpdateHero, Pb::CNetMsgID::E_UpdateCoin, Pb::CNetMsgID::E_UpdateBagItem})
        scope.Listen(change, [this] { Draw(); });
}

void SkillInfoSys::BindFunc() {
    // A lookup and not a stored record, so a press works on the skill as it is at that moment.
    const auto owned = [this] { return Net().GetRoleUnLockedSkillData(shown.skillId); };
    const auto levelUp = [this, owned] {
        // Raises one level. A skill that is not owned is answered here with a message of this
        // window, and the drawing follows whatever the result was.
        TellIfNotOwned(Net().SkillLvUpOne(owned(), 1, true, true), text::cannotLevel);
        Draw();
    };
    const auto breakThrough = [this, owned] {
        TellIfNotOwned(Net().SkillQualityUpOne(owned(), true, true), text::cannotBreak);
        Draw();
    };
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->BtnLvUp, SoundId::level, levelUp},
          {CtrlUI->BtnQualityUp, SoundId::breakthrough, breakThrough},
          {CtrlUI->BtnDown, ClickSound::None, [this] { AskToStepBack(); }},
          {CtrlUI->BtnReplace, ClickSound::Button, [this] { Replace(); }}});
    CtrlUI->ScrollLooper->content->SetAnchoredPosition(Vec2(0));
    // Lets the next Draw fit the window to the skill of this opening.
    isFitted = false;
    ShowSignature(*CtrlUI->PlayerIDText, *CtrlUI->VersionText);
}

void SkillInfoSys::Draw() {
    const ItemBase item(shown.skillId, 1);
    const auto owned = Net().GetRoleUnLockedSkillData(shown.skillId);
    // An assist has no cooldown of its own to show, so its line is left blank.
    const auto cast = item.SubType() == ItemType::E_SkillAssist ? nullptr : GetRecordById<ResSkillData>(shown.skillId);
    ItemCells::Fill(*CtrlUI->UIBagItem, item, {.showOne = false});
    CtrlUI->NameText->SetText(ItemCells::ColoredName(item));
    CtrlUI->LvText->SetText(owned ? PageText(TextId::skillLevel, owned->level) : PageText(text::notLearned));
    CtrlUI->CDText->SetText(cast ? PageText(TextId::cooldown, cast->data.cd) : "");
    CtrlUI->DescText->SetText(item.ItemDesc());
    CtrlUI->AttrText->SetText(AppHelper::GetOneSkillDesc(shown.skillId, owned));
    ShowLine(CtrlUI->TagText, TextId::skillType, SuitCells::TagWords(item.skillStoneTab->tag()));
    ShowLine(CtrlUI->TypeText1, text::helps, SuitCells::TagWords(item.skillStoneTab->assistTag()));
    ShowLine(CtrlUI->TypeText, text::doesNotHelp, SuitCells::TagWords(item.skillStoneTab->noAssistTag()));
    CtrlUI->BtnFuncGrid->Show(shown.showBtmBtns);
    // Replacing needs a socket, and slot 0 means there is none.
    CtrlUI->BtnReplace->Show(shown.showReplace && shown.slot != 0);
    DrawNextStep();
    // The exchange returns the old value, so the fitting runs at the first Draw after BindFunc and
    // is skipped at later ones.
    if (!std::exchange(isFitted, true)) FitWindow();
}

// Only at the opening: a button that is pressed again and again must stay under the finger.
void SkillInfoSys::FitWindow() {
    Rect& window = CtrlUI->Window->GetRect();
    Rect& words = *CtrlUI->ScrollLooper->content;
    // The room is measured at full height. Starting from an already shortened window would give
    // too little room and a wrong result.
    window.SetHeight(tallestWindow);
    // The heights are read just below, so the layout cannot wait for its usual turn.
    Layout::Now(*CtrlUI->Lower->GetRect());
    Layout::Now(words);
    const float room = CtrlUI->ScrollLooper->GetNode().GetRect()->GetHeight();
    const float needed = std::max(words.GetHeight() + spareSheet, leastSheet);
    // Takes away the room the words leave over. With a room of 500 and words of 300, 324 are
    // needed and the window becomes 724. Words of 600 need more than the room, so it stays at 900.
    // Words of 50 still get 110, which gives 510.
    window.SetHeight(tallestWindow - std::max(room - needed, 0.f));
}

void SkillInfoSys::DrawNextStep() {
    const auto owned = Net().GetRoleUnLockedSkillData(shown.skillId);
    // Works on a copy, so setting the id does not touch the player's record. A skill that is not
    // learned becomes a blank record with just its id, for which the step and its cost can still
    // be asked.
    SGSkillDataOneCS skill = owned ? *owned : SGSkillDataOneCS();
    skill.id = shown.skillId;
    const bool breaks = SkillSteps::NeedsBreakthrough(skill);
    // A skill waits either for a level or for a breakthrough, so at most one of the two buttons is
    // shown, and neither when the request is not `equiped`.
    CtrlUI->BtnLvUp->Show(shown.equiped && !breaks);
    CtrlUI->BtnQualityUp->Show(shown.equiped && breaks);

    // Without both flags the growth stays empty, and ShowLine then hides the line.
    const auto growth =
        shown.equiped && shown.unlock ? AppHelper::GetSkillNextLvAttr(skill.id, owned) : AppHelper::Growth();
    ShowLine(CtrlUI->NextLvEffectText, breaks ? text::nextStage : text::nextLevel,
             breaks ? growth.perQuality : growth.perLevel);
    // Has to follow ShowLine, which decides whether the text is shown.
    CtrlUI->Line2->Show(CtrlUI->NextLvEffectText->GetNode().IsShown());

    const auto cost = breaks ? SkillSteps::GetBreakthroughCost(skill) : SkillSteps::GetLevelCost(skill);
    // The cost is captured by value because the list may fill its cells after this method has
    // returned. The number owned is read when a cell is filled.
    CtrlUI->upCostGridHelper->BindDataSource(cost.Count(), [cost](Node& cell, int index) {
        const SGReward& line = cost[std::size_t(index)];
        cell.Get<PriceView>()->ShowText(line.id, NeededOfOwned(line.count, Net().GetNum(line.id)));
    });
    Show(CtrlUI->upCostGridHelper, shown.unlock && !cost.empty());
}

void SkillInfoSys::AskToStepBack() {
    // The id is kept apart from `shown`, which may hold another request by the time the player
    // confirms.
    const std::uint32_t id = shown.skillId;
    const auto stepBack = [id] { Net().SkillLvQualityReduce(Net().GetRoleUnLockedSkillData(id), true, true); };
    if (Net().GetRoleUnLockedSkillLv(id) == 0) return stepBack();  // which says why there is no step to take
    ConfirmWinSys::OpenSys({.content = PageText(text::stepBack, ItemCells::ColoredName(ItemBase(id, 1))),
                            .second = ConfirmTitleStr::Sure,
                            .onSecond = [stepBack] {
                                PlayClick(SoundId::breakthrough);
                                stepBack();
                                ConfirmWinSys::Close();
                            }});
}

void SkillInfoSys::Replace() {
    // An assist is swapped in the replacement list. The main skill belongs to the piece itself, so
    // its button leads to the rebuilding of that piece.
    if (shown.hole != SkillRules::mainHole) return SkillReplaceSys::OpenSkillReplace(shown.slot, shown.hole);
    // Read before Close, because closing runs onLeave, which may put another request into `shown`.
    const ItemBase piece(Net().GetCurrentRoleSlotData(shown.slot));
    Close();
    SkillRebuildSys::OpenSkillRebuild(piece);
}
