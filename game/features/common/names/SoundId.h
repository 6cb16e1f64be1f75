#pragma once
// The sounds of pages beside the two that ClickSound names, called as in content/tables/named.lua.
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/PageSys.h"

namespace SoundId {
constexpr auto page = ClickSound(11300017);
constexpr auto pageClose = ClickSound(11300019);
constexpr auto chestOpen = ClickSound(11300103);
constexpr auto dismantle = ClickSound(11300112);
constexpr auto enhance = ClickSound(11300113);
constexpr auto gem = ClickSound(11300116);
constexpr auto skill = ClickSound(11300117);
constexpr auto choose = ClickSound(11300118);
constexpr auto level = ClickSound(11300121);
constexpr auto breakthrough = ClickSound(11300122);
constexpr auto tab = ClickSound(11300130);
constexpr auto lock = ClickSound(11300131);
constexpr auto unlock = ClickSound(11300132);
constexpr auto failure = ClickSound(11300133);
constexpr auto offline = ClickSound(11300135);
constexpr auto rise = ClickSound(11300136);
constexpr auto replace = ClickSound(11300137);
}  // namespace SoundId

// For a press that neither Bind nor OnPress answers: those two sound by themselves.
inline void PlayClick(ClickSound sound = ClickSound::Button) { AudioMgr::PlaySound(std::uint32_t(sound)); }
