#include <gtest/gtest.h>

#include "game/core/tables/Items.h"
#include "game/core/tables/Pets.h"
#include "tests/game/world/PackedWorld.h"
#include "tests/game/world/Traveller.h"

namespace {
using Road = PackedWorld;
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
    EXPECT_GE(lampsOfFirstHour, 20);
    EXPECT_GE(hero.GetSlotLevel(), hero.GetLevel() - 10);  // what he finds pays for what he needs
    EXPECT_GE(hero.GetSkillLevel(), hero.GetLevel() - 10);
}

TEST_F(Road, EveryPlaceCanBeWonAtItsLevel) {
    List<Rec<ResMapData>> places;
    for (const auto& map : GetAllRecord<ResMapData>())
        if (map->boss_id && map->boss_time && map->level <= 220) places.push_back(map);
    std::sort(places.begin(), places.end(), [](const auto& a, const auto& b) { return a->level < b->level; });
    Traveller hero;
    for (const auto& place : places) {
        while (hero.GetLevel() < place->level)
            hero.RestOneLevel(*GetRecordById<ResMapData>(420001 + std::uint32_t(hero.GetLevel() - 1) / 10));
        EXPECT_TRUE(hero.CanLight(*place)) << place->data.id << " at level " << place->level;
    }
}

// The rules draw until they have so many different ones.
TEST_F(Road, ThereIsEnoughToDrawFrom) {
    int forCoins = 0, forDiamonds = 0, forVideos = 0;
    for (const auto& item : GetAllRecord<ResItemData>()) {
        forCoins += item->tab.shop_gold > 0;
        forDiamonds += item->tab.shop_diamond > 0 && !item->tab.shop_ad && item->tab.equip_stage <= 2;
        forVideos += item->tab.shop_ad && item->tab.equip_stage <= 2;
        EXPECT_FALSE(item->tab.shop_gold > 0 && item->tab.shop_diamond > 0) << item->id;
        EXPECT_TRUE(!item->tab.shop_ad || item->tab.shop_diamond > 0) << item->id;
    }
    EXPECT_GE(forCoins, 5);
    EXPECT_GE(forDiamonds, 22);
    EXPECT_GE(forVideos, 7);

    for (int slot = 1; slot <= 8; ++slot) {
        int front = 0, back = 0;
        for (const auto& affix : AppHelper::GetequipAffixBySlot(ItemSlot(slot))) {
            bool isPlain = affix->priority >= 0 && affix->data.need_level <= 1 && int(affix->need_quality) <= 1;
            front += isPlain && affix->affixPosEnum == AffixPosEnum::E_AffixPosFront;
            back += isPlain && affix->affixPosEnum == AffixPosEnum::E_AffixPosBack;
        }
        EXPECT_GE(std::min(front, back), 3) << "affixes of slot " << slot;
    }

    std::map<int, int> pets;
    for (const auto& pet : GetAllRecord<ResPetData>()) ++pets[pet->quality];
    for (int quality = 1; quality <= 4; ++quality) EXPECT_GE(pets[quality], 2) << "pets of quality " << quality;
}
