/*
 * Turns an ItemBase into what a cell, a skill socket or a gem row shows. Fill is the common path:
 * it hides the optional parts through SetBagItemViewNil, stops there for a null item, and
 * otherwise shows the parts that the item and the CellFlags call for. SetBagItemView and
 * SetPackageItemView only choose the flags, while SetGemItemView adds a name and an attribute
 * text. MarkChapter has to run after Fill, which would hide its number again. Nothing is
 * remembered between calls; the views hold the whole result.
 */
#include "game/features/items/ItemCells.h"

#include "game/core/framework/CUility.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/UIManager.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hosting/MapNumbers.h"
#include "game/player/items/ItemBase.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibag/UITipHoleItem.h"
#include "views/uiequiprebuild/RightSkillHole.h"
#include "views/uigem/UIGemItem.h"

DESCRIBED(ItemCells);

namespace {
// Bundles of gems, which show the stage of what they hold.
constexpr std::uint32_t firstGemBundle = 420001;
constexpr std::uint32_t lastGemBundle = 420005;

void ShowTexts(UIBagItemView& cell, const ItemBase& item, bool showOne) {
    const bool staged =
        item.Type() == ItemType::E_Gem || (item.ItemID >= firstGemBundle && item.ItemID <= lastGemBundle);
    cell.GemLv->Show(staged);
    if (staged) cell.Lv_Text->SetText(ToText(item.ItemStage()));
    // One text serves for count and level. Five gems show their count, a single piece of equipment
    // without showOne shows its level, and a single gem without showOne shows neither, though its
    // stage still appears in Lv_Text.
    const bool counted = item.ItemNum() > 1 || (item.ItemNum() == 1 && showOne);
    if (!counted && item.Type() != ItemType::E_Equip) return;
    Show(cell.Num_Text, true);
    cell.Num_Text->SetText(counted ? ShortNumber(item.ItemNum()) : LevelLabel(item.ItemLevel()));
}

void ShowIcon(UIBagItemView& cell, const ItemBase& item) {
    // Skills have an image of their own, with a picture of the skill type. The image that is not
    // chosen stays hidden from the reset in Fill.
    const bool isSkill = item.Type() == ItemType::E_Skill;
    const Ref<Image>& icon = isSkill ? cell.SkillIcon_Image : cell.ItemIcon_Image;
    Show(icon, true);
    // The row is dereferenced unchecked, so this may only run after Fill has turned null items
    // away.
    UIManager::Instance()->LoadUITextrue(*icon, *item.itemTab);
    if (isSkill) SetPicture(cell.SkillType_Image, GameItemHelper::GetSkillType(*item.itemTab));
}

void ShowRank(UIBagItemView& cell, const ItemBase& item) {
    if (item.EquipStage() > 0) {
        Show(cell.EquipStage, true);
        SetPicture(cell.EquipStage, GameItemHelper::GetEquipStageIcon(item.BossLevel() != 0, item.EquipStage()));
    }
    // The stage picture above is for any item with a stage, but the boss mark needs equipment with
    // a boss level of at least 1.
    if (item.Type() != ItemType::E_Equip || item.BossLevel() < 1) return;
    cell.Boss_Img->Show(true);
    int grade = 0;
    // The counter runs from 1 to 5, so boss level 3 shows only the third frame, and a level above
    // 5 shows none.
    for (const Ref<Node>& frame : {cell.bossframe1, cell.bossframe2, cell.bossframe3, cell.bossframe4, cell.bossframe5})
        frame->Show(++grade == item.BossLevel());
}

// Only the text is lowered here; the caller must pass a word that is lower case already, or
// capitals in it would never be found.
bool Holds(std::string_view text, std::string_view lowerWord) {
    return Lower(text).find(lowerWord) != std::string::npos;
}

bool HasAffixWith(const AffixLines& lines, std::string_view lowerWord) {
    for (const Rec<SGKeyValue>& line : lines)
        if (const Rec<ResEquipAffixData> affix = AppHelper::GetEquipAffixData(line->id))
            for (const Rec<ResGroupData>& group : affix->buffGroup)
                if (Holds(group->desc(), lowerWord)) return true;
    return false;
}
}  // namespace

