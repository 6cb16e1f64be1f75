// The places that keep equipment: bag, warehouse and equipment book. A piece keeps its guid wherever it goes.
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/items/ItemBase.h"
#include "twins/account.h"
#include "twins/items.h"

using enum Pb::CNetMsgID;
using Items = CNetSys::Items;

namespace {
constexpr int greatestSizeText = 100028, warehouseFullText = 100088;

// The equipment bag or the warehouse.
struct GoodsStore {
    // References into the player's records, so changes made through a GoodsStore are changes to
    // the record, even from const methods. It is meant to be built for one call and not kept.
    int& capacity;
    Items& pieces;
    std::uint32_t firstSizeConfig, greatestSizeConfig;
    int fullText;
    GameMsgID save;
    Pb::CNetMsgID piecesNotice, capacityNotice;

    int Room() const { return capacity - pieces.Count(); }
    // Places gained beyond the size that the store starts with.
    int Added() const { return capacity - Config(firstSizeConfig); }
    bool IsGreatest() const { return capacity >= Config(greatestSizeConfig); }
    // Tells the player about a full store as a side effect; use Room where no message is wanted.
    bool CheckRoom() const {
        if (Room() < 1) MessageTipSys::ShowMessage(fullText);
        return Room() >= 1;
    }
    void Changed() const {
        Notify::Event::Firedelay(save);
        Announce(piecesNotice);
    }
    bool AddBlock() const {
        if (IsGreatest()) {
            MessageTipSys::ShowMessage(greatestSizeText);
            return false;
        }
        // The last block is cut to fit: from 95 places, a block of 10 with a greatest size of 100
        // gives 100.
        capacity = std::min(capacity + Config(ConfigId::placesOfBlock), Config(greatestSizeConfig));
        Notify::Event::Firedelay(save);
        Announce(capacityNotice);
        return true;
    }
    void MoveTo(const GoodsStore& other, int guid) const {
        const auto piece = CNetSys::GetLastItemOneCSByGuid(pieces, guid);
        // The guid is tested first, so an unknown one ends quietly and does not complain about a
        // full store.
        if (!piece || !other.CheckRoom()) return;
        // The same record is handed over, which keeps its guid and rolled values. It joins the
        // other store before it leaves this one, and both stores are then saved and announced.
        other.pieces.Add(piece);
        other.Changed();
        pieces.Remove(piece);
        Changed();
    }
};

// A const CNetSys is enough, because the references lead to the records behind its pointers.
GoodsStore Bag(const CNetSys& net) {
    return {.capacity = net.bagEquipCS->capacity,
            .pieces = net.bagEquipCS->array,
            .firstSizeConfig = ConfigId::firstBagPlaces,
            .greatestSizeConfig = ConfigId::mostBagPlaces,
            .fullText = GoodsText::bagFull,
            .save = GameMsgID::E_CSBagEquip,
            .piecesNotice = E_UpdateBagItem,
            .capacityNotice = E_UpdateBagCapacity};
}

GoodsStore Warehouse(const CNetSys& net) {
    return {.capacity = net.warehouseCS->capacity,
            .pieces = net.warehouseCS->array,
            .firstSizeConfig = ConfigId::firstWarehousePlaces,
            .greatestSizeConfig = ConfigId::mostWarehousePlaces,
            .fullText = warehouseFullText,
            .save = GameMsgID::E_CSWareHouse,
            .piecesNotice = E_UpdateWareHouseItem,
            .capacityNotice = E_UpdateWareHouseCapacity};
}

// Sorts, the smallest key first, and numbers the entries.
template <class KeyOf>
void SortBy(Items& list, KeyOf keyOf) {
    SortByKey(list, [&](const Rec<SGItemOneCS>& one) { return keyOf(ItemBase(one)); });
    // The numbers follow the new order and are what ItemBase::ItemIndex answers.
    int index = 0;
    for (const auto& one : list) one->index = index++;
}

// The list is sorted with the smallest key first, so the downward orders negate their value:
// powers of 300 and 500 become -300 and -500, and 500 comes first. The values are widened to
// signed 64 bits beforehand, as negating an unsigned quality would wrap.
std::int64_t WarehouseKey(const ItemBase& item, WareHouseOrderEnum order) {
    using enum WareHouseOrderEnum;
    const std::int64_t power = item.EquipCombat(), quality = item.ItemQuality(), level = item.ItemLevel();
    switch (order) {
        case OrderByPart:
            return int(item.Slot());
        case OrderByPowerUp:
            return power;
        case OrderByPowerDown:
            return -power;
        case OrderByQualityUp:
            return quality;
        case OrderByQualityDown:
            return -quality;
        case OrderByLevelUp:
            return level;
        case OrderByLevelDown:
            return -level;
    }
    // An order outside the list gives every piece the same key.
    return 0;
}

// An entry outlives its piece: PutOutEquipBook empties it but leaves it in the book. Finding an
// entry is therefore not enough to know that a piece is there.
bool ShowsPiece(const Rec<SGEquipBookItemCS>& entry) { return entry && entry->item_Data && entry->item_Data->id != 0; }

void BookChanged(CNetSys& net) {
    net.LocalSaveEquipBookData();
    Announce(E_UpdateEquipBook);
}
}  // namespace

