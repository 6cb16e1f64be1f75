// The skills that the player has unlocked, their levels and qualities, and where the current suit wears them.
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "twins/heroes.h"

using enum Pb::CNetMsgID;
using Skill = Rec<SGSkillDataOneCS>;

namespace {
namespace text {
constexpr int shortForQuality = 100007, allAtPlayerLevel = 100009, shortForLevel = 100010, atPlayerLevel = 100015,
              noLevelRose = 100042, noQualityRose = 100043, notOwned = 100080, atLowest = 100081, unlocked = 100036;
}
constexpr std::uint32_t firstSkills[] = {AppHelper::baseSkill, AppHelper::dash1, AppHelper::dash2, AppHelper::dash3};

// Ends any change to what the suit wears: save first, then let the hero be worked out again.
void SuitChanged(CNetSys& net) {
    net.LocalSaveRolePlayerCS();
    Announce(E_UpdateHero);
}

// A risen skill also changes the skill book, so its screen is told besides the hero.
void SkillRose(CNetSys& net) {
    SuitChanged(net);
    Notify::Event::Firedelay(GameMsgID::E_UpdateSkillBook);
}

// Lets a check refuse in one return statement. The reason is handed back even when the message is
// suppressed, so that batches can count it.
SkillResult Refuse(SkillResult why, int pageText, bool showtip) {
    if (showtip) MessageTipSys::ShowMessage(pageText);
    return why;
}

// The main skill and those in the filled sockets. A skill that is not unlocked may be absent.
List<Skill> SkillsOfSlot(const CNetSys& net, int slot) {
    const auto layout = net.GetCurrentRoleSlotSkillData(slot);
    // Without a main skill the slot counts as empty, even if sockets hold something.
    if (!layout || layout->main < 1) return {};
    List<Skill> skills{net.GetRoleUnLockedSkillData(std::uint32_t(layout->main))};
    // Empty sockets are left out, so a position in the result is not a socket number. Main skill 7
    // with sockets 0, 5 and 9 gives three skills at positions 0, 1 and 2.
    for (int id : layout->array)
        if (id > 0) skills.Add(net.GetRoleUnLockedSkillData(std::uint32_t(id)));
    return skills;
}

// What a round over the skills of one slot achieved. Skills that were not tried have no result, so
// there may be fewer results than skills.
struct Batch {
    List<int> risen;            // positions
    List<SkillResult> results;  // of all that were tried
    int Count(SkillResult result) const { return int(std::ranges::count(results, result)); }
};

// Tries to raise those of the skills that need a quality next, or those that do not.
template <class Raise>
Batch RaiseAll(CNetSys& net, const List<Skill>& skills, bool needQuality, Raise raise) {
    Batch batch;
    for (int position = 0; position < skills.Count(); ++position) {
        const Skill& skill = skills[std::size_t(position)];
        // An absent skill is passed over but still uses up its position, so `risen` matches the
        // list that was passed in.
        if (!skill || SkillSteps::NeedsBreakthrough(*skill) != needQuality) continue;
        if (batch.results.emplace_back(raise(skill)) == SkillResult::Done) batch.risen.Add(position);
    }
    // The callers raise with refresh off, so saving and announcing happen once for the whole
    // batch, and not at all if nothing rose.
    if (!batch.risen.empty()) SkillRose(net);
    return batch;
}
}  // namespace

const List<Skill>& CNetSys::GetSkillBookList() const { return rolePlayerCS->get_skill; }

std::uint32_t CNetSys::GetRoleUnLockedSkillLv(std::uint32_t skillid) const {
    const Skill skill = GetRoleUnLockedSkillDataReal(skillid);
    return skill ? skill->level : 0;
}

// Id 0 counts as taken, which keeps TakeUnlockedSkillReward from paying for it.
bool CNetSys::CheckTakedSkillReward(std::uint32_t skillId) const {
    return skillId == 0 || rolePlayerCS->get_reward.Contains(skillId);
}

Rec<SGRoleSlotDataCS> CNetSys::GetSkillListBySlot(int slot) const {
    return CheckSlotCanPutSkill(ItemSlot(slot)) ? GetCurrentRoleSlotData(slot) : nullptr;
}

