/*
 * Fills the cells in which pets, their skills, talents and bonuses are shown, from the player's
 * records and the tables behind them. A missing pet, skill or talent is a normal input and is
 * drawn as an empty cell. The fillers of a whole row or grid walk its children, call the filler of
 * the single cell and bind the taps, which go to the caller's handler. The functions at the end
 * build names and descriptions, which the fillers share with their callers.
 */
#include "game/features/pets/PetCells.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/UIManager.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/Wordings.h"
#include "game/player/CNetSys.h"
#include "views/uipet/petbonus.h"
#include "views/uipet/petbonusgain.h"
#include "views/uipet/pethead.h"
#include "views/uipet/petskillcard.h"
#include "views/uipet/petskillitem.h"
#include "views/uipet/pettalentitem.h"
#include "views/uipet/petthumbnail.h"

namespace PetCells {
namespace {
constexpr int vacantText = 100199, inheritText = 100203, bonusText = 100204;
constexpr const char* propertyColor = "#c8b090";  // sets the names of a line off from its numbers
constexpr const char* mainMark = "uis/uiatlas13/img_84";
constexpr const char* assistMark = "uis/uiatlas13/img_85";

// A pet has the colour of the next higher quality of items.
std::string ColoredName(const ResPetData& row) {
    return GameItemHelper::GetStringColorByQuality(row.name(), row.quality + 1);
}

// A row comes back only when there is a pet, so callers that have tested the row may use the pet
// as well. No pet is silent; a pet with an id that the table lacks is logged and then drawn as
// empty.
Rec<ResPetData> RowOf(const Rec<SGPetOneCS>& pet) {
    if (!pet) return nullptr;
    Rec<ResPetData> row = PetRules::GetResPet(pet->pet_id);
    if (!row) Log::Error("宠物配置表错误:ID为{0}的宠物不存在.", pet->pet_id);
    return row;
}

// Groups without a description are skipped, and the separator goes in only before a further text.
// Descriptions "a", "" and "b" therefore join with a single separator.
std::string DescribeAt(const GroupList& groups, int level, int quality, std::string_view between) {
    std::string text;
    for (const Rec<ResGroupData>& group : groups) {
        if (group->desc().empty()) continue;
        if (!text.empty()) text += between;
        text += group->Getdesc(level, quality, false);
    }
    return text;
}
}  // namespace

// Makes a new record for a pet that need not be owned: level 1, with the quality and base skills
// of its kind. An unknown id gives null, which FillHead and FillThumbNail draw as an empty cell.
Rec<SGPetOneCS> Specimen(std::uint32_t petid) {
    const Rec<ResPetData> row = PetRules::GetResPet(petid);
    if (!row) return nullptr;
    auto pet = Rec<SGPetOneCS>::Make();
    pet->pet_id = petid;
    pet->quality = row->quality;
    pet->level = 1;
    pet->skills = PetRules::GetPetBaseSkill(petid);
    return pet;
}

void FillHead(PetHeadView& head, const Rec<SGPetOneCS>& pet) {
    const Rec<ResPetData> row = RowOf(pet);
    head.Model->ShowModel(row ? PetRules::GetModelId(*pet) : 0);
    head.NameTxt->SetText(row ? ColoredName(*row) : PageText(vacantText));
    head.LevelTxt->SetText(row ? LevelLabel(pet->level) : "");
    FillStars(*head.StarPanel, row ? pet->star : 0);
    Show(head.Vacant, !row);
    Show(head.QualityTag, bool(row));
    // An empty head gets its plain plate and ends here, since the pictures below need the row.
    if (!row) return UIManager::Instance()->LoadUITextrue(*head.TitleBackground, "uis/pets/plate1");
    SetPicture(head.TitleBackground, GameItemHelper::GetPetQualityStr(row->quality));
    SetPicture(head.QualityTag, GameItemHelper::GetPetQualityTag(row->quality));
}

void FillThumbNail(PetThumbNailView& cell, const Rec<SGPetOneCS>& pet) {
    const Rec<ResPetData> row = RowOf(pet);
    cell.NameTxt->SetText(row ? ColoredName(*row) : "");
    cell.LevelTxt->SetText(row ? LevelLabel(pet->level) : "");
    FillStars(*cell.StarPanel, row ? pet->star : 0);
    Show(cell.PetIcon, bool(row));
    Show(cell.Quality, bool(row));
    // The row is tested first, which keeps pet->pos from being read when there is no pet.
    Show(cell.FightPosTag, row && CNetSys::PetFighting(pet->pos));
    if (!row) return UIManager::Instance()->LoadUITextrue(*cell.BackgroundImg, "uis/theme/cell");
    SetPicture(cell.BackgroundImg, GameItemHelper::GetPetQuality(pet->quality));
    SetPicture(cell.Quality, GameItemHelper::GetPetQualityTag(pet->quality));
    SetItemIcon(cell.PetIcon, pet->pet_id);
    // Whatever is not the main position gets the assist mark. That includes a pet that is not
    // fighting, but its tag was hidden above.
    UIManager::Instance()->LoadUITextrue(*cell.FightPosTag, pet->pos == PetRules::mainINT ? mainMark : assistMark);
}

// Stars beyond one full row are shown by colour, laid over the row from the left. If PetStarMax is
// 5, 7 stars give fullStacks 6 / 5 = 1 and onTop 2: two stars in colour 2, then three in colour 1.
void FillStars(Node& row, int stars) {
    // One is taken off before dividing so that an exact multiple stays a full top row: with a
    // maximum of 5, 5 stars give 0 stacks and 5 on top, not 1 stack and none.
    const int fullStacks = std::max(stars - 1, 0) / PetRules::PetStarMax;  // below the topmost
    const int onTop = stars - fullStacks * PetRules::PetStarMax;
    for (int i = 0; i < row.GetChildCount(); ++i) {
        Node& star = *row.GetChild(i);
        star.Show(i < stars);
        SetPicture(Ref(star.Get<Image>()),
                   GameItemHelper::GetPetStarStackColor(i < onTop ? fullStacks + 1 : fullStacks));
    }
}

void FillSkill(PetSkillItemView& cell, const Rec<SGSkillDataOneCS>& skill, bool showLevel) {
    const Rec<ResItemData> item = skill ? GetRecordById<ResItemData>(skill->id) : nullptr;
    // A skill whose id is no item is logged and then treated like an empty cell.
    if (skill && !item) Log::Error("the pet skill {0} is no item", skill->id);
    // Filling a cell again drops its selection mark, so a mark is set only by a tap after the last
    // filling.
    Show(cell.SelPos, false);
    Show(cell.SkillIcon, bool(item));
    Show(cell.FlagIcon, bool(item));
    Show(cell.LevelObj, item && showLevel);
    if (!item) return;
    cell.LevelTxt->SetText(ToText(skill->level));
    SetItemIcon(cell.SkillIcon, skill->id);
    SetPicture(cell.FlagIcon, GameItemHelper::GetSkillType(*item));
}

void FillSkills(Node& row, const Rec<SGPetOneCS>& pet, bool showLevels, OnSkill onTap) {
    int index = 0;
    for (PetSkillCardView* card : row.GetAllBelow<PetSkillCardView>()) {
        // Cards take the skills in the order in which they stand below the row; a card without a
        // skill is cleared but still gets a tap handler.
        const Rec<SGSkillDataOneCS> skill = pet ? RecordAt(pet->skills, index++) : nullptr;
        FillSkill(*card->Skill, skill, showLevels);
        card->SkillName->SetText(skill ? SkillName(skill->id) : "");
        // The handler keeps the row by reference, so the row must outlive the cards' handlers. The
        // skill is held as it was at filling, so a changed list needs a new call.
        OnPress(card->GetNode(), [&row, tapped = card->Skill, skill, onTap] {
            // One pass marks the tapped cell and clears the others. A tap on an empty card moves
            // the mark too, but does not reach onTap.
            for (PetSkillItemView* cell : row.GetAllBelow<PetSkillItemView>()) Show(cell->SelPos, cell == &*tapped);
            if (skill) onTap(*skill);
        });
    }
}

void FillTalent(PetTalentItemView& cell, const Rec<SGPetTalentOneCS>& talent, EmptySlot empty) {
    const Rec<ResPetPropertyData> row = talent ? PetRules::Talent(talent->id) : nullptr;
    Show(cell.NormalObj, bool(row));
    // The lock appears only when the caller asks for it; otherwise an empty slot shows neither
    // part. A talent that the table lacks counts as empty.
    Show(cell.LockObj, !row && empty == EmptySlot::Locked);
    if (!row) return;
    cell.LevelTxt->SetText(LevelLabel(talent->level));
    UIManager::Instance()->LoadUITextrue(*cell.IconImg, row->icon);
    SetPicture(cell.QualityImg, GameItemHelper::GetPetTalentQualityStr(talent->quality));
    SetPicture(cell.Tag, GameItemHelper::GetPetTalentTagStr(row->value_type));
}

void FillTalents(Node& grid, const Rec<SGPetOneCS>& pet, EmptySlot empty, std::function<void(int)> onTap) {
    // A pet below HighQuality has the slots of TalentNumLimit1. No pet at all is given those of
    // TalentNumLimit2, like one of high quality.
    const bool few = pet && pet->quality < PetRules::HighQuality;
    const int slots = few ? PetRules::TalentNumLimit1 : PetRules::TalentNumLimit2;
    for (int slot = 0; slot < grid.GetChildCount(); ++slot) {
        Node& cell = *grid.GetChild(slot);
        cell.Show(slot < slots);
        FillTalent(*cell.Get<PetTalentItemView>(), pet ? RecordAt(pet->Get_Talents(), slot) : nullptr, empty);
        // The slot number is copied into the handler, since the loop variable moves on. Without
        // onTap the cell's present handler is left alone.
        if (onTap) OnPress(cell, [onTap, slot] { onTap(slot); });
    }
}

void FillBonus(PetBonusView& view, const SGPetOneCS& pet) {
    constexpr const char* format = " {0}:{1:0.##}%";
    view.InheritTxt->SetText(PageText(inheritText, OverProperties(format, float(pet.inherit()))));
    view.AddTxt->SetText(PageText(bonusText, OverProperties(format, pet.bonus())));
}

void FillGain(PetBonusGainView& view, const PetGrowth& growth) {
    view.BeforeAddTxts->SetText(OverProperties("{0} +{1:0.##}%", growth.before->bonus(), "\n"));
    // The names are left out here because the column before has them. Both columns go through the
    // same properties with the same separator, so their lines match one to one.
    view.AfterAddTxts->SetText(OverProperties("+{1:0.##}%", growth.after->bonus(), "\n"));
}

// Having exactly enough counts as enough: 3/3 is green and 2/3 red.
void ShowStock(PriceView& view, std::uint32_t item, int needed) {
    const int owned = Net().GetItemNum(item);
    view.ShowText(item, Format("<color={0}>{1}/{2}</color>", owned < needed ? "#FB1146" : "#00ff57", owned, needed));
}

// The one value is repeated for each base property, so a bonus of 12.5 is written behind every
// name. A format may leave out {0} to drop the names.
std::string OverProperties(std::string_view format, float value, std::string_view between) {
    std::string text;
    for (const Rec<ResPetPropertyData>& property : PetRules::basePropertrices()) {
        if (!text.empty()) text += between;
        text += Format(format, Format("<color={0}>{1}</color>", propertyColor, property->name()), value);
    }
    return text;
}

std::string SkillName(std::uint32_t skill) {
    const Rec<ResItemData> item = GetRecordById<ResItemData>(skill);
    return item ? item->name() : "";
}

// Skills are described at quality 1 whatever the pet's quality, while TalentText passes the
// talent's own.
std::string SkillText(std::uint32_t skill, int level, std::string_view between) {
    const Rec<ResSkillStoneData> stone = GetRecordById<ResSkillStoneData>(skill);
    return stone ? DescribeAt(stone->buffGroup, level, 1, between) : "";
}

std::string TalentName(const SGPetTalentOneCS& talent) {
    const Rec<ResPetPropertyData> row = PetRules::Talent(talent.id);
    // A talent takes the colour of its own quality, without the step up that ColoredName adds for
    // pets.
    return row ? GameItemHelper::GetStringColorByQuality(row->name(), talent.quality) : "";
}

std::string TalentText(const SGPetTalentOneCS& talent) {
    const Rec<ResPetPropertyData> row = PetRules::Talent(talent.id);
    return row ? DescribeAt(row->buffGroup, talent.level, talent.quality, "\n") : "";
}
}  // namespace PetCells
