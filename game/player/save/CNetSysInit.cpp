// What a new record starts with, and what is put right in older ones.
#include "engine/device/Device.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/ads/AdController.h"
#include "game/player/maps/TimeAway.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/heroes.h"
#include "twins/items.h"
#include "twins/maps.h"
#include "twins/settings.h"

namespace {
constexpr std::uint32_t doubledPet = 800009;
constexpr std::uint32_t mostPetIndex = 100000;  // a greater one is a pet's id, which old saves kept there
constexpr int signMilestones = 4;

// Goods that no longer exist.
bool IsWithdrawn(const Rec<SGItemOneCS>& item) {
    // Both bounds are exclusive: 820000 to 820025 and 3400001 to 3400026 are withdrawn.
    return (item->id > 819999 && item->id < 820026) || (item->id > 3400000 && item->id < 3400027);
}

// Stones and patterns that once came in three grades. Each broke into so many of the grade below.
constexpr std::uint32_t gradeStep = 1000;
constexpr struct {
    std::uint32_t first, last;
    int breaksInto;
} onceGraded[] = {{210001, 210001, 4}, {210035, 210035, 3}, {210041, 210048, 3}};

// The better grades no longer exist: a save that holds some gets what they would have broken into.
void BreakDownGrades(CNetSys& net) {
    for (const auto& [first, last, breaksInto] : onceGraded)
        for (std::uint32_t plain = first; plain <= last; ++plain) {
            // For 210035 the better grades are 211035 and 212035.
            const std::uint32_t fine = plain + gradeStep, ancient = fine + gradeStep;
            std::int64_t count = 0;
            for (const auto& stack : net.bagItemCS->array) {
                if (stack->id == fine) count += std::int64_t(stack->num) * breaksInto;
                // An ancient one breaks twice. With breaksInto 3, two fine and one ancient give 2
                // * 3 + 1 * 3 * 3 = 15 plain ones.
                if (stack->id == ancient) count += std::int64_t(stack->num) * breaksInto * breaksInto;
            }
            // The old stacks go once they are counted, so the next start finds none and grants
            // nothing a second time.
            std::erase_if(net.bagItemCS->array, [&](auto& stack) { return stack->id == fine || stack->id == ancient; });
            net.AddItemOne(plain, count, 0, false, false);
        }
}

// The tables may have changed which assists a skill takes. One that no longer fits stays learned.
bool EmptyRefusedSockets(SGItemOneCS& piece, int main) {
    // Without a main skill, or when its row is missing, nothing is refused and the sockets stay as
    // they are.
    const auto skill = main > 0 ? GetRecordById<ResSkillStoneData>(main) : nullptr;
    const auto refuses = [&](std::uint32_t id) {
        // An empty socket (0) and an assist without a row are not refused either.
        const auto assist = skill && id != 0 ? GetRecordById<ResSkillStoneData>(id) : nullptr;
        return assist && !AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *skill);
    };
    // This must be asked before the replacement, which leaves nothing to refuse. The caller resets
    // the slot's skill list only on true.
    const bool refused = std::ranges::any_of(piece.use_skill, refuses);
    std::ranges::replace_if(piece.use_skill, refuses, 0u);
    return refused;
}

// A piece keeps its assists in the bag, and brings them along when it is worn.
void EmptyRefusedSockets(const CNetSys& net) {
    for (const auto& suit : net.rolePlayerCS->roleplayers)
        for (const auto& slot : suit->slot_lst)
            if (slot->one && slot->skill_lst && EmptyRefusedSockets(*slot->one, slot->skill_lst->main))
                slot->ResetSkillLst(false, 0);
    // Here the main skill comes from the piece itself, while for a worn piece it came from the
    // slot's skill list.
    for (const auto& piece : net.GetAllEquips()) EmptyRefusedSockets(*piece, int(piece->equip_skill));
}

// No rule counted towards this chain, and its rows are gone.
bool IsWithdrawnTitle(const Rec<SGTitleOneCS>& title) {
    // A title of this chain stays if its id is 0 or its row still exists.
    return title->title_enum == int(TitleEnum::E_TitleKillMByNormalAtk) && title->id != 0 &&
           !GetRecordById<ResTitleData>(title->id);
}
}  // namespace

