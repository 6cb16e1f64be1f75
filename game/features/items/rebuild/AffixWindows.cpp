/*
 * Fills the panels of the workbench that show affixes as text. AffixesAt gathers those that a
 * piece can have at one position, ByQuality or ByPriority words and colours them, and FillColumn
 * puts them into rows; the search filters the same lists by a typed word. No state is kept outside
 * the view.
 */
#include "game/features/items/rebuild/AffixWindows.h"

#include "engine/base/Strings.h"
#include "game/core/names/Qualities.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Lists.h"
#include "game/features/common/Widgets.h"
#include "game/player/items/ItemBase.h"
#include "views/uiequiprebuild/UIEquipRebuild.h"
#include "views/uiequiprebuild/UIEquipRebuildWord.h"

namespace {
constexpr int blightMarkText = 803647;
using Qualities::white, Qualities::orange, Qualities::red;

using Affix = ResEquipAffixData;
using Wording = std::function<std::string(const Affix&)>;

// The common ones first, and those of every quality.
AffixList AffixesAt(const ItemBase& piece, AffixPosEnum position) {
    // Asked for as if the piece were red, whatever its own quality, so the list also holds what it
    // cannot have yet; ByQuality marks those.
    AffixList affixes = AppHelper::GetSlotEquipAffixs(piece.Slot(), piece.EquipType(), piece.ItemLevel(), red);
    std::erase_if(affixes, [position](const Rec<Affix>& affix) { return affix->affixPosEnum != position; });
    // The key is negated, so 5 comes before 1.
    SortByKey(affixes, [](const Rec<Affix>& affix) { return -affix->priority; });
    return affixes;
}

std::string Unrolled(const Affix& affix) { return Replace(affix.attrDesc(), "{0}", "?"); }

std::string ByQuality(const Affix& affix, const ItemBase& piece) {
    // A piece of quality 3 gets an affix that needs 4 in the colour of 4 and with the mark in
    // front; needs outside white to orange are worded in white.
    const int needed = int(affix.need_quality);
    const std::string text = GameItemHelper::GetStrWithColor(
        Unrolled(affix), TextColor(needed > white && needed <= orange ? needed : white));
    return int(piece.ItemQuality()) < needed ? PageText(blightMarkText) + text : text;
}

// Priority 1, the rarest, is orange, 5 white.
std::string ByPriority(const Affix& affix) {
    if (affix.priority < white || affix.priority > orange) return Unrolled(affix);
    // With white as 1 and orange as 5, priority 2 gives 5 + 1 - 2 = 4.
    return GameItemHelper::GetStrWithColor(Unrolled(affix), TextColor(orange + white - affix.priority));
}

void FillColumn(UIAffixColumnView& column, const AffixList& affixes, const Wording& wording) {
    Show(column.GetNode(), !affixes.empty());
    // List and wording are captured by value, so they still hold for rows that are filled after
    // this function has returned.
    column.Rows->BindDataSource(affixes.Count(), [affixes, wording](Node& node, int index) {
        UIEquipReBuildWordView& row = *node.Get<UIEquipReBuildWordView>();
        row.BortomImg->Show(index % 2 == 1);
        row.CheckImg->Show(false);
        row.AttrText->SetText(wording(*affixes[index]));
    });
}

void ScrollToTop(ScrollView& scroll) {
    // Stopped first, or a list that is still gliding would move on from the top.
    scroll.Stop();
    scroll.content->SetAnchoredPosition(Vec2(0));
}

// Lets "Max Life" and "maxlife" match.
std::string Folded(std::string_view text) { return Lower(Replace(text, " ", "")); }

void OpenWordSearchPanel(UIEquipRebuildView& view) {
    view.AutoWordsPanel->Show(true);
    view.AutoWordInput->SetText("");
    view.NoWords->Show(false);
    Show(view.AutoWordAttrGrid, false);
}

void FillTarget(UIAutoRebuildItemView& cell, const ItemBase& piece, const Rec<SGKeyValue>& line) {
    const Rec<ResGroupData> group = line ? AppHelper::GetEquipBuffGroupCache(line->id, 0) : nullptr;
    for (const Widget& part :
         {Widget(cell.WordAttrTxt), Widget(cell.StageTxt), Widget(cell.LockImg), Widget(cell.CoverImg)})
        part->Show(bool(group));
    // Without a locked line, or with an id that has no group, the cell only offers to add one.
    // Past the return below, a group also means that `line` is there.
    cell.AddNewItem->Show(!group);
    if (!group) return;
    cell.WordAttrTxt->SetText(AppHelper::GetEquipAffixStr(*piece.oneCS, piece.Wash_Attr(), line->id));
    cell.StageTxt->SetText(
        Format("T{0}", RoleDataHelper::GetEquipAffixTier(line->level, piece.oneCS->equip_level, *group)));
}
}  // namespace

