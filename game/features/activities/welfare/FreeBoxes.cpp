/*
 * Opens timed boxes and keeps count of the openings left today. RollContents must run before Open,
 * which pays the rolled rewards, restarts the box's countdown and lowers the stored count.
 * Readiness comes from GameTimeGlobal and the openings from SGPrefs, so the two are checked
 * separately.
 */
#include "game/features/activities/welfare/FreeBoxes.h"

#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/GameTimeGlobal.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/activities/welfare/StageDrop.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "game/player/platform/AnalyticsMgr.h"

namespace {
constexpr int notReadyText = 100020, noOpeningsText = 100068, allReadyText = 805139;

// The place in the table is the box number, while the timers count from 1: box 1 has timer 2, 7
// openings a day and the drops from 94002.
constexpr struct BoxRow {
    std::uint32_t timer;
    int openingsPerDay;
    const char* openingsKey;
    std::uint32_t drop;
    const char* reason;  // for analytics
} boxRows[FreeBoxes::count] = {
    {1, 18, "box1LastDayNum", 94001, "2小时宝箱"},
    {2, 7, "box2LastDayNum", 94002, "8小时宝箱"},
    {3, 3, "box3LastDayNum", 94003, "24小时宝箱"},
};
}  // namespace

void FreeBoxes::RollContents() {
    for (std::size_t box = 0; box < contents.size(); ++box) contents[box] = RollStageDrop(boxRows[box].drop);
}

void FreeBoxes::Open(int box) const {
    if (!IsReady(box)) return MessageTipSys::ShowMessage(notReadyText);
    const int openings = GetOpeningsLeft(box);
    if (openings < 1) return MessageTipSys::ShowMessage(noOpeningsText);

    const BoxRow& row = boxRows[box];
    // Opening does not roll again, so a box gives the same rewards until RollContents is next
    // called.
    const List<SGReward>& rewards = contents[std::size_t(box)];
    CNetSys& net = Net();
    Preferences::Hold();  // the opening is counted in the set that has its rewards
    net.SetEnrollRefresh(row.timer);
    net.AddItems(rewards, true);
    SGPrefs::SetInt(row.openingsKey, openings - 1);
    // Only the first line of diamonds is reported; a box without one reports none.
    if (const auto diamonds = std::ranges::find(rewards, AppHelper::gold_stone, &SGReward::id);
        diamonds != rewards.end())
        AnalyticsMgr::AddDiamond(diamonds->count, row.reason);
    net.ReportProgress(AchieveEnum::E_OpenBoxNum);
}

void FreeBoxes::WatchToSpeedUp() {
    // Refused only when all three boxes are ready; one that is still counting is enough to offer
    // the video.
    if (CountReady() == count) return MessageTipSys::ShowMessage(allReadyText);
    AdController::Instance()->ShowPosAds(AdType::BoxSpeedUp, [] {
        Net().ReduceTimeInterval();
        CGameRoot::CloseOverlapState(SystemEnum::ConfirmWin);
    });
}

float FreeBoxes::GetSecondsLeft(int box) {
    return GameTimeGlobal::Instance()->GetEnrollRefreshLeftTime(boxRows[box].timer);
}

int FreeBoxes::CountReady() {
    int ready = 0;
    for (int box = 0; box < count; ++box) ready += IsReady(box);
    return ready;
}

int FreeBoxes::GetOpeningsLeft(int box) {
    // A key that was never written counts as a full day's openings.
    return SGPrefs::GetInt(boxRows[box].openingsKey, boxRows[box].openingsPerDay);
}

void FreeBoxes::RefillOpenings() {
    // Sets the full number instead of adding to it, so unused openings do not carry over to the
    // next day.
    for (const BoxRow& row : boxRows) SGPrefs::SetInt(row.openingsKey, row.openingsPerDay);
}
