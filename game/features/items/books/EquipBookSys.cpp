/*
 * Draws the equipment book from two sources: a collection built out of the item tables, which says
 * what entries exist for which slot, and the records of Net(), which say which are open and paid.
 * Percentages and red dots are worked out anew from both in DrawTabs, so the page stores no state
 * of an entry. A press on an entry leads to the item tip, to the choice of a piece or to a
 * message.
 */
#include "game/features/items/books/EquipBookSys.h"

#include <map>
#include <unordered_map>

#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/items/books/BookCells.h"
#include "game/features/items/replace/EquipReplaceSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "twins/items.h"
#include "views/uibag/UIEquipBookCell.h"
#include "views/uibag/UIEquipBookPage.h"

DESCRIBED(EquipBookSys);

namespace {
using View = UIEquipBookPageView;
constexpr std::uint32_t lowestQuality = 5;
constexpr int noPieceText = 100089;

struct SlotTab {
    TabType type;
    ItemSlot slot;
    Ref<TabTypeBtn> View::*button;
};
// The order counts: DrawTabs uses a row's index for Rates and SlotIcons too, so a row moved here
// must move there as well. Equipment of a slot without a row is left out of the collection.
constexpr SlotTab slotTabs[] = {{TabType::EquipBook_Weapon, ItemSlot::E_Weapon, &View::WeaponType},
                                {TabType::EquipBook_Head, ItemSlot::E_Head, &View::HeadType},
                                {TabType::EquipBook_Body, ItemSlot::E_Body, &View::BodyType},
                                {TabType::EquipBook_Hand, ItemSlot::E_Hand, &View::HandType},
                                {TabType::EquipBook_Leg, ItemSlot::E_Leg, &View::LegType},
                                {TabType::EquipBook_Shoe, ItemSlot::E_Shoes, &View::ShoeType},
                                {TabType::EquipBook_Neck, ItemSlot::E_Necklace, &View::NeckType},
                                {TabType::EquipBook_Ring, ItemSlot::E_Ring, &View::RingType}};

// What the tables offer, indexed both ways: the entries of a slot for the tabs, and the slot of an
// item for Lacks and the red dots. GetCollection fills both together, so an item in one is in the
// other.
struct Collection {
    int tables = -1;  // the version it was made from
    std::map<ItemSlot, List<Rec<ResItemData>>> equipItems;
    std::unordered_map<std::uint32_t, ItemSlot> slotOf;
};

// Rebuilt when the tables' version differs from the one it was made from. The static object is
// then overwritten, so a reference from GetEntries must not be kept across a change of the tables.
Collection& GetCollection() {
    static Collection all;
    if (all.tables == TableResMgr::Instance()->GetVersion()) return all;
    all = {TableResMgr::Instance()->GetVersion(), {}, {}};
    for (const auto& item : GetAllRecord<ResItemData>()) {
        if (item->type != ItemType::E_Equip || item->quality < lowestQuality) continue;
        const auto equip = AppHelper::GetEquipData(item->id);
        if (!equip || std::ranges::count(slotTabs, equip->slot, &SlotTab::slot) == 0) continue;
        all.equipItems[equip->slot].Add(item);
        all.slotOf[item->id] = equip->slot;
    }
    return all;
}

bool IsOpen(const Rec<SGEquipBookItemCS>& entry) { return entry && entry->item_Data && !entry->islock; }
bool IsOpen(std::uint32_t item) { return IsOpen(Net().GetEquipItemData(item)); }
bool RewardWaits(const Rec<SGEquipBookItemCS>& entry) { return IsOpen(entry) && !entry->taked; }

void TakeReward(std::uint32_t item) {
    // Looked up again at the press, since the entry's state may have changed after the cell was
    // drawn.
    if (!RewardWaits(Net().GetEquipItemData(item))) return;
    AnalyticsMgr::AddDiamond(Config(ConfigId::equipBookReward), "装备图鉴解锁");
    Net().TakeRewardEquipBook(item);
}

void FillEntry(UIEquipBookCellView& view, const ResItemData& item) {
    const auto entry = Net().GetEquipItemData(item.id);
    BookCell cell{.unlocked = IsOpen(entry), .level = LevelLabel(item.tab.level)};
    // An open entry is red for its reward, a closed one for a piece that the player has for it.
    cell.red = cell.unlocked ? RewardWaits(entry) : Net().GetEquipNumByID(item.id) > 0;
    if (RewardWaits(entry)) cell.takeReward = [id = item.id] { TakeReward(id); };
    FillBookCell(view, item, cell);
    view.Lore->SetText(item.desc());
}

// An open entry shows the piece that lies in it. A closed one offers the bag's pieces of that
// kind, and when there are none it gives a message instead.
void PressEntry(std::uint32_t item) {
    PlayClick();
    if (const auto entry = Net().GetEquipItemData(item); IsOpen(entry))
        return ItemTipSys::OpenItemTip(ItemBase(entry->item_Data), TipFlags::InBook());
    const List<ItemBase> pieces = BagLists::GetEquipByID(item);
    if (pieces.empty()) return MessageTipSys::ShowMessage(noPieceText);
    EquipReplaceSys::OpenEquipReplace(EquipReplaceSys::forBook, ItemSlot::E_Null, pieces);
}

int GetOpenPercent(ItemSlot slot) {
    const auto& entries = EquipBookSys::GetEntries(slot);
    const auto open = std::ranges::count_if(entries, [](const auto& item) { return IsOpen(item->id); });
    // The division rounds down, so 199 open of 200 give 99, and 100 appears only when every entry
    // is open. The test for an empty list keeps it from dividing by zero.
    return entries.empty() ? 0 : int(open) * 100 / entries.Count();
}
}  // namespace

