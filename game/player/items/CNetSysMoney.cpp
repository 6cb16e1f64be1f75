// Coins, diamonds and experience, and the paying of costs.
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Costs.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Growth.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "game/player/platform/RemoteSetControl.h"
#include "twins/account.h"

using enum Pb::CNetMsgID;

namespace {
constexpr std::uint32_t diamondSound = 11300107, coinSound = 11300108;
constexpr std::uint64_t expMaxBeforeLoading = 99999;

// Points into the record itself, so callers change the balance in place. Diamonds are kept in the
// field named gold. Any other type gives null, which AddMoney and ReduceMoney treat as nothing to
// do.
std::uint64_t* BalanceOf(SGExpCS& record, CoinType type) {
    if (type == CoinType::Gold) return &record.coin;
    return type == CoinType::Diamond ? &record.gold : nullptr;
}

void BalanceChanged(CNetSys& net, CoinType type) {
    AudioMgr::PlaySoundOnce(type == CoinType::Diamond ? diamondSound : coinSound);
    net.LocalSaveExpData();
    Announce(E_UpdateCoin);
}
}  // namespace

std::uint64_t CNetSys::GetCoin() const { return expCS ? expCS->coin : 0; }
std::uint64_t CNetSys::GetDiamond() const { return expCS ? expCS->gold : 0; }
std::uint64_t CNetSys::GetExp() const { return expCS ? expCS->exp : 1; }
std::uint64_t CNetSys::GetExpMax() const { return expCS ? expCS->levelUp_exp : expMaxBeforeLoading; }
float CNetSys::GetExpShare() const {
    // The highest level shows a full bar. The test for 0 avoids a division by zero.
    return IsAtHighestLevel() ? 1 : GetExpMax() > 0 ? float(double(GetExp()) / double(GetExpMax())) : 0;
}
bool CNetSys::IsAtHighestLevel() const {
    return std::cmp_greater_equal(GetLevel(), RemoteSetControl::Instance()->VersionLevelLimit);
}

bool CNetSys::AddMoney(CoinType type, std::uint64_t count, bool showtip) {
    // Unlike the getters, the methods that change the record need expCS to be loaded.
    std::uint64_t* balance = BalanceOf(*expCS, type);
    if (!balance || count == 0) return true;
    AddUpTo(*balance, count);
    if (showtip && type == CoinType::Diamond)
        MessageTipSys::ShowMessage(GoodsText::gained,
                                   {GameItemHelper::GetItemNameColorByItemId(AppHelper::gold_stone), count});
    BalanceChanged(*this, type);
    return true;
}

bool CNetSys::ReduceMoney(CoinType type, std::uint64_t count) {
    std::uint64_t* balance = BalanceOf(*expCS, type);
    if (!balance || count == 0) return true;
    // Checked before subtracting, as an unsigned balance would wrap round to a huge number. On a
    // shortage nothing is taken, saved or played.
    if (*balance < count) return false;
    *balance -= count;
    if (type == CoinType::Diamond) AddGiftActivityDiamondCost(std::int64_t(count));
    BalanceChanged(*this, type);
    return true;
}

void CNetSys::SetExp(std::uint64_t exp, bool borad) {
    SGExpCS& record = *expCS;
    const auto cap = std::uint32_t(RemoteSetControl::Instance()->VersionLevelLimit);
    const std::uint32_t before = record.level;
    // At the level cap new experience is dropped, not stored up.
    if (before >= cap) return;
    AddUpTo(record.exp, exp);
    // One grant can bring several levels. With 250 experience and thresholds of 100 and then 120,
    // the first level leaves 150 and the second leaves 30. Reaching the cap ends the loop and the
    // remainder stays in the record.
    while (record.exp >= record.levelUp_exp && record.level < cap) {
        record.exp -= record.levelUp_exp;
        // The old threshold must be subtracted before this replaces it. If the new level has no
        // row, the old threshold stays in force.
        if (auto row = FindRow<ResExpData>("level", ++record.level)) record.levelUp_exp = row->exp;
        WoLevelChangeRecord();
    }
    // Runs once however many levels were gained, after the loop has settled on the final one.
    if (record.level != before) {
        AnalyticsMgr::SetCurrentLevel(record.level);
        SetTalentPoint();
        SetMonsterBookPoint();
        Announce(E_UpdateLevel);
    }
    LocalSaveExpData();
    if (borad) Announce(E_UpdateExp);
}

std::uint32_t CNetSys::GetShortItem(const List<SGReward>& cost) const { return FindShortItem(*this, cost); }

bool CNetSys::Pay(const List<SGReward>& cost, int shortText) {
    // The whole cost is checked before the first line is taken, so a shortage leaves everything
    // untouched. An id of 0 means that nothing is short.
    if (const std::uint32_t item = GetShortItem(cost)) {
        // A shortText of 0 makes the refusal silent.
        if (shortText != 0) MessageTipSys::ShowMessage(shortText, item, 0);
        return false;
    }
    for (const SGReward& line : cost) ReduceItemOne(line.id, line.count);
    return true;
}

std::uint32_t CNetSys::GetLevel() const { return expCS ? expCS->level : 1; }
