#include "engine/world/NavAgent.h"

#include <DetourPathCorridor.h>

#include <algorithm>
#include <array>

#include "engine/world/NavMesh.h"
#include "engine/world/World.h"

DESCRIBED(NavAgent);

namespace {
constexpr int maxPolygons = 256;
constexpr float outsideReach = 20;  // how far an agent off the mesh looks for it
constexpr float patience = 1.5f;    // seconds without progress before the way is planned anew
constexpr float arrived = 0.05f;
constexpr float progress = 0.2f, longerWay = 0.5f;
constexpr float crowd = 2.5f;   // how far from its goal an agent gives up when others are in its way
constexpr float firmness = 20;  // how many times a second an overlap would be undone: less, and a crowd squeezes in

std::vector<NavAgent*> agents;
std::vector<NavBlocker*> obstacles;

Vec3 Flat(Vec3 v) { return {v.x, 0, v.z}; }
}  // namespace

void NavBlocker::Enabled() { obstacles.push_back(this); }
void NavBlocker::Disabled() { std::erase(obstacles, this); }

struct NavAgent::Way {
    dtPathCorridor corridor;
    Way() { corridor.init(maxPolygons); }
};

void NavAgent::Describe(Class<NavAgent>& c) {
    c.base<Component>()
        .field("radius", &NavAgent::radius)
        .field("speed", &NavAgent::speed)
        .field("acceleration", &NavAgent::acceleration)
        .field("angularSpeed", &NavAgent::angularSpeed)
        .field("stoppingDistance", &NavAgent::stoppingDistance)
        .field("baseOffset", &NavAgent::baseOffset)
        .field("autoBraking", &NavAgent::autoBraking);
}

NavAgent::NavAgent() : way(std::make_unique<Way>()) {}
NavAgent::~NavAgent() = default;

void NavAgent::Enabled() {
    World::Join();
    agents.push_back(this);
    meshSerial = -1;
    Locate(NavMesh::Serial());
}

void NavAgent::Disabled() {
    std::erase(agents, this);
    Stop();
    onMesh = false;
}

void NavAgent::SetDestination(Vec3 point) {
    if (hasDestination && point == destination) return;
    destination = point;
    hasDestination = true;
    planned = false;
}

void NavAgent::Stop() {
    hasDestination = planned = false;
    velocity = Vec3(0);
}

bool NavAgent::IsOnMesh() const { return onMesh && meshSerial == NavMesh::Serial(); }

// One step of all agents: first where each wants to go, then room for each other, then the moves.
void NavAgent::MoveAll(float seconds) {
    if (seconds <= 0 || !NavMesh::Current()) return;
    for (NavAgent* agent : agents) {
        agent->Locate(NavMesh::Serial());
        agent->room = Vec3(0);
        if (!agent->onMesh) agent->ComeBack(seconds);
    }

    // Sorted by x, so that only close ones are compared. Equal places keep the order of creation.
    static std::vector<NavAgent*> sorted;
    sorted = agents;
    float widest = 0;
    for (const NavAgent* agent : sorted) widest = std::max(widest, agent->radius + agent->elbowRoom);
    std::sort(sorted.begin(), sorted.end(), [](const NavAgent* a, const NavAgent* b) {
        return a->position.x != b->position.x ? a->position.x < b->position.x : a->GetId() < b->GetId();
    });
    for (std::size_t i = 0; i < sorted.size(); ++i)
        for (std::size_t k = i + 1; k < sorted.size(); ++k) {
            if (sorted[k]->position.x - sorted[i]->position.x > sorted[i]->radius + sorted[i]->elbowRoom + widest)
                break;
            sorted[i]->MakeRoom(*sorted[k]);
        }
    for (const NavBlocker* obstacle : obstacles) {
        const Vec3 place = obstacle->GetNode().GetPosition();
        for (NavAgent* agent : agents) agent->MakeRoom(*obstacle, place);
    }
    for (NavAgent* agent : agents)
        if (agent->onMesh) agent->Move(seconds);
}

