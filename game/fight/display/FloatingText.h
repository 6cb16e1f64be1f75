#pragma once
// Numbers and words that rise from a role: damage, healing, shields and states.
//
//     if (FloatingText::AreShown()) FloatingText::Show(*head, ETextType::E_Dam, ToText(damage), true);
#include <string>

#include "engine/scene/Node.h"

enum class ETextType : int {
    E_Dam,
    E_DamCrit,
    E_DamRed,
    E_DamCritRed,
    E_mDam,
    E_mDamCrit,
    E_mDamRed,
    E_mDamCritRed,
    E_eleDam,
    E_eleDamCrit,
    E_TrueDam,
    E_Cure,
    E_CureCrit,
    E_Shield,
    E_ShieldDamage,
    E_State,
    E_StateNeg,
};

class FloatingText {
public:
    // Not while the battle screen is covered or darkened, nor when the player has switched them off. Both calls below
    // ask this themselves.
    static bool AreShown();
    static void Show(const Node& anchor, ETextType kind, const std::string& text, bool raise);
    static void ShowState(const Node& anchor, Color color, const std::string& text, bool raise);
};
