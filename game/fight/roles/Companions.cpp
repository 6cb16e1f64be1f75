#include "game/fight/roles/Companions.h"

#include "engine/draw/Animator.h"
#include "engine/world/NavAgent.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/CNav.h"
#include "game/fight/Directions.h"
#include "game/fight/roles/Pet.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/fight/roles/looks/RoleAnimation.h"
#include "game/fight/roles/mind/RoleMove.h"
#include "game/fight/skills/RoleSkill.h"

namespace {
constexpr float petLeash = 20;
constexpr Vec3 followOffset{2, 0, 2};
constexpr float followSlack = 2;  // so near its place the follower stands
}  // namespace

// ---- The pet that fights

void RolePet::Change(std::uint32_t petId, std::uint32_t modelId, int level) {
    if (petId != pet || modelId != model) {
        Clean();
        pet = petId;
        model = modelId;
        petRole = RoleManager::BuildPetRole(petId, modelId, m_role->GetPos(E_RolePos::E_Foot).GetPosition(),
                                            m_role->m_forward);
    } else if (petRole) {
        // It has grown or has other talents, or another of its kind has taken its place.
        petRole->m_roleSkill->ReloadskillAttr();
        petRole->m_roleData->ReBuildData();
    }
    if (petRole) petRole->level = level;
}

void RolePet::Update() {
    if (!petRole || GroundDistance(petRole->m_position, m_role->m_position) <= petLeash) return;
    petRole->StopMove();  // its path would lead it back through whatever lies between
    petRole->SetPosition(m_role->m_position);
}

void RolePet::Clean() {
    pet = model = 0;
    if (petRole) std::exchange(petRole, {})->RoleClear();
}

// ---- The one that follows

void RoleFollow::Change(std::uint32_t petId) {
    Clean();
    if (petId == 0) return;
    mRes = RoleManager::BuildPet(petId, CNav::SampleNavPosition(m_role->m_position, RoleMove::meshReach), nullptr);
    if (!mRes) return;
    mAnimator = mRes->GetComponentInChildren<Animator>();
    agent = mRes->GetComponent<NavAgent>();
    if (!agent) return;
    agent->baseOffset = agent->stoppingDistance = 0;
    agent->SetEnabled(true);
}

Vec3 RoleFollow::GetFollowPos() const { return m_role->GetPos(E_RolePos::E_Foot).GetPosition() + followOffset; }

void RoleFollow::Update() {
    if (!mRes || !mAnimator || !agent) return;
    const Vec3 place = GetFollowPos();
    const float behind = GroundDistance(place, mRes->obj()->GetPosition());
    const bool runs = behind > followSlack;
    mAnimator->Play(runs ? RoleAnimation::run : RoleAnimation::idle);
    if (!runs) return agent->Stop();
    agent->speed = behind;
    agent->SetDestination(place);
}

void RoleFollow::Clean() {
    ResMgr::UnloadCreate(mRes);
    agent = nullptr;
    mAnimator = nullptr;
}

// ---- Wings

// They hang below the hero's root and not in his skin, which may be exchanged.
void RoleWing::Change(std::uint32_t wingId) {
    Clean();
    if (wingId == 0) return;
    mRes = RoleManager::BuildWing(wingId, &m_role->GetNode());
    OnUpdate();
}

void RoleWing::OnUpdate() {
    if (!mRes) return;
    const Node& back = m_role->GetPos(E_RolePos::E_Wing);
    mRes->obj()->SetPosition(back.GetPosition());
    mRes->obj()->SetRotation(back.GetRotation());
}

void RoleWing::Clean() { ResMgr::UnloadCreate(mRes); }
