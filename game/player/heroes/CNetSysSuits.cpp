// Owned heroes and skins, and the suits that play them.
#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/heroes/SuitPlaces.h"
#include "twins/heroes.h"

using enum Pb::CNetMsgID;

namespace {
namespace text {
constexpr int tooDearForSuit = 100094, renamed = 100097, positionOpened = 100182, unlocked = 100185;
}
constexpr std::uint32_t firstSkin = 10001;

// Places count from 0. The first place after the free ones uses the setting `firstSuitPrice`, the
// next one the setting after it, and so on, so these settings must stay in a row.
int PriceOfSuit(int place) {
    return place < SuitPlaces::free ? 0 : Config(ConfigId::firstSuitPrice + std::uint32_t(place - SuitPlaces::free));
}

bool IsHero(std::uint32_t id) { return bool(KnownRow<ResHeroData>("hero", id)); }
Rec<ResHeroSkinData> FindSkin(std::uint32_t id) { return KnownRow<ResHeroSkinData>("skin", id); }

void SuitsChanged(CNetSys& net) {
    net.LocalSaveRolePlayerCS();
    Announce(E_UpdateEquipSuit);
}

// For changes that show on the hero being played. SuitsChanged alone is enough when only the list
// of suits or what is owned has changed.
void HeroChanged(CNetSys& net) {
    Announce(E_UpdateHero);
    SuitsChanged(net);
}
}  // namespace

const List<Rec<SGRolePlayerOneCS>>& CNetSys::GetAllRolePlayers() const { return rolePlayerCS->roleplayers; }

std::uint32_t CNetSys::GetCurrentRoleHeroID() const {
    const auto suit = GetRolePlayer();
    return suit ? suit->hero_id : 0;
}

bool CNetSys::GetIfOwnHero(std::uint32_t heroid) const { return rolePlayerCS->own_hero.Contains(heroid); }
bool CNetSys::GetIfOwnSkin(std::uint32_t skinid) const { return rolePlayerCS->own_skin.Contains(skinid); }

// Hero and skin are both looked up before either is set, so an unknown id can't leave the suit
// with one new and one old value.
void CNetSys::UseSkin(std::uint32_t heroid, std::uint32_t skinid) {
    const auto suit = GetRolePlayer();
    if (!suit || !IsHero(heroid) || !FindSkin(skinid)) return;
    suit->hero_id = heroid;
    suit->skin_id = skinid;
    HeroChanged(*this);
}

void CNetSys::UnLockHero(const Rec<ResHeroData>& hero) {
    if (!hero) return;
    // A hero that is owned already brings no second skin or message. A new one comes with the
    // first skin of its list, if it has one.
    if (AddOnce(rolePlayerCS->own_hero, hero->id)) {
        if (const auto skin = hero->skin_lst.empty() ? nullptr : FindSkin(hero->skin_lst[0])) {
            AddOnce(rolePlayerCS->own_skin, skin->id);
            MessageTipSys::ShowMessage(text::unlocked, {skin->name()});
        }
    }
    SuitsChanged(*this);
}

void CNetSys::UnLockSkin(std::uint32_t skinid) {
    const auto skin = FindSkin(skinid);
    if (!skin) return;
    if (AddOnce(rolePlayerCS->own_skin, skinid)) MessageTipSys::ShowMessage(text::unlocked, {skin->name()});
    SuitsChanged(*this);
}

void CNetSys::CreateNewRole(std::uint32_t hero_id, const std::string& name) {
    if (!IsHero(hero_id)) return;
    // The count becomes the new index, which keeps a suit's index equal to its position in the
    // list. GetRolePlayer finds suits by that position.
    CreatRolePlayer(GetAllRolePlayers().Count(), hero_id, name);
    Announce(E_UpdateEquipSuit, E_UpdateHero);
}

void CNetSys::UnLockNewRolePlayer(std::uint32_t model_id, const std::string& name) {
    // The new suit takes the place after the last, so with 2 suits the price is that of place 2.
    // Place and hero are checked before diamonds are taken.
    const int count = GetAllRolePlayers().Count();
    if (!SuitPlaces::Exists(count) || !IsHero(model_id)) return;
    if (!ReduceMoney(CoinType::Diamond, std::uint64_t(PriceOfSuit(count))))
        return MessageTipSys::ShowMessage(text::tooDearForSuit);
    CreatRolePlayer(count, model_id, name);
    SuitsChanged(*this);
}

