// A player who never pays can get all that is asked of him, and all that he gets is good for something.
#include <set>

#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Stories.h"
#include "game/player/pets/PetRules.h"
#include "tests/game/world/PackedWorld.h"

namespace {
using Supply = PackedWorld;
using App = AppHelper;
using Ids = std::set<std::uint32_t>;

// `gradeStep` lies between the ids of one stone's grades: the second is the first plus 1000, the
// third plus 2000.
constexpr std::uint32_t gradeStep = 1000, lampOil = 210040, lampLog = 220025;

void Add(Ids& ids, const List<SGReward>& rewards) {
    for (const SGReward& line : rewards) ids.insert(line.id);
}

// By drops, gifts and shops, without any recipe.
Ids HandedOut() {
    Ids ids = {App::coin_stone, App::exp_stone, App::red_bag, lampOil};  // by the rules themselves
    for (const auto& table : GetAllRecord<ResDropData>())
        for (const SGDropItem& entry : table->drop)
            if (entry.rate > 0) ids.insert(entry.id);
    for (const auto& map : GetAllRecord<ResMapData>()) {
        for (const SGDropItem& entry : map->offline_drop) ids.insert(entry.id);
        Add(ids, map->first_pass_reward);
    }
    // A price in gold or diamonds or a number for the fort is enough to make an item obtainable.
    for (const auto& item : GetAllRecord<ResItemData>())
        if (item->tab.shop_gold > 0 || item->tab.shop_diamond > 0 || item->tab.fort_num > 0) ids.insert(item->id);
    for (const auto& row : GetAllRecord<ResRewardData>()) Add(ids, row->rewards);
    for (const auto& row : GetAllRecord<ResAchieveData>()) ids.insert(row->rewards.id);
    for (const auto& row : GetAllRecord<ResTermData>()) Add(ids, row->rewards);
    for (const auto& row : GetAllRecord<ResTaskData>()) Add(ids, row->reward);
    for (const auto& row : GetAllRecord<ResActivityGiftData>()) Add(ids, row->reward);
    for (const auto& row : GetAllRecord<ResActivitySwapData>()) Add(ids, row->reward);
    for (const auto& row : GetAllRecord<ResWarorderRewardData>()) Add(ids, row->bases);
    // In a deal `good_id` is what the player gets and `deal_id` what he gives, so the first
    // belongs here and the second in AskedFor. Swaps are split in the same way into `reward` and
    // `material`. Mixing them up would let a thing count as its own supply.
    for (const auto& row : GetAllRecord<ResDealData>()) ids.insert(row->data.good_id);
    return ids;
}

// What the rules take by number, and the tables for their exchanges.
Ids AskedFor() {
    // A stone that the rules begin to take must be added here by hand. Otherwise
    // AllThatIsAskedForIsHandedOut does not look for its source, and the test after it reports the
    // stone as useless once something hands it out.
    Ids ids = {App::coin_stone,          App::gold_stone,     App::exp_stone,    App::enh_stone,   App::enh_stone2,
               App::skill_stone,         App::skill_stone2,   App::ticket_yuzhe, App::blood_stone, App::time_stone,
               App::talent_forget_stone, App::reborn_coin,    App::table_item,   App::PetStone,    App::PetLvupStone,
               App::PetRefiningStone,    App::PetAwakenStone, lampOil,           lampLog};
    for (std::uint32_t first : {App::map_wash_stone_1, App::chaos_stone_1, App::touch_stone_1, App::lock_stone_1,
                                App::wave_stone_1, App::hole_stone_1, App::color_stone_1, App::lock2_stone_1,
                                App::woer_stone_1, App::ticket_guji_1, App::ticket_shenqi_1, App::ticket_wujin_1})
        ids.insert({first, first + gradeStep, first + 2 * gradeStep});
    // Slots are numbered from 1, and several may share a stone, which the set keeps once.
    for (int slot = 1; slot < int(ItemSlot::E_SlotCount); ++slot) ids.insert(GameItemHelper::GetFitEnhanceStone(slot));
    for (std::uint32_t find = 220001; find <= 220020; ++find) ids.insert(find);  // the village buys them
    for (const auto& row : GetAllRecord<ResActivitySwapData>()) Add(ids, row->material);
    for (const auto& row : GetAllRecord<ResDealData>()) ids.insert(row->data.deal_id);
    return ids;
}
}  // namespace

