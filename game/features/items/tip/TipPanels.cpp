/*
 * Writes an item's data into the views of the tip: a piece of equipment, the growth of the worn
 * slot, or an item of another type. Both kinds of panel share a header, and several parts below it
 * hide when they have no text. Filling and measuring are separate steps: FitEquipPanels reads the
 * laid-out content, so it has to run after the panels are filled and shown or hidden. Nothing is
 * kept here between calls; skill levels and costs are fetched through Net() at each fill.
 */
#include "game/features/items/tip/TipPanels.h"

#include "engine/base/Strings.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/resources/UIManager.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Items.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/WeaponNotes.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "views/uibag/UIItemTipPanel.h"

namespace {
constexpr int putLevelText = 10020;
constexpr int slotLevelText = 10022;
constexpr int countText = 10026;
constexpr int unrolledText = 10027;
// The first of a run of texts, one per socket: an empty socket 2 shows text 10035.
constexpr int firstEmptySocketText = 10033;
constexpr int gemFitsText = 803693, mapUseText = 803694, skillUseText = 803695;

constexpr float widthAlone = 600;
constexpr float widthBeside = 372;
constexpr float gapAboveFoot = 8;
constexpr float screenMargin = 36;  // above and below

void Append(std::string& text, std::string_view between, const std::string& more) {
    if (!text.empty()) text += between;
    text += more;
}

template <class Panel>
void FillHeader(Panel& panel, const ItemBase& item) {
    const int quality = int(item.ItemQuality());
    SetPicture(panel.TopGemFlag, GameItemHelper::GetQualityFlagStr(quality));
    panel.Sheen->SetColor(GameItemHelper::GetImageColor(quality));
    ItemCells::Fill(*panel.UIBagItem, item, {.showTxtInfo = false});
    panel.NameText->SetText(ItemCells::ColoredName(item));
}

// Hides the part when there is nothing to say. The emptiness is tested first, as the text is moved
// away after it.
void ShowPart(const Ref<Node>& part, const Ref<Text>& text, std::string lines) {
    part->Show(!lines.empty());
    text->SetText(std::move(lines));
}

// Without a record the fixed and wash parts get empty text and vanish, while the base part stays,
// without its title, to show the unrolled text.
void FillAffixes(UIEquipTipPanelView& panel, const Rec<SGItemOneCS>& record) {
    ShowPart(panel.Fixed, panel.FixedAttrText, record ? AppHelper::CalAffixsToStr(record->fixed_attr) : "");
    ShowPart(panel.Base, panel.AttrText,
             record ? AppHelper::CalAffixsToStr(record->equip_attr) : PageText(unrolledText));
    panel.Base->Find("Title")->Show(bool(record));
    ShowPart(panel.Wash, panel.WashText, record ? AppHelper::GetEquipWashAffixStr(*record) : "");
}

// Looks the level up by slot, not by piece, so it is that of the main skill in the current role's
// slot; empty when there is no skill data for it.
std::string MainSkillLevel(ItemSlot slot) {
    const CNetSys& net = Net();
    const Rec<SGSkillDetailDataCS> skills = net.GetCurrentRoleSlotSkillData(int(slot));
    return skills ? PageText(TextId::skillLevelShort, net.GetRoleUnLockedSkillLv(std::uint32_t(skills->main))) : "";
}

void FillSkill(UIEquipTipPanelView& panel, const ItemBase& piece, const TipPanels::EquipOptions& options) {
    const std::string silenced = options.weaponFit ? WeaponNotes::Silenced(piece) : "";
    Show(panel.Silenced, !silenced.empty());
    panel.Silenced->SetText(silenced);
    // Without a record, or without data for its skill, the skill part is hidden and its texts,
    // icon and holes are left unfilled.
    const Rec<ResItemData> skill = piece.oneCS ? AppHelper::GetItemData(piece.oneCS->equip_skill) : nullptr;
    panel.Skill->Show(bool(skill));
    if (!skill) return;
    UIManager::Instance()->LoadUITextrue(*panel.SkillIcon, *skill);
    SetPicture(panel.SkillIType, GameItemHelper::GetSkillType(*skill));
    // Trimmed, so that a note of blanks alone does not add an empty second line under the name.
    const std::string note = options.weaponFit ? std::string(Trim(WeaponNotes::BehindSkill(piece))) : "";
    panel.Skillname->SetText(note.empty() ? skill->name() : skill->name() + "\n" + note);
    panel.SkillDesc->SetText(skill->desc());
    panel.SkillLevel->SetText(options.skillLevel ? MainSkillLevel(piece.Slot()) : "");
    ItemCells::SetHolePanel(*panel.HolesPanel, piece);
}

// An empty socket shows its own text and, when it can be tapped, the add button; a filled one
// shows the gem's name, quality, icon and effect.
void FillSocket(UIGemTipItemView& line, const ItemBase& gem, int socket, const std::function<void(int)>& onSocket) {
    const bool filled = !gem.IsNullData();
    line.AddBtn->Show(!filled && onSocket);
    for (const Widget& part : {Widget(line.BgQuality), Widget(line.ItemIcon), Widget(line.GemAttr)}) part->Show(filled);
    line.Gemname->SetText(filled ? ItemCells::ColoredName(gem) : PageText(firstEmptySocketText + socket));
    line.GemAttr->SetText(ItemCells::DescribeGem(gem, "", "\t"));
    // Hidden without a callback, so that no press reaches the handler below, where calling an
    // empty std::function would throw.
    line.ClickPart->Show(bool(onSocket));
    OnPress(line.ClickPart, [onSocket, socket] { onSocket(socket); });
    if (!filled) return;
    SetPicture(line.BgQuality, GameItemHelper::GetQualityGemFlagStr(int(gem.ItemQuality())));
    SetItemIcon(line.ItemIcon, gem.ItemID);
}

void FillGems(UIEquipTipPanelView& panel, const ItemBase& piece, const std::function<void(int)>& onSocket) {
    for (int socket = 0; socket < panel.Gems.Count(); ++socket) {
        // The panel's count of sockets rules, not the record's: with four lines and two gems,
        // sockets 2 and 3 are filled with id 0 instead of reading past the list.
        const bool set = piece.slotCS && socket < piece.slotCS->gem_lst.Count();
        FillSocket(*panel.Gems[socket], ItemBase(set ? piece.slotCS->gem_lst[socket] : 0, 1), socket, onSocket);
    }
}

std::string DescribeSlotGrowth(ItemSlot slot, std::uint32_t level) {
    std::string text;
    const Rec<ResSlotAttrData> row = AppHelper::GetSlotAttr(slot);
    if (!row) return text;
    for (const Rec<ResGroupData>& group : row->buffGroup) {
        // Level 0 counts as no growth: it reads 0 → GrownValue(1), while level 3 reads
        // GrownValue(3) → GrownValue(4), both rounded.
        const float now = level > 0 ? group->GrownValue(int(level)) : 0;
        const float next = group->GrownValue(int(level) + 1);
        // A space stands where the description has its plus.
        const std::string words = Replace(Replace(group->desc(), " +{0}", "{0}"), "+{0}", "{0}");
        Append(text, "\n",
               "◇" + Format(words, Format(" <color=#288de2>{0} → {1}</color>", ResGroupData::Rounded(now),
                                          ResGroupData::Rounded(next))));
    }
    return text;
}

// Where a gem, a map or a skill is of use.
std::string DescribeUse(const ItemBase& item) {
    if (item.Type() == ItemType::E_Map) return "\n" + PageText(mapUseText);
    if (item.Type() == ItemType::E_Skill) return "\n" + PageText(skillUseText);
    if (!item.gemTab) return {};
    std::string slots;
    for (const ItemSlot slot : item.gemTab->slot) Append(slots, " / ", GameItemHelper::GetSlotStr(int(slot)));
    return "\n" + PageText(gemFitsText, slots);
}

void FillCost(PriceView& price, const SGReward& cost) {
    price.ShowText(cost.id, NeededOfOwned(cost.count, Net().GetNum(cost.id)));
}

// Lays a panel out at this width and answers the height at which nothing has to be scrolled.
float Measure(UIEquipTipPanelView& panel, float width) {
    Rect& frame = *panel.GetNode().GetRect();
    Rect& foot = *panel.Foot->GetRect();
    Rect& scroll = *panel.ScrollLooper->GetNode().GetRect();
    // The width comes first, because the text wraps to it and so decides the heights laid out
    // next.
    frame.SetWidth(width);
    Layout::Now(foot);
    Layout::Now(*panel.ScrollLooper->content);
    // The scroll area begins just above the foot, so the foot must have been laid out already for
    // its top edge to be right.
    scroll.SetOffsetMin({scroll.GetOffsetMin().x, foot.GetOffsetMax().y + gapAboveFoot});
    // What lies outside the scroll area plus the whole content: a frame of 900 with a scroll area
    // of 600 and content of 400 needs 700.
    return frame.GetHeight() - scroll.GetHeight() + panel.ScrollLooper->content->GetHeight();
}
}  // namespace

