#include "game/fight/roles/mind/RoleMove.h"

#include "engine/world/Collider.h"
#include "engine/world/NavAgent.h"
#include "game/core/framework/CUility.h"
#include "game/core/rules/CNav.h"
#include "game/core/rules/CUtils.h"
#include "game/core/types/LogOnce.h"
#include "game/fight/Directions.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleHurt.h"

namespace {
// Who chases asks for his walk again in every frame. The way is planned anew only when its goal has moved by this
// share of what is left to go.
constexpr float replanShare = 0.05f;
constexpr float agentAcceleration = 1024;
constexpr float agentElbowRoom = 0.15f;  // figures are wider than their agents: arms, ears and snouts
constexpr float sideStep = 0.02f;        // who walks straight at something passes it on the side that he is on
constexpr float shortestWay = 0.01f;     // less is no walk: he stands at the end of what he can reach
constexpr float offMesh = 0.02f;         // farther than a slope moves the nearest place on it
}  // namespace

bool RoleMove::SetDestination(Vec3 point, float stopDist, float walkSpeed, ReachedCallback onReached) {
    const bool sameWay = IsOnWayTo(point, stopDist);
    if (!sameWay) {
        LookAt(point);
        if (!CheckCanmove() || !GetReady()) return false;
        asked = point;
        destination = CNav::SampleNavPosition(point, meshReach);
    }
    SetSpeed(walkSpeed);
    stopDistance = stopDist;
    onReachedCallback = std::move(onReached);
    if (CheckArrived()) {
        StopMove();
        OnReachedCallbackDispather(true);
        return false;
    }
    mCanmove = true;
    if (!sameWay) OnMove();
    return IsCanMove();
}

bool RoleMove::IsOnWayTo(Vec3 point, float stopDist) const {
    const float left = GroundDistance(destination, m_role->m_position);
    return left > stopDist && GroundDistance(point, asked) <= replanShare * left && IsCanMove();
}

bool RoleMove::CheckCanmove() const {
    return enableMove && !m_role->m_roleHurt->IsnoMove() && !RoleManager::IsGamePause();
}

bool RoleMove::CheckArrived() const { return GroundDistance(m_role->m_position, destination) <= stopDistance; }

void RoleMove::OnReachedCallbackDispather(bool arrived) {
    if (const ReachedCallback once = std::exchange(onReachedCallback, nullptr)) once(arrived);
}

void RoleMove::Resume() {
    if (!m_role->mIsDead) SetEnable(true);
}

void RoleMove::Clean() {
    SetEnable(false);
    StopMove();
    onReachedCallback = nullptr;
}

void RoleMove::PutOnMesh() { m_role->SetPosition(CNav::SampleNavPosition(m_role->m_position, meshReach)); }

// ---- Along a path

void RoleMovePath::OnMove() {
    const Vec3 start = CNav::SampleNavPosition(m_role->m_position, meshReach);
    nextCorner = 1;
    if (Nav::FindPath(start, destination, path) == NavPath::Result::None || path.GetLength() < shortestWay)
        return path.corners.clear();
    Nav::FollowGround(path);
    m_role->LookAtDir(path.corners[1] - path.corners[0]);  // which may lead round something
}

void RoleMovePath::StopMove() {
    RoleMove::StopMove();
    path.corners.clear();
}

// Whoever had switched it off may have moved him, so an old path no longer begins where he stands.
void RoleMovePath::SetEnable(bool on) {
    if (on && !enableMove) StopMove();
    RoleMove::SetEnable(on);
    if (on) PutOnMesh();
}

// What is left of a step at a corner goes on towards the next, so his pace is even.
void RoleMovePath::OnUpdate() {
    if (!IsCanMove()) return;
    Vec3 place = m_role->m_position;
    float step = speed * float(Clock::Delta());
    for (; step > 0 && nextCorner < path.corners.size(); ++nextCorner) {
        const Vec3 way = path.corners[nextCorner] - place;
        const float length = glm::length(way);
        if (length > CUility::Epsilon) m_role->LookAtDir(way);
        if (length > step) {
            place += way * (step / length);
            break;
        }
        place = path.corners[nextCorner];
        step -= length;
    }
    m_role->SetPosition(place);
}

