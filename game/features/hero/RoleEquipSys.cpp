/*
 * Draws the page of the suit in use and keeps the red dots of its slots. Draw refreshes the
 * equipment, skills, attributes and dots in turn, and messages later repeat just the parts they
 * touch. The chosen skill, checkSkill, steers both the skill row and the attribute lists; without
 * one the hero's own attributes are listed. Dots come from two places, a list rebuilt from the bag
 * and marks saved in the preferences, and IsRed joins them. The saved text of seen pieces is
 * separate: it tells HasNewPiece what the last walk of the bag already found.
 */
#include "game/features/hero/RoleEquipSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/types/Lists.h"
#include "game/features/common/Gate.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/RedDots.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hero/AttrSheet.h"
#include "game/features/hero/CreateRoleSys.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/TitleSys.h"
#include "game/features/hero/skills/SkillSys.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/features/items/replace/EquipReplaceSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/features/pets/PetSys.h"
#include "game/fight/roles/RoleSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/account/AccountMag.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/items/Wearing.h"
#include "game/player/items/WornSkills.h"
#include "views/uibag/UIBagItem.h"
#include "views/uirole/RoleSkillCell.h"
#include "views/uirole/TextBaseAttrItem.h"
#include "views/uirole/UIRoleEquip.h"
#include "views/uirole/WearEquipCell.h"

DESCRIBED(RoleEquipSys);

namespace {
constexpr int heroAttributesText = 10040;
constexpr std::uint32_t shownSkillsConfig = 148;
constexpr std::uint32_t evenRowPicture = 11700012, oddRowPicture = 11700013;
constexpr std::uint32_t weaponSteps[] = {2002, 4002, 5002, 6002};  // of the guide
constexpr int weaponSlot = int(ItemSlot::E_Weapon), slotCount = int(ItemSlot::E_SlotCount);
constexpr int attrColumns = 2;

// The preference that holds a slot's lasting dot: slot 3 is kept under "slot3", where 1 means
// marked and 0 or no entry means not.
std::string RedKey(int slot) { return Format("slot{0}", slot); }

// What he wore and what was better at his last look at this page, one mark after the other.
constexpr const char* seenPieces = "seenPieces";
// The brackets keep one id from being found inside another: "<12>" does not occur in "<123>",
// though 12 does in 123.
std::string MarkOf(const ItemBase& piece) { return Format("<{0}>", piece.ItemGuid()); }

// A slot without a record gives an empty ItemBase, so callers ask IsNullData and need no check for
// a missing record.
ItemBase Worn(int slot) {
    const auto record = Net().GetCurrentRoleSlotData(slot);
    return record ? ItemBase(record) : ItemBase();
}

// More points are no help to a hero whose skills would fall silent: his weapon must stay of its kind, and the piece
// bring a skill of its own if the worn one does.
bool Improves(const ItemBase& piece) {
    // The candidate is compared with the piece in its own slot. The tests run from general to
    // special: it must beat the worn piece, an empty slot then accepts it at once, and only a real
    // exchange has to pass the checks on kind and skill.
    const ItemBase worn = Worn(int(piece.Slot()));
    if (!BeatsWorn(piece, worn)) return false;
    if (worn.IsNullData()) return true;
    const bool keepsKind = piece.Slot() != ItemSlot::E_Weapon || piece.EquipType() == worn.EquipType();
    // If the worn piece adds a skill and the new one does not, the result is false however much
    // stronger the new one is. If the worn piece adds none, the last test passes either way.
    return keepsKind && WornSkills::WouldWork(piece) && (WornSkills::AddsSkill(piece) || !WornSkills::AddsSkill(worn));
}

std::vector<WearEquipCellView*> CellsOf(UIRoleEquipView& view) {
    return view.BtnEquipGrid->GetAllBelow<WearEquipCellView>();
}

void FillGrid(GridLayoutHelper& grid, const List<AttrSheet::Row>& rows) {
    grid.GetNode().GetParent()->Show(!rows.empty());  // with its heading
    // The rows are captured by copy, so the filler does not depend on the caller's sheet, which is
    // a local of UpdateRoleAttr.
    grid.RefreshDataSource(rows.Count(), [rows](Node& item, int index) {
        TextBaseAttrItemView& view = *item.Get<TextBaseAttrItemView>();
        // Dividing first turns the cell index into a row: cells 0 and 1 are row 0 and get the even
        // picture, 2 and 3 are row 1 and get the odd one, 4 and 5 are even again.
        SetPicture(view.BgImg, index / attrColumns % 2 == 0 ? evenRowPicture : oddRowPicture);
        view.LeftAttrName->SetText(rows[std::size_t(index)].name);
        view.LeftAttrValue->SetText(rows[std::size_t(index)].value);
    });
}

// A null skill stands for an empty place: the button shows in place of both icons, and the return
// comes before anything reads the skill.
void FillSkill(RoleSkillCellView& cell, const Rec<ResItemData>& skill) {
    cell.AdBtn->Show(!skill);
    Show(cell.SkillIcon, bool(skill));
    Show(cell.FlagIcon, bool(skill));
    if (!skill) return;
    SetItemIcon(cell.SkillIcon, skill->id);
    SetPicture(cell.FlagIcon, GameItemHelper::GetSkillType(*skill));
    // Set on each fill, in both directions, so a cell used again for another skill does not keep
    // the gray of the last one.
    CUility::TurnUI2Gray(cell.SkillIcon, !WornSkills::WorksNow(skill->id));
}
}  // namespace

