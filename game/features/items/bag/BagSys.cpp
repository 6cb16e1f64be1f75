/*
 * Shows the bag and the warehouse on one page and lets many pieces of equipment be picked and
 * taken apart together. BindFunc wires the widgets; Draw then opens the bag tab, which leads
 * through the equipment tab to OpenKind, while the warehouse tab leads to OpenWareHouse. A redraw
 * reads its list anew from BagLists, whether a tap or a notice from the authority caused it. Both
 * lists share one search word. Picks are held by guid apart from the cells, so redrawing or
 * scrolling doesn't lose them.
 */
#include "game/features/items/bag/BagSys.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGPrefs.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hosting/compounding/ItemCompoundSys.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/bag/GemCompSys.h"
#include "game/features/items/bag/WorthKeeping.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/account/AccountMag.h"
#include "game/player/ads/AdController.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibag/UIBagPage.h"

DESCRIBED(BagSys);

namespace {
constexpr int qualitiesText = 10002;
constexpr int slotText = 10241;
constexpr int firstOrderText = 10242;
constexpr int allSlotsText = 10269;
constexpr int roomText = 10270;
constexpr int searchText = 10274;

// These two stand in the order of their toggles.
constexpr struct Quality {
    TextColor color;  // whose number is the quality
    const char* letter;
    const char* preference;
    // A preference that was never saved counts as unchecked.
    bool IsChecked() const { return SGPrefs::GetInt(preference, 0) == 1; }
} qualities[] = {{TextColor::Quality_Orange, "S ", "QualitySChecked"},
                 {TextColor::Quality_Purple, "A ", "QualityAChecked"},
                 {TextColor::Quality_Blue, "B ", "QualityBChecked"},
                 {TextColor::Quality_Green, "C ", "QualityCChecked"},
                 {TextColor::Quality_White, "E ", "QualityEChecked"}};
constexpr ItemSlot slotFilters[] = {ItemSlot::E_Null,  ItemSlot::E_Weapon,   ItemSlot::E_Head,
                                    ItemSlot::E_Body,  ItemSlot::E_Hand,     ItemSlot::E_Leg,
                                    ItemSlot::E_Shoes, ItemSlot::E_Necklace, ItemSlot::E_Ring};

// A script's list is a copy, so it gets the sorted one back.
List<ItemBase> Sorted(List<ItemBase> items, std::uint32_t needLv) {
    BagLists::SortBagList(items, needLv);
    return items;
}

void Flip(const Ref<Node>& list) { list->Show(!list->IsShown()); }
}  // namespace

BagSys::BagSys() = default;
BagSys::~BagSys() = default;

void BagSys::Describe(Class<BagSys>& c) {
    c.base<CGameSystem>()
        .function("GetListByType", &GetListByType)
        .function("GetListBySubType", &GetListBySubType)
        .function("GetMaterials", &GetMaterials)
        .function("GetEquipByID", &GetEquipByID)
        .function("GetWareHouseListByType", &GetWareHouseListByType)
        .function("GetMapsByQuality", &GetMapsByQuality)
        .function("GetAllMaps", &GetAllMaps)
        .function("SortBagList", &Sorted)
        .function("SortWareHouseList", &Sorted)
        .function("GetItemNum", &GetItemNum)
        .function("GetWareHouseItemNum", &GetWareHouseItemNum)
        .function("GetEquipNum", &GetEquipNum)
        .function("GetWareHouseNum", &GetWareHouseNum)
        .function("IsContainItemPackage", &IsContainItemPackage)
        .function("IsBagEquipFull", &IsBagEquipFull)
        .function("IsWareHouseFull", &IsWareHouseFull);
}

bool BagSys::HasPackageToOpen() { return RedDots::Ask(IsContainItemPackage) && !RedDots::Ask(IsBagEquipFull); }

void BagSys::AddListener() {
    using enum Pb::CNetMsgID;
    // Notices arrive whichever tab is open. Both update methods return at once when their own tab
    // is not the open one, and that tab is filled when it is opened.
    for (Pb::CNetMsgID notice : {E_UpdateBagItem, E_UpdateBagCapacity})
        scope.Listen(notice, [this] { UpdateBagPanel(); });
    for (Pb::CNetMsgID notice : {E_UpdateWareHouseItem, E_UpdateWareHouseCapacity})
        scope.Listen(notice, [this] { UpdateWareHousePanel(); });
}

