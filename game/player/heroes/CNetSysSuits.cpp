// Owned heroes and skins, and the suits that play them.
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/items/Operations.h"
#include "twins/heroes.h"

using enum Pb::CNetMsgID;

namespace {
namespace text {
constexpr int tooDearForSuit = 100094, renamed = 100097, positionOpened = 100182, tooDearForPosition = 100183,
              unlocked = 100185;
}
constexpr std::uint32_t mostSuitsConfig = 2200, firstSuitPriceConfig = 2201;
constexpr int freeSuits = 2, pricedSuits = 6;  // the free ones included

bool IsHero(std::uint32_t id) { return bool(Known(GetRecordById<ResHeroData>(id), "hero", id)); }
Rec<ResHeroSkinData> FindSkin(std::uint32_t id) { return Known(GetRecordById<ResHeroSkinData>(id), "skin", id); }

void SuitsChanged(CNetSys& net) {
    net.LocalSaveRolePlayerCS();
    Announce(E_UpdateEquipSuit);
}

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

void CNetSys::UseSkin(std::uint32_t heroid, std::uint32_t skinid) {
    const auto suit = GetRolePlayer();
    if (!suit || !IsHero(heroid) || !FindSkin(skinid)) return;
    suit->hero_id = heroid;
    suit->skin_id = skinid;
    HeroChanged(*this);
}

void CNetSys::UnLockHero(const Rec<ResHeroData>& hero) {
    if (!hero) return;
    if (!GetIfOwnHero(hero->id)) {
        rolePlayerCS->own_hero.Add(hero->id);
        if (const auto skin = hero->skin_lst.empty() ? nullptr : FindSkin(hero->skin_lst[0])) {
            if (!GetIfOwnSkin(skin->id)) rolePlayerCS->own_skin.Add(skin->id);
            MessageTipSys::ShowMessage(text::unlocked, {skin->name()});
        }
    }
    SuitsChanged(*this);
}

void CNetSys::UnLockSkin(std::uint32_t skinid) {
    const auto skin = FindSkin(skinid);
    if (!skin) return;
    if (!GetIfOwnSkin(skinid)) {
        rolePlayerCS->own_skin.Add(skinid);
        MessageTipSys::ShowMessage(text::unlocked, {skin->name()});
    }
    SuitsChanged(*this);
}

void CNetSys::CreateNewRole(std::uint32_t hero_id, const std::string& name) {
    if (!IsHero(hero_id)) return;
    CreatRolePlayer(GetAllRolePlayers().Count(), hero_id, name);
    Announce(E_UpdateEquipSuit, E_UpdateHero);
}

void CNetSys::UnLockNewRolePlayer(std::uint32_t model_id, const std::string& name) {
    const int count = GetAllRolePlayers().Count();
    if (count >= std::min(pricedSuits, GameItemHelper::GetConfigValueInt(mostSuitsConfig)) || !IsHero(model_id)) return;
    const int price = count < freeSuits
                          ? 0
                          : GameItemHelper::GetConfigValueInt(firstSuitPriceConfig + std::uint32_t(count - freeSuits));
    if (!ReduceMoney(CoinType::Diamond, std::uint64_t(price))) return MessageTipSys::ShowMessage(text::tooDearForSuit);
    CreatRolePlayer(count, model_id, name);
    SuitsChanged(*this);
}

void CNetSys::UnLockRolePos(int index) {
    if (!Known(HasIndex(rolePlayerCS->role_pose, index), "position for a suit", index)) return;
    if (!ReduceMoney(CoinType::Diamond, GetRolePospRice(index)))
        return MessageTipSys::ShowMessage(text::tooDearForPosition);
    MessageTipSys::ShowMessage(text::positionOpened);
    rolePlayerCS->role_pose[std::size_t(index)] = 0;
    SuitsChanged(*this);
}

std::uint32_t CNetSys::GetRolePospRice(int index) const {
    return HasIndex(rolePlayerCS->role_pose, index) ? rolePlayerCS->role_pose[std::size_t(index)] : 0;
}

void CNetSys::ChangeRole(int index) {
    if (index != rolePlayerCS->index) ChangeRolePlayer(index);
}

void CNetSys::ChangeRolePlayer(int suit_index, bool) {
    if (!Known(GetRolePlayer(suit_index), "suit", suit_index)) return;
    rolePlayerCS->index = suit_index;
    HeroChanged(*this);
}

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