// Gives 0 alike for a missing slot, an empty socket and a socket number outside the list, so
// callers need only one test.
int CNetSys::GetCurrentRoleSlotSkillIDByHole(int equipSlot, int skillHole) const {
    const auto layout = GetCurrentRoleSlotSkillData(equipSlot);
    if (!layout) return 0;
    if (skillHole == mainSocket) return layout->main;
    return HasIndex(layout->array, skillHole) ? layout->array[std::size_t(skillHole)] : 0;
}

Skill CNetSys::GetCurrentRoleUsedSkill(int equipSlot, int skillHole) const {
    const int id = GetCurrentRoleSlotSkillIDByHole(equipSlot, skillHole);
    // For an empty socket the result is a blank record instead of null.
    return id < 1 ? Skill::Make() : GetRoleUnLockedSkillData(std::uint32_t(id));
}

List<Rec<SGSkillDetailDataCS>> CNetSys::GetCurrentRoleUsedSkillLst(bool containBaseAttakc, bool orderUp) const {
    return GetCurrentRoleUsedSkillLst(GetRolePlayer(), containBaseAttakc, orderUp);
}

// By the kind of the main skill; skills without an item row come last.
List<Rec<SGSkillDetailDataCS>> CNetSys::GetCurrentRoleUsedSkillLst(const Rec<SGRolePlayerOneCS>& role,
                                                                   bool containBaseAttakc, bool orderUp) {
    List<Rec<SGSkillDetailDataCS>> used;
    if (!role) return used;
    // The base attack is the skill of the head slot, so it is left out by slot and not by skill
    // id.
    for (const auto& slot : role->slot_lst)
        if (slot->skill_lst && slot->skill_lst->main >= 1 && (containBaseAttakc || slot->slot != int(ItemSlot::E_Head)))
            used.Add(slot->skill_lst);
    SortByKey(used, [orderUp](const Rec<SGSkillDetailDataCS>& layout) {
        const auto item = AppHelper::GetItemData(std::uint32_t(layout->main));
        // The factor of -1 reverses the order: kinds 2 and 5 sort as 2, 5 upwards and as -5, -2
        // downwards. The largest int keeps skills without an item at the end in both directions.
        return item ? int(item->sub_type) * (orderUp ? 1 : -1) : std::numeric_limits<int>::max();
    });
    return used;
}

// Puts a skill on the worn piece itself and then rebuilds the slot's layout from it. Unknown slots
// or skills, a slot without a piece and a socket that the piece does not have are refused without
// a change.
void CNetSys::PutOnSkill(int equipSlot, int skillHole, std::uint32_t skillId) {
    const auto slot = Known(GetCurrentRoleSlotData(equipSlot), "slot", equipSlot);
    if (!slot || slot->one->id == 0 || skillId == 0 || skillHole >= slot->one->equip_hole) return;
    if (!KnownRow<ResSkillStoneData>("skill", skillId)) return;
    SGItemOneCS& piece = *slot->one;
    if (skillHole == mainSocket) {
        piece.equip_skill = skillId;
        // The sockets are emptied with each new main skill, so supporting skills have to be put on
        // after it.
        piece.EmptySockets();
        slot->skill_lst->isauto = true;
    } else {
        if (!Known(HasIndex(piece.use_skill, skillHole), "socket", skillHole)) return;
        piece.use_skill[std::size_t(skillHole)] = skillId;
        // Filled sockets are all less the zeros: 5, 0, 9, 0 gives 4 - 2 = 2. Counted after the
        // assignment, so the new skill is included.
        const int filled = piece.use_skill.Count() - int(std::ranges::count(piece.use_skill, 0u));
        ReportProgress(AchieveEnum::E_MainSkillAssistNum, filled);
    }
    // Has to follow the change of the piece, otherwise the layout would still show the old skills.
    slot->ResetSkillLst(false, 0);
    SuitChanged(*this);
}

void CNetSys::PutOffSkill(int equipSlot, int skillHole) {
    const auto slot = Known(GetCurrentRoleSlotData(equipSlot), "slot", equipSlot);
    if (!slot) return;
    // A number outside the sockets clears nothing, and the rest still runs.
    if (HasIndex(slot->one->use_skill, skillHole)) slot->one->use_skill[std::size_t(skillHole)] = 0;
    ResetCurrentSlotSkillLst(equipSlot);
    SuitChanged(*this);
}