void BagSys::BindFunc() {
    // Wraps an action so that the open lists close before it runs. The order matters for
    // search.Open: CloseLists also closes the search window, so after the action it would hide the
    // window just opened.
    const auto closing = [this](std::function<void()> action) {
        return [this, action] {
            CloseLists();
            action();
        };
    };
    const auto addCells = [] {
        AdController::Instance()->ShowPosAds(AdType::BagCellCount, [] { Net().AddNewBagEquipBlock(); });
    };
    constexpr ClickSound click = ClickSound::Button;
    Bind({{CtrlUI->BtnSortBag, click, closing([] { Net().SortBag(); })},
          {CtrlUI->BtnGemComp, click, GemCompSys::OpenGemComp},
          {CtrlUI->BtnChipComp, click, GemCompSys::OpenForChips},
          {CtrlUI->BtnMapComp, click, [] { ItemCompoundSys::OpenPanel(GetListByType(ItemType::E_Map, true)); }},
          {CtrlUI->AddBagCountBtn, click, closing(addCells)},
          {CtrlUI->SearchBtn, click, closing([this] { search.Open(); })}});
    for (const Ref<Node>& list : {CtrlUI->QualitySelPanel, CtrlUI->CabSelPanel, CtrlUI->OrderSelPanel})
        Bind({{Ref<Node>(list->Find("Outside")), ClickSound::None, [this] { CloseLists(); }}});
    // The word counts for both lists, so both are told; the one whose tab is not open does
    // nothing.
    search.Bind(CtrlUI->SearchPanel, [this] {
        UpdateBagPanel();
        UpdateWareHousePanel();
    });
    BindTabs();
    BindSmelting();
    BindWareHouse();
}

void BagSys::BindTabs() {
    // Goes through kindTabs and not straight to OpenKind, so that the equipment tab is also marked
    // as the open one. The bag therefore starts with equipment whatever kind was shown before.
    const auto openBag = [this] { kindTabs.Open(TabType::Bag_Equip); };
    mainTabs.Bind(
        scope, {{TabType::Cab_Bag, CtrlUI->BagType, CtrlUI->BagPanel, openBag, HasPackageToOpen},
                {TabType::Cab_Warehouse, CtrlUI->WarehouseType, CtrlUI->WarehousePanel, [this] { OpenWareHouse(); }}});
    const auto shows = [this](ItemType kind) { return [this, kind] { OpenKind(kind); }; };
    kindTabs.Bind(scope, {{TabType::Bag_Equip, CtrlUI->ButtonEquip, nullptr, shows(ItemType::E_Equip)},
                          {TabType::Bag_Skill, CtrlUI->ButtonSkill, nullptr, shows(ItemType::E_Skill)},
                          {TabType::Bag_Gem, CtrlUI->ButtonGem, nullptr, shows(ItemType::E_Gem)},
                          {TabType::Bag_Map, CtrlUI->ButtonMap, nullptr, shows(ItemType::E_Map)},
                          {TabType::Bag_Item, CtrlUI->ButtonItem, nullptr, shows(ItemType::E_Item)},
                          {TabType::Bag_Itempack, CtrlUI->ButtonItempack, nullptr, shows(ItemType::E_ItemPackage),
                           IsContainItemPackage}});
    RedDots::Show(scope, {{CtrlUI->RedBagFullNode, {IsBagEquipFull}}});
}

// Applies the warehouse order kept from the last opening before a tab is opened. The bag's list
// needs no call of its own here, as opening the tab fills it.
void BagSys::Draw() {
    ShowPlayerId(*CtrlUI->PlayerID);
    UpdateOrder();
    mainTabs.Open(TabType::Cab_Bag);
}

void BagSys::SysLeave() {
    m_currentBagType = ItemType::E_All;
    Page::SysLeave();
}

// Only hides. The search word, the picks and the chosen slot and order stay, so it can run before
// any tap is handled.
void BagSys::CloseLists() {
    search.Close();
    for (const Ref<Node>& list : {CtrlUI->QualitySelPanel, CtrlUI->CabSelPanel, CtrlUI->OrderSelPanel})
        list->Show(false);
}

