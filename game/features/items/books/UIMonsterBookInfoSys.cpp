/*
 * Shows one entry of a monster book, either the player's own or one handed in from outside, and
 * raises the player's own. OpenSys stores the monster and the book in the single instance, where
 * FindEntry and Draw read them; the entry itself is looked up at each drawing, so a redraw shows
 * its present level. TryLvup also serves the book's page, which calls it for entries that this
 * window doesn't show.
 */
#include "game/features/items/books/UIMonsterBookInfoSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/items/books/UIMonsterBookSys.h"
#include "game/player/CNetSys.h"
#include "twins/heroes.h"
#include "views/uimonsterbook/UIMonsterBookInfoPage.h"

DESCRIBED(UIMonsterBookInfoSys);

namespace {
using Book = UIMonsterBookSys;
constexpr int highestLevelText = 100238, betweenMapsText = 805453;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::MonsterBookInfo); }

// Ids without a map record are skipped. The separator goes in only when a name stands before it,
// so a skipped first map leaves no stray one.
std::string NameMaps(const ResMonsterData& monster) {
    std::string names;
    for (const std::uint32_t id : monster.map_ids)
        if (const auto map = GetRecordById<ResMapData>(id))
            names += (names.empty() ? "" : PageText(betweenMapsText)) + map->true_name();
    return names;
}
}  // namespace

UIMonsterBookInfoSys::UIMonsterBookInfoSys() = default;
UIMonsterBookInfoSys::~UIMonsterBookInfoSys() = default;

void UIMonsterBookInfoSys::Describe(Class<UIMonsterBookInfoSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("TryLvup", &TryLvup);
}

void UIMonsterBookInfoSys::OpenSys(const Rec<ResMonsterData>& monster, bool outside, const Rec<SGMonsterBookCS>& book) {
    if (!monster) return;
    // An open window is closed first, and the fields are set before the state is entered, since
    // Draw reads them.
    Close();
    UIMonsterBookInfoSys& window = *Instance();
    window.monsterData = monster;
    window.useOutSourceData = outside;
    window.monsterBookCS = outside ? book : Net().GetmbCs();
    CGameRoot::OverlapState(SystemEnum::MonsterBookInfo);
}

void UIMonsterBookInfoSys::TryLvup(const Rec<SGMonsterBookOneCS>& entry) {
    // The entry must be the one that Net() itself holds for this card, which shuts out those of a
    // book from outside.
    if (!entry || entry != Net().GetmboneCS(entry->chip_id)) return;
    if (entry->lv >= Book::GetHighestLevel()) return MessageTipSys::ShowMessage(highestLevelText);
    if (!Book::CheckRedOne(entry) || !Net().ReduceMoney(CoinType::Gold, Book::GetneedCoin(entry->lv))) return;
    // The number of cards is worked out before the call, thus for the level that is being left: 15
    // at level 1.
    Net().Setmbone_update(entry, Book::GetneedChip(entry->lv));
    Instance()->Draw();
    Book::Instance()->UpdateUI(false);
}

Rec<SGMonsterBookOneCS> UIMonsterBookInfoSys::FindEntry() const {
    if (!monsterBookCS) return {};
    return RecordWith(monsterBookCS->list, &SGMonsterBookOneCS::chip_id, monsterData->data.chip_id);
}

void UIMonsterBookInfoSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->BtnLvUp, ClickSound::Button, [this] { TryLvup(FindEntry()); }}});
}

void UIMonsterBookInfoSys::Draw() {
    if (!CtrlUI || !monsterData) return;
    const ResMonsterData& monster = *monsterData;
    const auto entry = FindEntry();
    // A monster without an entry counts as level 0, so its costs appear as 10 cards and 100,000
    // coins.
    const int level = entry ? entry->lv : 0;
    Book::FillFace(*CtrlUI->Face, monster, level);
    CtrlUI->name_Text->SetText(Format("Lv.{0} {1}", level, monster.name()));
    CtrlUI->Lore->SetText(monster.desc());
    const auto bonuses = [&](int at) {
        return useOutSourceData ? AppHelper::GetbuffgroupDesc(monster.buffGroup, at, 1)
                                : Book::DescribeBonuses(monster, at);
    };
    CtrlUI->attr_Text_left->SetText(bonuses(level));
    CtrlUI->attr_Text_right->SetText(bonuses(level + 1));
    CtrlUI->capter->SetText(NameMaps(monster));

    const bool isFull = level >= Book::GetHighestLevel(), canPay = Book::CheckRedOne(entry);
    CtrlUI->MaxLv->Show(isFull);
    CtrlUI->UpCost->Show(!isFull);
    CtrlUI->ChipCost->ShowText(monster.data.chip_id,
                               Book::DescribeStock(entry ? entry->chip_num : 0, Book::GetneedChip(level)));
    CtrlUI->CoinCost->ShowText(AppHelper::coin_stone,
                               Book::DescribeStock(Net().GetNum(AppHelper::coin_stone), Book::GetneedCoin(level)));
    // A book from outside shows neither button. In the player's own, raising needs both cards and
    // coins; at the highest level CheckRedOne is false and both buttons are hidden.
    CtrlUI->BtnLvUp->Show(!useOutSourceData && canPay);
    CtrlUI->BtnNoLvUp->Show(!useOutSourceData && !canPay && !isFull);
}