// Finds the agent's place on the mesh again when the mesh or the node was changed from outside.
void NavAgent::Locate(int serial) {
    const Vec3 foot = GetNode().GetPosition() - Vec3(0, baseOffset, 0);
    const bool sameMesh = meshSerial == serial;
    if (sameMesh && onMesh && glm::distance(foot, position) < 0.001f) return;
    meshSerial = serial;
    position = foot;
    planned = false;
    const NavMesh* mesh = NavMesh::Current();
    const std::optional<NavPlace> place = mesh ? mesh->Stand(foot) : std::nullopt;
    onMesh = place.has_value();
    if (onMesh) way->corridor.reset(place->polygon, &place->point.x);
}

void NavAgent::ComeBack(float seconds) {
    const std::optional<NavPlace> place = NavMesh::Current()->FindWithin(position, outsideReach);
    if (!place) return;
    const Vec3 rest = place->point - position;
    const float step = std::max(speed, 1.0f) * seconds, distance = glm::length(rest);
    Place(distance <= step ? place->point : position + rest * (step / distance));
    if (distance <= step) Locate(-1), meshSerial = NavMesh::Serial();
}

void NavAgent::Plan() {
    planned = true;
    stuckTime = 0;
    nearest = 1e9f;
    const NavMesh& mesh = *NavMesh::Current();
    const std::optional<NavPlace> goal = mesh.FindWithin(destination, outsideReach);
    if (!goal) return Stop();
    std::array<dtPolyRef, maxPolygons> polygons;
    int count = 0;
    mesh.query->findPath(way->corridor.getFirstPoly(), goal->polygon, way->corridor.getPos(), &goal->point.x,
                         &mesh.filter, polygons.data(), &count, maxPolygons);
    if (count == 0) return Stop();
    Vec3 end = goal->point;
    const dtPolyRef last = polygons[std::size_t(count) - 1];
    if (last != goal->polygon) mesh.query->closestPointOnPoly(last, &end.x, &end.x, nullptr);
    way->corridor.setCorridor(&end.x, polygons.data(), count);
}

// The velocity that the agent wants.
Vec3 NavAgent::Steer(float seconds) {
    if (!IsMoving()) return Vec3(0);
    if (!planned) Plan();
    if (!hasDestination) return Vec3(0);
    const NavMesh& mesh = *NavMesh::Current();
    std::array<Vec3, 3> corners;
    std::array<unsigned char, 3> flags;
    std::array<dtPolyRef, 3> polygons;
    const int count = way->corridor.findCorners(&corners[0].x, flags.data(), polygons.data(), int(corners.size()),
                                                const_cast<dtNavMeshQuery*>(mesh.query), &mesh.filter);
    const Vec3 end(way->corridor.getTarget()[0], way->corridor.getTarget()[1], way->corridor.getTarget()[2]);
    const float rest = glm::length(Flat(end - position));
    if (count == 0 || rest <= std::max(stoppingDistance, arrived)) {
        Stop();
        return Vec3(0);
    }

    const float togo =
        glm::length(Flat(corners[0] - position)) + (count > 1 ? glm::distance(corners[0], corners[1]) : 0);
    if (count > 1 && togo > nearest + longerWay) nearest = togo;  // past a corner, one more leg is counted
    stuckTime += seconds;
    if (togo < nearest - progress) nearest = togo, stuckTime = 0;  // summed over frames: a slow walker gets on too
    if (stuckTime > patience) {
        // Somebody stands where this one wants to go: beside him is near enough. Elsewhere another way may help.
        if (rest < radius + crowd) {
            Stop();
            return Vec3(0);
        }
        planned = false;
    }

    float pace = speed;
    if (autoBraking) pace = std::min(pace, std::max(0.5f, rest - stoppingDistance) * 4);
    const bool isLast = count == 1;
    if (isLast) pace = std::min(pace, rest / seconds);
    return UnitOf(Flat(corners[0] - position)) * pace;
}

