// Whom a role or a skill hits.
#include "game/core/rules/CMathf.h"
#include "game/core/rules/CUtils.h"
#include "game/core/tables/Skills.h"
#include "game/fight/Directions.h"
#include "game/fight/roles/RoleManager.h"

namespace {
constexpr float listReach = 50;
constexpr float singleReach = 1;          // how near the aim a single target must stand
constexpr float sectorBodyRadius = 0.5f;  // in the sector of a skill everybody is this wide

// Height is left out and no root is taken, so limits must be squared too: from (0, 0, 0) to (3, 9,
// 4) gives 25, which stands for a distance of 5.
float SquaredDistance(Vec3 a, Vec3 b) { return (a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z); }

// The one walk under all queries. `visit` answers whether to go on.
template <class Visit>
void ForEnemies(CampType camp, RoleSpan except, Visit visit) {
    // Blue gets the monsters, every other camp the heroes. This is the live list, not a copy, so
    // `visit` must not add or remove roles of that side.
    for (const Ref<RoleBase>& entry : RoleManager::Instance()->GetOther(camp)) {
        RoleBase* enemy = entry.Get();
        if (!enemy || !enemy->CanPicked() || (!except.empty() && RoleManager::ContainRole(except, enemy))) continue;
        if (!visit(*enemy)) return;
    }
}

// The cap counts what the list held before, and is tested after each addition. Below 1 there is none.
template <class Shape>
void Gather(RoleList& targets, CampType camp, RoleSpan except, int cap, Shape holds) {
    ForEnemies(camp, except, [&](RoleBase& enemy) {
        if (!holds(enemy)) return true;
        targets.Add(enemy);
        // With a cap of 3 and two entries already in the list, one enemy is added and the walk
        // ends. Because the test follows the addition, a list that is full from the start still
        // takes one more.
        return cap < 1 || targets.Count() < cap;
    });
}

auto Circle(Vec3 center, float radius) {
    return
        [=](const RoleBase& role) { return CMathf::IsCircleInsideCircle(role.m_position, role.radiu, center, radius); };
}

auto Rectangle(Vec3 start, Vec3 direction, float length, float width) {
    return [=](const RoleBase& role) {
        return CMathf::IsCircleInsideRectangle(role.m_position, role.radiu, start, direction, length, width);
    };
}

// By distances in hundredths: the last of the nearest, but nobody who stands exactly on the aim.
void AddSingle(RoleList& targets, CampType camp, Vec3 aim, RoleSpan except) {
    RoleBase* found = nullptr;
    float best = singleReach;
    ForEnemies(camp, except, [&](RoleBase& enemy) {
        const float distance = CUtils::GetVectorLengthXZ(enemy.m_position, aim);
        // The bound shrinks with each find, and equality passes: enemies at 0.8, 0.5 and 0.5 yield
        // the third. One at exactly 1 still counts, one at 0 never does.
        if (distance > 0 && distance <= best) found = &enemy, best = distance;
        return true;
    });
    if (found) targets.Add(found);
}
}  // namespace

Ref<RoleBase> RoleManager::GetNearestTarget(CampType camp, Vec3 position, float distance, RoleSpan except) {
    RoleBase* found = nullptr;
    // A negative distance would turn into a positive reach when squared. Held at 0, it finds
    // nobody, since no square is below 0.
    float best = distance > 0 ? distance * distance : 0;
    ForEnemies(camp, except, [&](RoleBase& enemy) {
        const float squared = SquaredDistance(enemy.m_position, position);
        // Measured between centres, without the width of the body. The test is strict, so of two
        // equally near enemies the older one stays.
        if (squared < best) found = &enemy, best = squared;
        return true;
    });
    return found;
}

Ref<RoleBase> RoleManager::GetNearestTarget(RoleSpan roles, Vec3 position) {
    Ref<RoleBase> found;
    float best = listReach * listReach;
    for (auto role = roles.rbegin(); role != roles.rend(); ++role) {
        // An empty entry gets `best` as its distance and so fails the strict test below. Walking
        // from the back makes the newest win among equals; the reach of 50 is compared as 2500.
        const float squared = *role ? SquaredDistance((*role)->m_position, position) : best;
        if (squared < best) found = *role, best = squared;
    }
    return found;
}