int CNetSys::GetLastBagEquipCapacity() const { return Bag(*this).Room(); }
int CNetSys::GetTotalBagEquipCapacity() const { return Bag(*this).capacity; }
int CNetSys::GetAddedBagEquipCapacity() const { return Bag(*this).Added(); }
bool CNetSys::HasMaxBagCount() const { return Bag(*this).IsGreatest(); }

void CNetSys::AddNewBagEquipBlock() {
    // At the greatest size AddBlock refuses with a message, and the account's count of blocks must
    // then stay as it is.
    if (!Bag(*this).AddBlock()) return;
    ++accountCS->hasbag;
    LocalSaveAccountData();
}

int CNetSys::GetLastWareHouseCapacity() const { return Warehouse(*this).Room(); }
int CNetSys::GetTotalWareHouseCapacity() const { return Warehouse(*this).capacity; }
int CNetSys::GetAddedWareHouseCapacity() const { return Warehouse(*this).Added(); }
bool CNetSys::HasMaxWareHouseCount() const { return Warehouse(*this).IsGreatest(); }
void CNetSys::AddNewWareHouseBlock() { Warehouse(*this).AddBlock(); }

void CNetSys::PutInWareHouse(int guid) { Bag(*this).MoveTo(Warehouse(*this), guid); }
void CNetSys::TakeOutWareHouseOne(int guid) { Warehouse(*this).MoveTo(Bag(*this), guid); }
bool CNetSys::GetInWareHouse(int guid) const { return bool(GetItemOneCSByGuid(warehouseCS->array, guid)); }

void CNetSys::LockWareHouseEquip(int guid, bool locked) {
    const auto piece = GetLastItemOneCSByGuid(warehouseCS->array, guid);
    if (!piece) return;
    piece->islock = locked;
    Warehouse(*this).Changed();
}

void CNetSys::SortWareHouse(WareHouseOrderEnum order) {
    SortWareHouseList(warehouseCS->array, order);
    Warehouse(*this).Changed();
}

// Sorts and numbers whichever list it is given, without saving; SortWareHouse adds the saving for
// the real warehouse.
void CNetSys::SortWareHouseList(Items& list, WareHouseOrderEnum order) {
    SortBy(list, [order](const ItemBase& item) { return WarehouseKey(item, order); });
}

void CNetSys::SortBag() {
    SortBagList(bagItemCS->array);
    SortBagList(bagEquipCS->array);
    LocalSaveBagData();
    Announce(E_UpdateBagItem);
}

// Highest level first, then highest quality, then highest id. Level 10 with quality 2 thus comes
// before level 9 with quality 5.
void CNetSys::SortBagList(Items& list) {
    SortBy(list, [](const ItemBase& item) {
        return std::tuple(-std::int64_t(item.ItemLevel()), -std::int64_t(item.ItemQuality()),
                          -std::int64_t(item.ItemID));
    });
}

// Empties only the item bag; equipment stays where it is.
void CNetSys::ClearBag() {
    bagItemCS->array.clear();
    LocalSaveBagData();
    Announce(E_UpdateBagItem);
}

void CNetSys::ShowBagItems() const {
    List<ItemBase> items;
    for (const auto& stack : bagItemCS->array) items.emplace_back(stack->id, stack->num);
    AbovePlayer::Get().PreviewItems(items);
}

Rec<SGEquipBookItemCS> CNetSys::GetEquipItemData(std::uint32_t id) const {
    return RecordWith(equipBookCS->equip_Data, &SGEquipBookItemCS::id, id);
}

void CNetSys::PutInEquipBook(int guid) {
    const auto piece = GetEquipByGUID(guid);
    if (!piece || piece->id == 0) return;
    const auto entry = FindOrAdd(equipBookCS->equip_Data, &SGEquipBookItemCS::id, piece->id);
    // The book holds one piece for each id. If one is already there, the new piece stays in the
    // bag.
    if (ShowsPiece(entry)) return;
    entry->islock = false;
    // The entry takes hold of the piece before the bag lets go of it. ReduceBagEquip then saves
    // and announces the bag, and BookChanged does the same for the book.
    entry->item_Data = piece;
    ReduceBagEquip(guid, true);
    BookChanged(*this);
}

void CNetSys::PutOutEquipBook(std::uint32_t id) {
    const GoodsStore bag = Bag(*this);
    const auto entry = GetEquipItemData(id);
    // Room is tested first, so a full bag gives its message even when the entry holds no piece.
    if (!bag.CheckRoom() || !ShowsPiece(entry)) return;
    // Moves the piece out and leaves null behind, so bag and book never both hold it afterwards.
    // The entry itself stays and with it the taked mark, so putting a piece in again does not earn
    // a second reward.
    bag.pieces.Add(std::exchange(entry->item_Data, nullptr));
    bag.Changed();
    entry->islock = true;
    BookChanged(*this);
}

void CNetSys::TakeRewardEquipBook(std::uint32_t id) {
    const auto entry = GetEquipItemData(id);
    // The reward needs a piece that lies in the book now, and is given once for each entry.
    if (!ShowsPiece(entry) || entry->taked) return;
    entry->taked = true;
    AddItemOne(AppHelper::gold_stone, Config(ConfigId::equipBookReward), 0, true, true);
    BookChanged(*this);
}
