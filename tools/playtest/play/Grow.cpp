/*
 * Turns a fresh player into one who looks as if he had played up to a given level. Grower works
 * through the stages in a fixed order: level and maps come first because later stages read them,
 * then skills, gear, gems, talents, pets, goods and savings. Most upgrades are paid for by adding
 * their cost just before the game's own call, so the game's rules still decide what succeeds.
 * Finds are drawn at random, so two players of one level differ. AddKeepsakes works from the level
 * the player already has.
 */
#include "tools/playtest/play/Grow.h"

#include "engine/base/Random.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "twins/account.h"
#include "twins/heroes.h"
#include "twins/maps.h"

namespace {
// Together the first two make 25 * 240 = 6000 kills' worth of coins.
constexpr int killsAMinute = 25, minutesOfSavings = 240, diamondsALevel = 60;
constexpr int recentLevels = 25;  // older finds have been used up or taken apart
constexpr int levelsBehind = 2;   // slots and skills lag so far behind the player
constexpr int talentPointsLeft = 2;
constexpr int firstPetLevel = 10, starredPetLevel = 60;

using Rows = List<Rec<ResItemData>>;

class Grower {
public:
    Grower(CNetSys& net, int level) : net(net), level(level) {}

    // ReachLevel must come first, as it may correct the level that the other stages use.
    // LightLamps must precede FindGoods and SaveUp, which read the map he has come to.
    void Run() {
        ReachLevel();
        LightLamps();
        FindSkills();
        WearGear();
        FindSpareGear();
        RaiseSlots();
        RaiseSkills();
        FindGems();
        LearnTalents();
        FindPets();
        FindGoods();
        SaveUp();
    }

private:
    static Rows ItemsWhere(const std::function<bool(const ResItemData&)>& wanted) {
        Rows rows;
        std::ranges::copy_if(GetAllRecord<ResItemData>(), std::back_inserter(rows),
                             [&](const Rec<ResItemData>& row) { return wanted(*row); });
        return rows;
    }
    // At level 60 this holds for item levels 36 to 60.
    bool IsRecent(int itemLevel) const { return itemLevel <= level && itemLevel > level - recentLevels; }
    // Rises by one every 25 levels: 2 below level 25, 3 from 25, 4 from 50, and 5 from 75 on.
    std::uint32_t UsualQuality() const { return std::uint32_t(std::min(2 + level / 25, 5)); }

    void ReachLevel() {
        while (std::cmp_less(net.GetLevel(), level)) {
            const std::uint32_t before = net.GetLevel();
            // Gives exactly what is missing to the next level, so levels are gained one at a time.
            net.SetExp(net.GetExpMax() - net.GetExp());
            if (net.GetLevel() == before) break;  // the highest there is
        }
        // If the game stops short of the wanted level, the later stages go by the one really
        // reached.
        level = int(net.GetLevel());
    }

    void LightLamps() {
        // Passing a map is expected to move the main map on. The walk ends when it no longer does,
        // after the last map, or at a map above the player's level.
        for (std::uint32_t passed = 0; passed != net.GetMainMapId();) {
            passed = net.GetMainMapId();
            if (GetRecordById<ResMapData>(passed)->level > level) break;
            net.SetExitMap(passed, true);
            net.ReportProgress(AchieveEnum::E_Chapter, 1, passed);
            net.SetMapEffect(OfflineRewards::ConvertOffMapID(passed), killsAMinute);
        }
        net.FirstSetMap();
    }

    void FindSkills() {
        for (const auto& row : ItemsWhere([](const ResItemData& item) { return item.type == ItemType::E_Skill; }))
            if (row->sub_type != ItemType::E_PetSkill && Random::Range(0, 100) < 30 + level / 2)
                net.AddItemOne(row->id, Random::Range(1, 6));
    }

