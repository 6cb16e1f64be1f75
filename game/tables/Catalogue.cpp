/*
 * Lists the game's tables and turns the bytes of one into records that can be looked up by key.
 * FindTable gives the entry for an index; the entry's Build parses the protobuf list and has a
 * RecordTable filled from it. Entry binds the message type and the record type at compile time, so
 * that one array can hold entries for tables of different types. Whether several rows may make up
 * one record follows from the record type having a fitting Combine.
 */
#include "game/tables/Catalogue.h"

#include <google/protobuf/arena.h>

#include <deque>
#include <set>

#include "engine/base/Log.h"
#include "game/tables/Activities.h"
#include "game/tables/Attributes.h"
#include "game/tables/Buffs.h"
#include "game/tables/Cells.h"
#include "game/tables/Growth.h"
#include "game/tables/Heroes.h"
#include "game/tables/Items.h"
#include "game/tables/Maps.h"
#include "game/tables/Monsters.h"
#include "game/tables/Pets.h"
#include "game/tables/Resources.h"
#include "game/tables/Rewards.h"
#include "game/tables/Skills.h"
#include "game/tables/Stories.h"
#include "game/tables/TableResMgr.h"
#include "schema/tables/activities.pb.h"
#include "schema/tables/attributes.pb.h"
#include "schema/tables/buffs.pb.h"
#include "schema/tables/growth.pb.h"
#include "schema/tables/heroes.pb.h"
#include "schema/tables/items.pb.h"
#include "schema/tables/maps.pb.h"
#include "schema/tables/monsters.pb.h"
#include "schema/tables/pets.pb.h"
#include "schema/tables/resources.pb.h"
#include "schema/tables/rewards.pb.h"
#include "schema/tables/skills.pb.h"
#include "schema/tables/stories.pb.h"

namespace {
// Holds for a record type whose Combine takes a row of this type; such tables are keyed by t_id,
// the others by id.
template <class Record, class Row>
concept Merges = requires(Record& record, const Row& row, Cells& cells) {
    record.Combine(row, cells);
};

// Keeps three containers in step: `records` owns the data, `list` points to it, and m_cItemMap
// gives the place of a key, which is the same in both. A row that starts a record is therefore
// added to all three or to none.
template <class T>
class RecordTable final : public CRecordTable {
public:
    // `list` is not built yet when the base receives its address, which may be stored there but
    // not read. The table must also stay where it is, which the unique_ptr in Build sees to.
    explicit RecordTable(TableIdx index) : CRecordTable(index, typeid(T), &list) {}