void TipPanels::FillEquip(UIEquipTipPanelView& panel, const ItemBase& piece, const EquipOptions& options) {
    FillHeader(panel, piece);
    panel.LvText->SetText(PageText(TextId::itemLevel, piece.ItemLevel()));
    panel.PutLevelText->SetText(PageText(putLevelText, piece.PutLevel()));
    panel.PowerText->SetText(piece.oneCS ? ToText(piece.EquipCombat()) : "?");
    SetPicture(panel.SlotImg, GameItemHelper::GetSlotFlagStr(int(piece.Slot())));
    panel.LockClick->Show(options.lock);
    panel.LockImg->Show(piece.IsLock());
    panel.UnLockImg->Show(!piece.IsLock());
    Show(panel.WoerText, piece.IsWoer());
    panel.WoerText->SetText(PageText(TextId::blighted, piece.WoerNum()));
    FillAffixes(panel, piece.oneCS);
    FillSkill(panel, piece, options);
    panel.GemPart->Show(options.gems);
    if (options.gems) FillGems(panel, piece, options.onSocket);
    panel.DescText->SetText(piece.ItemDesc());
}

void TipPanels::FillSlot(UIItemTipPanelView& tip, const ItemBase& worn) {
    const std::uint32_t level = worn.EnhanceLv();
    tip.LeftSlotTitle->SetText(PageText(slotLevelText, GameItemHelper::GetSlotStr(int(worn.Slot())), level));
    tip.LeftSlotAttrText->SetText(DescribeSlotGrowth(worn.Slot(), level));
    const List<SGReward> costs = Net().GetSlotStrengCost(int(worn.Slot()));
    // The costs are captured by value, so that the callback does not hang on a local list that
    // ends with this function.
    tip.LvupCostGridHelper->BindDataSource(
        costs.Count(), [costs](Node& cell, int index) { FillCost(*cell.Get<PriceView>(), costs[index]); });
}