    // The newest ordinary piece for each slot; he keeps to the sword.
    void WearGear() {
        for (int slot = 1; slot < int(ItemSlot::E_SlotCount); ++slot) {
            const Rows fitting = ItemsWhere([&](const ResItemData& item) {
                const auto equip = item.type == ItemType::E_Equip ? AppHelper::GetEquipData(item.id) : nullptr;
                return equip && int(equip->slot) == slot && item.tab.put_level <= level && !item.only &&
                       (equip->slot != ItemSlot::E_Weapon || equip->equipType == EquipType::E_Sword);
            });
            if (fitting.empty()) continue;
            // Several pieces may fit; the one with the highest level for wearing counts as the
            // newest.
            const auto row = std::ranges::max(fitting, {}, [](const auto& one) { return one->tab.put_level; });
            const auto piece = net.AddNewEquipMed(row->id, 1, UsualQuality(), row->tab.level);
            if (!piece) continue;
            // The skill that comes with the piece is added before he puts it on.
            if (piece->equip_skill != 0) net.AddItemOne(piece->equip_skill, 1);
            net.PutOnEquip(ItemBase(piece));
        }
    }

    void FindSpareGear() {
        const Rows rows = ItemsWhere([&](const ResItemData& item) {
            // Shifted by five levels, so the finds include some he cannot wear yet: at level 60
            // those for levels 41 to 65.
            return item.type == ItemType::E_Equip && IsRecent(item.tab.put_level - 5);
        });
        // Level 60 asks for 34 pieces, but never more than two thirds of the bag are aimed for,
        // which leaves room for playing on.
        const int count = std::min(4 + level / 2, net.GetLastBagEquipCapacity() * 2 / 3);
        for (int i = 0; i < count && !rows.empty(); ++i) {
            const Rec<ResItemData> row = PickAny(rows);
            // Pieces marked only keep the quality from their table; the others get one from 1 up
            // to the usual.
            const auto quality = row->only ? row->quality : std::uint32_t(Random::Range(1, int(UsualQuality()) + 1));
            const auto piece = net.AddNewEquipMed(row->id, 1, quality, row->tab.level);
            // Every sixth piece, at i = 5, 11 and so on, goes to the warehouse, so that it is not
            // empty either.
            if (piece && i % 6 == 5) net.PutInWareHouse(piece->guid);
        }
        net.LocalSaveBagData();
    }

    void RaiseSlots() {
        for (const auto& slot : net.GetCurrentRoleSlotListData())
            for (int step = 0; step < level - levelsBehind; ++step) {
                // The cost is added right before the step that uses it up. The first refusal ends
                // the steps for this slot, and the next slot still gets its turn.
                net.AddItems(net.GetSlotStrengCost(slot->slot), false);
                if (net.RoleSlotStreng(slot, 1, true) != SlotResult::Done) break;
            }
    }

    void RaiseSkills() {
        for (const auto& used : net.GetCurrentRoleUsedSkillLst(true, true)) {
            const auto skill = net.GetRoleUnLockedSkillDataReal(std::uint32_t(used->main));
            // The level is read again each time round, so the record must be the one that Raise
            // changes. A breakthrough leaves the level for the following round.
            while (skill && std::cmp_less(skill->level, level - levelsBehind))
                if (!Raise(skill)) break;
        }
    }

    bool Raise(const Rec<SGSkillDataOneCS>& skill) {
        constexpr std::uint32_t levelsOfAQuality = 10;
        // A breakthrough is due when the quality lags behind the tens of the level: at level 10
        // and quality 0 it comes first, and then, at quality 1, levels rise again until 20.
        const bool quality = skill->quality < skill->level / levelsOfAQuality;
        net.AddItems(quality ? SkillSteps::GetBreakthroughCost(*skill) : SkillSteps::GetLevelCost(*skill), false);
        return SkillResult::Done ==
               (quality ? net.SkillQualityUpOne(skill, true, false) : net.SkillLvUpOne(skill, 1, true, false));
    }

