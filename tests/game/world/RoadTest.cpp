/*
 * Counts what the tables offer to the shop, to the affixes of each slot and to the choice of pets,
 * and expects enough of each kind for the rules to draw different ones.
 */
#include <gtest/gtest.h>

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Pets.h"
#include "tests/game/world/PackedWorld.h"

namespace {
using Road = PackedWorld;
}  // namespace

// The rules draw until they have so many different ones.
TEST_F(Road, ThereIsEnoughToDrawFrom) {
    int forCoins = 0, forDiamonds = 0, forVideos = 0;
    for (const auto& item : GetAllRecord<ResItemData>()) {
        // Each comparison adds 0 or 1. An item for a video also has a price in diamonds, as
        // demanded below, but counts for videos alone.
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
            // An affix open to the lowest level and quality, so that the plainest piece can have
            // it.
            bool isPlain = affix->priority >= 0 && affix->data.need_level <= 1 && int(affix->need_quality) <= 1;
            front += isPlain && affix->affixPosEnum == AffixPosEnum::E_AffixPosFront;
            back += isPlain && affix->affixPosEnum == AffixPosEnum::E_AffixPosBack;
        }
        EXPECT_GE(std::min(front, back), 3) << "affixes of slot " << slot;
    }

    // Asking for a quality without pets puts a 0 into the map, which then fails the check.
    std::map<int, int> pets;
    for (const auto& pet : GetAllRecord<ResPetData>()) ++pets[pet->quality];
    for (int quality = 1; quality <= 4; ++quality) EXPECT_GE(pets[quality], 2) << "pets of quality " << quality;
}