void ItemCells::Describe(Class<ItemCells>& c) {
    using Cell = Ref<UIBagItemView>;
    c.function(
         "SetBagItemViewNil", +[](Cell cell) { SetBagItemViewNil(*cell); })
        .function(
            "SetBagItemView",
            +[](Cell cell, Rec<ItemBase> item, bool showTog, bool showOne, bool showTxtInfo, std::string search) {
                // An absent item becomes a default ItemBase, because the function behind this
                // takes a reference.
                SetBagItemView(*cell, item ? *item : ItemBase(), showTog, showOne, showTxtInfo, search);
            })
        .function(
            "SetPackageItemView", +[](Cell cell, Rec<ItemBase> item, bool showTog, bool showOne, std::string search) {
                SetPackageItemView(*cell, item ? *item : ItemBase(), showTog, showOne, search);
            });
}

void ItemCells::Fill(UIBagItemView& cell, const ItemBase& item, const CellFlags& flags) {
    // The reset comes first because the steps below mostly show parts and seldom hide them.
    SetBagItemViewNil(cell);
    if (item.IsNullData()) return;
    if (flags.showTxtInfo) ShowTexts(cell, item, flags.showOne);
    const bool dark = !flags.search.empty() && !Matches(item, flags.search);
    // Called with false as well, since the reset does not undo the darkening that an earlier
    // search left on a recycled cell.
    for (const Ref<Image>& image : {cell.ItemIcon_Image, cell.SkillIcon_Image, cell.Quality_Image})
        CUility::TurnUI2Black(image, dark);
    Show(cell.Quality_Image, true);
    SetPicture(cell.Quality_Image, GameItemHelper::GetQualityPath(int(item.ItemQuality())));
    ShowIcon(cell, item);
    ShowRank(cell, item);
    Show(cell.CheckBox, flags.showTog);
    cell.Lock->Show(item.IsLock());
    cell.Red->Show(flags.marksPackage && item.Type() == ItemType::E_ItemPackage);
}

void ItemCells::SetBagItemViewNil(UIBagItemView& cell) {
    // A part that is shown only under some condition belongs in this list, or a recycled cell
    // would keep it from its former item.
    const Widget parts[] = {cell.Select_Image,   cell.Num_Text,        cell.GemLv,    cell.Enhance, cell.Quality_Image,
                            cell.ItemIcon_Image, cell.SkillIcon_Image, cell.CheckBox, cell.Lock,    cell.Red,
                            cell.EquipStage,     cell.Boss_Img,        cell.Taken};
    for (const Widget& part : parts) part->Show(false);
    cell.BottomBg_Image->Show(true);
}

void ItemCells::SetBagItemView(UIBagItemView& cell, const ItemBase& item, bool showTog, bool showOne, bool showTxtInfo,
                               const std::string& search) {
    Fill(cell, item, {.showTog = showTog, .showOne = showOne, .showTxtInfo = showTxtInfo, .search = search});
}

void ItemCells::SetPackageItemView(UIBagItemView& cell, const ItemBase& item, bool showTog, bool showOne,
                                   const std::string& search) {
    Fill(cell, item, {.showTog = showTog, .showOne = showOne, .marksPackage = true, .search = search});
}

void ItemCells::MarkChapter(UIBagItemView& cell, const ItemBase& item, int) {
    // Other items keep what Fill wrote, so a grid of mixed items can pass all its cells through
    // here.
    if (item.Type() != ItemType::E_Map) return;
    Show(cell.EquipStage, false);
    Show(cell.GemLv, true);
    cell.Lv_Text->SetText(ToText(MapNumbers::ChapterOfItem(item.ItemID)));
}