// Overlapping agents slide apart. Whoever walks towards the other also steps to his right, so that two who meet head-on
// pass instead of pushing.
void NavAgent::MakeRoom(NavAgent& other) {
    const Vec3 apart = Flat(position - other.position);
    const float distance = glm::length(apart), wanted = radius + elbowRoom + other.radius + other.elbowRoom;
    if (distance >= wanted || std::abs(position.y - other.position.y) > 2) return;
    const Vec3 away = distance > 0.001f ? apart / distance : Vec3(1, 0, 0);
    const float overlap = wanted - distance;
    const auto push = [&](NavAgent& agent, Vec3 direction, float share) {
        const Vec3 ahead = UnitOf(agent.velocity);
        agent.room += direction * (overlap * share);
        if (glm::dot(ahead, direction) < -0.5f)
            agent.room += Vec3(ahead.z, 0, -ahead.x) * (overlap * std::min(2 * share, 1.f));
    };
    // Those who walk give way to those who stand and fight, and the small to the large.
    const auto weight = [](const NavAgent& agent) {
        return agent.radius * agent.radius * agent.radius * (agent.IsMoving() ? 1.f : 4.f);
    };
    const float mine = weight(other) / (weight(*this) + weight(other));
    push(*this, away, mine);
    push(other, -away, 1 - mine);
}

// It outweighs the press of a crowd behind the agent, and one who walks into it passes on his right.
void NavAgent::MakeRoom(const NavBlocker& obstacle, Vec3 place) {
    const Vec3 apart = Flat(position - place);
    const float wanted = radius + obstacle.radius;
    if (glm::dot(apart, apart) >= wanted * wanted || radius > obstacle.widestMoved) return;
    const float distance = glm::length(apart), overlap = wanted - distance;
    const Vec3 away = distance > 0.001f ? apart / distance : Vec3(1, 0, 0), ahead = UnitOf(velocity);
    room += away * (overlap - std::min(glm::dot(room, away), 0.f));
    if (glm::dot(ahead, away) < -0.5f) room += Vec3(ahead.z, 0, -ahead.x) * overlap;
}

void NavAgent::Move(float seconds) {
    const Vec3 wanted = Steer(seconds), change = wanted - velocity;
    const float most = acceleration * seconds, size = glm::length(change);
    velocity = size <= most ? wanted : velocity + change * (most / size);

    const float pressure = glm::length(room);
    const float give = std::min(1.0f, firmness * seconds) * (pressure > radius ? radius / pressure : 1);
    const Vec3 step = velocity * seconds + room * give;
    if (glm::dot(step, step) < 1e-8f) return;

    const NavMesh& mesh = *NavMesh::Current();
    const Vec3 next = position + step;
    way->corridor.movePosition(&next.x, mesh.query, &mesh.filter);
    const float* reached = way->corridor.getPos();
    // The corridor keeps the old height while it slides along a rim.
    Vec3 ground(reached[0], reached[1], reached[2]);
    mesh.query->closestPointOnPoly(way->corridor.getFirstPoly(), reached, &ground.x, nullptr);
    Place({reached[0], ground.y, reached[2]});

    const Vec3 ahead = UnitOf(Flat(velocity));
    if (ahead == Vec3(0)) return;
    const Vec3 facing = UnitOf(Flat(GetNode().GetForward()));
    const float angle = std::atan2(ahead.x * facing.z - ahead.z * facing.x, glm::dot(ahead, facing)) * toDegrees;
    const float turn = std::clamp(angle, -angularSpeed * seconds, angularSpeed * seconds) * toRadians;
    const Vec3 turned{facing.x * std::cos(turn) + facing.z * std::sin(turn), 0,
                      facing.z * std::cos(turn) - facing.x * std::sin(turn)};
    if (std::abs(angle) > 0.1f) GetNode().SetForward(turned);
}

void NavAgent::Place(Vec3 point) {
    position = point;
    GetNode().SetPosition(point + Vec3(0, baseOffset, 0));
}
