#pragma once
// A role with the parts that skills, buffs and maps work on.
#include "game/fight/roles/RoleBase.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/fight/roles/data/RoleHurt.h"
#include "game/fight/roles/data/RoleNotify.h"
#include "game/fight/roles/data/RoleTime.h"
#include "game/fight/roles/looks/RoleAnimation.h"
#include "game/fight/roles/looks/RolePos.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/fight/roles/mind/RoleMove.h"
#include "game/fight/roles/mind/RoleState.h"
#include "game/fight/roles/mind/RoleTarget.h"
#include "game/fight/roles/mind/StateMgr.h"
