/*
 * Turns what lies in the bag into strength, through the operations of Net() and the game's own
 * rule classes. WearWhatIsBetter has to run before TakeApartTheRest, which breaks up what is left
 * over, and Spend then works on the pieces that are worn. Nothing is remembered here between
 * calls: each step reads the player's present state, and most loops simply repeat an operation
 * until it is refused. Inside Spend the weapon comes first, so it has first call on whatever the
 * pieces share.
 */
#include "tools/playtest/road/Outfit.h"

#include <cmath>

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/hero/TitleData.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/hero/talents/TalentRules.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/items/books/UIMonsterBookInfoSys.h"
#include "game/features/items/books/UIMonsterBookSys.h"
#include "game/features/items/rebuild/Stones.h"
#include "game/player/CNetSys.h"
#include "game/player/items/SkillCatalogue.h"
#include "tools/playtest/road/Market.h"
#include "tools/playtest/road/Menagerie.h"
#include "tools/playtest/road/Openings.h"
#include "twins/heroes.h"
#include "twins/maps.h"

namespace Outfit {
namespace {
using Slot = Rec<SGRoleSlotDataCS>;
constexpr std::uint32_t lastStepOnSockets = 5020;  // of the guide
constexpr int levelsAhead = 10;                    // a piece is kept so long for its level
constexpr std::uint32_t goodQuality = 3;           // below it a touchstone is worth the try
constexpr int goodSockets = 4;
constexpr int levelOfGrownSkills = 31;   // before it new gear does more than any assist
constexpr double worthOfASocket = 1.2;   // the assist in it makes a skill so much stronger
constexpr double worthOfTraining = 1.6;  // the assists that he has trained fit the sockets of the piece he wears

int Level() { return int(Net().GetLevel()); }
bool CaresForSockets() { return Level() >= levelOfGrownSkills; }
ItemBase WornIn(ItemSlot slot) { return ItemBase(Net().GetCurrentRoleSlotData(int(slot))); }
// Answers 0 both for a slot without a piece and for a piece without a main skill.
std::uint32_t MainSkillOf(ItemSlot slot) {
    const auto worn = Net().GetCurrentRoleSlotData(int(slot));
    return worn && worn->one ? worn->one->equip_skill : 0;
}

void WorkOn(const Slot& slot) {
    // The checks run from left to right and stop at the first refusal, so nothing is forged for a
    // stone that the piece cannot take. The piece is built anew each time, because the stone
    // before may have changed what is allowed and what it costs.
    const auto use = [&](Stone stone) {
        const ItemBase piece(slot);
        return Stones::ListFor(piece).Contains(stone) && Market::Forge({Stones::Cost(stone, piece)}) &&
               Stones::Use(stone, piece);
    };
    while (slot->one->quality < goodQuality && use(Stone::Touch)) {
    }
    // Three sockets are wanted before level 31 and four from then on, but no more than the table
    // grants the piece: with equip_holes at 2 he stops at two, whatever his level.
    const int wanted = CaresForSockets() ? goodSockets : goodSockets - 1;
    const int sockets = std::min(wanted, int(ItemBase(slot).equipTab->equip_holes));
    // Other slots get no new sockets from him, and the body only from level 31.
    const bool hasMainAttack =
        slot->slot == int(ItemSlot::E_Weapon) || (slot->slot == int(ItemSlot::E_Body) && CaresForSockets());
    while (hasMainAttack && slot->one->equip_hole < sockets && use(Stone::Hole)) {
    }
}

// A skill that is learned counts for more than one on loan, and a trained one for more still.
int WorthOf(std::uint32_t skill) {
    // No skill gives -1, so that even one on loan, at 0, beats an empty place. A learned skill at
    // level 5 gives 6.
    if (skill == 0) return -1;
    return Net().GetRoleUnLockedSkillDataReal(skill) ? 1 + int(Net().GetRoleUnLockedSkillLv(skill)) : 0;
}

// Of the kind that the slot is meant for, and none that another piece casts already.
void ChooseMainSkill(const Slot& slot) {
    const ItemBase piece(slot);
    if (!GameItemHelper::JudgeCanPutSkill(piece.equipTab)) return;
    // A skill that does not fit is rated like none at all. That holds for the present one too, so
    // it gives way to the first that fits.
    const auto worth = [&](std::uint32_t skill) {
        const auto castsIt = [&](const Slot& other) { return other != slot && other->one->equip_skill == skill; };
        const bool fits = skill != 0 && ItemBase(skill, 1).SubType() == GameItemHelper::GetEquipSlotSkill(slot->slot) &&
                          SkillCatalogue::JudgeMainSkillValid(skill) &&
                          std::ranges::none_of(Net().GetCurrentRoleSlotListData(), castsIt);
        return fits ? WorthOf(skill) : WorthOf(0);
    };
    // The search starts from the present skill and asks for strictly more, so a tie changes
    // nothing and no operation is sent.
    std::uint32_t best = slot->one->equip_skill;
    for (const auto& skill :
         SkillCatalogue::GetSkillsByType(piece.Slot(), WornIn(ItemSlot::E_Weapon).EquipAttrType(), best))
        if (worth(skill->id) > worth(best)) best = skill->id;
    if (best != slot->one->equip_skill) Net().ChangeEquipMainSkill(piece, best);
}

// Only empty sockets are filled; an assist that is in place stays, even when a better one turns
// up. The candidates are asked for afresh at each hole, after the one before has been filled.
void FillSockets(const Slot& slot) {
    for (int hole = 0; hole < slot->one->equip_hole; ++hole) {
        if (Net().GetCurrentRoleSlotSkillIDByHole(slot->slot, hole) > 0) continue;
        const List<ItemBase> assists = SkillRules::Candidates(slot->slot, hole);
        if (assists.empty()) continue;
        // The inverted id settles ties in favour of the lower one: of 501 and 502, both on loan,
        // 501 is taken.
        const auto worth = [](const ItemBase& assist) { return std::pair(WorthOf(assist.ItemID), ~assist.ItemID); };
        Net().PutOnSkill(slot->slot, hole, std::ranges::max(assists, {}, worth).ItemID);
    }
}

// A skill on loan has no record, so the loop does not start for it. Otherwise each pass asks again
// whether a breakthrough or a plain level is due, and the first answer other than Done ends the
// training.
void Train(int slot, int hole) {
    const auto id = std::uint32_t(Net().GetCurrentRoleSlotSkillIDByHole(slot, hole));
    const auto skill = Net().GetRoleUnLockedSkillDataReal(id);
    while (skill &&
           SkillResult::Done == (SkillSteps::NeedsBreakthrough(*skill) ? Net().SkillQualityUpOne(skill, true, false)
                                                                       : Net().SkillLvUpOne(skill, 1, true, false))) {
    }
}

// The weapon as far as it goes, then the others in turn.
void StrengthenSlots(const List<Slot>& worn) {
    // One level for one slot, never beyond the hero's own level. The cost must be forged before
    // the slot is raised.
    const auto raise = [](const Slot& slot) {
        return Net().GetRoleSlotEnhanceLv(slot->slot) < Net().GetLevel() &&
               Market::Forge(Net().GetSlotStrengCost(slot->slot)) &&
               Net().RoleSlotStreng(slot, 1, true) == SlotResult::Done;
    };
    // Relies on the order that Spend has made: the weapon, if he has one, is at the front.
    while (!worn.empty() && worn[0]->slot == int(ItemSlot::E_Weapon) && raise(worn[0])) {
    }
    // count_if calls raise on every piece, so a round gives each one level at most. A search that
    // stopped at the first success would pour everything into the front piece. The rounds end when
    // no piece rises.
    while (std::ranges::count_if(worn, raise) > 0) {
    }
}

// Starts from the gem that is set and replaces it only by one of a higher stage that suits the
// slot. Only the first gem place is looked after.
void SetGem(const Slot& slot) {
    if (slot->gem_lst.empty()) return;
    ItemBase best(slot->gem_lst[0], 1);
    for (const ItemBase& gem : BagLists::GetListByType(ItemType::E_Gem))
        if (gem.gemTab && gem.gemTab->slot.Contains(ItemSlot(slot->slot)) &&
            (best.IsNullData() || gem.ItemStage() > best.ItemStage()))
            best = gem;
    if (!best.IsNullData()) Net().PutOnGem(slot->slot, 0, best.ItemID);
}

void LearnTalents() {
    const int page = Net().GetTalentPageIndex();
    // The rules are rebuilt for each point, since a talent just learned can change what may be
    // learned next. He takes the first in table order without an obstacle, and leaves points
    // unspent when there is none.
    while (Net().GetTalentLeftPoint(page) > 0) {
        const TalentRules rules(Net().GetTalentCs(), page);
        const auto& talents = GetAllRecord<ResTalentData>();
        const auto next = std::ranges::find_if(talents, [&](const auto& talent) {
            return rules.WhyNotLearn(talent->id, Net().GetLevel()) == TalentRules::Obstacle::None;
        });
        if (next == talents.end()) return;
        Net().SetUnlockTalentOne(page, (*next)->id);
    }
}

// Pay stands last in the condition, so coins go only to a title that can rise. Each title rises
// once a call at most.
void RaiseTitles() {
    for (const TitleData& title : TitleData::ListAll())
        if (title.tab && title.isLvUp() &&
            Net().Pay({{AppHelper::coin_stone, std::int64_t(title.tab->data.consume_coin)}}))
            Net().TitleLevelupOne(title.tab->titleEnum);
}

void WriteMonsterBook() {
    for (const auto& entry : Net().Getmblist())
        while (UIMonsterBookSys::CheckRedOne(entry)) UIMonsterBookInfoSys::TryLvup(entry);
}
}  // namespace

// Answers how often a piece was put on, not how many slots changed: two finds for one slot, each
// better than the last, count as two.
int WearWhatIsBetter(Res_Table::EquipType weapon) {
    if (!IsOpen(Opening::Equipment)) return 0;
    // Compared from left to right: any piece beats an empty slot, then a weapon of his kind beats
    // every other kind however strong, and only then does strength decide.
    const auto worth = [weapon](const ItemBase& piece) {
        const bool isTrained = piece.IsWearEquip() && piece.EquipHole() >= goodSockets;
        // From level 31 a worn piece with four sockets counts 1.2^4 * 1.6, about 3.3 times its
        // strength. If it shows 100, a find without sockets must show more than 331, one with four
        // sockets more than 160.
        const double ofSockets = std::pow(worthOfASocket, piece.EquipHole()) * (isTrained ? worthOfTraining : 1);
        return std::tuple(!piece.IsNullData(), piece.Slot() == ItemSlot::E_Weapon && piece.EquipType() == weapon,
                          piece.EquipCombat() * (CaresForSockets() ? ofSockets : 1));
    };
    int worn = 0;
    for (const ItemBase& piece : BagLists::GetListByType(ItemType::E_Equip)) {
        if (piece.PutLevel() > Level() || worth(piece) <= worth(WornIn(piece.Slot()))) continue;
        // Read before the change, because afterwards the slot answers with the skill of the new
        // piece.
        const std::uint32_t mainSkill = MainSkillOf(piece.Slot());
        Net().PutOnEquip(piece);
        if (mainSkill != 0 && mainSkill != MainSkillOf(piece.Slot()) && CaresForSockets())
            Net().ChangeEquipMainSkill(WornIn(piece.Slot()), mainSkill);  // he goes on with what he fights with
        ++worn;
    }
    return worn;
}

void TakeApartTheRest() {
    List<ItemBase> rest = BagLists::GetListByType(ItemType::E_Equip);
    // At level 30 he keeps pieces for levels 31 to 40; those he could wear already and those for
    // 41 and above go. With a full bag nothing is spared.
    std::erase_if(rest, [](const ItemBase& piece) {
        return piece.PutLevel() > Level() && piece.PutLevel() <= Level() + levelsAhead && !BagLists::IsBagEquipFull();
    });
    if (IsOpen(Opening::Equipment) && !rest.empty()) Net().ItemDecomp(rest);
}

// Each pile is opened whole in one call. Packages of the E_SelectPackage kind stay closed.
void OpenPackages() {
    for (const ItemBase& box : BagLists::GetListByType(ItemType::E_ItemPackage))
        if (box.Type() == ItemType::E_ItemPackage && box.SubType() != ItemType::E_SelectPackage)
            Net().UseItemBox(box.ItemGuid(), std::uint32_t(box.ItemNum()));
}

void Spend() {
    List<Slot> worn = Net().GetCurrentRoleSlotListData();
    // A slot whose piece has id 0 is empty, and the steps below all work on a piece.
    std::erase_if(worn, [](const Slot& slot) { return slot->one->id == 0; });
    // Rating the weapon as 0 brings it to the front, which StrengthenSlots needs.
    std::ranges::sort(worn, {},
                      [](const Slot& slot) { return slot->slot == int(ItemSlot::E_Weapon) ? 0 : slot->slot; });
    for (const Slot& slot : worn) {
        if (IsOpen(Opening::Maps)) WorkOn(slot);  // until then his few stones are for the guide
        if (IsOpen(Opening::MainSkills)) ChooseMainSkill(slot);
        if (!IsOpen(Opening::Skills) || !CNetSys::CheckSlotCanPutSkill(ItemSlot(slot->slot))) continue;
        if (slot->skill_lst && slot->skill_lst->main > 0 && !slot->skill_lst->isauto)
            Net().OpenOrCloseAutoSkill(slot->slot, true);
        if (Net().GuildIsDone(lastStepOnSockets)) FillSockets(slot);  // until then he knows nothing of them
        // Comes after the sockets are filled, so that a new assist is trained in the same round.
        for (int hole = SkillRules::mainHole; hole < slot->one->equip_hole; ++hole) Train(slot->slot, hole);
    }
    StrengthenSlots(worn);
    // Gems are combined before they are set, so that SetGem can choose among the results.
    Net().GemCompAll();
    std::ranges::for_each(worn, SetGem);
    LearnTalents();
    RaiseTitles();
    if (IsOpen(Opening::Town)) WriteMonsterBook();
    if (IsOpen(Opening::Pets)) Menagerie::Keep();
}
}  // namespace Outfit
