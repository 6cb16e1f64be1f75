#include "game/player/CNetSys.h"

std::int64_t CNetSys::GetNum(std::uint32_t) const { return 0; }