// A change of kind ends both smelting and the search. They are reset before the last two calls,
// which read them to choose the buttons and fill the cells. Picks may be left over: FillPick
// ignores them while smelting is off, and SetSmelting clears them before the next round.
void BagSys::OpenKind(ItemType kind) {
    m_currentBagType = kind;
    m_smeltIsOpen = false;
    search.Forget();
    ControlBagBtmBtn();
    UpdateBagPanel(true);
}

// OpenKind asks for the start of the list, as it brings other items; notices, searches and
// smelting redraw the same kind and don't.
void BagSys::UpdateBagPanel(bool backToStart) {
    if (mainTabs.GetOpen() != TabType::Cab_Bag) return;
    const bool equipment = m_currentBagType == ItemType::E_Equip;
    const auto openTip = [this, equipment](const ItemBase& item, int) {
        CloseLists();
        ItemTipSys::OpenItemTip(item, TipFlags::Bag(equipment));
    };
    // The list is asked for with its empty cells, so whatever handles a cell has to reckon with an
    // item that holds no data, as FillPick does.
    CtrlUI->BagScrollLooper->Show(GetListByType(m_currentBagType, true),
                                  {.cell = {.showOne = !equipment, .marksPackage = true, .search = search.GetWord()},
                                   .backToStart = backToStart,
                                   .onFill =
                                       [this](UIBagItemView& cell, const ItemBase& item, int) {
                                           ItemCells::MarkChapter(cell, item);
                                           FillPick(cell, item);
                                       },
                                   .onTap = openTip});
    CtrlUI->TopTypeBg->Show(equipment);
    CtrlUI->BagCount->SetText(PageText(roomText, GetEquipNum(), Net().GetTotalBagEquipCapacity()));
    CtrlUI->AddBagCountBtn->Show(!Net().HasMaxBagCount());
    CtrlUI->SearchText->SetPlainText(PageText(searchText, search.GetWord()));
}

// Chooses the buttons from the kind and the smelting state, so both must be set before the call.
// With E_Equip open and smelting off, SearchBtn, BtnEquipSmelting and BtnSortBag show; once
// smelting starts, all three give way to BtnSure, BtnCancel and QualityFrame.
void BagSys::ControlBagBtmBtn() {
    CloseLists();
    const std::pair<Ref<Node>, ItemType> ofKinds[] = {{CtrlUI->SearchBtn, ItemType::E_Equip},
                                                      {CtrlUI->BtnEquipSmelting, ItemType::E_Equip},
                                                      {CtrlUI->BtnGemComp, ItemType::E_Gem},
                                                      {CtrlUI->BtnChipComp, ItemType::E_Item},
                                                      {CtrlUI->BtnMapComp, ItemType::E_Map}};
    for (const auto& [button, kind] : ofKinds) button->Show(!m_smeltIsOpen && kind == m_currentBagType);
    CtrlUI->BtnSortBag->Show(!m_smeltIsOpen);
    for (const Ref<Node>& part : {CtrlUI->BtnSure, CtrlUI->BtnCancel, CtrlUI->QualityFrame}) part->Show(m_smeltIsOpen);
}

void BagSys::BindSmelting() {
    Bind({{CtrlUI->BtnEquipSmelting, ClickSound::Button, [this] { SetSmelting(true); }},
          {CtrlUI->BtnCancel, ClickSound::Button, [this] { SetSmelting(false); }},
          {CtrlUI->BtnSure, ClickSound::None, [this] { DecomposePicks(); }},
          {CtrlUI->UpSelBtn, ClickSound::Button, [this] { Flip(CtrlUI->QualitySelPanel); }}});
    // The index of a toggle also picks its entry in `qualities`, so there may be no more toggles
    // than its five entries.
    for (int i = 0; i < CtrlUI->QualityToggles.Count(); ++i)
        scope.Listen(CtrlUI->QualityToggles[i]->onValueChanged, [this, quality = qualities[i]](bool on) {
            // Saved first, because DrawQualities reads the preferences back to set the toggles and
            // the letters.
            SGPrefs::SetInt(quality.preference, on);
            // Touches this quality alone; what was picked by hand among the others stays.
            PickQuality(std::uint32_t(quality.color), on);
            DrawQualities();
            // The items are the same and only their marks have changed, so the cells are refreshed
            // without reading the bag again.
            CtrlUI->BagScrollLooper->Refresh();
        });
}