TEST_F(Supply, AllThatIsAskedForIsHandedOut) {
    // Recipes are left out of this list on purpose: each thing asked for must have a direct
    // source, even if it could also be composed.
    const Ids given = HandedOut();
    for (std::uint32_t id : AskedFor()) EXPECT_TRUE(given.contains(id)) << id;
}

TEST_F(Supply, EveryThingThatIsHandedOutOrComposedHasAUse) {
    const Ids asked = AskedFor();
    Ids given = HandedOut();
    given.insert(App::ticket_orange_1);  // for four hours away
    // Chips can be turned into something else, so what they make counts as given too and needs a
    // use of its own.
    for (const auto& item : GetAllRecord<ResItemData>())
        if (item->sub_type == ItemType::E_Chip) given.insert(GameItemHelper::GetMaterialGoal(item->id));
    for (std::uint32_t id : given) {
        const auto item = App::GetItemData(id);
        // Gear is worn and so is not judged here, nor are the chips of monsters; ids that no item
        // row knows are passed over.
        if (!item || item->type != ItemType::E_Item || item->sub_type == ItemType::E_MonsterChip) continue;
        // A chip is useful when the thing it makes is asked for, even if no rule takes the chip
        // itself.
        EXPECT_TRUE(asked.contains(id) || asked.contains(GameItemHelper::GetChipGoal(id))) << id;
    }
}

TEST_F(Supply, ADoubleLockStoneHasAnAffixToKeep) {
    // For every slot there must be an affix with at least two groups, since one with a single
    // group would leave the second lock nothing to hold.
    for (int slot = 1; slot < int(ItemSlot::E_SlotCount); ++slot)
        EXPECT_TRUE(std::ranges::any_of(App::GetequipAffixBySlot(ItemSlot(slot)), [](const auto& affix) {
            return affix->buffGroup.size() > 1;
        })) << slot;
}

TEST_F(Supply, EveryTitleAndEveryPieceOfTheBookCanBeWon) {
    using enum TitleEnum;
    constexpr std::uint32_t ofTheEverlightCard = 400006;
    const Ids given = HandedOut();
    for (const auto& title : GetAllRecord<ResTitleData>()) {
        const TitleEnum kind = title->titleEnum;
        // These titles come from counting what the player does, so no table has to hand them out;
        // any other must be among the things given, apart from the one that belongs to the card.
        const bool isCounted = kind == E_TitleAd || kind == E_TitleOpenMapBox || kind == E_TitleOnline;
        EXPECT_TRUE(isCounted || given.contains(title->id) || title->id == ofTheEverlightCard) << title->id;
    }
    for (const auto& item : GetAllRecord<ResItemData>())
        if (item->type == ItemType::E_Equip && item->quality >= 5) EXPECT_TRUE(given.contains(item->id)) << item->id;
}

// The rules fix what a pet's level costs; the tables must hand out berries on that scale.
TEST_F(Supply, TimeAwayRaisesAPlainPetToItsLastLevelWithinTwoMonths) {
    int needed = 0;
    // The cost at a level is that of leaving it, so the sum stops one short of LevelMax: with a
    // last level of 4 it would be the costs at 1, 2 and 3. The first argument is the quality, here
    // the lowest.
    for (int level = 1; level < PetRules::LevelMax; ++level) needed += PetRules::LvupCostNum(1, level);
    for (const auto& map : GetAllRecord<ResMapData>()) {
        // Each map for time away is judged alone, so the first one must already yield enough.
        if (map->map_type != MapTypeEnum::E_OffMap) continue;
        float aDay = 0;
        // For time away `rate` is the number of minutes for one piece: at 30 a day gives 1440 / 30
        // = 48 berries, and the 60 days below give 2880.
        for (const SGDropItem& entry : map->offline_drop)
            if (entry.id == App::PetLvupStone) aDay += 24 * 60 / entry.rate;
        EXPECT_GE(60 * aDay, needed) << map->data.id;
    }
}
