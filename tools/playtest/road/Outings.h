#pragma once
// The ways to the fights beside the road. Each asks for its map as its page would, and answers false when it is not
// open or he cannot pay. The fight is the caller's.
#include "game/core/framework/SystemEnum.h"

class Playthrough;

namespace Outings {
constexpr SystemEnum places[] = {SystemEnum::DremwickArea, SystemEnum::SkarnowArea, SystemEnum::GodArea,
                                 SystemEnum::AncientTree};

bool EnterPlace(SystemEnum place);  // on the hardest level that is open and for which he has a ticket
bool EnterBossGrounds();            // once a day
void RepeatBossGrounds();           // the other free entries pay the same without a fight
bool EnterStair();                  // its next layer
void SweepStair(Playthrough& play);
bool HostMap(Playthrough& play);  // his best one, while he watches
}  // namespace Outings
