/*
 * Turns items of the bag into compositions, works out how many can be made and sends the chosen
 * batch. FromBag keeps the items that belong to a type, joins them with their recipes and sorts
 * them. The count in a composition is that of the moment it was built, so the list must be built
 * again after the bag changes; the coins are read when IsPossible asks.
 */
#include "game/features/items/bag/Composition.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Counts.h"
#include "game/core/types/Lists.h"
#include "game/features/items/bag/BagLists.h"
#include "game/player/CNetSys.h"

namespace {
constexpr std::uint32_t lastGemStageToJoin = 19;
constexpr std::uint32_t stoneChipId[] = {210024, 211024, 212024, 210025, 211025, 210026, 211026, 212026,
                                         210027, 211027, 212027, 210029, 211029, 212029, 210030, 211030,
                                         212030, 210031, 211031, 212031, 210033, 211033, 212033};

bool IsListed(GemCompType type, const ItemBase& item) {
    // A single gem is left out, whereas chips and materials are listed even when there are too
    // few.
    if (type == GemCompType::Gem) return item.ItemStage() <= lastGemStageToJoin && item.ItemNum() > 1;
    if (type == GemCompType::StoneChip) return std::ranges::count(stoneChipId, item.ItemID) > 0;
    return item.SubType() == ItemType::E_Chip;
}

std::int64_t PlaceOf(GemCompType type, const ItemBase& item) {
    if (type == GemCompType::Gem) return item.ItemStage();
    if (type == GemCompType::StoneChip) return item.ItemQuality();
    return item.itemTab->tab.order;
}

MergeRecipe RecipeOf(GemCompType type, const ItemBase& item) {
    if (type == GemCompType::Gem) return MergeRecipe::OfGem(item);
    return type == GemCompType::StoneChip ? MergeRecipe::OfChip(item.ItemID) : MergeRecipe::OfMaterial(item.ItemID);
}
}  // namespace

List<Composition> Composition::FromBag(GemCompType type) {
    List<Composition> list;
    for (const ItemBase& item : BagLists::GetListByType(type == GemCompType::Gem ? ItemType::E_Gem : ItemType::E_Item))
        if (IsListed(type, item)) list.emplace_back(type, ItemBase(item.ItemID, item.ItemNum()));
    // The id settles ties, so items of equal place keep a fixed order.
    SortByKey(list, [](const Composition& one) { return std::pair(PlaceOf(one.type, one.item), one.item.ItemID); });
    return list;
}

Composition::Composition(GemCompType type, const ItemBase& item)
    : MergeRecipe(RecipeOf(type, item)), type(type), item(item) {}

std::int64_t Composition::GetLargestBatch() const {
    // Has to precede the division, which relies on a valid recipe.
    if (!IsValid()) return 0;
    // Only whole batches count: 17 owned with 5 needed give 3. The cap keeps the result within the
    // int that Make sends.
    return std::min<std::int64_t>(item.ItemNum() / needed, std::numeric_limits<int>::max());
}

std::int64_t Composition::GetCost(std::int64_t batch) const { return Times(batch, coins); }

bool Composition::IsPossible(std::int64_t batch) const {
    return batch > 0 && batch <= GetLargestBatch() && std::uint64_t(GetCost(batch)) <= Net().GetCoin();
}

// Expects a batch that IsPossible has accepted; such a batch also fits the int.
void Composition::Make(std::int64_t batch) const {
    CNetSys& net = Net();
    if (type == GemCompType::Gem) net.GemCompSome(item, int(batch));
    if (type == GemCompType::StoneChip) net.ItemsCompSome(item, int(batch));
    if (type == GemCompType::MaterialComp) net.MaterialCompSome(item, int(batch));
}
