/*
 * Gathers what one merge takes and gives, for gems from their table row and for the other items
 * from the rules, into a plain value that IsValid then judges.
 */
#include "game/player/items/MergeRecipe.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Items.h"
#include "game/player/items/ItemBase.h"

using Rules = GameItemHelper;

MergeRecipe MergeRecipe::OfGem(const ItemBase& gem) {
    // An item without a gem row gets the empty recipe, whose needed of 0 fails IsValid.
    if (!gem.gemTab) return {};
    const ResGemData::Row& row = gem.gemTab->tab;
    return {row.id, row.comp_count, std::int64_t(Rules::GetGemCostMoney(int(gem.ItemStage()))), row.comp_id};
}

MergeRecipe MergeRecipe::OfMaterial(std::uint32_t item) {
    return {item, Rules::GetMaterialCompNum(item), std::int64_t(Rules::GetMaterialCostMoney(item)),
            Rules::GetMaterialGoal(item)};
}

MergeRecipe MergeRecipe::OfChip(std::uint32_t item) {
    return {item, Rules::GetChipCompNum(item), 0, Rules::GetChipGoal(item)};
}

bool MergeRecipe::IsValid() const { return needed >= 1 && result != from && AppHelper::GetItemData(result); }
