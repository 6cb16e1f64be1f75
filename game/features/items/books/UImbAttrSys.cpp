/*
 * Sums what the entries of a monster book give into lines and lets the player lock some of them, a
 * point for a line. OpenSys puts the book and page into the one instance before it opens the
 * window; Draw then rebuilds grouplist, the lines, and locklist, the chosen ones, from the
 * records. A press on a line changes only locklist, and Save hands that list to the player's data.
 * A book from outside takes the same path, but its lines cannot be toggled nor its name edited.
 */
#include "game/features/items/books/UImbAttrSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/MonsterBook.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Monsters.h"
#include "game/core/types/Lists.h"
#include "game/features/common/PageTabs.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/player/CNetSys.h"
#include "twins/heroes.h"
#include "views/uimonsterbook/UImbAttrLockItem.h"
#include "views/uimonsterbook/UImbAttrPage.h"

DESCRIBED(UImbAttrSys);

namespace {
constexpr std::uint32_t mostPagesConfig = 144;
constexpr const char* seenPoints = "seenBookPoints";
constexpr int savedText = 100166, noPointText = 100167, badNameText = 100098;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::MonsterBookAttr); }
// With a limit of 10, nine pages may become ten, but ten stay ten.
bool MayAddPage() { return Net().GetmbpageNum() < GameItemHelper::GetConfigValueInt(mostPagesConfig); }

int PageOfCurrentSuit(const SGRolePlayerCS& suits) {
    const auto suit = RecordAt(suits.roleplayers, suits.index);
    return suit ? suit->monster_book_id : 0;
}
}  // namespace

UImbAttrSys::UImbAttrSys() = default;
UImbAttrSys::~UImbAttrSys() = default;

void UImbAttrSys::Describe(Class<UImbAttrSys>& c) { c.base<CGameSystem>().function("OpenSys", &OpenSys); }

void UImbAttrSys::OpenSys(bool outside, Rec<SGMonsterBookCS> book, Rec<SGRolePlayerCS> suits, int page) {
    Close();
    UImbAttrSys& window = *Instance();
    window.useOutSourceData = outside;
    window.monsterBookCS = outside && book ? book : Net().GetmbCs();
    // -1 asks for the page of the current suit, or 0 when there is no such suit. GetPage reads
    // pageIndex only for an outside book; the player's own follows the page in use.
    window.pageIndex = page != -1 ? page : PageOfCurrentSuit(suits ? *suits : *Net().GetRolePlayerCs());
    if (!outside && HasNewPoint()) SGPrefs::SetInt(seenPoints, Net().GetMonsterBookTtoalPoint());
    CGameRoot::OverlapState(SystemEnum::MonsterBookAttr);
}

// A total of 12, with 10 used on the current page and 11 stored as seen, gives true if some entry
// has a level. OpenSys then stores 12, and the answer is false until the total changes.
bool UImbAttrSys::HasNewPoint() {
    const int points = Net().GetMonsterBookTtoalPoint();
    return points > Net().GetMonsterBookUsedPoint(Net().GetmbpageIndex()) && points != SGPrefs::GetInt(seenPoints, 0) &&
           std::ranges::any_of(Net().Getmblist(), [](const auto& entry) { return entry->lv > 0; });
}

void UImbAttrSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->BtnSave, ClickSound::Button, [this] { Save(); }},
          {CtrlUI->UnlockPageBtn, SoundId::lock, [this] { BuyPage(); }}});
    scope.Listen(CtrlUI->NameInput->onEndEdit, [this](const std::string& name) { Rename(name); });
    ScrollViewLooper& list = *CtrlUI->ScrollLooper;
    // Cells know only an index, so a change of grouplist needs DrawLines to bind it again.
    list.onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        FillLine(*cell->GetNode().Get<UImbAttrLockItemView>(), index);
    };
    list.onCellClick = [this](Ref<ScrollViewCell>, int index) { ToggleLine(index); };
}

Rec<SGMonsterBookPageOneCS> UImbAttrSys::GetPage() const {
    if (!monsterBookCS) return {};
    return RecordAt(monsterBookCS->page, useOutSourceData ? pageIndex : Net().GetmbpageIndex());
}

// Reads the records afresh, so locks that were not saved are lost here, also on a switch of pages.
void UImbAttrSys::Draw() {
    if (!CtrlUI || !monsterBookCS) return;
    for (const Widget own : {Widget(CtrlUI->Pages), Widget(CtrlUI->TalentPoint), Widget(CtrlUI->Foot)})
        Show(own, !useOutSourceData);
    CtrlUI->PageGrid->Show({.owned = Net().GetmbpageNum(), .open = Net().GetmbpageIndex()}, [this](int page) {
        if (Net().Setmbpage(page)) Draw();
    });
    CtrlUI->UnlockPageBtn->SetUsable(MayAddPage());
    CtrlUI->NameInput->usable = !useOutSourceData;
    const std::string name = GetPage() ? GetPage()->page_name : "";
    CtrlUI->NameInput->SetTextSilently(name);
    CtrlUI->Head->Show(!useOutSourceData || !name.empty());  // an empty field would ask for a name
    // The head may just have come or gone; the parts are laid out before the lines are filled, as
    // FillLine reads a width.
    Layout::Now(*CtrlUI->Parts->GetRect());
    SumLines();
    DrawLines(true);
}

