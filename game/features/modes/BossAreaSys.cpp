/*
 * Spends the player's attempts at one boss map and draws the page that offers them. The fight and
 * the quick battle both settle their cost through PayAttempt, which also moves the counters that
 * decide the next price. These rules are static and read their state from Net(), so they work
 * without an open page. Draw fills in the boss and the possible loot, while UpdatePanel redraws
 * the figures that change with an attempt, a video or a fight.
 */
#include "game/features/modes/BossAreaSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/ItemCells.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/fight/roles/RoleManager.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "views/uihome/UIBossAreaPage.h"

namespace {
constexpr std::uint32_t boxDrop = 10023;
constexpr float leastShare = 0.5f;  // of each amount in a box
constexpr int bestDamageText = 10599, bestBoxesText = 10948, freeText = 10600, videosText = 10601;
constexpr int noTicketText = 100188, fightFirstText = 100189;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::BossArea); }

List<SGReward> GetPrice() { return {{AppHelper::ticket_yuzhe, BossAreaSys::GetAttemptPrice()}}; }

// Settles one attempt. The price is worked out once, before paying, because the counters it rests
// on are moved afterwards. That same price picks the counter: 0 books a free attempt, anything
// else a paid one. A failed payment returns before either is touched.
bool PayAttempt() {
    const List<SGReward> price = GetPrice();
    if (!Net().Pay(price, noTicketText)) return false;
    price[0].count == 0 ? Net().SetBossAreaFreeNum() : Net().SetBossAreaExtraNum();
    return true;
}

// Takes the affixes of the first degree that plays on this map. A missing row or an unknown map
// gives an empty list, and the fight then starts without affixes.
List<SGKeyValue> GetAffixes(std::uint32_t map) {
    if (const Rec<ResPlayData> row = GetRecordById<ResPlayData>(AppHelper::PlayMud_Boss))
        for (const ResDegreeData& degree : row->degree)
            if (degree.data.map_id == map) return degree.affixs;
    return {};
}

// Lists what a box may hold, for display only: each entry stands with a count of 1, and real
// amounts come from GetOneDrop in QuickBattle.
List<ItemBase> GetBoxContents() {
    List<ItemBase> items;
    if (const Rec<ResDropData> row = GetRecordById<ResDropData>(boxDrop))
        for (const SGDropItem& entry : row->drop) items.Add(ItemBase(entry.id, 1));
    return items;
}
}  // namespace

DESCRIBED(BossAreaSys);

BossAreaSys::BossAreaSys() = default;
BossAreaSys::~BossAreaSys() = default;

void BossAreaSys::Describe(Class<BossAreaSys>& c) { c.base<CGameSystem>().function("OpenArea", &OpenArea); }

// While a free attempt is left the price is 0. After that it is one more than the extra attempts
// counted so far: a count of 0 costs 1 ticket, a count of 2 costs 3.
int BossAreaSys::GetAttemptPrice() { return Net().GetBossAreaFreeNum() >= 1 ? 0 : Net().GetBossAreaExtraNum() + 1; }

void BossAreaSys::BattleOnce() {
    const auto enter = [] {
        // Map and price are read when the player really goes, not when he presses the button,
        // since a question may stand in between. The price handed to LeaveMapFor below takes
        // nothing; it only decides whether to ask.
        const std::uint32_t map = Net().GetBossAreaBossMap();
        if (PayAttempt()) EnterPlayMap(map, GetAffixes(map));
    };
    LeaveMapFor(enter, GetPrice());
}

void BossAreaSys::QuickBattle() {
    // Without any damage today there is no result to repeat, so this is refused before an attempt
    // is paid for.
    if (Net().GetBossAreaTodayMaxDmg() == 0) return MessageTipSys::ShowMessage(fightFirstText);
    if (!PayAttempt()) return;
    List<SGReward> loot;
    // Each box is rolled separately: a best of 3 boxes makes three calls of GetOneDrop. The lines
    // are combined only at the end, before they are added to the player's items.
    for (int box = 0; box < Net().GetBossAreaTodayMaxBox(); ++box)
        for (const SGReward& line : GameItemHelper::GetOneDrop(boxDrop, true, leastShare)) loot.Add(line);
    Net().AddItems(GameItemHelper::CombineList(loot), true);
}

void BossAreaSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Time_NewDay, Close);
    scope.Listen(GameMsgID::E_Language_Set, [this] { Draw(); });
    scope.Listen(GameMsgID::E_EnterMap, [this] { UpdatePanel(); });  // a fight under the page may have set a record
}

void BossAreaSys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->AdBtn, ClickSound::Button, [this] { WatchVideo(); }},
          {CtrlUI->BattleOnceBtn, ClickSound::Button, BattleOnce},
          {CtrlUI->QuickBattleBtn, ClickSound::Button, [this] {
               // QuickBattle is static and does not know the page, so the panel is refreshed here.
               // This happens after a refusal too, when the figures are simply drawn again.
               QuickBattle();
               UpdatePanel();
           }}});
}

void BossAreaSys::WatchVideo() {
    // The video may end after the page is gone. The free attempt is credited in either case, and
    // only the redraw depends on the page.
    AdController::Instance()->ShowPosAds(AdType::BossArea, [self = Ref<BossAreaSys>(this)] {
        Net().AddBossAreaFreeNum();
        if (self) self->UpdatePanel();
    });
}

void BossAreaSys::Draw() {
    CtrlUI->RewardsLooper->Show(GetBoxContents(), {.showOne = false});
    UpdatePanel();
    const Rec<ResMapData> map = GetRecordById<ResMapData>(Net().GetBossAreaBossMap());
    const Rec<ResMonsterData> boss = map ? GetRecordById<ResMonsterData>(map->boss_id) : nullptr;
    // Box contents and figures are drawn before this point, so a missing map or monster row costs
    // only the model, the name and the description.
    if (!boss) return;
    CtrlUI->BossRT->Show([id = map->boss_id](Node& stand) { return RoleManager::BuildMonsterModelUI(id, stand); });
    CtrlUI->MonsterName->SetText(boss->name());
    CtrlUI->MonsterFeasureDesc->SetText(boss->desc());
}

void BossAreaSys::UpdatePanel() {
    if (!CtrlUI) return;
    const UIBossAreaPageView& v = *CtrlUI;
    const std::uint64_t damage = Net().GetBossAreaTodayMaxDmg();
    v.TodayHighDmg->SetText(PageText(bestDamageText, ShortDamage(damage)));
    v.TodayHighChest->SetText(PageText(bestBoxesText, ShortNumber(Net().GetBossAreaTodayMaxBox())));
    // The same condition under which QuickBattle refuses, so the button is hidden until there is a
    // result to repeat.
    v.QuickBattleBtn->Show(damage != 0);

    const int price = GetAttemptPrice();
    Show(v.FreeTime, price == 0);
    v.FreeTime->SetText(PageText(freeText, Net().GetBossAreaFreeNum()));
    v.ExtraTime->Show(price != 0);
    SetItemIcon(v.CostItem, AppHelper::ticket_yuzhe);
    v.ItemName->SetText(Format("{0} ×{1}", ItemCells::ColoredName(ItemBase(AppHelper::ticket_yuzhe, 1)), price));
    v.Held->SetText(PageText(TextId::ticketsHeld, Net().GetItemNum(AppHelper::ticket_yuzhe)));

    const AdController& videos = *AdController::Instance();
    v.AddFreeNum->SetText(PageText(videosText, videos.LastNum(AdType::BossArea), videos.MaxNum(AdType::BossArea)));
}
