/*
 * Collects what the game gives for nothing, mostly by calling its systems through Net() and partly
 * by pressing buttons on the goals page. Apart from the time away and the end of hosting, each
 * function first asks whether there is something to do and returns quietly if not. Nothing is
 * remembered here: what is taken or still open is read from the player's state each time.
 */
#include "tools/playtest/road/Income.h"

#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/activities/events/Activity7DaySys.h"
#include "game/features/activities/signin/SignCalendar.h"
#include "game/features/activities/tasks/AchieveSys.h"
#include "game/features/activities/welfare/FreeBoxes.h"
#include "game/features/hosting/MapNumbers.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/modes/OfflineRewardSys.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/play/Playthrough.h"
#include "tools/playtest/play/Screen.h"
#include "tools/playtest/road/Openings.h"
#include "twins/activities.h"

namespace Income {
namespace {
constexpr std::uint32_t dayBoxes = 5, pointsABox = 20;
// Ends the loop even if a button stays in reach after its press.
constexpr int mostClaims = 50;
constexpr int giftDays = 7;
constexpr std::uint32_t giftRows = 10000;  // plus the day

// What can be claimed stands first in its list.
void ClaimListed(Playthrough& play) {
    // The button is looked up anew in each round, since a press can change the list.
    for (int claims = 0; claims < mostClaims; ++claims) {
        const Node* button = Screen::Find("BtnGet");
        if (!button || !Screen::Reach(*button)) return;
        play.Do("press BtnGet");
    }
}
}  // namespace

void TakeTimeAway() {
    OfflineRewardSys::OpenOfflineSys(false);
    OfflineRewardSys::Instance()->TakeRewards();
}

void SignIn() {
    if (!IsOpen(Opening::Goals)) return;
    // Returns with the first day that is due, so one call signs at most once.
    for (const auto& day : Net().GetSignRewards())
        if (SignCalendar::GetState(*day) == SignCalendar::DayState::Today) return Net().MonthSignDay(day->index, true);
}

void TakeGifts() {
    if (!IsOpen(Opening::Goals)) return;
    // Day 3 asks for row 10003; from day 8 on this gift is skipped, but the boxes and skills below
    // are still taken.
    if (const int day = Net().GetActivity7DaysPassedDays(); day <= giftDays)
        Activity7DaySys::GetReward(day, GetRecordById<ResRewardData>(giftRows + std::uint32_t(day)));
    FreeBoxes boxes;
    boxes.RollContents();
    for (int box = 0; box < FreeBoxes::count; ++box)
        if (FreeBoxes::IsReady(box) && FreeBoxes::GetOpeningsLeft(box) > 0) boxes.Open(box);
    for (const auto& skill : List<Rec<SGSkillDataOneCS>>(Net().GetSkillBookList()))
        if (skill->valid) Net().TakeUnlockedSkillReward(skill->id);
}

void ClaimGoals(Playthrough& play) {
    if (!AchieveSys::RedPoint()) return;
    CGameRoot::SwitchOverLapState(SystemEnum::Achieve);
    // Lets the page finish opening before its buttons are looked for.
    play.GetGame().RunSeconds(Session::popupSeconds);
    ClaimListed(play);
    if (const Node* tab = Screen::Find("ButtonTask"); tab && Screen::Reach(*tab)) play.Do("press ButtonTask");
    ClaimListed(play);
    // Box 0 needs 20 points, box 1 needs 40, and so on to 100. A score of 45 takes boxes 0 and 1,
    // unless they were taken before.
    for (std::uint32_t box = 0; box < dayBoxes; ++box)
        if (Net().GetDailyScore() >= pointsABox * (box + 1) && !Net().GetDailyTakeRewards().Contains(box))
            Net().TakeDailyScoreReward(box);
}

void StartHosting() {
    if (!IsOpen(Opening::Hosting) || Net().GetInOfflineHost()) return;
    CNetSys::MapLines lines[MapNumbers::pink];
    const int budget = Net().GetOfflineLastMinutes();
    int minutes = budget;
    // From the best quality down, so the better maps get the minutes first.
    for (int quality = MapNumbers::pink; quality >= MapNumbers::white; --quality)
        for (const ItemBase& map : BagLists::GetMapsByQuality(quality, int(Net().GetLevel()))) {
            // At least 1, as it divides the minutes below.
            const int each = std::max(GameItemHelper::GetOfflineMapCostTime(quality), 1);
            // With 100 minutes left, 5 maps of 30 minutes each give min(5, 3) = 3 and leave 10
            // minutes. When none fits, the loop goes on, as a later map may be shorter.
            const std::int64_t count = std::min<std::int64_t>(map.ItemNum(), minutes / each);
            if (count < 1) continue;
            lines[quality - MapNumbers::white].Add(
                Rec<SGKeyValue>::Make(SGReward(map.ItemID, count, std::uint32_t(quality))));
            minutes -= int(count) * each;
        }
    // Unchanged minutes mean that no map was chosen, and then hosting is not started.
    if (minutes < budget) Net().StartOfflineHostMaps(lines[0], lines[1], lines[2], lines[3]);
}

void EndHosting() {
    Net().EndOfflineHost();
    Net().TakeOutOfflineHostRewards();
}
}  // namespace Income