// Starts or ends smelting. The picks are cleared either way, so after a cancel the next start
// returns to the saved qualities and not to what was picked by hand. With B and C checked, it
// begins with the blue and green pieces that PickQuality lets through.
void BagSys::SetSmelting(bool on) {
    m_smeltIsOpen = on;
    picks.clear();
    for (const Quality& quality : qualities)
        if (on && quality.IsChecked()) PickQuality(std::uint32_t(quality.color), true);
    DrawQualities();
    ControlBagBtmBtn();
    UpdateBagPanel();
}

// Picking skips locked pieces and those that FindWorthKeeping names, while unpicking takes out the
// whole quality. Of three blue pieces, one locked and one worth keeping, checking B picks one. If
// the player then ticks the one worth keeping by hand, unchecking B removes both.
void BagSys::PickQuality(std::uint32_t quality, bool picked) {
    const Items pieces = GetListByType(ItemType::E_Equip);
    // Gets all the equipment of the bag, not just the pieces of this quality.
    const std::set<int> spared = FindWorthKeeping(pieces);
    for (const ItemBase& piece : pieces) {
        if (piece.ItemQuality() != quality) continue;
        if (!picked)
            picks.erase(piece.ItemGuid());
        else if (!piece.IsLock() && !spared.contains(piece.ItemGuid()))
            picks.insert(piece.ItemGuid());
    }
}

void BagSys::DrawQualities() {
    std::string letters;
    for (int i = 0; i < CtrlUI->QualityToggles.Count(); ++i) {
        const Quality& quality = qualities[i];
        // Set silently, as the handler of a toggle saves the preference and calls this method
        // again.
        CtrlUI->QualityToggles[i]->SetOnSilently(quality.IsChecked());
        if (quality.IsChecked()) letters += GameItemHelper::GetStrWithColor(quality.letter, quality.color);
    }
    CtrlUI->SelQualityText->SetText(PageText(qualitiesText, letters));
}

// Offers a check box only while smelting is on and only for a real, unlocked piece. One worth
// keeping gets a box too, so the player can still choose it.
void BagSys::FillPick(UIBagItemView& cell, const ItemBase& piece) {
    if (!m_smeltIsOpen || piece.IsNullData() || piece.IsLock()) return;
    Show(cell.CheckBox, true);
    // The mark comes from `picks`, so a piece that was scrolled away shows it again on return.
    // Setting it silently keeps the filling of a cell from counting as a tap.
    cell.CheckBox->SetOnSilently(picks.contains(piece.ItemGuid()));
    // The guid is copied, because `piece` is a reference that need not live until the box is
    // tapped.
    cell.CheckBox->onValueChanged.Set(this, [this, guid = piece.ItemGuid()](bool on) {
        if (on)
            picks.insert(guid);
        else
            picks.erase(guid);
    });
}

// A pick that was worn, stored or locked meanwhile is spared.
void BagSys::DecomposePicks() {
    // Starts from what lies in the bag now, not from the picks. If 7, 8 and 9 were picked, 8 has
    // since left the bag and 9 has been locked, only 7 is sent.
    Items pieces = GetListByType(ItemType::E_Equip);
    std::erase_if(pieces,
                  [this](const ItemBase& piece) { return !picks.contains(piece.ItemGuid()) || piece.IsLock(); });
    PlayClick(pieces.empty() ? ClickSound::Button : SoundId::dismantle);
    if (!pieces.empty()) Net().ItemDecomp(pieces);
    // Clears the picks, so it has to follow the filter above that reads them. Smelting ends even
    // when nothing was left to send.
    SetSmelting(false);
}