void ItemCells::SetHoleView(UITipHoleItemView& view, const ItemBase& piece, int hole) {
    // Holes count from 0. With EquipHole 2 and equip_holes 3, holes 0 and 1 are open, hole 2 is
    // shown closed and hole 3 is hidden.
    const bool open = hole < piece.EquipHole();
    Show(view.GetNode(), piece.equipTab && hole < piece.equipTab->equip_holes);
    Show(view.NormalState, open);
    view.NoState->Show(!open);
    view.SkillPart->Show(false);
    if (!open) return;
    // Read only for an open hole, as the record is dereferenced without a check.
    const SGItemOneCS& record = *piece.oneCS;
    const std::size_t index = std::size_t(hole);
    // The record's lists may be shorter than the number of open holes; a missing entry counts as
    // colour 0 and as no stone.
    const int color = index < record.hole_color.size() ? int(record.hole_color[index]) : 0;
    SetPicture(view.NormalState, GameItemHelper::GetSkillColorSmall(color));
    const Rec<ResItemData> stone =
        index < record.use_skill.size() ? AppHelper::GetItemData(record.use_skill[index]) : nullptr;
    // An empty socket or an id without a table row ends here, with SkillPart still hidden.
    if (!stone) return;
    view.SkillPart->Show(true);
    UIManager::Instance()->LoadUITextrue(*view.SkillIcon, *stone);
}

void ItemCells::SetHolePanel(RightSkillHoleView& view, const ItemBase& piece) {
    Show(view.GetNode(), GameItemHelper::JudgeCanPutSkill(piece.equipTab));
    for (int hole = 0; hole < view.Holes.Count(); ++hole) SetHoleView(*view.Holes[hole], piece, hole);
    // The smaller number wins, so no line leads to a hole that SetHoleView hides for exceeding
    // equip_holes.
    const int open = piece.equipTab ? std::min(piece.EquipHole(), piece.equipTab->equip_holes) : 0;
    for (int line = 0; line < view.Lines.Count(); ++line) view.Lines[line]->Show(line + 1 < open);
}

void ItemCells::SetGemItemView(UIGemItemView& view, const ItemBase& item, std::string_view nameFormat) {
    // Without showOne a single gem carries no count. A null item leaves the cell empty, and both
    // texts are hidden below.
    Fill(*view.UIBagItem, item, {.showOne = false});
    Show(view.GemNameText, !item.IsNullData());
    Show(view.GemAttrText, !item.IsNullData());
    view.GemNameText->SetText(Format(nameFormat, ColoredName(item)));
    if (item.Type() == ItemType::E_Map)
        view.GemAttrText->SetText(PageText(TextId::mapLevel, item.ItemLevel() + MapNumbers::levelsAboveItem));
    else
        view.GemAttrText->SetText(item.gemTab ? DescribeGem(item, "", "\t") : item.ItemDesc());
}

std::string ItemCells::DescribeGem(const ItemBase& gem, std::string_view mark, std::string_view between) {
    std::string text;
    if (!gem.gemTab) return text;
    // The separator is written only once there is text before it. With mark "*" and between ", ",
    // two groups reading A and B give "*A, *B".
    for (const Rec<ResGroupData>& group : gem.gemTab->buffGroup)
        text += Format("{0}{1}{2}", text.empty() ? "" : between, mark, group->InWords(group->value));
    return text;
}

bool ItemCells::Matches(const ItemBase& item, std::string_view search) {
    // Trimmed and lowered once here, as Holds expects. The name is tried before the three affix
    // lists, so a piece without a record can still match by name.
    const std::string word = Lower(Trim(search));
    if (word.empty() || item.Type() != ItemType::E_Equip) return false;
    if (Holds(item.ItemName(), word)) return true;
    const Rec<SGItemOneCS>& record = item.oneCS;
    return record && (HasAffixWith(record->wash_attr, word) || HasAffixWith(record->fixed_attr, word) ||
                      HasAffixWith(record->equip_attr, word));
}

std::string ItemCells::ColoredName(const ItemBase& item) {
    return GameItemHelper::GetStringColorByQuality(item.ItemName(), int(item.ItemQuality()));
}

std::string ItemCells::KindName(const ItemBase& item) {
    constexpr int itemText = 3001;
    constexpr std::pair<ItemType, int> texts[] = {
        {ItemType::E_Gem, 3002}, {ItemType::E_Skill, 3003}, {ItemType::E_Map, 3004}};
    for (const auto& [type, text] : texts)
        if (type == item.Type()) return PageText(text);
    return PageText(itemText);
}
