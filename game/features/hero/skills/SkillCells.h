#pragma once
// The cells of the skill page and of the list of assists.
#include "engine/base/Rec.h"

class ItemBase;
class UISkillHoleView;
class UISkillItemReplaceView;
class UISkillItemWearView;
struct SGSkillDataOneCS;
struct SGSkillDetailDataCS;

namespace SkillCells {

// A socket of the hero in use, with what a press on it does.
void SetMainSkillItemInfoView(UISkillHoleView& cell, int slot, int hole);
void SetSkillItemWearInfoView(UISkillItemWearView& cell, const Rec<SGSkillDetailDataCS>& worn);  // none: an empty cell
void SetSkillItemReplaceView(UISkillItemReplaceView& cell, const ItemBase& skill);               // without its buttons
std::string StageOf(const SGSkillDataOneCS& skill);  // its level, or that it waits for its breakthrough

}  // namespace SkillCells
