/*
 * Shows a talent tree, the player's own or one handed in only to be looked at, and carries out
 * learning, forgetting, resetting and buying pages. Open stores the record, the page and the mode
 * before it opens the overlay; BindFunc lays out the tree, and Draw sets the state of nodes and
 * lines from a fresh TalentRules. Changes are passed to Net(), and talent messages lead back to
 * Draw. talentIndex is the page shown, which may differ from the page in use.
 */
#include "game/features/hero/talents/TalentSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/types/Lists.h"
#include "game/features/common/PageTabs.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/hero/talents/TalentRules.h"
#include "game/features/hero/talents/TalentTree.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "views/uitalent/UITalent.h"
#include "views/uitalent/UITalentItem.h"

DESCRIBED(TalentSys);

namespace {
using Obstacle = TalentRules::Obstacle;
namespace text {
constexpr int pointsLeft = 100133, tooFewStones = 100135, needsLevel = 803958, needsNeighbour = 803959,
              needsPoint = 803960, holdsOthers = 803961, learned = 803962, takesPoint = 803963;
}
constexpr std::uint32_t mostPagesConfig = 145, pagePriceConfig = 1100;  // the latter plus the pages owned
constexpr int pricedPages = 10;
constexpr std::uint32_t lastFreeResetLevel = 80;
constexpr std::uint32_t stone = AppHelper::talent_forget_stone;
constexpr float tabStep = 78, gapUnderOwnPart = 4, noteAboveButton = 96;

bool MayAddPage() { return Net().GetTalentPageCount() < GameItemHelper::GetConfigValueInt(mostPagesConfig); }
bool ResetIsFree() { return Net().GetLevel() <= lastFreeResetLevel; }
// One stone for each point used: 23 points cost 23 stones at level 81 and nothing at level 80.
int ResetStones(int page) { return ResetIsFree() ? 0 : Net().GetTalentUsedPoint(page); }

std::string NoteFor(Obstacle obstacle, const ResTalentData& talent, bool mayForget) {
    switch (obstacle) {
        case Obstacle::None:
            return PageText(text::takesPoint);
        case Obstacle::Level:
            return PageText(text::needsLevel, talent.data.open_level);
        case Obstacle::NoNeighbour:
            return PageText(text::needsNeighbour);
        case Obstacle::NoPoint:
            return PageText(text::needsPoint);
        // A learned talent gets one of the two notes below. The root can never be forgotten, yet
        // it gets the plain note rather than the one about holding others.
        case Obstacle::Learned:
            break;
    }
    return PageText(mayForget || talent.id == CNetSys::rootTalent ? text::learned : text::holdsOthers);
}
}  // namespace

TalentSys::TalentSys() = default;
TalentSys::~TalentSys() = default;

void TalentSys::Describe(Class<TalentSys>& c) {
    c.base<CGameSystem>()
        .function("Open", &TalentSys::Open)
        .function("GetDiamondCountByUnlockTalent", &TalentSys::GetDiamondCountByUnlockTalent)
        .function(
            "GetIsunlock",
            +[](Rec<SGTalentTreeCS> tree, int page, std::uint32_t id) { return TalentRules(tree, page).IsLearned(id); })
        .method("GetCurPage", &TalentSys::GetCurPage);
}

void TalentSys::Open(Rec<SGTalentTreeCS> tree, Rec<SGRolePlayerCS> suits, bool onlyshow, int page,
                     std::function<void()> onClose) {
    if (!suits) suits = Net().GetRolePlayerCs();
    const auto suit = RecordAt(suits->roleplayers, suits->index);
    TalentSys& self = *Instance();
    self.talentTreeCS = tree ? tree : Net().GetTalentCs();
    // A record other than the player's own is always in viewing mode, because learning and paying
    // go through Net() to the player's own data.
    self.onlyshow = onlyshow || self.talentTreeCS != Net().GetTalentCs();
    // -1 stands for the page of the suit in use; with no such suit, page 0 is opened.
    self.talentIndex = page != -1 ? page : suit ? suit->talent_id : 0;
    self.callBack = std::move(onClose);
    CGameRoot::SwitchOverLapState(SystemEnum::Talent);
}

// With 3 pages owned the price is read from entry 1103. Counts outside 1 to 10 give 0.
int TalentSys::GetDiamondCountByUnlockTalent(int pagesOwned) {
    if (pagesOwned < 1 || pagesOwned > pricedPages) return 0;
    return GameItemHelper::GetConfigValueInt(pagePriceConfig + std::uint32_t(pagesOwned));
}

bool TalentSys::RedPoint() { return Net().GetTalentLeftPoint(Net().GetTalentPageIndex()) > 0; }

// Built for each use, as the points left are counted at construction and would go stale after a
// change.
TalentRules TalentSys::Rules() const { return {talentTreeCS, talentIndex}; }

void TalentSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_UpdateTalent, [this] { Draw(); });
    scope.Listen(Pb::CNetMsgID::E_UpdateLevel, [this] { Draw(); });
    scope.Listen(GameMsgID::E_UpdateMainMap, [this] { Draw(); });
    scope.Listen(CtrlUI->uiSlider->onValueChanged,
                 [this](float zoom) { CtrlUI->Content->GetNode().SetLocalScale(zoom); });
    scope.Listen(CtrlUI->uiInputField->onEndEdit, [this](const std::string& text) { Search(text); });
}

void TalentSys::BindFunc() {
    const auto close = [this] {
        // Taken out before closing so that it runs once, and called last so that it may open this
        // overlay again with a callback of its own.
        const auto then = std::exchange(callBack, nullptr);
        CGameRoot::CloseOverlapState(SystemEnum::Talent);
        if (then) then();
    };
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, close},
          {CtrlUI->UnlockPageBtn, SoundId::lock, [this] { BuyPage(); }},
          {CtrlUI->LearnBtn, ClickSound::Button, [this] { Learn(); }},
          {CtrlUI->ForgetBtn, ClickSound::Button, [this] { Forget(); }},
          {CtrlUI->ClearPointBtn, ClickSound::Button, [this] { OpenResetPanel(); }},
          {CtrlUI->ItemBtn, ClickSound::Button, [this] { ResetWithStones(); }},
          {CtrlUI->AdBtn, ClickSound::Button, [this] { ResetByVideo(); }}});
    for (const Ref<Node>& way :
         {CtrlUI->NodeClose, CtrlUI->NodeCloseBtn, CtrlUI->ResetPageClose, CtrlUI->ResetCloseBtn})
        Bind({{way, ClickSound::Close, [this] { ClosePanels(); }}});
    ClosePanels();
    InitTree();
}

void TalentSys::InitTree() {
    CtrlUI->Own->Show(!onlyshow);
    // The tree starts below the own part, or takes the full height when that is hidden: a part 120
    // high gives an offset of -124.
    const float top = onlyshow ? 0 : CtrlUI->Own->GetRect()->GetHeight() + gapUnderOwnPart;
    CtrlUI->Looper->GetNode().GetRect()->SetOffsetMax({0, -top});
    CtrlUI->uiInputField->SetTextSilently("");
    CtrlUI->Content->UpdateLine();
    for (const Ref<TalentItemId>& node : CtrlUI->Content->talentIds) {
        const auto row = AppHelper::GetTalentData(node->id);
        Show(node, bool(row));
        // Nodes without a talent row are hidden and get no press, so ItemClick only receives ids
        // that DrawNodePanel can look up.
        if (!row) continue;
        node->InitState(*row);
        Bind({{node->GetView().ClickBtn, ClickSound::Button, [this, id = node->id] { ItemClick(id); }}});
    }
}

void TalentSys::Draw() {
    if (!CtrlUI) return;
    // One object serves all nodes and lines, because building it walks every talent row.
    const TalentRules rules = Rules();
    for (const Ref<TalentItemId>& node : CtrlUI->Content->talentIds)
        node->SetState(rules, onlyshow ? 0 : Net().GetLevel());
    for (const Ref<TalentLine>& line : CtrlUI->Content->lines) line->SetState(rules);
    if (CtrlUI->NodePanel->IsShown()) DrawNodePanel();
    // What follows reads the player's own pages from Net(), which have nothing to do with a tree
    // that is only shown.
    if (onlyshow) return;
    const int pages = Net().GetTalentPageCount();
    CtrlUI->TalentPointText->SetText(PageText(text::pointsLeft, Net().GetTalentLeftPoint(talentIndex)));
    CtrlUI->TalentPage->Show({.owned = pages, .open = talentIndex}, [this](int page) { TurnTo(page); });
    CtrlUI->UnlockPageBtn->Show(MayAddPage());
    // Just past the last tab: with 3 pages it stands at 234.
    CtrlUI->UnlockPageBtn->GetRect()->SetAnchoredPosition({tabStep * float(pages), 0});
}

void TalentSys::Search(const std::string& text) {
    const std::string word = Lower(text);
    for (const Ref<TalentItemId>& node : CtrlUI->Content->talentIds) {
        const auto row = AppHelper::GetTalentData(node->id);
        // An empty word would be found in every description, so it is ruled out and clears the
        // marks instead.
        node->SetCheckState(row && !word.empty() && Lower(row->desc()).find(word) != std::string::npos);
    }
}

// A page that was just bought is shown without being used, so the tab of the used one must lead back too.
void TalentSys::TurnTo(int page) {
    Net().SetChangeTalentPage(page);
    // Read back from Net(), so the page shown is the one in use after the call.
    talentIndex = Net().GetTalentPageIndex();
    Draw();
}