RoleEquipSys::RoleEquipSys() = default;
RoleEquipSys::~RoleEquipSys() = default;

// Scripts see one UpdateRed for the two overloads: with a piece it checks that piece alone, with
// null it walks the whole bag.
void RoleEquipSys::Describe(Class<RoleEquipSys>& c) {
    c.base<CGameSystem>()
        .readOnly("CtrlUI", [](RoleEquipSys& self) { return self.CtrlUI; })
        .function("ClearEquipRed", &RoleEquipSys::ClearEquipRed)
        .function(
            "UpdateRed", +[](Rec<ItemBase> found) { found ? Instance()->UpdateRed(*found) : Instance()->UpdateRed(); })
        .function("GetSlotEquip", &RoleEquipSys::GetSlotEquip)
        .function("GetBaseSkillIcon", &RoleEquipSys::GetBaseSkillIcon)
        .function(
            "LevelMonsterAttr", +[] { return Rec<SGAttrInfo>::Make(LevelMonsterAttr()); })
        .function(
            "GetAttr", +[](int id) { return Rec<SGAttrInfo>::Make(Instance()->GetAttr(SGAttrEnum(id))); })
        .method("RoleEquipRed", &RoleEquipSys::RoleEquipRed);
}

// Turns the empty ItemBase of Worn into null, the form in which scripts can test for an empty
// slot.
Rec<ItemBase> RoleEquipSys::GetSlotEquip(int slot) {
    const ItemBase worn = Worn(slot);
    return worn.IsNullData() ? nullptr : Rec<ItemBase>::Make(worn);
}

// Reads the set that UpdateRoleAttr chose last, so the answer changes with the chosen skill.
// Before the first such update there is no set and the result is a default SGAttrInfo.
SGAttrInfo RoleEquipSys::GetAttr(SGAttrEnum id) const {
    return selectedAttr ? AttrSheet::SetOf(*selectedAttr, id) : SGAttrInfo();
}

SGAttrInfo RoleEquipSys::LevelMonsterAttr() { return AttrSheet::MonsterOf(Net().GetLevel()); }

void RoleEquipSys::SysEnter() {
    // Cleared before the base class enters, so that anything drawn from there on starts with the
    // hero and not with a skill chosen on the last visit.
    checkSkill = nullptr;
    Page::SysEnter();
}

void RoleEquipSys::AddListener() {
    // The chosen skill belongs to the hero who was shown before, so it is dropped before
    // everything is drawn again.
    scope.Listen(GameMsgID::E_UpdateHero, [this] {
        checkSkill = nullptr;
        Draw();
    });
    // These can change numbers but not the pieces or skills shown, so the attributes alone are
    // refreshed.
    for (const GameMsgID change : {GameMsgID::E_UpdateAttr, GameMsgID::E_EnterMap, GameMsgID::E_UpdateMainMap})
        scope.Listen(change, [this] { UpdateRoleAttr(); });
    // The handler walks the bag, and that walk also records the better pieces as seen.
    for (const Pb::CNetMsgID change : {Pb::CNetMsgID::E_UpdateBagItem, Pb::CNetMsgID::E_UpdateLevel})
        scope.Listen(change, [this] { UpdateRed(); });
}