// Of two worn pieces with one skill only one counts, and which one depends on this switch: both take it.
void CNetSys::OpenOrCloseAutoSkill(int equipSlot, bool open) {
    const auto layout = Known(GetCurrentRoleSlotSkillData(equipSlot), "slot", equipSlot);
    if (!layout) return;
    // Asks for the head slot as well, so that no piece with this skill is missed; the order plays
    // no part here.
    for (const Rec<SGSkillDetailDataCS>& worn : GetCurrentRoleUsedSkillLst(true, true))
        if (worn->main == layout->main) worn->isauto = open;
    SuitChanged(*this);
}

void CNetSys::TakeUnlockedSkillReward(std::uint32_t skillId) {
    if (CheckTakedSkillReward(skillId) || !Known(AppHelper::GetItemData(skillId), "skill", skillId)) return;
    // The skill is marked before the item is added, and the check above then turns a second call
    // away, so each skill pays once.
    rolePlayerCS->get_reward.Add(skillId);
    AddItemOne(AppHelper::gold_stone, Config(ConfigId::skillBookReward), 0, true, true);
    LocalSaveRolePlayerCS();
    Notify::Event::Firedelay(GameMsgID::E_UpdateSkillBook);
}

SkillResult CNetSys::SkillLvUpOne(const Skill& one, std::uint32_t level, bool refresh, bool showtip) {
    // Works on the record that the book owns, found by id, because the one passed in may be a copy
    // or a blank.
    const Skill skill = one ? GetRoleUnLockedSkillDataReal(one->id) : nullptr;
    if (!skill) return SkillResult::NotOwned;
    if (!SkillSteps::IsBelowPlayer(*skill)) return Refuse(SkillResult::AtPlayerLevel, text::atPlayerLevel, showtip);
    const std::uint32_t goal = skill->level + level;
    // The goal must be above the present level, which turns away a step of 0 and a sum that
    // wrapped round. It also needs a row in the experience table, so the last row is the upper
    // limit.
    if (!Known(goal > skill->level && AppHelper::GetExpData(goal), "next skill level", goal))
        return SkillResult::Locked;
    // Paying comes after all other checks, so a refused rise takes nothing from the player.
    if (!Pay(SkillSteps::GetLevelCost(*skill), showtip ? text::shortForLevel : 0)) return SkillResult::Short;
    skill->level = goal;
    ReportProgress(AchieveEnum::E_SkillEnhNum);
    if (refresh) SkillRose(*this);
    return SkillResult::Done;
}

// Raises the quality by one step once its function is open and the cost is paid. RaiseAll calls it
// only for skills whose next step is a quality.
SkillResult CNetSys::SkillQualityUpOne(const Skill& one, bool refresh, bool showtip) {
    const Skill skill = one && one->valid ? GetRoleUnLockedSkillDataReal(one->id) : nullptr;
    if (!skill) return SkillResult::NotOwned;
    if (const std::uint32_t function = SkillSteps::BreakthroughFunction(*skill);
        !GameItemHelper::CheckFuncUnlock(function)) {
        // This tip is shown whatever showtip says, unlike the one for missing items.
        MessageTipSys::ShowMessage(GameItemHelper::GetFuncUnlockTip(function));
        return SkillResult::Locked;
    }
    if (!Pay(SkillSteps::GetBreakthroughCost(*skill), showtip ? text::shortForQuality : 0)) return SkillResult::Short;
    ++skill->quality;
    ReportProgress(AchieveEnum::E_SkillQulNum);
    if (refresh) SkillRose(*this);
    return SkillResult::Done;
}

