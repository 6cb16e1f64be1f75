#pragma once
// What one hero wears, in cells: on his own page, among the player's other heroes, and for a ranked player. The piece
// "uirole/suit-cells" has all eight slots, "uirole/SkillHoleCell" the skill of one.
//
//     for (WearEquipCellView* cell : CtrlUI->Cells->GetAllBelow<WearEquipCellView>())
//         SuitCells::SetSlotEquipView(*cell, *suit, true, rankedPlayer);
#include <string>

#include "engine/scene/Component.h"
#include "game/core/rules/PlayerState.h"

class HeroDataCache;
class ModelSlot;
class SkillCache;
class SkillHoleCellView;
class Text;
class WearEquipCellView;

// On an equipment cell or a skill cell of a page: the slot that it shows, as ItemSlot counts them. Pages write
// <EquipSlot shows="6"/>, since "slot" is a word of their grammar.
class EquipSlot : public Component {
public:
    static void Describe(Class<EquipSlot>& c);
    static int Of(const Component& cell);
    int slot = 0;
};

namespace SuitCells {

Rec<SGRoleSlotDataCS> FindSlot(const SGRolePlayerOneCS& suit, int slot);
std::uint32_t WeaponOf(const SGRolePlayerOneCS& suit);  // item id; 0 without one

// The piece with its gems. `owner` is whose suit it is.
void SetSlotEquipView(WearEquipCellView& cell, const SGRolePlayerOneCS& suit, bool showEnhance,
                      const PlayerState& owner = PlayerState::Current());
// The page texts of a skill's cell, which a ranked player's page has its own of.
struct SkillWords {
    int name;    // {0} is the skill, {1} its level
    int damage;  // {0} a hit, {1} a second
    int noSkill;
    int noDamage;  // 0 for nothing
};
inline constexpr SkillWords ownSkillWords{.name = 806200, .damage = 10006, .noSkill = 10279, .noDamage = 0};
// The skill with its sockets and its damage. One cache of the suit serves all its cells.
void SetSkillHoleView(SkillHoleCellView& cell, const HeroDataCache& suit,
                      const PlayerState& owner = PlayerState::Current(), const SkillWords& words = ownSkillWords);
// A name of the player's choosing: tags in it do nothing, and it is cut short after so many letters. A Chinese
// character counts as two.
void ShowTyped(Text& text, std::string typed, int mostLetters = 24);
std::string NameOf(const SGRolePlayerOneCS& suit);  // until the player gives one, that of its hero
std::string TagWords(std::string tags);             // of a skill stone, set apart for reading
// A hit and a second; empty without a skill.
std::string DamageLine(const Rec<SkillCache>& skill, const SkillWords& words = ownSkillWords);

std::uint32_t ModelOf(const SGRolePlayerOneCS& suit);     // of its skin, else of its hero
std::uint32_t PortraitOf(const SGRolePlayerOneCS& suit);  // the same
void ShowHero(ModelSlot& stand, std::uint32_t model, const SGRolePlayerOneCS& armedAs, bool withWing = true);

}  // namespace SuitCells