void RoleEquipSys::BindFunc() {
    Bind({Gate::Row(CtrlUI->ButtonWear, ClickSound::None, FunctionId::pets, [] { PetSys::OpenSys(false); }),
          Gate::Row(CtrlUI->GoBtn, ClickSound::Button, FunctionId::skillsFromHeroPage,
                    [] { SkillSys::OpenSys(weaponSlot); }),
          Gate::Row(CtrlUI->BtnSwapEquip, ClickSound::Button, FunctionId::heroes, CreateRoleSys::OpenCreateRolePanel),
          {CtrlUI->ButtonStreng, ClickSound::Button, TitleSys::OpenSys},
          {CtrlUI->BtnTalent, ClickSound::Button, [] { TalentSys::Open(); }},
          {CtrlUI->MainSkillIcon, ClickSound::Button, [this] { Choose(nullptr); }}});
    // The talent button's dot follows its own red point and has no part in IsRed or CheckRed.
    RedDots::Show(scope, {{Ref<Node>(CtrlUI->BtnTalent->Find("Red")), {TalentSys::RedPoint}}});
    for (WearEquipCellView* cell : CellsOf(*CtrlUI)) {
        // Taken once here and captured by value, so each press handler keeps the slot of its own
        // cell.
        const int slot = EquipSlot::Of(*cell);
        Bind({{cell->ImageClick, ClickSound::Button, [this, slot] { OpenSlot(slot); }}});
        cell->ChangedFx->Show(false);
        if (slot != weaponSlot) continue;
        // All the listed guide steps point at the same target, the weapon's cell.
        for (const std::uint32_t step : weaponSteps) GuideSteps::Offer(scope, {{step, cell->ImageClick}});
    }
}

// The suit is fetched anew at each draw, so a change of hero needs no more than another call.
// Ending with UpdateRed means that drawing the page also counts as having seen the better pieces
// in the bag.
void RoleEquipSys::Draw() {
    const auto suit = Net().GetRolePlayer();
    ShowPlayerId(*CtrlUI->PlayerID);
    SuitCells::ShowTyped(*CtrlUI->RoleName, SuitCells::NameOf(*suit));
    SetPicture(CtrlUI->HeadIcon, SuitCells::PortraitOf(*suit));
    SuitCells::ShowHero(*CtrlUI->model, SuitCells::ModelOf(*suit), *suit, false);
    UpdateEquip();
    UpdateSkill();
    UpdateRoleAttr();
    UpdateRed();
}

void RoleEquipSys::UpdateEquip() {
    for (WearEquipCellView* cell : CellsOf(*CtrlUI)) {
        const int slot = EquipSlot::Of(*cell);
        const ItemBase worn = Worn(slot);
        // An empty slot is noted as guid 0, which the test below uses to tell taking off from
        // putting on.
        const Seen now{worn.IsNullData() ? 0 : worn.ItemGuid(), Net().GetRoleSlotEnhanceLv(slot)};
        // On the first look at a slot try_emplace inserts the present state, so the exchange hands
        // back that same state and nothing lights up. Later the entry exists, try_emplace leaves
        // it alone, and the exchange returns the old state while storing the new one.
        const Seen before = std::exchange(lastSeen.try_emplace(slot, now).first->second, now);
        // Going from guid 5 to 7 lights the cell and going from 5 to 0 does not, since taking a
        // piece off is no news. A changed enhancement level lights it even when the slot is empty,
        // because the level belongs to the slot.
        if ((now.guid != 0 && now.guid != before.guid) || now.enhanceLv != before.enhanceLv) {
            // Hidden first, so that an effect still showing from an earlier change is switched on
            // afresh.
            cell->ChangedFx->Show(false);
            cell->ChangedFx->Show(true);
        }
        SuitCells::SetSlotEquipView(*cell, *Net().GetRolePlayer(), true);
    }
}

void RoleEquipSys::OpenSlot(int slot) {
    // Runs over all the cells, which also takes the frame off the one selected before.
    for (WearEquipCellView* cell : CellsOf(*CtrlUI)) cell->UIBagItem->Select_Image->Show(EquipSlot::Of(*cell) == slot);
    if (const ItemBase worn = Worn(slot); !worn.IsNullData())
        ItemTipSys::OpenItemTip(worn, TipFlags::Worn());
    else
        EquipReplaceSys::OpenEquipReplace(EquipReplaceSys::forSlot, ItemSlot(slot));
}