void CNetSys::UnLockRolePos(int index) {
    if (!Known(HasIndex(rolePlayerCS->role_pose, index), "position for a suit", index)) return;
    if (!ReduceMoney(CoinType::Diamond, GetRolePospRice(index)))
        return MessageTipSys::ShowMessage(SharedText::placeTooDear);
    MessageTipSys::ShowMessage(text::positionOpened);
    // 0 marks the position as open. The entry is also where GetRolePospRice reads the price, so it
    // may be cleared only after the payment.
    rolePlayerCS->role_pose[std::size_t(index)] = 0;
    SuitsChanged(*this);
}

std::uint32_t CNetSys::GetRolePospRice(int index) const {
    // Gives 0 for free places, for opened ones and for an index outside the list.
    const bool priced = index >= SuitPlaces::free && HasIndex(rolePlayerCS->role_pose, index);
    return priced ? rolePlayerCS->role_pose[std::size_t(index)] : 0;
}

// Choosing the suit already in use does nothing. ChangeRolePlayer has no such test and would save
// and announce again.
void CNetSys::ChangeRole(int index) {
    if (index != rolePlayerCS->index) ChangeRolePlayer(index);
}

void CNetSys::ChangeRolePlayer(int suit_index, bool) {
    // The suit must exist before the index is stored, or the record would point to no suit.
    if (!Known(GetRolePlayer(suit_index), "suit", suit_index)) return;
    rolePlayerCS->index = suit_index;
    HeroChanged(*this);
}

// Finds the suit by position and also refreshes the hero. SetRolePlayerName searches by the suit's
// own `index`, shows a message and leaves the hero alone.
void CNetSys::ChangeRoleName(int index, const std::string& rolename) {
    const auto suit = Known(GetRolePlayer(index), "suit", index);
    if (!suit) return;
    suit->role_name = rolename;
    HeroChanged(*this);
}

void CNetSys::SetRolePlayerName(std::uint32_t suit_index, const std::string& name) {
    const auto suit = RecordWith(GetAllRolePlayers(), &SGRolePlayerOneCS::index, int(suit_index));
    if (!Known(suit, "suit", suit_index)) return;
    suit->role_name = name;
    MessageTipSys::ShowMessage(text::renamed);
    SuitsChanged(*this);
}

Rec<SGRolePlayerOneCS> CNetSys::GetRolePlayer(int index) const {
    // The record may not exist yet, so callers get null and must be ready for it.
    return rolePlayerCS ? RecordAt(rolePlayerCS->roleplayers, index) : nullptr;
}

// Sets up the record of a new player. The list of suits is not cleared here, so it must be empty
// for the first suit to land at position 0.
void CNetSys::MakeFirstHero() {
    SGRolePlayerCS& record = *rolePlayerCS;
    record.index = 0;
    record.slotLevel.assign(equipSlots, 0);
    record.get_skill.clear();
    record.get_reward.clear();
    record.role_pose.clear();
    // Each position starts with its price as its entry. The free places get 0, which is also the
    // mark of an open position.
    for (int index = 0; index < SuitPlaces::count; ++index) record.role_pose.Add(std::uint32_t(PriceOfSuit(index)));
    record.own_hero = {AppHelper::playerID};
    record.own_skin = {firstSkin};
    CreatRolePlayer(0, AppHelper::playerID, "player");
    UnlockFirstSkills();
}

void CNetSys::CreatRolePlayer(int index, std::uint32_t hero_id, const std::string& name) {
    // The index counts from 0, so with a limit of 3 the indexes 0 to 2 are accepted.
    if (index >= Config(ConfigId::mostSuits)) return;
    auto player = Rec<SGRolePlayerOneCS>::Make();
    player->index = index;
    player->hero_id = hero_id;
    player->role_name = name;
    const Rec<ResHeroData> hero = GetRecordById<ResHeroData>(hero_id);
    if (hero && !hero->skin_lst.empty()) player->skin_id = hero->skin_lst[0];
    // Slots are numbered from 1, whereas their levels in `slotLevel` start at position 0.
    for (int slot = 1; slot <= Config(ConfigId::equipSlots); ++slot)
        player->slot_lst.Add(GameItemHelper::CreateNewOne(index, slot));
    rolePlayerCS->roleplayers.Add(player);
    LocalSaveRolePlayerCS();
}
