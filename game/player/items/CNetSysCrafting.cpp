// Spending stones on a piece of equipment: its affixes, quality, corruption, sockets and main skill.
#include "engine/base/Random.h"
#include "game/core/names/SharedText.h"
#include "game/core/records/ProtoHelper.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/IdTables.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/items/AffixLocks.h"
#include "game/player/items/ItemBase.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "twins/heroes.h"

using enum Pb::CNetMsgID;

namespace {
namespace text {
constexpr int lockStoneShort = 10049, lockStone2Short = 10050;
constexpr int losesFourthColor = 10126, losesAimedColors = 10127, newColors = 10128;
constexpr int red = 10129, green = 10130, blue = 10131, fourthColor = 10132;
constexpr int skillChanged = 100038, noSkillChosen = 100039;
constexpr int newSockets = 100054, mostSockets = 100055, tooFewSockets = 100065;
}  // namespace text
constexpr int sparedCorruptions = 2;  // after so many, the base affixes are corrupted for certain
// What the guide's steps come out with.
constexpr int guidedSockets = 2;
const List<std::uint32_t> guidedColors = {std::uint32_t(SkillHoleColor::red), std::uint32_t(SkillHoleColor::green)};

bool HalfTheTime() { return Random::Range(0, 100) < 50; }
int AffixesOf(const SGItemOneCS& piece) { return GameItemHelper::GetAffixNumByQuality(int(piece.quality)); }

// The piece that a view names, found by its guid in the current suit, the bag or the warehouse. False without one.
class Workpiece {
public:
    // Looks at the worn equipment first and then at what is stored, so that changes reach the real
    // record and not the caller's view. A view with only local data names no piece and leaves
    // `item` empty.
    Workpiece(CNetSys& net, const ItemBase& view) : net(net) {
        if (view.IsLocalData()) return;
        const auto slot = net.GetSlotWearing(view.ItemGuid());
        item = slot ? ItemBase(slot) : ItemBase(net.GetStoredEquip(view.ItemGuid()));
    }
    // Also false for a record that was found but has no row in the equipment table.
    explicit operator bool() const { return bool(item.equipTab); }
    // Gives write access even through a const Workpiece, and only after the piece has tested true.
    SGItemOneCS* operator->() const { return &*item.oneCS; }
    bool TakesSkills() const { return GameItemHelper::JudgeCanPutSkill(item.equipTab); }

    // A worn piece has its skills in the slot as well, so both places are cleared together;
    // otherwise the slot would keep skills that the piece no longer holds.
    void EmptySockets() const {
        item.oneCS->EmptySockets();
        if (item.slotCS) item.slotCS->ResetSkillLst(false, 0);
    }
    void StoreAffixes(std::uint32_t sound) const {
        // The combat value follows from the affixes, so it is worked out after they change and
        // before the save. Changes to sockets or skills call Store directly.
        item.oneCS->combat = RoleDataHelper::CallEquipCombat(*item.oneCS);
        Store(sound);
    }
    void Store(std::uint32_t sound) const {
        // Saves only the place where the piece lies and announces the change for that place. For a
        // worn piece the slot is brought up to date first, so that the save contains it.
        if (item.IsWearEquip()) {
            net.UpdateRoleSlotByGuid(item.ItemGuid(), false);
            net.LocalSaveRolePlayerCS();
            Announce(E_UpdateHero);
        } else if (item.IsWareHouseEquip()) {
            net.LocalSaveWareHouseData();
            Announce(E_UpdateWareHouseItem);
        } else {
            net.LocalSaveBagEquipData();
            Announce(E_UpdateBagItem);
        }
        AudioMgr::PlaySound(sound);
        Announce(E_UpdateEquipChoas);
    }