void RoleEquipSys::UpdateSkill() {
    auto skills = Net().GetCurrentRoleUsedSkillLst(false, true);
    // Pads the row with null entries up to the configured number. With 3 skills and a setting of 5
    // there are 5 cells, the last two empty; with 6 skills all 6 stay, since the larger number
    // wins.
    skills.resize(std::size_t(std::max(skills.Count(), GameItemHelper::GetConfigValueInt(shownSkillsConfig))));
    CtrlUI->SelPos->Show(!checkSkill);
    CtrlUI->WearContent->BindDataSource(skills.Count(), [this, skills](Node& item, int index) {
        const auto& skill = skills[std::size_t(index)];
        RoleSkillCellView& cell = *item.Get<RoleSkillCellView>();
        FillSkill(cell, skill ? AppHelper::GetItemData(std::uint32_t(skill->main)) : nullptr);
        // The first test matters while no skill is chosen: null would equal null, and every empty
        // cell would look selected.
        cell.SelPos->Show(skill && skill == checkSkill);
        OnPress(cell.BgImg, [this, skill] {
            if (skill) Choose(skill);
        });
    });
}

// Null goes back to the hero. Both updates are needed, one to move the selection mark and one to
// change the lists, and the lists are then scrolled back to their start.
void RoleEquipSys::Choose(Rec<SGSkillDetailDataCS> skill) {
    checkSkill = std::move(skill);
    UpdateSkill();
    UpdateRoleAttr();
    CtrlUI->AttrPanel->content->SetAnchoredPosition(Vec2(0));
}

void RoleEquipSys::UpdateBaseAttr() {
    using enum SGAttrEnum;
    // Taken from the main role whatever skill is chosen, so these five values and the level stay
    // the hero's own.
    const SGAttrInfo& hero = RoleSys::Instance()->mainRole->roleAttr();
    const std::pair<Ref<Text>, SGAttrEnum> cells[] = {{CtrlUI->PowerAttr, E_power},
                                                      {CtrlUI->AgileAttr, E_agile},
                                                      {CtrlUI->IntelligenceAttr, E_intelligence},
                                                      {CtrlUI->HealthAttr, E_hp},
                                                      {CtrlUI->MagicAttr, E_mp}};
    for (const auto& [value, id] : cells) {
        value->SetText(GameItemHelper::GetAttrValueStr(hero, id));
        value->GetNode().GetParent()->Find("Name")->Get<Text>()->SetText(RoleDataHelper::GetAttrUIStr(id));
    }
    CtrlUI->RoleLevel->SetText(LevelLabel(Net().GetLevel()));
}

void RoleEquipSys::UpdateRoleAttr() {
    UpdateBaseAttr();
    const Rec<SkillCache> skill = checkSkill ? RoleSys::Instance()->GetSkillData(checkSkill) : nullptr;
    // Leaves the lists and selectedAttr as they were, so GetAttr still agrees with what is on
    // screen. The base attributes above have already been refreshed.
    if (checkSkill && !skill) return;  // the notice that the hero changed is on its way
    // While the skill page is locked, its button stays in sight and tells when it opens.
    const bool showsWay = skill || !GameItemHelper::CheckFuncUnlock(FunctionId::skillsFromHeroPage);
    CtrlUI->SkillNameLayout->Show(showsWay);
    CtrlUI->SkillName->SetText(skill ? ItemBase(skill->id, 1).ItemName() : PageText(heroAttributesText));
    CtrlUI->DpsDesc->SetText(SuitCells::DamageLine(skill));
    const auto stone = skill ? skill->stoneResData : nullptr;
    Show(CtrlUI->SkillTypeDesc, bool(stone));
    if (stone) CtrlUI->SkillTypeDesc->SetText(PageText(TextId::skillType, SuitCells::TagWords(stone->tag())));

    // An aura acts on the hero's own attributes. Its set counts it once more while it burns.
    const bool hasOwnSet = skill && !skill->tagList.Contains(int(SGTagEnum::E_TagHole));
    // Kept as a member because GetAttr answers from it after this method has ended.
    selectedAttr = hasOwnSet ? skill->cattr : RoleSys::Instance()->mainRole->cattr;
    const AttrSheet sheet = AttrSheet::Of(*selectedAttr, Net().GetLevel(), hasOwnSet ? &skill->tagList : nullptr);
    FillGrid(*CtrlUI->AttackAttrGrid, sheet.attack);
    FillGrid(*CtrlUI->DefenceAttrGrid, sheet.defence);
    FillGrid(*CtrlUI->OtherAttrGrid, sheet.other);
}

