#pragma once
// ItemQualityEnum as the numbers that tables and records hold.
#include "game/core/types/TableEnums.h"

namespace Qualities {
constexpr int white = int(ItemQualityEnum::E_QualityWhite), green = int(ItemQualityEnum::E_QualityGreen),
              blue = int(ItemQualityEnum::E_QualityBlue), pink = int(ItemQualityEnum::E_QualityPink),
              orange = int(ItemQualityEnum::E_QualityOrange), red = int(ItemQualityEnum::E_QualityRed);
}
