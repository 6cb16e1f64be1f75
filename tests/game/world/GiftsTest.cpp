#include <map>
#include <set>

#include "game/core/rules/RewardRows.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Rewards.h"
#include "game/player/ConfigIds.h"
#include "tests/game/world/PackedWorld.h"

using Gifts = PackedWorld;

// The wheel draws a number from 1 to 225 and stops where the field of that number lies.
TEST_F(Gifts, EveryNumberOfTheWheelWinsSomething) {
    std::uint32_t number = 0, angle = 0;
    for (const auto& row : GetAllRecord<ResRewardData>()) {
        if (row->data.id < 20001 || row->data.id > 20049) continue;
        EXPECT_GT(row->data.level, number) << row->data.id;
        EXPECT_GE(row->data.level_min, angle) << row->data.id;
        EXPECT_GT(row->data.level_max, row->data.level_min) << row->data.id;
        EXPECT_FALSE(row->rewards.empty()) << row->data.id;
        number = row->data.level;
        angle = row->data.level_max;
    }
    EXPECT_EQ(number, 225u);
    EXPECT_LE(angle, 360u);
}

// Tickets beyond the day's limit would be lost without a word.
TEST_F(Gifts, ADayGivesAllTheWheelTicketsThatItsGiftsShow) {
    std::int64_t forDiamonds = 0;
    for (const auto& gift : GetAllRecord<ResActivityGiftData>())
        for (const SGReward& line : gift->reward)
            if (line.id == AppHelper::table_item) forDiamonds += line.count;
    std::map<std::uint32_t, std::int64_t> forVideos;  // one with each of the day's goals, by the stage of the road
    for (const auto& row : GetAllRecord<ResRewardData>())
        if (RewardRows::videosToday.Has(row->data.id)) ++forVideos[row->data.stage];
    ASSERT_FALSE(forVideos.empty());
    for (const auto& [stage, tickets] : forVideos)
        EXPECT_LE(forDiamonds + tickets, Config(ConfigId::wheelTicketsADay)) << stage;
}

TEST_F(Gifts, AHundredPointsADayNeedNoVideos) {
    std::int64_t points = 0;
    for (const auto& goal : GetAllRecord<ResAchieveData>())
        if (goal->task_type == TaskTypeEnum::E_DailyTask && goal->type != AchieveEnum::E_AdNum)
            points += goal->rewards.count;
    EXPECT_GE(points, 100);
}

// Score boxes stand at 30, 60 ... 150 points; a goal of the newcomer's event is worth two, one of the almanac one.
TEST_F(Gifts, TheGoalsOfAnEventFillItsBar) {
    std::set<std::uint32_t> seen;  // a goal is found by its id alone
    for (auto [event, worth] : std::map<std::uint32_t, int>{{2, 1}, {3, 2}}) {
        auto festival = GetRecordById<ResFestivalData>(event);
        auto chests = GetRecordById<ResFestivalRewardData>(event);
        ASSERT_TRUE(festival && chests);
        int score = 0;
        for (std::uint32_t day : festival->days)
            for (std::uint32_t term : GetRecordById<ResDayTermData>(day)->termids) {
                EXPECT_TRUE(seen.insert(term).second) << term;
                score += worth;
            }
        EXPECT_EQ(festival->days.Count(), 15);
        EXPECT_GE(score, 150);
        ASSERT_EQ(chests->scoreRewards.Count(), 5);
        for (int i = 0; i < 5; ++i) EXPECT_EQ(chests->scoreRewards[std::size_t(i)].score, 30 * (i + 1));
    }
}

// What is bought is found by its price.
TEST_F(Gifts, APriceNamesOneThing) {
    auto check = [](const List<ConditionRewards>& steps, std::uint32_t id) {
        std::set<float> prices;
        for (const ConditionRewards& step : steps)
            EXPECT_TRUE(step.condition > 0 && prices.insert(step.condition).second) << id << ": " << step.condition;
    };
    for (const auto& offer : GetAllRecord<ResRechargeData>()) check(offer->condition_rewards, offer->activity_id);
    for (const auto& offer : GetAllRecord<ResDateGiftData>()) check(offer->rewards, offer->activity_id);
}
