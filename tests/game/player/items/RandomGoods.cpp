// Money, items, heroes, talents, titles and the monster book in RandomOperationsTest.
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/player/items/ItemSmeltData.h"
#include "tests/game/player/RandomOperations.h"
#include "tests/game/support/FakeAbovePlayer.h"

namespace {
using enum RandomOperation::Trait;
using N = CNetSys;

const auto yes = Always(true);
// Several ranges start below zero, so that operations also meet indices and counts that they have
// to refuse.
const auto anySlot = Between(0, 9), anySocket = Between(-2, 4), anyPage = Between(-1, 3), anyCount = Between(-1, 4);
// The last name has three characters but nine bytes in UTF-8, which tells a limit on characters
// from one on bytes.
const auto anyName = OneOf<std::string>({"", "Ann", "守夜人"});
const auto anyMoney = Between<CoinType>(0, 4);
// Small and large sums are mixed, so that balances are at times too low and at times ample for
// what other operations cost.
const auto anyAmount = OneOf<std::uint64_t>({0, 1, 300, 50000, 4000000});
const auto anyTitleKind = Between<TitleEnum>(0, 7);

template <class T>
Rec<T> AnyOf(const List<Rec<T>>& list) {
    // An empty list gives null before PickAny is reached. A filled one gives null about once in
    // twelve draws, so callers must be able to hand a null record on.
    return list.empty() || OneIn(12) ? nullptr : PickAny(list);
}
// Mostly what a young hero can wear.
std::uint32_t AnyEquipId() { return OneIn(4) ? AnyId<ResEquipData>() : std::uint32_t(Random::Range(510101, 510111)); }
// About a third of the draws are equipment, mostly from the narrow range above, so that pieces
// turn up often enough to be worn and changed.
std::uint32_t AnyItemId() { return OneIn(3) ? AnyEquipId() : AnyId<ResItemData>(); }
// The count can be -1 or 0 and the quality is drawn apart from the item, so a line need not be one
// that can be granted.
SGReward AnyLine() { return {AnyItemId(), anyCount(), std::uint32_t(Random::Range(0, 7))}; }
List<SGReward> AnyLines() { return {AnyLine(), AnyLine(), AnyLine()}; }

// With an empty bag, or on the rare null draw, the item is built from a null record.
ItemBase AnyStack() { return ItemBase(AnyOf(Net().bagItemCS->array)); }
// Draws from the current suit, another suit, a bare id or all owned equipment, tried in that
// order. When another suit has a piece for the slot, the first two get about a third each. A tenth
// of the last third, about 1 in 30, is then a bare id.
ItemBase AnyPiece() {
    if (OneIn(3)) return ItemBase(AnyOf(Net().GetCurrentRoleSlotListData()));
    // The emptiness test must come first, because the first element is taken without a further
    // check.
    if (const auto others = Net().GetOtherRolePlayerEquips(anySlot()); !others.empty() && AnyBool()) return others[0];
    // An item built from an id has no owned record behind it, so operations on pieces also meet
    // one that the player does not have.
    return OneIn(10) ? ItemBase(AnyEquipId(), 1) : ItemBase(AnyOf(Net().GetAllEquips()));
}
// The last entry is a stack, so operations on several pieces also meet something other than
// equipment.
List<ItemBase> AnyPieces() { return {AnyPiece(), AnyPiece(), AnyStack()}; }
// About one guid in five belongs to a stack, which tries the equipment operations with the wrong
// kind of item.
int AnyGuid() { return (OneIn(5) ? AnyStack() : AnyPiece()).ItemGuid(); }
std::uint32_t AnyOwnedId() { return (AnyBool() ? AnyStack() : AnyPiece()).ItemID; }
// The id comes from an owned stack but the count is drawn freely, so it may be more than the stack
// holds, or negative.
ItemBase AnyStone() { return {AnyStack().ItemID, anyCount()}; }
// Both stones may come from the same stack. The cost then has two lines for one item, which have
// to be added up before it is judged payable.
List<SGReward> AnyCost() { return {AnyStone().ToReward(), AnyStone().ToReward(), {AppHelper::gold_stone, anyCount()}}; }

List<ItemSmeltData> AnySmelting() {
    // Both rows may name the same stack, so together they can select more of it than either does
    // alone.
    List<ItemSmeltData> rows{{AnyStack().ItemID, 9}, {AnyStack().ItemID, 9}};
    // At most 4 is selected, below the 9 that the rows are built with.
    for (ItemSmeltData& row : rows) row.setSelectedNum(anyCount());
    return rows;
}
Rec<SGSkillDataOneCS> AnySkill() { return AnyOf(Net().GetSkillBookList()); }
std::uint32_t AnySkillId() {
    // Half of the draws try an owned skill. If that gives null, an id from the whole table is
    // used, so more than half of the ids can be of skills not owned.
    const auto owned = AnyBool() ? AnySkill() : nullptr;
    return owned ? owned->id : AnyId<ResSkillStoneData>();
}
Rec<SGMonsterBookOneCS> AnyEntry() { return AnyOf(Net().Getmblist()); }

// Turns a skill operation that returns a SkillResult into one that returns a bool. The operation
// is a template argument, so IsDone<...> is a plain function that can be put in the list below.
// Just Done counts as success, and other results become false.
template <auto operation>
bool IsDone(N& net, const Rec<SGSkillDataOneCS>& skill) {
    return (net.*operation)(skill, true, true) == SkillResult::Done;
}

// What the next slot and skill levels cost, or they would seldom be reached.
void GiveMaterials(N& net, int slot, const Rec<SGSkillDataOneCS>& skill) {
    // The costs are read from the player's present state, so the gift grows with the slot and
    // skill levels already reached.
    net.AddItems(net.GetSlotStrengCost(slot), false);
    // AnySkill may give null. The slot's materials have been added by then, but the skill costs
    // below need a record.
    if (!skill) return;
    // The materials for a level and for a breakthrough are both given, so that either upgrade can
    // follow.
    net.AddItems(SkillSteps::GetLevelCost(*skill), false);
    net.AddItems(SkillSteps::GetBreakthroughCost(*skill), false);
}

// States what must hold for the player whatever operations were run. It returns nothing because
// the ASSERT macros leave the function at the first failure, which also keeps later lines from
// using a record just found missing.
void Check(const N& net) {
    for (const auto& piece : net.GetAllEquips()) {
        // The skill and colour lists run parallel to the holes: a piece with 3 holes needs 3
        // entries in both, even where no skill is set. An operation that changes the hole count
        // must resize both.
        ASSERT_EQ(piece->use_skill.Count(), piece->equip_hole);
        ASSERT_EQ(piece->hole_color.Count(), piece->equip_hole);
    }
    ASSERT_TRUE(net.GetRolePlayer());
    for (const auto& suit : net.GetAllRolePlayers()) {
        // Suits refer to their talent and monster book pages by index, so a page that goes away or
        // is renumbered must not leave a suit pointing at nothing.
        ASSERT_TRUE(net.GetTalentPageByIndex(suit->talent_id));
        // Taking talents back must not return more points than were spent.
        ASSERT_GE(net.GetTalentUsedPoint(suit->talent_id), 0);
        ASSERT_TRUE(net.GetMonsterBookPageByIndex(suit->monster_book_id));
        ASSERT_GE(suit->slot_lst[0]->skill_lst->main, 1) << "the base attack is gone";
        for (const auto& slot : suit->slot_lst) {
            // Suits keep their own copy of a worn piece. The current suit's copy is the yardstick,
            // and the other suits are held against it slot by slot.
            const auto current = net.GetCurrentSlotEquip(slot->slot);
            // Another guid means another piece, which is free to differ.
            if (current->guid != slot->one->guid) continue;
            // Lists the fields that must agree between copies. The tuple holds references, which
            // stay valid because both records outlive the comparison. A new field that suits must
            // share has to be added here to be checked.
            const auto shared = [](const SGItemOneCS& one) {
                return std::tie(one.quality, one.combat, one.islock, one.hole_color, one.isRot_wash_num);
            };
            ASSERT_TRUE(shared(*current) == shared(*slot->one)) << "the copies of a piece differ";
        }
    }
}

// An Op has a name, a function and one generator for each argument after the player. Lambdas stand
// in where a call needs choosing or its result has to become a bool: TitleRecord, for one, takes
// either an id or a kind with a number. Often makes an operation more frequent, and With marks how
// it departs from the usual expectations. The numbers after the operations include notices such as
// 100028 and 100088, which the stores tests also look for, and Check comes last.
const RandomFamily goods(
    {
        Op("AddMoney", &N::AddMoney, anyMoney, anyAmount, AnyBool).Often(3),
        Op("ReduceMoney", &N::ReduceMoney, anyMoney, anyAmount),
        Op("SetExp", &N::SetExp, anyAmount, AnyBool),
        Op("Pay", &N::Pay, AnyCost, Always(0)),
        Op("AddItemOne", &N::AddItemOne, AnyItemId, OneOf<std::int64_t>({-1, 0, 1, 1, 2, 3, 40}),
           Between<std::uint32_t>(0, 6), yes, AnyBool)
            .Often(6),
        Op(
            "AddItems", [](N& net, const auto& lines, bool show) { net.AddItems(lines, show); }, AnyLines, AnyBool)
            .With(FalseMayChange),
        Op("AddItemsReturn", &N::AddItemsReturn, AnyLines, AnyBool).With(FalseMayChange),
        Op("AddFakeItems", &N::AddFakeItems, AnyId<ResGemData>, anyCount),
        Op("GiveMaterials", GiveMaterials, anySlot, AnySkill).Often(3),
        Op("ReduceItemOne", &N::ReduceItemOne, AnyOwnedId, anyCount, yes).With(TakesPieces),
        Op("RemoveBagOne", &N::RemoveBagOne, AnyGuid, AnyBool).With(TakesPieces),
        Op("ReduceBagEquip", &N::ReduceBagEquip, AnyGuid, AnyBool).With(TakesPieces),

        Op("AddNewBagEquipBlock", &N::AddNewBagEquipBlock),
        Op("AddNewWareHouseBlock", &N::AddNewWareHouseBlock),
        Op("PutInWareHouse", &N::PutInWareHouse, AnyGuid).Often(2),
        Op("TakeOutWareHouseOne", &N::TakeOutWareHouseOne, AnyGuid),
        Op("LockWareHouseEquip", &N::LockWareHouseEquip, AnyGuid, AnyBool),
        Op("SortWareHouse", &N::SortWareHouse, Between<WareHouseOrderEnum>(-1, 7)),
        Op("SortBag", &N::SortBag),
        Op("PutInEquipBook", &N::PutInEquipBook, AnyGuid),
        Op("PutOutEquipBook", &N::PutOutEquipBook, AnyEquipId),
        Op("TakeRewardEquipBook", &N::TakeRewardEquipBook, AnyEquipId),
        Op("RerollOldEquip", &N::RerollOldEquip),
        Op("ReCollectOldEquip", &N::ReCollectOldEquip),

        Op("EquipChaosKeep", &N::EquipChaosKeep, AnyPiece, AnyStone, AnyStone, AnyStone),
        Op("EquipTouch", &N::EquipTouch, AnyPiece, AnyStone),
        Op("EquipRot", &N::EquipRot, AnyPiece, AnyStone).Often(2),
        Op("EquioRot_Back", &N::EquioRot_Back, AnyPiece, AnyStone),
        Op("EquipWaveAttr", &N::EquipWaveAttr, AnyPiece, AnyStone),
        Op("EquipHoleReset", &N::EquipHoleReset, AnyPiece, AnyStone, AnyBool).Often(2),
        Op("EquipHoleColorReset", &N::EquipHoleColorReset, AnyPiece, AnyStone, Between(-1, 1), Between(0, 1),
           Between(0, 1), AnyBool),
        Op("GoOnChangeColor", &N::GoOnChangeColor, AnyPiece, AnyStone, AnyBool),
        Op("ChangeEquipMainSkill", &N::ChangeEquipMainSkill, AnyPiece, AnySkillId),

        Op("SmeltItems", &N::SmeltItems, AnySmelting),
        Op("ItemDecomp", &N::ItemDecomp, AnyPieces).With(TakesPieces),
        Op(
            "UseItemBox", &N::UseItemBox, [] { return AnyStack().ItemGuid(); }, Between<std::uint32_t>(0, 3))
            .Often(3),
        Op("MaterialCompSome", &N::MaterialCompSome, AnyStack, anyCount),
        Op("ItemsCompSome", &N::ItemsCompSome, AnyStack, anyCount),
        Op("GemCompSome", &N::GemCompSome, AnyStack, anyCount),
        Op("GemCompOne", &N::GemCompOne, AnyStack, yes, AnyBool),
        Op("GemCompAll", &N::GemCompAll),

        Op("UseSkin", &N::UseSkin, AnyId<ResHeroData>, AnyId<ResHeroSkinData>),
        Op("UnLockHero", &N::UnLockHero, [] { return AnyOf(GetAllRecord<ResHeroData>()); }).With(FalseMayChange),
        Op("UnLockSkin", &N::UnLockSkin, AnyId<ResHeroSkinData>),
        Op("CreateNewRole", &N::CreateNewRole, AnyId<ResHeroData>, anyName),
        Op("UnLockNewRolePlayer", &N::UnLockNewRolePlayer, AnyId<ResHeroData>, anyName),
        Op("UnLockRolePos", &N::UnLockRolePos, Between(-1, 6)),
        Op("ChangeRole", &N::ChangeRole, anyPage).Often(2),
        Op("ChangeRolePlayer", &N::ChangeRolePlayer, Between(-1, 6), AnyBool),
        Op("ChangeRoleName", &N::ChangeRoleName, Between(-1, 6), anyName),
        Op("SetRolePlayerName", &N::SetRolePlayerName, Between<std::uint32_t>(0, 6), anyName),
        Op("PutOnEquip", &N::PutOnEquip, AnyPiece, yes).Often(8),
        Op("PutOnEquipAll", &N::PutOnEquipAll, AnyPieces).With(FalseMayChange),
        Op("LockCurrentRoleEquip", &N::LockCurrentRoleEquip, AnyPiece, AnyBool),
        Op("LockBagEquip", &N::LockBagEquip, AnyPiece, AnyBool),
        Op("StrengthLevel", &N::StrengthLevel, Between(-1, 8), Between<std::uint32_t>(0, 12), yes),
        Op(
            "RoleSlotStreng",
            [](N& net, int slot, std::uint32_t steps) {
                // The slot is looked up at the moment of the call, because earlier operations may
                // have changed the current suit. The step count 4000000000 is above the greatest
                // signed 32-bit number, so arithmetic in a plain int would turn it negative.
                return net.RoleSlotStreng(net.GetCurrentRoleSlotData(slot), steps, true) == SlotResult::Done;
            },
            anySlot, OneOf<std::uint32_t>({0, 1, 1, 1, 2, 4000000000}))
            .Often(2),
        Op("PutOnGem", &N::PutOnGem, anySlot, Between(-1, 3), AnyOwnedId).Often(2),

        Op("PutOnSkill", &N::PutOnSkill, anySlot, anySocket, AnySkillId).Often(4),
        Op("PutOffSkill", &N::PutOffSkill, anySlot, anySocket),
        Op("OpenOrCloseAutoSkill", &N::OpenOrCloseAutoSkill, anySlot, AnyBool),
        Op("TakeUnlockedSkillReward", &N::TakeUnlockedSkillReward, AnySkillId),
        Op(
            "SkillLvUpOne",
            [](N& net, const auto& skill, std::uint32_t steps) {
                // The skill may be null and the steps may be 0 or far more than can be paid for.
                // Results other than Done are reported as false.
                return net.SkillLvUpOne(skill, steps, true, true) == SkillResult::Done;
            },
            AnySkill, OneOf<std::uint32_t>({0, 1, 1, 5, 4000000000})),
        Op("SkillQualityUpOne", IsDone<&N::SkillQualityUpOne>, AnySkill),
        Op("SkillLvQualityReduce", IsDone<&N::SkillLvQualityReduce>, AnySkill),
        Op(
            "SkillLvUpAll", [](N& net, int slot) { return !net.SkillLvUpAll(slot).empty(); }, anySlot),
        Op(
            "SkillQualityUpAll", [](N& net, int slot) { return !net.SkillQualityUpAll(slot).empty(); }, anySlot),

        Op("SetNewTalentPage", &N::SetNewTalentPage),
        Op("SetUnlockTalentOne", &N::SetUnlockTalentOne, anyPage, AnyId<ResTalentData>).Often(2),
        Op("SetLockTalentOne", &N::SetLockTalentOne, anyPage, AnyId<ResTalentData>).Often(2),
        Op("SetLockTalentAll", &N::SetLockTalentAll, anyPage),
        Op("SetChangeTalentPage", &N::SetChangeTalentPage, anyPage),
        Op("ClearTalent", &N::ClearTalent).With(SavesAtOnce),
        Op(
            "TitleRecord", [](N& net, std::uint32_t id) { net.TitleRecord(id); }, AnyId<ResTitleData>),
        Op(
            "TitleRecord by kind", [](N& net, TitleEnum kind, int num) { net.TitleRecord(kind, num); }, anyTitleKind,
            Between(-5, 200)),
        Op("TitleEggRecord", &N::TitleEggRecord, AnyId<ResTitleData>, Between(-5, 200)),
        Op("TitleLevelupOne", &N::TitleLevelupOne, anyTitleKind),
        Op("TheTitleWear", &N::TheTitleWear, AnyId<ResTitleData>),
        Op("Setmblist_num", &N::Setmblist_num, OneOf<std::uint32_t>({0, 230101, 230102}), anyCount),
        Op(
            "Setmbone_update", [](N& net, const auto& entry, int chips) { return net.Setmbone_update(entry, chips); },
            AnyEntry, anyCount),
        Op("Setmb_lock", &N::Setmb_lock, [] { return PickAny(GetAllRecord<ResTalentData>())->buffGroup; }),
        Op("Setmb_NewPage", &N::Setmb_NewPage),
        Op("Setmb_PageName", &N::Setmb_PageName, anyName),
        Op("Setmbpage", &N::Setmbpage, anyPage),
    },
    {100008, 100028, 100039, 100055, 100065, 100087, 801202, 100088, 100094, 100102, 100117, 100171, 100173, 100183},
    Check);
}  // namespace
