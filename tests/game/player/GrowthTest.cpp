// What three years of days leave in the records, which every kill writes anew.
#include "tests/game/support/PlayerTest.h"
#include "twins/account.h"
#include "twins/activities.h"

namespace {
class GrowthTest : public PlayerTest {
protected:
    static std::map<std::string_view, std::size_t> Sizes() {
        std::map<std::string_view, std::size_t> sizes;
        for (const RecordRow& row : CNetSys::GetRecords()) sizes[row.name] = row.encode(Net()).size();
        return sizes;
    }
    // A day on which the player gains and reaches nothing that he had not before.
    void LiveADay(int day) {
        deviceStart += 86400;
        if (day % 40 == 0) Restart();
        Net().ResetDaily();
        Net().ResetHomeHostCount();
        for (int kind = 0; kind <= int(AchieveEnum::E_EnterMapBossArea); ++kind)
            Net().ReportProgress(AchieveEnum(kind), 1);
        Net().SetAdBuffEndTime(AdBuffTypeEnum(day % 3), std::uint32_t(day % 5), DateTime());
        Net().Record(1, "sold a sword");
        Pump();
    }
};

TEST_F(GrowthTest, NoRecordGrowsAfterTheFirstMonths) {
    constexpr int settled = 120, end = 3 * 365;
    constexpr std::size_t longerNumbers = 500;  // a count takes more bytes as it rises
    std::map<std::string_view, std::size_t> before;
    for (int day = 1; day <= end; ++day) {
        LiveADay(day);
        if (day == settled) before = Sizes();
    }
    for (const auto& [name, size] : Sizes()) EXPECT_LE(size, before[name] + longerNumbers) << name;
}
}  // namespace