// Corners that lie in the circle cannot be reached, so the way goes on behind them. Where the circle leaves the mesh,
// whoever walks crosses it: put back on the mesh, he would run on the spot.
void RoleMovePath::KeepOutOf(Vec3 center, float radius) {
    const auto isInside = [&](Vec3 place) { return GroundDistance(place, center) < radius; };
    if (!enableMove || !isInside(m_role->m_position)) return;
    while (nextCorner < path.corners.size() && isInside(path.corners[nextCorner])) ++nextCorner;
    const Vec3 outwards = m_role->m_position - center;
    const float aside = glm::dot(outwards, m_role->m_right) < 0 ? -sideStep : sideStep;
    const Vec3 side = CUtils::GetCastDir(outwards + m_role->m_right * aside, 0);
    Vec3 rim = center + side * radius;
    rim.y = m_role->m_position.y;
    const Vec3 place = CNav::SampleNavPosition(rim, meshReach);
    if (!IsCanMove() || GroundDistance(place, rim) < offMesh) m_role->SetPosition(place);
}

// ---- By the model's agent

RoleMoveAgent::RoleMoveAgent(RoleBase& role) : RoleMove(role), agent(role.GetNode().Get<NavAgent>()) {
    if (!agent) return;
    agent->baseOffset = 0;
    agent->acceleration = agentAcceleration;
    agent->autoBraking = false;
    agent->elbowRoom = agentElbowRoom;
    agent->SetEnabled(true);
    modelRadius = agent->radius;
    role.radiu = agent->radius = modelRadius * role.scale;
}

// The model may serve a monster of another size next.
void RoleMoveAgent::Clean() {
    RoleMove::Clean();
    if (agent) agent->radius = modelRadius;
}

bool RoleMoveAgent::IsAgentOk() const { return agent && agent->IsActive() && agent->IsOnMesh(); }

bool RoleMoveAgent::GetReady() {
    if (!agent || IsAgentOk()) return bool(agent);
    LogOnce("gent NOT Ok!{0}", m_role->GetNode().GetName());
    SetEnable(false);
    PutOnMesh();
    SetEnable(true);
    return false;
}

// The agent gets no stop distance of its own: OnUpdate ends the walk, and knows the latest one.
void RoleMoveAgent::OnMove() {
    agent->SetStopped(false);
    agent->stoppingDistance = 0;
    agent->SetDestination(destination);
}

void RoleMoveAgent::SetSpeed(float value) {
    RoleMove::SetSpeed(value);
    if (agent) agent->speed = value;
}

void RoleMoveAgent::StopMove() {
    RoleMove::StopMove();
    if (agent && !m_role->IsDestroyed) agent->Stop();
}

void RoleMoveAgent::SetEnable(bool on) {
    RoleMove::SetEnable(on);
    if (agent && !m_role->IsDestroyed) agent->SetEnabled(on);
}

void RoleMoveAgent::OnUpdate() {
    if (mCanmove && (!CheckCanmove() || CheckArrived() || !agent || !agent->IsMoving())) StopMove();
}

// ---- As a solid body

RoleMoveCharacter::RoleMoveCharacter(RoleBase& role) : RoleMove(role), controller(role.GetNode().Get<RoundCollider>()) {
    if (!controller) return;
    controller->SetEnabled(true);
    role.radiu = controller->GetRadius() * role.scale;
}

void RoleMoveCharacter::SetEnable(bool on) {
    RoleMove::SetEnable(on);
    if (controller) controller->SetEnabled(on);
}

void RoleMoveCharacter::OnUpdate() {
    if (!IsCanMove()) return;
    const Vec3 from = m_role->m_position;
    const Vec3 reached = CNav::GetlineHitPos(from, from + m_role->m_forward * speed * float(Clock::Delta()));
    m_role->SetPosition(CNav::SampleNavPosition(reached, meshReach));
}