    ItemBase item;

private:
    CNetSys& net;
};

// The price is the localNum that the stone's view carries, not the number the player owns.
SGReward PriceOf(const ItemBase& stone) { return {stone.ItemID, stone.localNum}; }
// Tests without taking anything, so that a method can still refuse or ask before it calls
// PayStone.
bool Holds(const CNetSys& net, const ItemBase& stone) {
    return !stone.IsNullData() && net.GetShortItem({PriceOf(stone)}) == 0;
}
bool PayStone(CNetSys& net, const ItemBase& stone, int shortText = 0) {
    return !stone.IsNullData() && net.Pay({PriceOf(stone)}, shortText);
}

// Makes room for a corrupted random affix: the one before it goes, else another when there is no place or by chance.
void MakeRoomForCorruption(SGItemOneCS& piece) {
    AffixLines& lines = piece.wash_attr;
    const int count = ProtoHelper::GetAffixNum(lines);
    // A corrupted affix always gives way to the next, so these corruptions do not pile up among
    // the random affixes.
    if (const auto corrupted = RecordWith(lines, &SGKeyValue::is_rot, true))
        ProtoHelper::RemoveAffixById(lines, corrupted->id);
    else if (count >= 1 && (count == AffixesOf(piece) || HalfTheTime()))
        ProtoHelper::RemoveAffixById(lines, PickAny(lines)->id);
}

// The lines kept from before a corruption are the base affixes and then the random ones, which on an orange piece may
// be of any position. So the row tells where the base affixes end; the position only for a piece that its row never
// made.
AffixLines::const_iterator EndOfBaseAffixes(const AffixLines& kept, const ResEquipData& equip) {
    const List<std::uint32_t> ids = ProtoHelper::GetAffixIdList(kept);
    int base = 0;
    for (const auto& choice : equip.equip_affixs)
        if (std::ranges::mismatch(choice, ids).in1 == choice.end()) base = std::max(base, choice.Count());
    if (base > 0) return std::ranges::find(kept, ProtoHelper::GetAffixByIndex(kept, base));
    // Without a match, the base affixes end at the first line whose affix is unknown or has
    // another position.
    return std::ranges::find_if(kept, [](const auto& line) {
        const auto affix = AppHelper::GetEquipAffixData(line->id);
        return !affix || affix->affixPosEnum != AffixPosEnum::E_AffixBase;
    });
}

std::string ColorNames(const List<std::uint32_t>& colors) {
    std::string names;
    for (std::uint32_t color : colors) {
        if (!names.empty()) names += '-';
        names +=
            GameItemHelper::GetPageValue(Pick({text::red, text::green, text::blue}, int(color), 1, text::fourthColor));
    }
    return names;
}
}  // namespace

// Rolls the unlocked random affixes again and keeps the locked ones. Base affixes are not touched.
void CNetSys::EquipChaosKeep(const ItemBase& view, const ItemBase& lockStone, const ItemBase& lockStone2,
                             const ItemBase& stone) {
    const Workpiece piece(*this, view);
    if (!piece || !Holds(*this, stone)) return;
    const auto [single, several] = AffixLocks::CountStones(piece.item);
    const SGReward locks(lockStone.ItemID, single), locks2(lockStone2.ItemID, several);
    // Each kind of lock stone is tested on its own, so that the message can name the one that is
    // short.
    if (GetNum(locks.id) < locks.count) return MessageTipSys::ShowMessage(text::lockStoneShort, locks.id, 0);
    if (GetNum(locks2.id) < locks2.count) return MessageTipSys::ShowMessage(text::lockStone2Short, locks2.id, 0);
    // All three kinds are paid in one call, after the tests and before any affix is removed.
    if (!Pay({locks, locks2, PriceOf(stone)})) return;
    // Lines of one affix share its id, so an affix with several groups stays or goes as a whole.
    std::erase_if(piece->wash_attr, [&](const auto& line) { return !piece->lock_attr.Contains(line->id); });
    // The count is taken after the removal: a piece with room for 4 affixes and 1 locked asks for
    // 3. When the locked ones fill it, nothing new is rolled.
    SetEquipRandomAttr(piece.item.oneCS, AffixesOf(*piece.item.oneCS) - ProtoHelper::GetAffixNum(piece->wash_attr),
                       false);
    AnalyticsMgr::OnEquipRebuildEvent(AppHelper::chaos_stone_1);
    ReportProgress(AchieveEnum::E_EquipWashNum);
    piece.StoreAffixes(StoneSound::chaos);
}

void CNetSys::EquipTouch(const ItemBase& view, const ItemBase& stone) {
    const Workpiece piece(*this, view);
    if (!piece || !PayStone(*this, stone)) return;
    // The quality changes first, because both the number of affixes and their values below are
    // rolled from it.
    piece->quality = std::uint32_t(GameItemHelper::GetTouchEquipQuality(int(piece->quality)));
    piece->wash_attr.clear();
    // The locks name affixes that have just been removed, so they go too.
    piece->lock_attr.clear();
    SetEquipRandomAttr(piece.item.oneCS, AffixesOf(*piece.item.oneCS), false);
    AnalyticsMgr::OnEquipRebuildEvent(stone.ItemID);
    piece.StoreAffixes(StoneSound::touch);
}

