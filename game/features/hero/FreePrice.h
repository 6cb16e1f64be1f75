#pragma once
// The price on a "price-button", for things that may also cost nothing: the plate then says so.
#include <cstdint>

class PriceView;

void ShowPriceOrFree(PriceView& price, std::uint32_t item, std::int64_t needed);
