/*
 * Adds up damage of four kinds, each to a cap, on the maps whose MapKind measures it; one table
 * ties each kind to its sum and gives the rows their order.
 */
#include "game/fight/maps/course/DamageSums.h"

#include "game/fight/maps/MapKind.h"

namespace {
constexpr std::pair<SGAttrEnum, std::uint64_t DamageSums::*> kinds[] = {{SGAttrEnum::E_dam, &DamageSums::dam},
                                                                        {SGAttrEnum::E_mDam, &DamageSums::mDam},
                                                                        {SGAttrEnum::E_eleHurtPt, &DamageSums::eleDam},
                                                                        {SGAttrEnum::E_dotDamPt, &DamageSums::dotDam}};
constexpr double mostOfAKind = 4e18;  // four of them still fit into the total
}  // namespace

// The amount is cut to 4e18 before the cast, because a double beyond the range of uint64_t has no
// defined conversion. The sum is cut again afterwards: 3e18 + 2e18 is kept as 4e18.
void DamageSums::AddAttrValue(SGAttrEnum kind, double amount) {
    // Negated so that NaN is turned away together with all amounts below 1.
    if (!(amount >= 1) || !MapKind::Current().sumsDamage) return;
    for (const auto& [id, sum] : kinds)
        if (id == kind)
            this->*sum =
                std::min(this->*sum + std::uint64_t(std::min(amount, mostOfAKind)), std::uint64_t(mostOfAKind));
}

std::vector<DamageSums::Row> DamageSums::GetRows() const {
    std::vector<Row> rows;
    for (const auto& [id, sum] : kinds)
        if (this->*sum > 0) rows.push_back({id, this->*sum});
    return rows;
}