void AffixWindows::OpenWordPanel(UIEquipRebuildView& view, const ItemBase& piece) {
    view.WordsPanel->Show(true);
    const Wording wording = [piece](const Affix& affix) { return ByQuality(affix, piece); };
    FillColumn(*view.WordsFrame0, AffixesAt(piece, AffixPosEnum::E_AffixPosFront), wording);
    FillColumn(*view.WordsFrame1, AffixesAt(piece, AffixPosEnum::E_AffixPosBack), wording);
    FillColumn(*view.WordsFrame2, AffixesAt(piece, AffixPosEnum::E_AffixBase), wording);
    ScrollToTop(*view.WordAttrGrid);
}

void AffixWindows::OpenAutoRebuildPanel(UIEquipRebuildView& view, const ItemBase& piece) {
    view.AutoRebuildPanel->Show(true);
    AffixLines locked;
    // Locks whose affix is no longer on the piece are passed over.
    for (std::uint32_t id : piece.Lock_Attr())
        if (const Rec<SGKeyValue> line = RecordWith(piece.Wash_Attr(), &SGKeyValue::id, id); line && line->id2 < 1)
            locked.Add(line);
    for (int i = 0; i < view.Targets.Count(); ++i) {
        // Targets beyond the locked lines get no record: with one lock, the second cell and those
        // after it are offered as empty.
        FillTarget(*view.Targets[i], piece, RecordAt(locked, i));
        OnPress(view.Targets[i]->WordAttr, [&view] { OpenWordSearchPanel(view); });
    }
}

void AffixWindows::ShowSearchWordPanel(UIEquipRebuildView& view, const ItemBase& piece) {
    const std::string word = Folded(view.AutoWordInput->GetText());
    const std::pair<Ref<UIAffixColumnView>, AffixPosEnum> columns[] = {
        {view.AutoWordsFrame0, AffixPosEnum::E_AffixPosFront}, {view.AutoWordsFrame1, AffixPosEnum::E_AffixPosBack}};
    Show(view.AutoWordAttrGrid, true);
    bool found = false;
    for (const auto& [column, position] : columns) {
        AffixList affixes = AffixesAt(piece, position);
        // An empty word is found in every text, so a search for nothing keeps the whole list.
        std::erase_if(
            affixes, [&](const Rec<Affix>& affix) { return Folded(Unrolled(*affix)).find(word) == std::string::npos; });
        found |= !affixes.empty();
        FillColumn(*column, affixes, ByPriority);
        // A pick clears the marks in both columns, as the grid holds the rows of both.
        column->Rows->OnItemClicked.Set(&view, [&view](int, Ref<Node> picked) {
            for (UIEquipReBuildWordView* row :
                 view.AutoWordAttrGrid->GetNode().GetAllBelow<UIEquipReBuildWordView>(false))
                row->CheckImg->Show(&row->GetNode() == &*picked);
        });
    }
    view.NoWords->Show(!found);
    ScrollToTop(*view.AutoWordAttrGrid);
}
