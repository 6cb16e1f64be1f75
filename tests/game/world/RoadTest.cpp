#include <gtest/gtest.h>

#include "engine/assets/Bundle.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "game/rules/AppHelper.h"
#include "game/tables/TableResMgr.h"
#include "tests/game/world/Traveller.h"

namespace {
// The tables that the packer has just written.
class Road : public testing::Test {
protected:
    Road() {
        Random::Seed(1);
        std::shared_ptr<Bundle> bundle = Bundle::Open(BUILD_FOLDER "/content/gameassetbundle/tableres");
        TableResMgr::Instance()->SetSource([bundle](const std::string& asset) -> std::optional<std::string> {
            auto bytes = bundle ? bundle->Load<Bytes>(asset) : nullptr;
            return bytes ? std::optional(bytes->text) : std::nullopt;
        });
        AppHelper::CacheTab();
    }
    ~Road() override {
        TableResMgr::Instance()->SetSource([](const std::string&) { return std::string(); });
        AppHelper::CacheTab();  // forgets the records too
        TableResMgr::Instance()->SetSource({});
    }
};
constexpr std::uint32_t firstLamp = 111001;
constexpr int most = 6;  // levels of rest before a boss falls
}  // namespace

// What docs/world.md promises about standing still.
TEST_F(Road, NobodyStandsStillForLongerThanPlanned) {
    Traveller hero;
    int lamps = 0, lampsOfFirstHour = 0;
    Rec<ResMapData> lit = GetRecordById<ResMapData>(firstLamp);
    for (auto lamp = lit; lamp && lamp->next_id; lamp = GetRecordById<ResMapData>(lamp->next_id)) {
        int rested = 0;
        for (; rested <= most && !hero.CanLight(*lamp); ++rested)
            hero.RestOneLevel(*GetRecordById<ResMapData>(420000 + lit->data.chapter));
        ASSERT_LE(rested, most) << "levels before lamp " << lamp->data.id << " at level " << hero.GetLevel();
        hero.Light(*lamp);
        ++lamps;
        lampsOfFirstHour += hero.GetMinutes() < 60;
        lit = lamp;
    }
    EXPECT_EQ(lamps, 220);
    EXPECT_GE(lampsOfFirstHour, 12);
    EXPECT_GE(hero.GetSlotLevel(), hero.GetLevel() - 10);  // what he finds pays for what he needs
    EXPECT_GE(hero.GetSkillLevel(), hero.GetLevel() - 10);
}