// Takes back the last step of a skill, be it a level or a quality. With ten levels to a quality, a
// skill of level 20 and quality 2 first drops to quality 1, and the next call lowers it to level
// 19. Only a quality step returns books.
SkillResult CNetSys::SkillLvQualityReduce(const Skill& one, bool refresh, bool showtip) {
    const Skill skill = one && one->valid ? GetRoleUnLockedSkillDataReal(one->id) : nullptr;
    if (!skill) return Refuse(SkillResult::NotOwned, text::notOwned, showtip);
    // Must come before the comparison below, which level 0 and quality 0 would pass, taking the
    // quality under 0.
    if (skill->level == 0) return Refuse(SkillResult::Short, text::atLowest, showtip);
    if (skill->level == skill->quality * SkillSteps::levelsOfAQuality) {  // the last step was that of the quality
        // The amount uses the quality before it drops, because the decrement comes after the
        // reading. At quality 3 it is three times the book number, and the skill is left at 2.
        const std::int64_t due = std::int64_t(skill->quality--) * AppHelper::skillQualityBookNum;
        // Never more than the step cost, or going down and up again would make books.
        std::int64_t books = 0;
        // Asked after the drop, so this is the cost of climbing the same step again. Books come
        // back only if that cost contains this skill's own item, otherwise the number stays 0.
        for (const SGReward& paid : SkillSteps::GetBreakthroughCost(*skill))
            if (paid.id == skill->id) books = std::min(paid.count, due);
        AddItemOne(skill->id, books, 1, true, true);
    } else {
        --skill->level;
    }
    if (refresh) SuitChanged(*this);
    return SkillResult::Done;
}

// Raises each skill of the slot by one level and returns the positions that rose. Single messages
// are switched off, and one summary is shown if none did.
List<int> CNetSys::SkillLvUpAll(int itemSlot) {
    const List<Skill> skills = SkillsOfSlot(*this, itemSlot);
    const Batch batch =
        RaiseAll(*this, skills, false, [&](const Skill& skill) { return SkillLvUpOne(skill, 1, false, false); });
    if (skills.empty() || !batch.risen.empty()) return batch.risen;
    // Compared with all skills, not only those tried. If two of three are at the player's level
    // and the third needs a quality first, the general message appears.
    const bool allAtLimit = batch.Count(SkillResult::AtPlayerLevel) == skills.Count();
    MessageTipSys::ShowMessage(allAtLimit ? text::allAtPlayerLevel : text::noLevelRose);
    return {};
}

// The counterpart for qualities. When nothing rose it names the missing item if that was the only
// obstacle, and otherwise shows a general message.
List<int> CNetSys::SkillQualityUpAll(int itemSlot) {
    const List<Skill> skills = SkillsOfSlot(*this, itemSlot);
    const Batch batch =
        RaiseAll(*this, skills, true, [&](const Skill& skill) { return SkillQualityUpOne(skill, false, false); });
    if (skills.empty() || !batch.risen.empty()) return batch.risen;
    // The test for no results comes first, because with nothing tried 0 would equal 0 and the
    // message would speak of missing items.
    if (batch.results.empty() || batch.Count(SkillResult::Short) != batch.results.Count()) {
        MessageTipSys::ShowMessage(text::noQualityRose);
        return {};
    }
    // The search cannot come up empty: at least one skill was tried, and none of them rose, so one
    // that needs a breakthrough is still there.
    const Skill& first = *std::ranges::find_if(
        skills, [](const Skill& skill) { return skill && SkillSteps::NeedsBreakthrough(*skill); });
    MessageTipSys::ShowMessage(text::shortForQuality, GetShortItem(SkillSteps::GetBreakthroughCost(*first)), 0);
    return {};
}

// Decides for GetSkillListBySlot whether a slot has a skill layout to give; the end markers of the
// enumeration are excluded too.
bool CNetSys::CheckSlotCanPutSkill(ItemSlot slot) {
    return slot > ItemSlot::E_Null && slot < ItemSlot::E_SlotCount && slot != ItemSlot::E_Hand &&
           slot != ItemSlot::E_Leg;
}

// Can be called at any time, as skills already owned are skipped one by one.
void CNetSys::UnlockFirstSkills() {
    for (std::uint32_t skill : firstSkills) UnlockSkillBook(skill);
}

// Adds a skill to the book once; 0 and owned ids return before anything is saved or announced.
void CNetSys::UnlockSkillBook(std::uint32_t skillId) {
    auto& owned = rolePlayerCS->get_skill;
    if (skillId == 0 || RecordWith(owned, &SGSkillDataOneCS::id, skillId)) return;
    auto skill = Rec<SGSkillDataOneCS>::Make();
    skill->id = skillId;
    skill->valid = true;
    owned.Add(skill);
    LocalSaveRolePlayerCS();
    // The starting skills arrive without a message, while the event below is sent for them too, so
    // the book's screen stays current.
    if (std::ranges::count(firstSkills, skillId) == 0) MessageTipSys::ShowMessage(text::unlocked, skillId, 0);
    Notify::Event::Firedelay(GameMsgID::E_UpdateSkillBook);
}