EquipBookSys::EquipBookSys() = default;
EquipBookSys::~EquipBookSys() = default;

void EquipBookSys::Describe(Class<EquipBookSys>& c) {
    c.base<CGameSystem>()
        .function("OpenEquipBookPanel", &OpenEquipBookPanel)
        .function("UpdateEquipBookRedNode", &UpdateEquipBookRedNode)
        .function("EquipBookRedNode", &EquipBookRedNode);
}

// A slot without entries gets an empty list, since operator[] adds one, so the reference is valid
// for whatever slot is asked.
const List<Rec<ResItemData>>& EquipBookSys::GetEntries(ItemSlot slot) { return GetCollection().equipItems[slot]; }

bool EquipBookSys::Lacks(std::uint32_t item) { return GetCollection().slotOf.contains(item) && !IsOpen(item); }

void EquipBookSys::UpdateEquipBookRedNode() {
    if (!Instance()) return;
    List<ItemSlot>& red = Instance()->redSlots;
    red.clear();
    const auto& slotOf = GetCollection().slotOf;
    // The question whether something waits is passed as a function and asked last: once a slot is
    // red, further items of it are passed over without asking. Items outside the collection are
    // left out too.
    const auto markIf = [&](std::uint32_t item, const auto& waits) {
        const auto found = slotOf.find(item);
        if (found != slotOf.end() && !red.Contains(found->second) && waits()) red.Add(found->second);
    };
    for (const auto& entry : Net().equipBookCS->equip_Data) markIf(entry->id, [&] { return RewardWaits(entry); });
    for (const auto& piece : Net().bagEquipCS->array) markIf(piece->id, [&] { return !IsOpen(piece->id); });
}

void EquipBookSys::AddListener() {
    for (const auto notice : {Pb::CNetMsgID::E_UpdateEquipBook, Pb::CNetMsgID::E_UpdateBagItem})
        scope.Listen(notice, [this] { Redraw(); });
}

void EquipBookSys::BindFunc() {
    Bind({{CtrlUI->BackBtn, ClickSound::Button, [] { CGameRoot::CloseOverlapState(SystemEnum::EquipBook); }}});
    std::vector<TabSet::Row> rows;
    for (const SlotTab& tab : slotTabs)
        rows.push_back({tab.type, (*CtrlUI).*tab.button, nullptr, [this, &tab] {
                            DrawTabs();
                            CtrlUI->EquipBookScroll->BindDataSource(GetEntries(tab.slot), true);
                        }});
    tabs.Bind(scope, std::move(rows));
    CtrlUI->EquipBookScroll->onCellInit = [](Ref<ScrollViewCell> cell, int) {
        FillEntry(*cell->GetNode().Get<UIEquipBookCellView>(), *cell->GetData<Rec<ResItemData>>());
    };
    CtrlUI->EquipBookScroll->onCellClick = [](Ref<ScrollViewCell> cell, int) {
        PressEntry(cell->GetData<Rec<ResItemData>>()->id);
    };
    ShowPlayerId(*CtrlUI->PlayerIDText);
}

void EquipBookSys::DrawTabs() {
    // This must come first, because the buttons below read the red slots that it works out.
    UpdateEquipBookRedNode();
    for (std::size_t i = 0; i < std::size(slotTabs); ++i) {
        ((*CtrlUI).*slotTabs[i].button)->SetRedPoint(redSlots.Contains(slotTabs[i].slot));
        CtrlUI->Rates[i]->SetText(Format("{0}%", GetOpenPercent(slotTabs[i].slot)));
        const auto& entries = GetEntries(slotTabs[i].slot);
        // A slot's icon is that of its first entry, and is hidden when there is none.
        Show(CtrlUI->SlotIcons[i], !entries.empty());
        if (!entries.empty()) SetItemIcon(CtrlUI->SlotIcons[i], entries[0]->id);
    }
}

void EquipBookSys::Redraw() {
    DrawTabs();
    CtrlUI->EquipBookScroll->UpdateView();
}