    // Of the two best sizes that he has met; one is set into every slot.
    void FindGems() {
        // Level 60 gives 4, so gems of stages 3 and 4 are found.
        const int best = 1 + level / 20;
        const Rows gems = ItemsWhere([&](const ResItemData& item) {
            return item.type == ItemType::E_Gem && int(item.tab.stage) <= best && int(item.tab.stage) >= best - 1;
        });
        for (const auto& gem : gems) net.AddItemOne(gem->id, Random::Range(1, 5));
        for (const auto& slot : net.GetCurrentRoleSlotListData()) {
            // Earlier slots may have used up a gem, so its number is asked again for each slot.
            // The first in table order that fits is taken.
            const auto gem = std::ranges::find_if(gems, [&](const auto& row) {
                return net.GetNum(row->id) > 0 &&
                       GetRecordById<ResGemData>(row->id)->slot.Contains(ItemSlot(slot->slot));
            });
            if (gem != gems.end() && !slot->gem_lst.empty()) net.PutOnGem(slot->slot, 0, (*gem)->id);
        }
    }

    // Outwards from the root.
    void LearnTalents() {
        const int page = net.GetTalentPageIndex();
        // Serves both as the queue and as the memory of what was already met, so a talent reached
        // by two ways is handled once. It grows during the loop, hence the index.
        List<std::uint32_t> open{CNetSys::rootTalent};
        for (std::size_t i = 0; i < open.size() && net.GetTalentLeftPoint(page) > talentPointsLeft; ++i) {
            const auto talent = GetRecordById<ResTalentData>(open[i]);
            // The branch behind a talent that is too high is not followed from here, though
            // another way may still lead to it.
            if (!talent || std::cmp_greater(talent->data.open_level, level)) continue;
            if (!net.GetIsunlock(page, talent->id)) net.SetUnlockTalentOne(page, talent->id);
            for (std::uint32_t next : talent->linkDict)
                if (!open.Contains(next)) open.Add(next);
        }
    }

    // With a second of the first kind, which can be fed to it.
    void FindPets() {
        if (level < firstPetLevel) return;
        const Rows kinds = ItemsWhere([](const ResItemData& item) { return item.type == ItemType::E_Pet; });
        // Level 60 brings 2 + 5 = 7 pets, of which several may be of one kind.
        for (int i = 0; i < 2 + level / 12 && !kinds.empty(); ++i) net.AddPetByID(PickAny(kinds)->id);
        // Comes before the list is fetched, so that the starred pet can be among those deployed.
        if (level >= starredPetLevel) RaiseStars();
        const PetList pets = net.GetPets();
        if (pets.empty()) return;
        net.AddPetByID(pets[0]->pet_id);
        // Each comparison adds 1 when its level is reached, so there are one to three places.
        const int places = 1 + std::cmp_greater_equal(level, PetRules::PetAssist1UnlockLevel) +
                           std::cmp_greater_equal(level, PetRules::PetAssist2UnlockLevel);
        List<std::uint32_t> deployed;
        for (const auto& pet : pets) {
            // A kind is deployed only once. The count of those already deployed is also the place
            // of the next, so places fill from 0 without gaps.
            if (deployed.Count() == places || deployed.Contains(pet->pet_id)) continue;
            net.PetFightComeIn(deployed.Count(), pet->id);
            deployed.Add(pet->pet_id);
            for (int step = 0; step < level / 10; ++step) {
                net.AddItems(PetRules::GetLevelupCost(*pet), false);
                net.PetLevelup(pet->id);
            }
        }
    }

    // With so many stars a pet of the best kinds can be refined and awakened.
    void RaiseStars() {
        const std::uint32_t kind = PickAny(PetRules::GetAllTopPets())->id;
        // One more than the highest number of stars: one pet to keep and one to feed it for each
        // star.
        for (int i = 0; i <= PetRules::PetStarMax; ++i) net.AddPetByID(kind);
        const std::int64_t uid = net.GetTopPetByPetid(kind)->id;
        // Only pets of the same kind are fed, so the others he found are not used up.
        for (const auto& food : net.GetStarupMaterialPet(uid))
            if (food->pet_id == kind) net.PetStarup(uid, food->id);
    }

