// The monster book: chips that raise its entries, and pages that choose which of their attribute groups count.
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/MonsterBook.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "twins/heroes.h"
#include "twins/maps.h"

namespace {
constexpr int newPageText = 10620, pageChosenText = 100180;
constexpr int chaptersForAPoint = 2, mostPoints = 10;

// For changes that affect the hero's attributes: the book is saved before others are told to work
// them out again.
void BonusChanged(CNetSys& net) {
    net.LocalSaveMonsterBookCS();
    Announce(Pb::CNetMsgID::E_UpdateHero);
}

// Keeps only what identifies a chosen group, not its values.
Rec<SGKeyValue> ChoiceOf(const ResGroupData& group) {
    auto line = Rec<SGKeyValue>::Make();
    line->id = group.id;
    line->is_more = group.is_more;
    line->fixed_value = group.valueType == BuffValueEnum::E_Fixed;
    line->impact_tags = group.impact_tags;
    return line;
}
}  // namespace

void CNetSys::SetMonsterBookPoint() {
    // Chapters 1 and 2 give 0 points, chapter 3 gives 1, and from chapter 21 on it stays at 10.
    // The cast comes before the subtraction, so a chapter of 0 gives 0 points and cannot wrap
    // round to a huge number.
    const int points = std::min((int(GetMainMapChapter()) - 1) / chaptersForAPoint, mostPoints);
    // Points are worked out anew and not added up, so repeated calls do no harm; the book is saved
    // only when the number changed.
    if (std::exchange(monsterBookCS->point, points) != points) LocalSaveMonsterBookCS();
}

const List<Rec<SGMonsterBookOneCS>>& CNetSys::Getmblist() const { return monsterBookCS->list; }

// Adds chips to an entry, despite the name, and makes the entry with the first of them. Counts of
// 0 or less and unknown chips are ignored.
void CNetSys::Setmblist_num(std::uint32_t chip, std::int64_t count) {
    if (count <= 0 || !Known(AppHelper::GetItemData(chip), "monster chip", chip)) return;
    AddUpTo(FindOrAdd(monsterBookCS->list, &SGMonsterBookOneCS::chip_id, chip)->chip_num, count);
    LocalSaveMonsterBookCS();
}

bool CNetSys::Setmbone_update(const Rec<SGMonsterBookOneCS>& one, int clip_num) {
    // Looks up the book's own entry, since the caller may hold a copy whose change would be lost.
    const auto entry = one ? GetmboneCS(one->chip_id) : nullptr;
    // The level limit is tested before the chips are taken, so a refusal costs nothing.
    if (!entry || entry->lv >= Config(ConfigId::highestMonsterBookLevel)) return false;
    if (!Setmbone_update(entry->chip_id, clip_num)) return false;
    ++entry->lv;
    BonusChanged(*this);
    return true;
}

// Only pays the chips; the overload above raises the level. A negative number is refused because
// subtracting it would add chips.
bool CNetSys::Setmbone_update(std::uint32_t id, int clip_num) {
    const auto entry = GetmboneCS(id);
    if (!entry || clip_num < 0 || entry->chip_num < clip_num) return false;
    entry->chip_num -= clip_num;
    LocalSaveMonsterBookCS();
    return true;
}

int CNetSys::GetMonsterBookTtoalPoint() const { return monsterBookCS->point; }
int CNetSys::GetmbpageNum() const { return monsterBookCS->page.Count(); }

// The choice of page belongs to the suit, so it changes when the player switches suits. Without a
// suit the first page counts.
int CNetSys::GetmbpageIndex() const {
    const auto suit = GetRolePlayer();
    return suit ? suit->monster_book_id : 0;
}

Rec<SGMonsterBookPageOneCS> CNetSys::Getmbpage() const { return GetMonsterBookPageByIndex(GetmbpageIndex()); }

std::string CNetSys::GetmbpageName() const {
    const auto page = Getmbpage();
    return page ? page->page_name : std::string();
}

Rec<SGMonsterBookPageOneCS> CNetSys::GetMonsterBookPageByIndex(int index) const {
    return RecordAt(monsterBookCS->page, index);
}

// Each chosen group takes one point, so the length of the list is the number used.
int CNetSys::GetMonsterBookUsedPoint(int pageIndex) const {
    const auto page = GetMonsterBookPageByIndex(pageIndex);
    return page ? page->lock_list.Count() : 0;
}

// Replaces the whole choice of the current page, so an empty list clears it. Null groups are
// skipped.
void CNetSys::Setmb_lock(const GroupList& list) {
    const auto page = Getmbpage();
    if (!page) return;
    page->lock_list.clear();
    for (const auto& group : list)
        if (group) page->lock_list.Add(ChoiceOf(*group));
    BonusChanged(*this);
}

// Added at the end and not chosen; Setmbpage does that.
void CNetSys::Setmb_NewPage() {
    const auto page = monsterBookCS->page.emplace_back(Rec<SGMonsterBookPageOneCS>::Make());
    page->page_name = GameItemHelper::GetPageValue(newPageText);
    LocalSaveMonsterBookCS();
}

// A name changes no attribute, so the book is saved without announcing a new hero.
void CNetSys::Setmb_PageName(const std::string& name) {
    const auto page = Getmbpage();
    if (!page) return;
    page->page_name = name;
    LocalSaveMonsterBookCS();
}

bool CNetSys::Setmbpage(int page_index) {
    const auto suit = GetRolePlayer();
    const auto page = Known(GetMonsterBookPageByIndex(page_index), "page of the monster book", page_index);
    // Choosing the page already in use returns false and shows no message.
    if (!suit || !page || page_index == suit->monster_book_id) return false;
    // The index is written to the suit and to the book, which are separate records. Hence the two
    // saves: the role players here, and the book inside BonusChanged.
    monsterBookCS->page_index = suit->monster_book_id = page_index;
    MessageTipSys::ShowMessage(pageChosenText, {MonsterBook::TitleOf(page->page_name, page_index)});
    LocalSaveRolePlayerCS();
    BonusChanged(*this);
    return true;
}
