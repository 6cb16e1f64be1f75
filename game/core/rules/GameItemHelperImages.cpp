/*
 * Maps game values such as quality, slot, stage or skill type to image ids, and a few of them to
 * colours or indices. Consecutive images are found by adding the value to a base, the others
 * through small tables. Values outside the expected range get a fallback, so callers needn't check
 * them first.
 */
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/IdTables.h"
#include "game/core/tables/Items.h"

namespace {
using Image = std::uint32_t;
constexpr Image Id(int last) { return Image(11700000 + last); }
// `base` is the number before the first image when `first` is 1. With base 210, difficulty 5 gives
// 11700215, and 12 lies outside 2 to 11 and gives the fallback 11700211.
Image InRange(int base, int number, int first, int last, int otherwise) {
    return PickRange(Id(base), number, first, last, Id(otherwise));
}
constexpr int firstSkillType = int(ItemType::E_SkillAttack);
}  // namespace

// Quality 1 is left to the fallback, which is the very image it would get.
Image GameItemHelper::GetQualityPath(int quality) { return InRange(0, quality, 2, 6, 1); }
Image GameItemHelper::GetShopQualityPath(int quality) { return InRange(13, quality, 1, 6, 1); }
Image GameItemHelper::GetQualityFlagStr(int quality) { return InRange(290, quality, 2, 6, 291); }
Image GameItemHelper::GetQualityGemFlagStr(int quality) { return InRange(50, quality, 2, 6, 51); }
// Digits 1 to 9 use 302 to 310; 0 and numbers above 9 share 301.
Image GameItemHelper::GetNumImg(int number) { return InRange(301, number, 1, 9, 301); }
Image GameItemHelper::GetMapDifficultyIcon(int difficulty) { return InRange(210, difficulty, 2, 11, 211); }
Image GameItemHelper::GetPetStarStackColor(int stack) { return InRange(231, stack, 1, 17, 231); }
Image GameItemHelper::GetPetTalentQualityStr(int quality) { return InRange(320, quality, 2, 5, 321); }
Image GameItemHelper::GetPetTalentTagStr(int valueType) { return Id(valueType == 3 ? 332 : 331); }
Image GameItemHelper::GetPetQualityStr(int quality) { return InRange(250, quality, 2, 4, 251); }
Image GameItemHelper::GetPetTalentQualityFrameStr(int quality) { return InRange(260, quality, 2, 5, 261); }
Image GameItemHelper::GetAwakenStr(bool unlocked) { return Id(unlocked ? 342 : 341); }
Image GameItemHelper::GetPetQuality(int quality) { return InRange(270, quality, 2, 4, 271); }
Image GameItemHelper::GetPetQualityTag(int quality) { return InRange(280, quality, 1, 4, 285); }

// The images don't follow the slot order, hence a table: slot 4 has 64 and slot 5 has 68.
Image GameItemHelper::GetSlotFlagStr(int slot) { return Id(Pick({61, 63, 65, 64, 68, 67, 66, 62}, slot, 1, 61)); }
Image GameItemHelper::GetSkillColorSmall(int holeColor) { return Id(Pick({28, 24, 25, 26, 27}, holeColor, 0, 28)); }
Image GameItemHelper::GetSkillColorBig(int holeColor) { return Id(Pick({33, 29, 30, 31, 32}, holeColor, 0, 33)); }
Image GameItemHelper::GetSkillType(const ResItemData& skill) {
    return Id(Pick({41, 9, 40, 7, 8, 11, 10}, int(skill.sub_type), firstSkillType, 7));
}
// Same order of sub-types as in GetSkillType but another image set: the fourth one gives 20 here
// and 7 there.
Image GameItemHelper::GetBattleSkillType(const ResItemData& skill) {
    return Id(Pick({39, 22, 38, 20, 21, 23, 22}, int(skill.sub_type), firstSkillType, 7));
}
// Bosses count from stage 1, others from stage 2, so an ordinary stage 1 takes the fallback 109.
Image GameItemHelper::GetEquipStageIcon(bool isBoss, int stage) {
    return Id(isBoss ? Pick({112, 113, 114}, stage, 1, 109) : Pick({110, 111}, stage, 2, 109));
}

Color GameItemHelper::GetImageColor(int quality) {
    return Pick({Color::FromBytes(229, 229, 229), Color::FromBytes(21, 255, 61), Color::FromBytes(21, 133, 255),
                 Color::FromBytes(255, 0, 232), Color::FromBytes(255, 107, 0), Color::FromBytes(255, 0, 0)},
                quality, 1, Color());
}

// Covers qualities 2 to 4; quality 1 shares the fallback with values out of range.
Color GameItemHelper::GetPetQualityColor(int quality) {
    return Pick({Color::FromBytes(128, 0, 128), Color::FromBytes(255, 204, 0), Color::FromBytes(255, 0, 0)}, quality, 2,
                Color{0, 0, 1, 1});
}

SkillHoleColor GameItemHelper::GetSkillColorByQuality(int quality) {
    return Pick({SkillHoleColor::green, SkillHoleColor::blue}, quality, 2, SkillHoleColor::red);
}
// Undoes GetSkillColorByQuality for qualities 2, 3 and 6 only: quality 4 becomes red there, and
// red gives 6 here.
int GameItemHelper::GetEquialQualityColor(SkillHoleColor color) { return Pick({6, 2, 3}, int(color), 1, 2); }
// Slots 1, 2 and 7 have the indices 1, 2 and 3; the rest give 0.
int GameItemHelper::Slot2SkillIndex(int slot) { return Pick({1, 2, 0, 0, 0, 0, 3}, slot, 1, 0); }