void TalentSys::OfferPage(int pagesOwned, std::function<bool()> allowed, std::function<void()> add) {
    const int price = GetDiamondCountByUnlockTalent(pagesOwned);
    const auto addAndTell = [add = std::move(add)] {
        add();
        MessageTipSys::ShowMessage(SharedText::pageBought);
    };
    Purchase{.cost = {{AppHelper::gold_stone, price}},
             .question = PageText(SharedText::pagePrice, price),
             .allowed = std::move(allowed),
             .apply = addAndTell}
        .Offer();
}

void TalentSys::BuyPage() {
    OfferPage(Net().GetTalentPageCount(), MayAddPage, [this] {
        Net().SetNewTalentPage();
        // The new page is the last one, and the count must already include it: 4 pages give index
        // 3.
        talentIndex = Net().GetTalentPageCount() - 1;
        Draw();
    });
}

void TalentSys::ItemClick(std::uint32_t id) {
    // Has to be set first, since the panel and its buttons work on this id.
    checkId = id;
    CtrlUI->NodePanel->Show(true);
    DrawNodePanel();
}

void TalentSys::DrawNodePanel() {
    const auto talent = AppHelper::GetTalentData(checkId);
    const TalentRules rules = Rules();
    const Obstacle obstacle = rules.WhyNotLearn(checkId, Net().GetLevel());
    const bool learned = obstacle == Obstacle::Learned, mayForget = rules.CheckCanForget(checkId);
    CtrlUI->TalentName->SetText(talent->name());
    CtrlUI->AttrDesc->SetText(std::string(Trim(talent->desc())));
    UIManager::Instance()->LoadUITextrue(*CtrlUI->NodeIcon, talent->icon_bundle, talent->icon_name);
    CUility::TurnUI2Gray(CtrlUI->NodeIcon, !learned);
    CtrlUI->NodeFight->Show(learned);
    // A tree that is only shown tells just whether the talent is learned, as the other notes are
    // about the player's own points and level.
    CtrlUI->NodeNote->SetText(!onlyshow ? NoteFor(obstacle, *talent, mayForget)
                              : learned ? PageText(text::learned)
                                        : "");
    CtrlUI->LearnBtn->Show(!onlyshow && obstacle == Obstacle::None);
    CtrlUI->ForgetBtn->Show(!onlyshow && mayForget);
    // Without a button the note drops to half its height, from 96 to 48.
    const bool hasButton = CtrlUI->LearnBtn->IsShown() || CtrlUI->ForgetBtn->IsShown();
    CtrlUI->NodeNote->GetNode().GetRect()->SetAnchoredPosition({0, hasButton ? noteAboveButton : noteAboveButton / 2});
    CtrlUI->ForgetPrice->ShowStock(stone, 1);
}

void TalentSys::Learn() {
    // Checked again because the button shows the state as of the last drawing.
    if (Rules().WhyNotLearn(checkId, Net().GetLevel()) != Obstacle::None) return;
    Net().SetChangeTalentPage(talentIndex);  // a new page is used from its first point on
    Net().SetUnlockTalentOne(talentIndex, checkId);
    ClosePanels();
}

void TalentSys::Forget() {
    // The rule is tested before the payment, so no stone is spent on a talent that has to stay.
    if (!Rules().CheckCanForget(checkId) || !Net().Pay({{stone, 1}}, text::tooFewStones)) return;
    Net().SetLockTalentOne(talentIndex, checkId);
    ClosePanels();
}

void TalentSys::OpenResetPanel() {
    CtrlUI->ResetPanel->Show(true);
    CtrlUI->ResetWarnText->Show(ResetIsFree());
    const int stones = ResetStones(talentIndex);
    CtrlUI->ItemNum->ShowPriceOrFree(stone, stones);
    // A video is offered only in place of a real price, so not when the reset is free or no point
    // is used.
    CtrlUI->AdBtn->Show(stones > 0 && AdController::Instance()->LastNum(AdType::TalentReset) > 0);
}

void TalentSys::ResetWithStones() {
    const int stones = ResetStones(talentIndex);
    // With nothing to pay, the payment is skipped and the page is reset directly.
    if (stones > 0 && !Net().Pay({{stone, stones}}, text::tooFewStones)) return;
    Net().SetLockTalentAll(talentIndex);
    ClosePanels();
}

void TalentSys::ResetByVideo() {
    // The page is fixed at the press, so turning to another tab before the callback runs does not
    // change which one is reset.
    AdController::Instance()->ShowPosAds(AdType::TalentReset, [this, page = talentIndex] {
        Net().SetLockTalentAll(page);
        ClosePanels();
    });
}

void TalentSys::ClosePanels() {
    // The video's callback ends here too and may run when the view is gone.
    if (!CtrlUI) return;
    CtrlUI->NodePanel->Show(false);
    CtrlUI->ResetPanel->Show(false);
}