// Needs a book, which Draw has checked. FindLocked keeps a locked line from being added again for
// a second monster, as GetPointsLeft takes a point for each record in locklist. A locked line that
// three monsters share thus costs 1 point, not 3.
void UImbAttrSys::SumLines() {
    grouplist.clear();
    locklist.clear();
    const auto page = GetPage();
    for (const auto& monster : MonsterBook::GetmonsterbookList()) {
        const auto entry = RecordWith(monsterBookCS->list, &SGMonsterBookOneCS::chip_id, monster->data.chip_id);
        if (!entry || entry->lv <= 0) continue;
        for (const auto& group : monster->buffGroup) {
            RoleDataHelper::CombineAddKV(grouplist, group, group->Getvalue(entry->lv, 1), false);
            if (page && PlayerState::IsChosen(page->lock_list, *group) && FindLocked(*group) == locklist.end())
                locklist.Add(group);
        }
    }
}

void UImbAttrSys::DrawLines(bool backToStart) {
    CtrlUI->MonsterBookPoint->SetText(ToText(GetPointsLeft()));
    CtrlUI->Empty->Show(grouplist.empty());
    CtrlUI->ScrollLooper->BindDataSource(this, grouplist, backToStart);
}

void UImbAttrSys::FillLine(UImbAttrLockItemView& view, int index) {
    const ResGroupData& line = *grouplist[index];
    const bool locked = FindLocked(line) != locklist.end();
    const std::string words = Format("▲{0}", line.Getdesc(1, 1, locked));
    view.attr_Text->SetText(locked ? words : GameItemHelper::GetStrWithColor(words, TextColor::Normal_Gray));
    view.btmBg->Show(index % 2 == 1);
    const float room = view.attr_Text->GetNode().GetRect()->GetSize().x;
    // As wide as the words, but not wider than their field: 240 wanted in a field of 200 gives
    // 200.
    view.line->GetNode().GetRect()->SetWidth(std::min(view.attr_Text->GetLayoutSize(0).wanted, room));
    Show(view.line, !locked);
    // Lock stands on a free line and unLock on a locked one, which is what a press on the line
    // would do.
    Show(view.Lock, !locked);
    Show(view.unLock, locked);
    CUility::TurnUI2Gray(view.Lock, useOutSourceData);
    CUility::TurnUI2Gray(view.unLock, useOutSourceData);
}

// Compares what makes two lines the same and not the records themselves, because a summed line in
// grouplist need not be the record that SumLines put into locklist.
GroupList::const_iterator UImbAttrSys::FindLocked(const ResGroupData& line) const {
    return std::ranges::find_if(locklist, [&](const Rec<ResGroupData>& other) {
        return other->id == line.id && other->is_more == line.is_more && other->valueType == line.valueType &&
               AppHelper::CheckTagEqual(other->impact_tags, line.impact_tags);
    });
}

int UImbAttrSys::GetPointsLeft() const { return Net().GetMonsterBookTtoalPoint() - locklist.Count(); }

void UImbAttrSys::ToggleLine(int index) {
    if (useOutSourceData) return;
    PlayClick();
    // Freeing a line needs no point, so it is tried before the points are looked at.
    if (const auto locked = FindLocked(*grouplist[index]); locked != locklist.end())
        locklist.erase(locked);
    else if (GetPointsLeft() > 0)
        locklist.Add(grouplist[index]);
    else
        MessageTipSys::ShowMessage(noPointText);
    DrawLines(false);
}

// A name that was only looked at stays, also one that the player could not have typed.
void UImbAttrSys::Rename(const std::string& name) {
    if (useOutSourceData || name == Net().GetmbpageName()) return;
    if (CUility::CheckSearchRex(name)) return Net().Setmb_PageName(name);
    // The field is emptied but the stored name stays, and the next Draw brings it back.
    CtrlUI->NameInput->SetTextSilently("");
    MessageTipSys::ShowMessage(badNameText);
}

void UImbAttrSys::Save() {
    // Must come before Draw, which refills locklist from the page and would drop the new choices.
    Net().Setmb_lock(locklist);
    Draw();
    MessageTipSys::ShowMessage(savedText);
}

void UImbAttrSys::BuyPage() {
    // The page is added only in the callback; Draw then counts it in the grid and asks MayAddPage
    // again for the button.
    TalentSys::OfferPage(Net().GetmbpageNum(), MayAddPage, [this] {
        Net().Setmb_NewPage();
        Draw();
    });
}
