/*
 * Puts the hero together from his parts and keeps what he wears and who goes with him in step with
 * the player's account. OnInit makes the parts, OnLoadDone brings them up to date once and then
 * registers the same handlers for later notices, OnUpdate moves the companions along, and
 * OnClearDone cleans them. Death is a path of its own: DieHp charges a fall, takes a hold and
 * shows the death page, from which HeroRevive undoes these steps or GiveUp may leave the map.
 */
#include "game/fight/roles/Hero.h"

#include "engine/world/NavAgent.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/ProgressSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/AboveFight.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/display/Bars.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/maps/placed/Plant2D.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "game/fight/roles/looks/RoleModel.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/pets/PetRules.h"
#include "twins/account.h"

namespace {
constexpr int immuneText = 10120;
constexpr float immuneSeconds = 2;
constexpr float clearAround = 0.6f;  // monsters keep their bodies so far from his middle, or they would hide him

// Each handler reads the whole present state instead of a change, so it can run at any notice and
// more than once. A handler added here also needs its call in OnLoadDone, or its part stays unset
// until the first notice.
constexpr std::pair<Pb::CNetMsgID, void (Hero::*)()> changes[] = {
    {Pb::CNetMsgID::E_UpdateHero, &Hero::OnUpdateWeapon}, {Pb::CNetMsgID::E_UpdatePet, &Hero::OnUpdatePet},
    {Pb::CNetMsgID::E_Pet, &Hero::OnUpdatePet},           {Pb::CNetMsgID::E_UpdateFollow, &Hero::OnUpdateFollower},
    {Pb::CNetMsgID::E_UpdateWing, &Hero::OnUpdateWing},   {Pb::CNetMsgID::E_UpdateTitle, &Hero::OnUpdateTitle},
};

void PlayMusic(bool on) {
    if (CGameRoot::GetState() != SystemEnum::MainCity) AudioMgr::TurnOnBgAudio(on);  // the town keeps its own
}
}  // namespace

Hero::Hero() = default;
Hero::~Hero() = default;

// OnUpdate and OnClearDone use the companions without testing them, so they must all be made here.
// The title bar is the exception: it is made when a title is first worn, and is tested wherever it
// is used.
void Hero::OnInit() {
    tableData = GetRecordById<ResHeroData>(m_resId);
    m_roleData = std::make_unique<HeroData>(*this);
    m_roleAnim = std::make_unique<RoleAnimation>(*this);
    m_roleTarget = std::make_unique<HeroTarget>(*this);
    m_roleAi = std::make_unique<HeroAI>(*this);
    m_roleMove = std::make_unique<RoleMovePath>(*this);
    GetNode().GetOrAdd<NavBlocker>()->radius = clearAround;
    m_roleSkill = std::make_unique<RoleSkill>(*this);
    m_roleModel = std::make_unique<RoleModel>(*this);
    m_roleModel->ChangeModel(Net().GetCurrentRoleSkinID());
    m_roleCloth = std::make_unique<RoleCloth>(*this);
    m_rolePet = std::make_unique<RolePet>(*this);
    m_roleFollow = std::make_unique<RoleFollow>(*this);
    m_roleWing = std::make_unique<RoleWing>(*this);
}

std::string Hero::resName() const { return tableData->name(); }

void Hero::OnLoadDone() {
    RoleBase::OnLoadDone();
    LoadFightingParts();
    OnUpdateWeapon();
    OnUpdateTitle();
    OnUpdatePet();
    OnUpdateWing();
    OnUpdateFollower();
    OnUpdateBuff();
    // Registered only after the calls above, which set the starting state; the notices bring later
    // changes. Buffs are not in the table because they follow AdInfo::onChanged.
    for (const auto& [notice, handler] : changes) NotifyNet::Event::Register(notice, this, handler);
    AdInfo::onChanged.Add(this, [this] { OnUpdateBuff(); });
}

void Hero::OnUpdate() {
    m_rolePet->Update();
    m_roleFollow->Update();
    m_roleWing->OnUpdate();
    if (m_roleTitle) m_roleTitle->OnUpdate();
}

void Hero::OnClearDone() {
    m_rolePet->Clean();
    m_roleFollow->Clean();
    m_roleCloth->Clean();
    if (m_roleTitle) m_roleTitle->Clean();
    m_roleWing->Clean();
    m_roleModel->Clean();
}

void Hero::DropRemove(Ref<Plant2D> plant) {
    // Only a plant that was still in the list is collected, so a second call for the same one does
    // nothing.
    if (plant && drops.Remove(plant)) plant->Collect();
}