void BagSys::BindWareHouse() {
    const auto flips = [this](Ref<Node> list) {
        return [this, list] {
            // Read before CloseLists hides the list. Read after it, the answer would always be no,
            // and a second tap would reopen the list instead of closing it.
            const bool wasOpen = list->IsShown();
            CloseLists();
            list->Show(!wasOpen);
        };
    };
    const auto addCells = [] {
        AdController::Instance()->ShowPosAds(AdType::WareHouseCellCount, [] { Net().AddNewWareHouseBlock(); });
    };
    Bind({{CtrlUI->CabUpSelBtn, ClickSound::Button, flips(CtrlUI->CabSelPanel)},
          {CtrlUI->CabUpOrderBtn, ClickSound::Button, flips(CtrlUI->OrderSelPanel)},
          {CtrlUI->AddWareHouseCountBtn, ClickSound::Button, addCells}});
    for (int i = 0; i < CtrlUI->SlotToggles.Count(); ++i) {
        // Toggles and slotFilters are matched by index, here and in UpdateSelPart, so both need
        // the same order.
        const ItemSlot slot = slotFilters[i];
        Toggle& toggle = *CtrlUI->SlotToggles[i];
        // E_Null filters nothing, so its toggle keeps the text it already has.
        if (slot != ItemSlot::E_Null)
            PartOf(toggle, "Text").Get<Text>()->SetText(GameItemHelper::GetSlotStr(int(slot)));
        // The new value is ignored: any change chooses this slot, and UpdateSelPart then sets all
        // toggles to match. Tapping the chosen slot again therefore leaves it on.
        scope.Listen(toggle.onValueChanged, [this, slot](bool) {
            m_selWareHouseType = slot;
            CloseLists();
            UpdateSelPart();
            UpdateWareHousePanel(true);
        });
    }
    // The index is turned straight into the enum, so the toggles must stand in the order of its
    // values.
    for (int order = 0; order < CtrlUI->OrderToggles.Count(); ++order)
        scope.Listen(CtrlUI->OrderToggles[order]->onValueChanged, [this, order](bool) {
            m_wareHouseOrderType = WareHouseOrderEnum(order);
            PlayClick();
            CloseLists();
            UpdateOrder();
        });
}

// Drops the word left from the bag but keeps the slot and the order. UpdateOrder comes before the
// panel, so that the list is read after the sorting was asked for.
void BagSys::OpenWareHouse() {
    search.Forget();
    CloseLists();
    // ControlBagBtmBtn hides this button for kinds other than equipment, and the last one shown in
    // the bag may have been such a kind.
    CtrlUI->SearchBtn->Show(true);
    UpdateSelPart();
    UpdateOrder();
    UpdateWareHousePanel(true);
}

void BagSys::UpdateWareHousePanel(bool backToStart) {
    if (mainTabs.GetOpen() != TabType::Cab_Warehouse) return;
    const auto openTip = [this](const ItemBase& item, int) {
        CloseLists();
        ItemTipSys::OpenItemTip(item, TipFlags::Warehouse());
    };
    CtrlUI->WarehouseScrollLooper->Show(
        GetWareHouseListByType(ItemType::E_Equip, m_selWareHouseType, true),
        {.cell = {.showOne = false, .search = search.GetWord()}, .backToStart = backToStart, .onTap = openTip});
    // Counts the whole warehouse, not the list above: with a slot chosen, the number still covers
    // pieces that the filter leaves out.
    CtrlUI->WareCount->SetText(PageText(roomText, GetWareHouseNum(), Net().GetTotalWareHouseCapacity()));
    CtrlUI->AddWareHouseCountBtn->Show(!Net().HasMaxWareHouseCount());
    CtrlUI->SearchText->SetPlainText(PageText(searchText, search.GetWord()));
}

void BagSys::UpdateSelPart() {
    const bool filtered = m_selWareHouseType != ItemSlot::E_Null;
    CtrlUI->SelPartText->SetText(PageText(filtered ? slotText : allSlotsText));
    Show(CtrlUI->SelPartIcon, filtered);
    if (filtered) SetPicture(CtrlUI->SelPartIcon, GameItemHelper::GetSlotFlagStr(int(m_selWareHouseType)));
    for (int i = 0; i < CtrlUI->SlotToggles.Count(); ++i)
        CtrlUI->SlotToggles[i]->SetOnSilently(slotFilters[i] == m_selWareHouseType);
}

// Does more than draw: each call also asks for the warehouse to be sorted. The texts follow the
// enum's values, so an order with value 2 shows text 10244.
void BagSys::UpdateOrder() {
    const int order = int(m_wareHouseOrderType);
    CtrlUI->SelOrderText->SetText(PageText(firstOrderText + order));
    for (int i = 0; i < CtrlUI->OrderToggles.Count(); ++i) CtrlUI->OrderToggles[i]->SetOnSilently(i == order);
    Net().SortWareHouse(m_wareHouseOrderType);
}