// The two sources have different lives: betterInBag is rebuilt by each walk of the bag, while a
// saved mark stays until ClearEquipRed resets it, even if the piece has since left the bag.
bool RoleEquipSys::IsRed(int slot) const { return betterInBag.Contains(slot) || SGPrefs::GetInt(RedKey(slot), 0) == 1; }

bool RoleEquipSys::HasPieceForEmptySlot() {
    List<int> empty;
    // Slots are counted from 1 here and in the loops below. That leaves 0 free to mean all slots
    // in ClearEquipRed and no slot in EquipSlot::Of.
    for (int slot = 1; slot < slotCount; ++slot)
        if (Worn(slot).IsNullData()) empty.Add(slot);
    // The walk of the bag is skipped when no slot is empty. MayWear is enough here, because there
    // is no worn piece to beat.
    return !empty.empty() && std::ranges::any_of(Net().bagEquipCS->array, [&](const Rec<SGItemOneCS>& record) {
        const ItemBase piece(record);
        return empty.Contains(int(piece.Slot())) && MayWear(piece);
    });
}

bool RoleEquipSys::RoleEquipRed() const {
    for (int slot = 1; slot < slotCount; ++slot)
        if (IsRed(slot)) return true;
    return false;
}

// Works from the saved text and needs no open page. With nothing saved yet, the first piece that
// improves on what is worn counts as new. The answer turns false after UpdateRed has walked the
// same bag.
bool RoleEquipSys::HasNewPiece() {
    const std::string seen = SGPrefs::GetString(seenPieces, "");
    return std::ranges::any_of(Net().bagEquipCS->array, [&](const Rec<SGItemOneCS>& record) {
        const ItemBase piece(record);
        return Improves(piece) && seen.find(MarkOf(piece)) == std::string::npos;
    });
}

void RoleEquipSys::CheckRed() {
    // Without its view the page has no cells to mark. The dots themselves are kept elsewhere, so
    // callers may update them at such times too.
    if (!CtrlUI) return;
    for (WearEquipCellView* cell : CellsOf(*CtrlUI)) cell->Red->Show(IsRed(EquipSlot::Of(*cell)));
}

void RoleEquipSys::ClearEquipRed(int slot) {
    const Ref<RoleEquipSys> page = Instance();
    if (!page) return;
    for (int each = 1; each < slotCount; ++each) {
        // Slot 0 lets every slot through, any other number just its own. Slots without a dot are
        // skipped, which spares a write to the preferences.
        if ((slot != 0 && each != slot) || !page->IsRed(each)) continue;
        SGPrefs::SetInt(RedKey(each), 0);
        // Both sources must be cleared, or IsRed would still answer true. The next walk of the bag
        // brings the dot back if a better piece is still there.
        page->betterInBag.Remove(each);
    }
    page->CheckRed();
}

// Changes just the saved mark. The piece is not added to the seen ones, so HasNewPiece can still
// report it.
void RoleEquipSys::UpdateRed(const ItemBase& found) {
    if (!Improves(found)) return;
    SGPrefs::SetInt(RedKey(int(found.Slot())), 1);
    CheckRed();
}

void RoleEquipSys::UpdateRed() {
    betterInBag.clear();
    std::string seen;
    // Worn pieces count as seen too, so one that is taken off and goes back to the bag is not
    // announced as new.
    for (int slot = 1; slot < slotCount; ++slot) seen += MarkOf(Worn(slot));
    for (const auto& record : Net().bagEquipCS->array) {
        const ItemBase piece(record);
        if (!Improves(piece)) continue;
        // Two better pieces for one slot give one entry here but two marks in the text, since dots
        // go by slot and news by piece.
        AddOnce(betterInBag, int(piece.Slot()));
        seen += MarkOf(piece);
    }
    // Replaces the old text as a whole, so it holds no ids of pieces that are neither worn nor
    // better now, and does not grow from visit to visit.
    SGPrefs::SetString(seenPieces, seen);
    CheckRed();
}