void CNetSys::EquipRot(const ItemBase& view, const ItemBase& stone) {
    const Workpiece piece(*this, view);
    if (!piece) return;
    // Stands before the payment, so that a piece with nothing left to corrupt costs no stone.
    if (piece.item.IsWoerOK()) return MessageTipSys::ShowMessage(SharedText::fullyBlighted);
    if (!PayStone(*this, stone, SharedText::tooFew)) return;
    // Filled only by the first corruption, so that EquioRot_Back returns to the state before all
    // of them. The lines are cloned, so that later changes to the piece do not reach the copy, and
    // base lines come before random ones, as EndOfBaseAffixes expects.
    if (piece->rot_cache_attr.empty())
        for (const AffixLines* lines : {&piece->equip_attr, &piece->wash_attr})
            for (const auto& line : *lines) piece->rot_cache_attr.Add(line->Clonenew());
    // With the counter at 0 or 1 chance decides; from 2 on the base is struck for certain. The
    // counter rises either way.
    const bool strikesBase = piece->isRot_wash_num++ >= sparedCorruptions || HalfTheTime();
    // The base affixes are struck once at most until the piece is restored. After that, each
    // corruption goes to the random affixes.
    if (strikesBase && !piece->isRot) {
        piece->isRot = true;
        SetEquipBaseAffix_new(piece.item.oneCS, true);
    } else {
        MakeRoomForCorruption(*piece.item.oneCS);
        SetEquipRandomAttr(piece.item.oneCS, 1, true);
    }
    AnalyticsMgr::OnEquipRebuildEvent2(stone.ItemID, stone.localNum);
    piece.StoreAffixes(StoneSound::chaos);
}

void CNetSys::EquioRot_Back(const ItemBase& view, const ItemBase& stone) {
    const Workpiece piece(*this, view);
    if (!piece) return;
    if (!piece.item.IsWoer()) return MessageTipSys::ShowMessage(SharedText::neverBlighted);
    if (!PayStone(*this, stone, SharedText::tooFew)) return;
    // Taking the copy out also empties it, so the next corruption records a new starting state.
    const AffixLines kept = std::exchange(piece->rot_cache_attr, {});
    const auto firstRandom = EndOfBaseAffixes(kept, *piece.item.equipTab);
    piece->equip_attr.assign(kept.begin(), firstRandom);
    piece->wash_attr.assign(firstRandom, kept.end());
    piece->isRot = false;
    // The piece starts over, with its first two corruptions left to chance again.
    piece->isRot_wash_num = 0;
    AnalyticsMgr::OnEquipRebuildEvent2(stone.ItemID, stone.localNum);
    piece.StoreAffixes(StoneSound::chaos);
}

void CNetSys::EquipWaveAttr(const ItemBase& view, const ItemBase& stone) {
    const Workpiece piece(*this, view);
    if (!piece || !PayStone(*this, stone)) return;
    // Only the values are rolled again; the affixes and their levels stay. A line whose group is
    // unknown keeps its value.
    for (const auto& line : piece->wash_attr)
        if (const auto group = AppHelper::GetEquipBuffGroupCache(line->id, line->id2))
            line->value =
                RoleDataHelper::GetEquipAffixValue(line->level, piece->quality, *group, AffixPosEnum::E_AffixPosFront);
    AnalyticsMgr::OnEquipRebuildEvent(stone.ItemID);
    piece.StoreAffixes(StoneSound::reroll);
}

void CNetSys::EquipHoleReset(const ItemBase& view, const ItemBase& stone, bool guide) {
    const Workpiece piece(*this, view);
    if (!piece.TakesSkills() || !Holds(*this, stone)) return;
    const int most = piece.item.equipTab->equip_holes;
    // Comes before the payment, so a piece that already has all its sockets costs nothing.
    if (piece->equip_hole >= most) return MessageTipSys::ShowMessage(text::mostSockets);
    // The result needs no test, since Holds has found the stones above and nothing has been spent
    // in between.
    PayStone(*this, stone);
    // In the guide the number is fixed at 2, or fewer if the row allows fewer.
    const int sockets = guide ? std::min(guidedSockets, most) : GameItemHelper::GetHoleByRate(most);
    piece->equip_hole = sockets;
    // The colours are drawn anew for the new number of sockets, and the skills come out because
    // they sat in the old ones.
    piece->hole_color = GameItemHelper::GetSkillHoleColor(sockets, piece.item.EquipAttrType());
    piece.EmptySockets();
    ReportProgress(AchieveEnum::E_EquipHoleNum);
    // These goals count exact numbers, so a piece with 6 sockets does not also count for 5.
    if (sockets == 5) ReportProgress(AchieveEnum::E_EquipHoleLink5Num);
    if (sockets == 6) ReportProgress(AchieveEnum::E_EquipHoleLink6Num);
    MessageTipSys::ShowMessage(text::newSockets,
                               {GameItemHelper::GetStrWithColor(std::to_string(sockets), TextColor::Normal_Yellow)});
    AnalyticsMgr::OnEquipRebuildEvent(AppHelper::hole_stone_1);
    piece.Store(StoneSound::reroll);
}