void Hero::ChangeBattleState() {
    // Switches between battle and peace, but not in the middle of an attack.
    if (!m_roleStateMgr->IsInState(EState::E_Attack)) OnFireRoleStateDispatcher(!isInBattle);
}

// ---- Death

void Hero::DieHp() {
    RoleBase::DieHp();
    const Ref<BattleCourse> course = BattleCourse::Instance();
    // Once the course is decided, a death charges no fall, takes no hold and shows no page.
    if (course && course->IsDecided()) return;
    if (course) course->ChargeFall();
    fallen.Take(FightHold::Rules);
    PlayMusic(false);
    // The page outlives this call, so both answers hold a Ref and test it, in case the hero is
    // gone when one is chosen.
    const Ref<Hero> hero = this;
    const auto giveUp = [hero] {
        if (hero) hero->GiveUp();
    };
    const auto revive = [hero] {
        CGameRoot::CloseOverlapState(SystemEnum::Dead);
        if (hero) hero->HeroRevive();
    };
    AboveFight::Get().ShowDeath(giveUp, revive, Config(ConfigId::deathPageSeconds));
}

void Hero::GiveUp() {
    CGameRoot::CloseOverlapState(SystemEnum::Dead);
    // The map's kind decides what giving up means: either he rises just as if he had chosen to
    // revive, or the course is left. Without a course the second case does nothing more.
    if (MapKind::Current().givingUpRevives)
        HeroRevive();
    else if (Ref<BattleCourse> course = BattleCourse::Instance())
        course->BtnExitPlayMap();
}

void Hero::HeroRevive() {
    Revive();
    // Revive can leave him destroyed, and then the parts used below must not be touched.
    if (IsDestroyed) return;
    if (Ref<BattleCourse> course = BattleCourse::Instance()) course->TakeBackFall();
    fallen.End();
    PlayMusic(true);
    // A count and not a flag, so that overlapping immunities do not cut each other short: if
    // another source had already made it 1, it goes to 2 here and falls back to 1 when the bar
    // ends.
    ++m_roleHurt->stateNeg.immunehurt;
    // However the bar ends, the immunity ends with it.
    ProgressSys::OpenUI(GameItemHelper::GetPageValue(immuneText), immuneSeconds, false, [hero = Ref(this)](bool) {
        if (hero) --hero->m_roleHurt->stateNeg.immunehurt;
    });
}

// ---- What he wears

void Hero::OnUpdateWeapon() {
    if (m_roleCloth->SwitchWeapon()) OnFireRoleWeaponDispatcher();
    // Runs even when the weapon stayed the same, as the same notice also serves a change of skin.
    m_roleModel->ChangeModel(Net().GetCurrentRoleSkinID());
}

void Hero::OnUpdateTitle() {
    const std::uint32_t title = Net().GetTitleWearId();
    if (title == 0) {
        if (m_roleTitle) m_roleTitle->Clean();
        return;
    }
    if (!m_roleTitle) {
        m_roleTitle = ObpoolMgr::Get<TitleBar2D>();
        m_roleTitle->InitName(GetPos(E_RolePos::E_BloodBar), "");
    }
    m_roleTitle->ChangeTitle(title);
}

void Hero::OnUpdatePet() {
    // No main pet, or one with id 0, clears the companion. Otherwise Change is called even for the
    // same pet, since its level or talents may have moved.
    const Rec<SGPetOneCS> pet = Net().GetPetMain();
    if (pet && pet->pet_id)
        m_rolePet->Change(pet->pet_id, PetRules::GetModelId(*pet), pet->level);
    else
        m_rolePet->Clean();
}

// Needs no test for zero: Change itself cleans and stops there, and the follower's does the same.
void Hero::OnUpdateWing() { m_roleWing->Change(Net().accountCS->wing); }
void Hero::OnUpdateFollower() { m_roleFollow->Change(Net().accountCS->follower); }

void Hero::OnUpdateBuff() {
    // The old ad buffs must go before the snapshot below; otherwise they would count as already
    // there and be missing from the new list.
    for (const Ref<BuffBase>& buff : std::exchange(adBuffs, {}))
        if (buff) m_buffMgr->RemoveBuff(buff);
    const BuffList before = m_buffMgr->GetBuffs();
    for (const Rec<ResGroupData>& group : AdInfo::RunningGroups()) m_buffMgr->AddBuff(this, {}, group);
    // What the ads brought is found by comparing the lists: with A and B before and A, B and C
    // after, only C is noted. A buff that he already had from elsewhere is thus left alone when
    // the ads' buffs are removed next time.
    for (const Ref<BuffBase>& buff : m_buffMgr->GetBuffs())
        if (!before.Contains(buff)) adBuffs.Add(buff);
}