// Stamps the headers, makes those that are missing, and queues the records: each is written once at every start.
void CNetSys::Prepare(std::initializer_list<GameMsgID> requests) {
    for (const RecordRow& row : GetRecords()) {
        if (std::find(requests.begin(), requests.end(), row.request) == requests.end()) continue;
        SGGameBaseCS& header = *row.header(*this);
        // A header that has a key keeps it along with its player id; only version and package are
        // stamped anew.
        if (header.key.empty()) MakeHeader(header);
        header.file_version = Device::GetVersion();
        header.package_name = Device::GetIdentifier();
        // Queueing only marks the record. AddToSet encodes it when the set is committed, so what
        // the Init methods change after Prepare is written too.
        Queue(row.request);
    }
}

// The order matters. InitMainDBKey comes first because it loads the records if nobody has yet.
// InitRolePlayerCS reads the level and the old pet list, so experience and account must be put
// right before it. InitMonthSignData asks for the main map's stage and so follows InitMapData.
void CNetSys::WriteData() {
    InitMainDBKey();
    InitSettingData();
    InitGameCfg();
    InitEnrollRefreshCS();
    InitBagData();
    InitWareHouseData();
    InitAdCDTimeData();
    InitAccountData();
    InitExpData();
    Prepare({GameMsgID::E_CSRole});
    InitRolePlayerCS();
    InitShopData();
    Prepare({GameMsgID::E_CSTask});
    InitAchieveData();
    InitMapData();
    InitMonthSignData();
    InitTalentData();
    Prepare({GameMsgID::E_CSEquipBook, GameMsgID::E_CSYearMonster, GameMsgID::E_CSActivity7Day});
    SetBeginActivity7Day(false);
    InitMonsterBookCS();
}

void CNetSys::InitSettingData() {
    Prepare({GameMsgID::E_CSSetting});
    // The flag, not the volumes, tells a new record, so a player who turned the sound down to 0
    // keeps it so.
    if (settingCS->inited != 0) return;
    settingCS->inited = 1;
    settingCS->volumeTotal = settingCS->music = settingCS->sound = 1;
}

// Events and war orders renew only here, at a start; packs also at midnight.
void CNetSys::InitGameCfg() {
    Prepare({GameMsgID::E_CSGameCfg});
    TimeAway::ResumePurchases(*this);
    CheckInitNewbie();
    CheckInitFestival();
    CheckInitRecharge();
    CheckInitWarorder(AppHelper::LEVELWO_INT);
    CheckInitWarorder(AppHelper::ACTIVEWO_INT);
    CheckInitWarorder(AppHelper::PETWO_INT);
    CheckInitForeverRecharge();
    CheckInitWeekGift();
    CheckInitDayGift();
}

void CNetSys::InitEnrollRefreshCS() {
    Prepare({GameMsgID::E_CSEnrollRefresh});
    SGEnrollRefreshCS& hosting = *enrollRefreshCS;
    // Each exchange sets its flag and answers what it was, so the block runs once per save.
    // Offline and online hosting have flags of their own, so a record that has only one set up
    // still gets the other.
    if (!std::exchange(hosting.offline_inited, true)) {
        ResetOfflineHost();
        ResetHomeHostCount();
    }
    if (!std::exchange(hosting.online_inited, true))
        hosting.online_day_last_seconds = Config(ConfigId::onlineHostSeconds);
}

void CNetSys::InitBagData() {
    Prepare({GameMsgID::E_CSBagItem, GameMsgID::E_CSBagEquip});
    // A capacity of 0 means that it was never set; any other is left alone, so what the player has
    // gained is kept.
    if (bagItemCS->capacity == 0) bagItemCS->capacity = 1;
    std::erase_if(bagItemCS->array, IsWithdrawn);
    BreakDownGrades(*this);
    if (bagEquipCS->capacity == 0) bagEquipCS->capacity = Config(ConfigId::firstBagPlaces);
}

void CNetSys::InitWareHouseData() {
    Prepare({GameMsgID::E_CSWareHouse});
    if (warehouseCS->capacity == 0) warehouseCS->capacity = Config(ConfigId::firstWarehousePlaces);
}

void CNetSys::InitAdCDTimeData() {
    Prepare({GameMsgID::E_CSAdCDTime});
    if (adCDTimeCS->ad_last_die_time != 0) return;
    AdController::Instance()->InitMaxCount();
    SetAdCDAndCount();
}

