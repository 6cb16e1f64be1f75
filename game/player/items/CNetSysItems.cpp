#include "game/player/CNetSys.h"

std::int64_t CNetSys::GetNum(std::uint32_t id) const { return GetItemNum(id); }
