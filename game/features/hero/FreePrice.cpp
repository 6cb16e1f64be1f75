/*
 * Fills a price plate: a positive amount comes with the icon, while zero or less hides it and
 * shows text instead.
 */
#include "game/features/hero/FreePrice.h"

#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"

void ShowPriceOrFree(PriceView& price, std::uint32_t item, std::int64_t needed) {
    constexpr int freeText = 803996;
    PartOf(price, "Icon").Show(needed > 0);
    if (needed > 0)
        price.ShowPrice(item, needed);
    else
        price.ShowText(item, PageText(freeText));
}
