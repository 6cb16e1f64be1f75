/*
 * Hands out large stocks for trying the game: stones and tickets, a bundle of items, a full
 * monster book and raised skills. All of it goes through the authority that Net() returns, and the
 * grants don't depend on each other. The bundle and the skills pass their id ranges through
 * KnownItems first, so an id without a row is logged and left out. The monster book's levels are
 * written straight into its records and need the save that follows.
 */
#include "game/player/account/DeveloperGifts.h"

#include "game/core/rules/MonsterBook.h"
#include "game/core/rules/SkillSteps.h"
#include "game/player/CNetSys.h"

namespace {
using App = AppHelper;
struct IdRange {
    // A single number converts to a range of one id, so the lists below can mix numbers and pairs.
    // The missing last is 0 and is lifted to first: 210001 becomes 210001 to 210001. A reversed
    // pair shrinks to its first id.
    IdRange(std::uint32_t first, std::uint32_t last = 0) : first(first), last(std::max(first, last)) {}
    std::uint32_t first, last;
};

List<std::uint32_t> KnownItems(std::initializer_list<IdRange> ranges) {
    List<std::uint32_t> known;
    for (const IdRange& range : ranges)
        for (std::uint32_t id = range.first; id <= range.last; ++id) {
            if (GetRecordById<ResItemData>(id))
                known.Add(id);
            else
                Log::Info("the developers' item {0} has no row", id);
        }
    return known;
}

void RaiseSkill(std::uint32_t id) {
    constexpr std::uint32_t goal = 80;
    const Rec<SGSkillDataOneCS> skill = Net().GetRoleUnLockedSkillDataReal(id);
    // Runs until the goal is reached or a step isn't Done, so a step that is refused ends it
    // instead of repeating for ever. A null skill skips the loop. The level is read anew each
    // round, which needs skill to be the record that the calls change.
    for (SkillResult result = SkillResult::Done; skill && skill->level < goal && result == SkillResult::Done;) {
        // A skill that needs a breakthrough gets that first, and its next level follows in a later
        // round.
        result = SkillSteps::NeedsBreakthrough(*skill) ? Net().SkillQualityUpOne(skill, true, false)
                                                       : Net().SkillLvUpOne(skill, 1, true, false);
    }
}
}  // namespace

void DeveloperGifts::GrantForCode() {
    constexpr std::uint32_t wonMap = 115010, lastGift = 410007;
    Net().SetExitMap(wonMap, true);
    Net().AddItemOne(App::exp_stone, 250'000'000);
    Net().AddItemOne(App::reborn_coin, 20);
    Net().AddItemOne(App::gold_stone, 3000);
    Net().AddItemOne(App::enh_stone, 100, 1, false);
    for (std::uint32_t ticket : {App::ticket_guji_1, App::ticket_shenqi_1, App::ticket_wujin_1, App::ticket_yuzhe})
        Net().AddItemOne(ticket, 5, 1, false);
    for (std::uint32_t stone : {App::chaos_stone_1, App::green_stone_1, App::blue_stone_1, App::pink_stone_1,
                                App::touch_stone_1, App::recast_stone_1, App::lock_stone_1, App::lock2_stone_1,
                                App::wave_stone_1, App::hole_stone_1, App::color_stone_1, App::map_wash_stone_1})
        Net().AddItemOne(stone, 100, 1, false);
    Net().AddItemOne(lastGift, 50);
    // One save of the bag at the end covers all the stacks added above.
    Net().LocalSaveBagData();
}

void DeveloperGifts::GrantBundle() {
    List<SGReward> bundle;
    for (std::uint32_t id : KnownItems({{310001, 310007},
                                        {320001, 320015},
                                        {330001, 330003},
                                        {1100001, 1100011},
                                        210001,
                                        210003,
                                        210005,
                                        {210009, 210016},
                                        110001,
                                        120001,
                                        130001,
                                        140001,
                                        150001,
                                        160001,
                                        210018,
                                        210019,
                                        210004}))
        bundle.Add(SGReward(id, 1000, 1));
    // These come as one of each, not a thousand.
    for (std::uint32_t id : KnownItems({{510001, 510005}, 510007})) bundle.Add(SGReward(id, 1, 1));
    Net().AddItems(bundle, true);
}

void DeveloperGifts::SetmbFull() {
    constexpr int highestLevel = 100;
    // The counts are set first, so that entries made by this are in the list when the next loop
    // raises the levels.
    for (const Rec<ResMonsterData>& monster : MonsterBook::GetmonsterbookList())
        Net().Setmblist_num(monster->data.chip_id, 1);
    // The list holds shared records, so this changes the stored entries themselves; the save must
    // follow.
    for (const Rec<SGMonsterBookOneCS>& entry : Net().Getmblist()) entry->lv = highestLevel;
    Net().LocalSaveMonsterBookCS();
}

void DeveloperGifts::ImproveAllSkill() {
    for (std::uint32_t id : KnownItems({{3000000, 3000019},
                                        {3000021, 3000024},
                                        {3100001, 3100015},
                                        {3200001, 3200042},
                                        {3300001, 3300015},
                                        {3600001, 3600002}})) {
        // The supplies come before RaiseSkill, because a step that lacks them would end its loop
        // early. They are given anew for each known id, of which the ranges name at most 98.
        Net().AddItemOne(id, 1195);
        Net().AddItemOne(App::skill_stone, 131'025);
        Net().AddItemOne(App::skill_stone2, 1710);
        // More than 32 bits can hold, so the amount has to stay a 64-bit number on its way.
        Net().AddMoney(CoinType::Gold, 9'956'250'000);
        RaiseSkill(id);
    }
}