void CNetSys::InitAccountData() {
    Prepare({GameMsgID::E_CSAccount});
    if (accountCS->max_offline_time == 0) accountCS->max_offline_time = Config(ConfigId::firstOfflineMinutes);
    // A count-down to the free video that stands at 0 was never set, and neither were the other counts of the day.
    if (accountCS->initial_ad_flag == 0 || accountCS->ad_num_offset == 0) {
        accountCS->initial_ad_flag = 1;
        AdController::Instance()->InitMaxCount();
        AdController::Instance()->NewDayCome();
    }
    // PetSysOld2New reads this as a place in petlist. An id such as 800009 would lie beyond its
    // end and leave no pet as the current one; 0 picks the first.
    if (accountCS->pet > mostPetIndex) accountCS->pet = 0;
    // This has to happen before InitRolePlayerCS, where PetSysOld2New empties the list.
    FindRepeatedPet(doubledPet);
    std::erase_if(accountCS->title_lst, IsWithdrawnTitle);
}

void CNetSys::InitExpData() {
    Prepare({GameMsgID::E_CSExp});
    // Level 0 marks a new record; a started one keeps its experience and money.
    if (expCS->level != 0) return;
    expCS->level = 1;
    if (const auto row = AppHelper::GetExpData(expCS->level)) expCS->levelUp_exp = row->exp;
    expCS->exp = expCS->coin = expCS->gold = 0;
}

void CNetSys::InitRolePlayerCS() {
    Prepare({GameMsgID::E_CSRolePlayer});
    if (rolePlayerCS->roleplayers.empty()) MakeFirstHero();
    // InitExpData has already raised a new record to level 1 with no experience, so that state
    // counts as not played.
    const bool hasPlayed = expCS->level > 1 || expCS->exp != 0;
    // The exchange stands first, so the flag is set for new players too and the legacy role is
    // considered only once. A later start must not lay the old suits over what the player wears by
    // then.
    if (!std::exchange(rolePlayerCS->new_init, true) && hasPlayed) CarryOverRole();
    PetSysOld2New();
    if (rolePlayerCS->pet->recruit_pools.empty()) InitPetCS();
    // This comes last, so that pieces just carried over from the legacy role are checked as well.
    EmptyRefusedSockets(*this);
}

void CNetSys::InitShopData() {
    Prepare({GameMsgID::E_CSShop});
    // Entries with version 0 are dropped before the refresh below looks at the list. The swaps are
    // treated alike.
    std::erase_if(shopCS->gift_activitys, [](const auto& activity) { return activity->version == 0; });
    std::erase_if(shopCS->swap_activitys, [](const auto& activity) { return activity->swap_version == 0; });
    RefreshGiftActivitys();
    RefreshSwapActivitys();
}

void CNetSys::InitAchieveData() {
    Prepare({GameMsgID::E_CSAchieve, GameMsgID::E_CSDaily});
    if (dailyCS->smeltlist_one.empty()) FillSmeltLists();
}

void CNetSys::InitMapData() {
    Prepare({GameMsgID::E_CSMap});
    // Each map is set only while its id is 0. The main map comes first, because the offline map is
    // derived from it.
    if (mapCS->main_map->id == 0) {
        *mapCS->main_map = {.id = AppHelper::firstMap, .wave = 1};
        SetMapBeginTime();
    }
    if (mapCS->cur_off_map->id == 0)
        mapCS->cur_off_map->id = OfflineRewards::ConvertOffMapID(AppHelper::GetLastMainMapId(GetMainMapId()));
    if (mapCS->cur_map->id == 0) FirstSetMap();
    if (mapCS->boss_id == 0) ResetBossAreaData();
}

void CNetSys::InitMonthSignData() {
    Prepare({GameMsgID::E_CSMonthSign});
    if (monthSignCS->list.empty()) return CreateNewMonth(Now(), 0);
    // A month counts as done when CheckHasNone finds nothing and all four milestone rewards are
    // taken.
    const bool done = !CheckHasNone() && monthSignCS->take_reward.Count() == signMilestones;
    // Both conditions must hold, so a month with something left to take stays even when
    // CheckInSignDays answers no. The new one gets the stage of the main map; the very first got
    // 0.
    if (!CheckInSignDays() && done) CreateNewMonth(Now(), std::uint32_t(GetMainMapStage()));
}

void CNetSys::InitTalentData() {
    Prepare({GameMsgID::E_CSTalent});
    SetTalentPoint();
    if (talentTreeCS->pages.empty()) SetNewTalentPage();
}

void CNetSys::InitMonsterBookCS() {
    Prepare({GameMsgID::E_CSMonsterBook});
    // The book gets its first page before the points are set, and a book that has pages keeps
    // them.
    if (monsterBookCS->page.empty()) monsterBookCS->page.Add(Rec<SGMonsterBookPageOneCS>::Make());
    SetMonsterBookPoint();
}
