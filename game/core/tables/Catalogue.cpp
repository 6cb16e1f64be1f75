/*
 * Maps each table index to its asset and to the code that turns the asset's bytes into records.
 * FindTable hands out an entry, whose Build parses the bytes into protobuf rows and runs Fill over
 * them. Fill owns the rules on keys, bad rows and repeated rows, and calls back into TableOf for
 * what depends on the types. The parsed rows live only during Build; the records stay with the
 * table, which owns them.
 */
#include "game/core/tables/Catalogue.h"

#include <google/protobuf/arena.h>

#include <set>

#include "engine/base/Log.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Cells.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Skills.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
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
// Finds or builds the record of each row. Only what depends on the kind of record is left to the class below.
class RecordTable : public CRecordTable {
protected:
    using CRecordTable::CRecordTable;
    // Rows are taken in order, and the first good one of a key makes the record. What a repeated
    // key means depends on the table: in a merged one the row is added to the record, in any other
    // it is logged and dropped, so the first row wins.
    void Fill(const TableEntry& entry, const std::string& listName, int rows) {
        m_cItemMap.reserve(std::size_t(rows));
        // Keys whose first row was bad. With rows 7, 7, 9 and a bad first one, 7 is noted here,
        // the second 7 is skipped without a try, and 9 is still added.
        std::set<std::int64_t> broken;
        for (int row = 0; row < rows; ++row) {
            std::int64_t key = KeyOf(row);
            // New for each row, so that a bad cell in one row does not spoil the next.
            Cells cells(entry.asset, key);
            auto found = m_cItemMap.find(key);
            if (found == m_cItemMap.end()) {
                // A record whose first row is bad stays away as a whole: further rows lack its name and numbers.
                if (broken.contains(key)) continue;
                if (Add(row, cells))
                    m_cItemMap.emplace(key, Count());
                else
                    broken.insert(key);
            } else if (entry.isMerged) {
                // No result is checked: a bad further row does not remove the record, and its
                // Combine decides what to leave out.
                Combine(found->second, row, cells);
            } else {
                Log::Error("加载表{0}时出现重复的资源ID：{1}", listName, key);
            }
        }
    }

private:
    virtual std::int64_t KeyOf(int row) const = 0;
    // False if the row was bad; then no record may have been added.
    virtual bool Add(int row, Cells& cells) = 0;
    virtual void Combine(int record, int row, Cells& cells) = 0;
};

template <class Rows, class T>
class TableOf final : public RecordTable {
    using Row = std::remove_cvref_t<decltype(std::declval<Rows>().list(0))>;

public:
    // True if T has a Combine that takes this kind of row. It is the one switch for merging: it
    // chooses the key column, the branch in Fill and the body of Combine, so giving a record such
    // a method changes how its table is read.
    static constexpr bool isMerged = requires(T & record, const Row& row, Cells& cells) { record.Combine(row, cells); };

    // Returns null if the bytes cannot be parsed. The rows belong to the arena and vanish on
    // return, so records must copy what they need from them, and the pointer to them is cleared
    // before the table leaves.
    static std::unique_ptr<CRecordTable> Build(const TableEntry& entry, const std::string& bytes) {
        google::protobuf::Arena arena;
        Rows* rows = google::protobuf::Arena::CreateMessage<Rows>(&arena);
        if (!rows->ParseFromString(bytes)) return nullptr;
        auto table = std::make_unique<TableOf>();
        table->rows = rows;
        // The number of rows is an upper limit for the records, as merged and bad rows add none.
        table->list.reserve(std::size_t(rows->list_size()));
        table->Fill(entry, rows->GetTypeName(), rows->list_size());
        table->rows = nullptr;
        return table;
    }
    // The base is constructed before list, so it may keep the address here but not use the list
    // yet.
    TableOf() : RecordTable(T::table, typeid(T), &list) {}
    // The pointers in list carry no count and free nothing, so each record is deleted by hand. A
    // Rec copied from the table does not keep its record alive and must not be used after this.
    ~TableOf() override {
        for (const Rec<T>& record : list) delete record.Get();
    }

private:
    std::int64_t KeyOf(int row) const override {
        // A merged table has its key in t_id, even where rows also have an id, as recharges and
        // war orders do. The branch not taken is not compiled, so a row needs only the column that
        // its table uses.
        if constexpr (isMerged)
            return rows->list(row).t_id();
        else
            return rows->list(row).id();
    }
    // The constructor reports through the cells and cannot fail by itself, so Good() is asked
    // after it. A bad record is still held by the unique_ptr and is freed on return.
    bool Add(int row, Cells& cells) override {
        auto record = std::make_unique<T>(rows->list(row), cells);
        // Not counted, since the table owns it: copying a Rec of a table costs nothing.
        if (cells.Good()) list.push_back(std::shared_ptr<T>(std::shared_ptr<T>(), record.release()));
        return cells.Good();
    }
    // Empty for a table that is not merged; Fill does not call it there, since entry.isMerged
    // comes from the same constant.
    void Combine(int record, int row, Cells& cells) override {
        if constexpr (isMerged) list[std::size_t(record)]->Combine(rows->list(row), cells);
    }
    const Rows* rows = nullptr;  // while it is filled
    List<Rec<T>> list;
};

// Takes index, merging and builder from the same pair of types, so that an entry cannot mix those
// of two tables.
template <class Rows, class T>
constexpr TableEntry Entry(const char* asset) {
    return {T::table, asset, TableOf<Rows, T>::isMerged, TableOf<Rows, T>::Build};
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
// Adding or removing an entry stops the build until this number is changed too. It checks only the
// count, not whether two entries share an index.
static_assert(std::size(catalogue) == 62);
}  // namespace

// Searches from the front, so the first entry with the index counts. Null if there is none;
// otherwise the entry is static and stays valid while the program runs.
const TableEntry* FindTable(TableIdx index) {
    for (const TableEntry& entry : catalogue)
        if (entry.index == index) return &entry;
    return nullptr;
}