    template <class Rows>
    void Fill(const TableEntry& entry, const Rows& rows, const std::string& listName) {
        m_cItemMap.reserve(std::size_t(rows.size()));
        list.reserve(std::size_t(rows.size()));
        for (const auto& row : rows) {
            // Made anew for each row, so that a bad cell in one does not count against the next.
            Cells cells(entry.asset, row.id());
            if constexpr (Merges<T, std::remove_cvref_t<decltype(row)>>) {
                // Rows with the t_ids 7, 7 and 9 give two records, the second 7 being combined
                // into the first. If the first 7 was bad, the later one is passed over as well.
                if (T* record = Find(row.t_id()))
                    record->Combine(row, cells);
                else if (!broken.contains(row.t_id()))
                    Add(row.t_id(), row, cells);
            } else if (Find(row.id())) {
                Log::Error("加载表{0}时出现重复的资源ID：{1}", listName, row.id());
            } else {
                Add(row.id(), row, cells);
            }
        }
    }

private:
    T* Find(std::int64_t key) {
        auto found = m_cItemMap.find(key);
        return found == m_cItemMap.end() ? nullptr : &records[std::size_t(found->second)];
    }
    // A record whose first row is bad stays away as a whole: further rows lack its name and numbers.
    template <class Row>
    void Add(std::int64_t key, const Row& row, Cells& cells) {
        // Built in its place before it is judged, because the constructor is what reads the cells.
        // A failure takes it off the end again, before `list` and the map have been touched.
        T& record = records.emplace_back(row, cells);
        if (!cells.Good()) {
            records.pop_back();
            broken.insert(key);
            return;
        }
        // The count before the push is the new record's place: 0 for the first, and rows that
        // failed leave no gap.
        m_cItemMap.emplace(key, list.Count());
        // The empty owner makes this a bare pointer in the shape of a shared one; it must not be
        // used after the table is gone.
        list.push_back(std::shared_ptr<T>(std::shared_ptr<T>(), &record));  // not counted: the table owns it
    }
    // A deque, because its elements stay where they are when others are added or taken off at the
    // end; a vector could move them and leave `list` with dangling pointers.
    std::deque<T> records;
    List<Rec<T>> list;
    std::set<std::int64_t> broken;
};

template <class Rows, class T>
std::unique_ptr<CRecordTable> Build(const TableEntry& entry, const std::string& bytes) {
    // The arena frees the parsed rows when this function returns, so a record must not hold on to
    // its row.
    google::protobuf::Arena arena;
    Rows* rows = google::protobuf::Arena::CreateMessage<Rows>(&arena);
    if (!rows->ParseFromString(bytes)) return nullptr;
    auto table = std::make_unique<RecordTable<T>>(entry.index);
    table->Fill(entry, rows->list(), Rows::descriptor()->full_name());
    return table;
}

template <class Rows, class T>
constexpr TableEntry Entry(const char* asset) {
    using Row = std::remove_cvref_t<decltype(std::declval<Rows>().list(0))>;
    return {T::table, asset, Merges<T, Row>, Build<Rows, T>};
}

using namespace Res_Table;
constexpr TableEntry catalogue[] = {
    Entry<ResAttrUIList, ResAttrUIData>("AttrUI"),
    Entry<ResAttrTagList, ResAttrTagData>("AttrTag"),
    Entry<ResAttrTriggerList, ResAttrTriggerData>("AttrTrigger"),
    Entry<ResItemList, ResItemData>("Item"),
    Entry<ResEquipList, ResEquipData>("Equip"),
    Entry<ResGemList, ResGemData>("Gem"),
    Entry<ResSkillStoneList, ResSkillStoneData>("SkillStone"),
    Entry<ResHeroList, ResHeroData>("Hero"),
    Entry<ResHeroSkinList, ResHeroSkinData>("HeroSkin"),
    Entry<ResAttrList, ResAttrData>("Attr"),
    Entry<ResAttrFixedList, ResAttrFixedData>("AttrFixed"),
    Entry<ResHeroExpList, ResHeroExpData>("HeroExp"),
    Entry<ResSkillList, ResSkillData>("Skill"),
    Entry<ResBuffList, ResBuffData>("Buff"),
    Entry<ResBuffEffectList, ResBuffEffectData>("BuffEffect"),
    Entry<ResMapList, ResMapData>("Map"),
    Entry<ResPageValueList, ResPageValueData>("PageValue"),
    Entry<ResStoryList, ResStoryData>("Story"),
    Entry<ResDropList, ResDropData>("Drop"),
    Entry<ResMonsterList, ResMonsterData>("Monster"),
    Entry<ResTaskList, ResTaskData>("Task"),
    Entry<ResGameResList, ResGameResData>("GameRes"),
    Entry<ResTexResList, ResTexResData>("TexRes"),
    Entry<ResItemCompList, ResItemCompData>("ItemComp"),
    Entry<ResHeroAttrList, ResHeroAttrData>("HeroAttr"),
    Entry<ResHeroTypeGrowList, ResHeroTypeGrowData>("HeroTypeGrow"),
    Entry<ResHeroStarGrowList, ResHeroStarGrowData>("HeroStarGrow"),
    Entry<ResControlValList, ResControlValData>("ControlVal"),
    Entry<ResGuideList, ResGuideData>("Guide"),
    Entry<ResFuncUnlockList, ResFuncUnlockData>("FuncUnlock"),
    Entry<ResRewardList, ResRewardData>("Reward"),
    Entry<ResHeroAttrStarGrowList, ResHeroAttrStarGrowData>("HeroAttrStarGrow"),
    Entry<ResLoadingList, ResLoadingData>("Loading"),
    Entry<ResTalentList, ResTalentData>("Talent"),
    Entry<ResPlayList, ResPlayData>("Play"),
    Entry<ResExpList, ResExpData>("Exp"),
    Entry<ResEquipAffixList, ResEquipAffixData>("EquipAffix"),
    Entry<ResAchieveList, ResAchieveData>("Achieve"),
    Entry<ResSlotAttrList, ResSlotAttrData>("SlotAttr"),
    Entry<ResDealList, ResDealData>("Deal"),
    Entry<ResActivityGiftList, ResActivityGiftData>("ActivityGift"),
    Entry<ResActivitySwapList, ResActivitySwapData>("ActivitySwap"),
    Entry<ResMapAffixList, ResMapAffixData>("MapAffix"),
    Entry<ResAdBuffList, ResAdBuffData>("AdBuff"),
    Entry<ResMapBoxList, ResMapBoxData>("MapBox"),
    Entry<ResPetList, ResPetData>("Pet"),
    Entry<ResTitleList, ResTitleData>("Title"),
    Entry<ResCurseList, ResCurseData>("Curse"),
    Entry<ResEndlessMapAttrList, ResEndlessMapAttrData>("EndlessMapAttr"),
    Entry<ResTermList, ResTermData>("Term"),
    Entry<ResDayTermList, ResDayTermData>("DayTerm"),
    Entry<ResFestivalList, ResFestivalData>("Festival"),
    Entry<ResFestivalRewardList, ResFestivalRewardData>("FestivalReward"),
    Entry<ResWarorderList, ResWarorderData>("Warorder"),
    Entry<ResWarorderRewardList, ResWarorderRewardData>("WarorderReward"),
    Entry<ResRechargeList, ResRechargeData>("Recharge"),
    Entry<ResDateGiftList, ResDateGiftData>("DateGift"),
    Entry<ResPetPropertyList, ResPetPropertyData>("PetProperty"),
    Entry<ResPetAwakenList, ResPetAwakenData>("PetAwaken"),
    Entry<ResPetSkinList, ResPetSkinData>("PetSkin"),
    Entry<ResPetSkillList, ResPetSkillData>("PetSkill"),
    Entry<ResPetConnList, ResPetConnData>("PetConn"),
};
// Stops the build when an entry is added or lost without the number being changed with it.
static_assert(std::size(catalogue) == 62);
}  // namespace

const TableEntry* FindTable(TableIdx index) {
    // The first match wins, so an index entered twice would hide the later entry. The pointer
    // leads into the constant array and stays valid for the whole run.
    for (const TableEntry& entry : catalogue)
        if (entry.index == index) return &entry;
    return nullptr;
}