void TipPanels::FitEquipPanels(UIItemTipPanelView& tip) {
    const bool both = tip.LeftPanel->GetNode().IsShown() && tip.RightPanel->GetNode().IsShown();
    // A height of 1000 leaves room for 928; a panel that needs more is cut to that, and its
    // content scrolls.
    const float room = tip.GetNode().GetRect()->GetHeight() - 2 * screenMargin;
    float tallest = 0;
    for (const Ref<UIEquipTipPanelView>& panel : {tip.LeftPanel, tip.RightPanel}) {
        if (!panel->GetNode().IsShown()) continue;
        const float height = std::min(Measure(*panel, both ? widthBeside : widthAlone), room);
        panel->GetNode().GetRect()->SetHeight(height);
        tallest = std::max(tallest, height);
    }
    // Side by side, the left panel goes without its close button.
    tip.LeftPanel->CloseBtn->Show(!both);
    tip.Horizontal->GetRect()->SetHeight(tallest);
    tip.Horizontal->Get<LayoutGroup>()->Changed();
}

void TipPanels::FillThing(UIThingTipPanelView& panel, const ItemBase& item) {
    FillHeader(panel, item);
    const ItemType type = item.Type();
    // Skills, gems and maps show a level and can have a line on where they are of use; any other
    // type goes without both and gets its description coloured.
    const bool plain = type != ItemType::E_Skill && type != ItemType::E_Gem && type != ItemType::E_Map;
    // DescribeGem is asked for every type but skills; ShowPart hides the effect when the answer is
    // empty.
    const std::string effect = type == ItemType::E_Skill ? AppHelper::GetOneSkillDesc(item.ItemID, nullptr)
                                                         : ItemCells::DescribeGem(item, "△", "\t");
    panel.TypeText->SetText(ItemCells::KindName(item));
    panel.LvText->SetText(plain ? "" : PageText(TextId::itemLevel, item.ItemLevel()));
    panel.NumText->SetText(PageText(countText, item.ItemNum()));
    ShowPart(panel.Effect, panel.AttrText, effect);
    panel.DescText->SetText(plain ? GameItemHelper::GetStrWithColor(item.ItemDesc(), TextColor::Quality_Orange)
                                  : item.ItemDesc() + DescribeUse(item));
}