Ref<RoleBase> RoleManager::GetTargetOne(CampType camp, RoleSpan struck, float spacing) {
    RoleBase* found = nullptr;
    float best = 0;
    ForEnemies(camp, {}, [&](RoleBase& enemy) {
        // `best` runs over all pairs of enemy and struck role. With a spacing of 6, pairs at 4 and
        // 7 give the one at 4, as 7 is out of reach. A struck enemy is skipped only against
        // himself, so he can still be chosen through his distance to another struck one.
        for (const Ref<RoleBase>& from : struck) {
            if (!from || from == &enemy) continue;
            const float distance = GroundDistance(enemy.m_position, from->m_position);
            if (distance < spacing && distance >= best) found = &enemy, best = distance;
        }
        return true;
    });
    return found;
}

void RoleManager::GetCircleTargets(RoleList& targets, CampType camp, Vec3 center, float radius, RoleSpan except) {
    Gather(targets, camp, except, 0, Circle(center, radius));
}

RoleList RoleManager::GetCircleExcept(CampType camp, Vec3 center, float radius, RoleSpan except) {
    RoleList targets;
    GetCircleTargets(targets, camp, center, radius, except);
    return targets;
}

RoleList RoleManager::GetCircleExceptTarget(CampType camp, Vec3 center, float radius, Ref<RoleBase> except) {
    // The span looks at the parameter itself, which lives until this call returns. An empty
    // `except` makes a span of one empty entry, which excludes nobody.
    return GetCircleExcept(camp, center, radius, {&except, 1});
}

void RoleManager::GetAngleTarget(RoleList& targets, const RoleBase& caster, CampType camp, Vec3 apex, float radius,
                                 float angle) {
    Gather(targets, camp, {}, 0, [&](const RoleBase& role) {
        // The test takes half the opening, to be laid on both sides of the caster's forward: an
        // angle of 90 is passed as 45.
        return CMathf::IsCircleInsideSector(role.m_position, role.radiu, apex, radius, caster.m_forward, angle / 2);
    });
}

void RoleManager::GetRectTarget(RoleList& targets, const RoleBase& caster, Vec3 start, float across, float ahead) {
    // The order of the two sizes turns round here: Rectangle wants the length along the direction
    // first, then the width.
    Gather(targets, caster.camp, {}, 0, Rectangle(start, caster.m_forward, ahead, across));
}

void RoleManager::GetRectangle(RoleList& targets, CampType camp, Vec3 start, Vec3 direction, float length, float width,
                               RoleSpan except) {
    // `except` must not be a view of `targets`, because its entries would be gone before the walk
    // reads them.
    targets.clear();
    Gather(targets, camp, except, 0, Rectangle(start, direction, length, width));
}

void RoleManager::GetskillTarget(RoleList& targets, CampType camp, const RangeData& range, Vec3 position,
                                 Vec3 direction, RoleSpan except) {
    // Sector and square get a direction of unit length, whatever length the caller's has; the
    // circle and the single target do not use it.
    const Vec3 ahead = UnitOf(direction);
    const int cap = range.data.target_num;
    switch (range.rangenum) {
        case SkillRangeEnum::E_Single:
            // Neither the range's size nor its cap matters here: the reach is singleReach, and at
            // most one enemy is added.
            return AddSingle(targets, camp, position, except);
        case SkillRangeEnum::E_Circle:
            return Gather(targets, camp, except, cap, Circle(position, range._range));
        case SkillRangeEnum::E_Sector:
            return Gather(targets, camp, except, cap, [&](const RoleBase& role) {
                return CMathf::IsCircleInsideSector(role.m_position, sectorBodyRadius, position, range._range, ahead,
                                                    range._angle / 2);
            });
        case SkillRangeEnum::E_Square:
            // For this shape _angle holds a width, not an angle: _range 8 and _angle 3 give a
            // strip 8 long and 3 wide.
            return Gather(targets, camp, except, cap, Rectangle(position, ahead, range._range, range._angle));
        default:
            return;
    }
}