    // The order of the tests matters: the first that fits decides, so chips and select packages
    // are settled by their sub type before the broader types are asked. Coins are left to SaveUp.
    int CountOfGoods(const ResItemData& item) const {
        if (AppHelper::IsCoinType(item.id) || item.id == AppHelper::exp_stone) return 0;
        if (item.tab.equip_stage > net.GetMainMapStage()) return 0;
        // At level 60 the chance is 80 in 200, which gives him some of the chips but not the full
        // set.
        if (item.sub_type == ItemType::E_MonsterChip)
            return Random::Range(0, 200) < 20 + level ? Random::Range(1, 40) : 0;
        if (item.sub_type == ItemType::E_SelectPackage) return 2;
        if (item.type == ItemType::E_ItemPackage) return Random::Range(0, 3) == 0 ? Random::Range(1, 4) : 0;
        if (item.type == ItemType::E_Map) return IsRecent(int(item.tab.level)) ? Random::Range(2, 8) : 0;
        return item.type == ItemType::E_Item ? Random::Range(level, 4 * level) : 0;
    }

    void FindGoods() {
        for (const auto& row : GetAllRecord<ResItemData>()) net.AddItemOne(row->id, CountOfGoods(*row));
    }

    void SaveUp() {
        // A map that yields no coins still counts as one a kill, so he is never without savings.
        const int coinsAKill = std::max(GetRecordById<ResMapData>(net.GetCurOffMap()->id)->data.coin, 1);
        // Widened before multiplying, so that high yields do not overflow an int. A map with 10
        // coins a kill leaves him 60000.
        net.AddMoney(CoinType::Gold, std::uint64_t(coinsAKill) * killsAMinute * minutesOfSavings);
        net.AddMoney(CoinType::Diamond, std::uint64_t(diamondsALevel * level));
    }

    CNetSys& net;
    int level;
};

// A task is done for every few levels.
void FollowStory(CNetSys& net) {
    constexpr std::uint32_t levelsOfATask = 8;
    // Level 60 completes 60 / 8 = 7 tasks.
    for (std::uint32_t left = net.GetLevel() / levelsOfATask; left > 0; --left) {
        const auto task = GetRecordById<ResTaskData>(net.GetMainTaskId());
        // The last task of the story is left open, since nothing follows that could become the
        // current one.
        if (!task || task->data.next_task_id == 0) return;
        net.CompleteTask(task->data.id);
        net.SetCurrentTask(task->data.next_task_id);
    }
}

void AddSecondHero(CNetSys& net) {
    for (const auto& hero : GetAllRecord<ResHeroData>()) {
        // Heroes without a skin are passed over, as is the one he already plays; the first that
        // remains is taken.
        if (hero->skin_lst.empty() || hero->id == net.GetCurrentRoleHeroID()) continue;
        net.UnLockHero(hero);
        return net.CreateNewRole(hero->id, "Wren");
    }
}
}  // namespace

// Reads the level from the player, so it has to run after GrowPlayer to match the grown one.
void AddKeepsakes(CNetSys& net) {
    constexpr std::uint32_t secondHeroLevel = 20, cardLevel = 100;
    constexpr std::pair<TitleEnum, int> deedsALevel[] = {
        {TitleEnum::E_TitleAd, 1}, {TitleEnum::E_TitleOpenMapBox, 1}, {TitleEnum::E_TitleOnline, 15}};
    const std::uint32_t level = net.GetLevel();
    // Deeds grow with the level: at level 60 he has 60 of each of the first two kinds and 900 of
    // E_TitleOnline.
    for (const auto& [kind, deeds] : deedsALevel) net.TitleRecord(kind, deeds * int(level));
    if (const auto title = net.GetTitleOne(TitleEnum::E_TitleOnline)) net.TheTitleWear(title->id);
    for (const auto& used : net.GetCurrentRoleUsedSkillLst(false, true))
        if (!used->isauto) net.OpenOrCloseAutoSkill(used->slot, true);
    FollowStory(net);
    if (level >= secondHeroLevel) AddSecondHero(net);
    if (level >= cardLevel) net.BuyPrivilege(MonthCardType::CardOne);
}

void GrowPlayer(CNetSys& net, int level) {
    Grower(net, level).Run();
    // Goes by the main map reached, so it has to follow Run, which moves that map on.
    for (const auto& curse : GetAllRecord<ResCurseData>())  // he has been told of those on his way
        if (curse->data.id <= net.GetMainMapId()) net.AddCurseData(curse->data.id);
}