// Only tests and asks; GoOnChangeColor does the paying, so a player who declines loses nothing.
void CNetSys::EquipHoleColorReset(const ItemBase& view, const ItemBase& stone, int red, int green, int blue,
                                  bool guide) {
    const Workpiece piece(*this, view);
    if (!piece || !Holds(*this, stone)) return;
    // The sum is made in 64 bits, so that three large aims cannot overflow. Aiming at 3 red and 2
    // green needs at least 5 sockets.
    if (piece->equip_hole < std::int64_t(red) + green + blue) return MessageTipSys::ShowMessage(text::tooFewSockets);
    if (!piece.TakesSkills()) return;
    const auto ask = [&](int question, bool guided) {
        // A copy, so that the answer finds this piece even when its record holds another by then.
        const ItemBase asked(SGItemOneCS::CloneItemOne(piece.item.oneCS));
        AbovePlayer::Get().Ask(GameItemHelper::GetPageValue(question),
                               [asked, stone, guided] { Instance()->GoOnChangeColor(asked, stone, guided); }, {});
    };
    const auto has = [&](SkillHoleColor color, int aim) {
        return std::ranges::count(piece->hole_color, std::uint32_t(color)) >= aim;
    };
    // Needed because an aim of 0 is met by any colours: without it, a player who aims at nothing
    // would be asked every time.
    const bool aims = red > 0 || green > 0 || blue > 0;
    // The fourth colour is tested first, so a piece that has it gets this question even when the
    // aims are met too. The change that follows it is an ordinary one, outside the guide.
    if (piece->hole_color.Contains(std::uint32_t(SkillHoleColor::white)))
        ask(text::losesFourthColor, false);
    else if (aims && has(SkillHoleColor::red, red) && has(SkillHoleColor::green, green) &&
             has(SkillHoleColor::blue, blue))
        ask(text::losesAimedColors, guide);
    else
        GoOnChangeColor(view, stone, guide);
}

void CNetSys::GoOnChangeColor(const ItemBase& view, const ItemBase& stone, bool guide) {
    // Finds the piece again by its guid and pays only now, because time may have passed while the
    // question was open.
    const Workpiece piece(*this, view);
    if (!piece || !PayStone(*this, stone)) return;
    piece.EmptySockets();
    piece->hole_color = GameItemHelper::GetSkillHoleColor(piece->equip_hole, piece.item.EquipAttrType());
    // Overwrites the first two colours after the draw. With a single socket only the first is set,
    // and sockets beyond the second keep what they drew.
    if (guide)
        std::copy_n(guidedColors.begin(), std::min(guidedColors.size(), piece->hole_color.size()),
                    piece->hole_color.begin());
    MessageTipSys::ShowMessage(text::newColors, {ColorNames(piece->hole_color)});
    AnalyticsMgr::OnEquipRebuildEvent(stone.ItemID);
    ReportProgress(AchieveEnum::E_EquipColorNum);
    piece.Store(StoneSound::reroll);
}

void CNetSys::ChangeEquipMainSkill(const ItemBase& view, std::uint32_t skillId) {
    const Workpiece piece(*this, view);
    if (!piece) return;
    if (skillId == 0) return MessageTipSys::ShowMessage(text::noSkillChosen);
    // An id without a row in the skill table is refused silently, before the piece is changed.
    if (!piece.TakesSkills() || !KnownRow<ResSkillStoneData>("skill", skillId)) return;
    AnalyticsMgr::OnEquipRebuildEvent(AppHelper::gem_stone);
    piece->equip_skill = skillId;
    // Comes before PutOnSkill, because it resets the slot's list of skills, into which the new
    // main skill then goes.
    piece.EmptySockets();
    if (piece.item.IsWearEquip()) PutOnSkill(piece.item.slotCS->slot, mainSocket, skillId);
    MessageTipSys::ShowMessage(text::skillChanged);
    piece.Store(0);
}
