/*
 * Turns the shape of a skill event into a pooled mark on the ground and keeps it up to date. At
 * its start the event picks a resource by shape, finds the PellhornIndMgr on the visual and sets
 * colour, cut, place and progress; each update then places the mark again before it writes the
 * progress. The component turns these values into the transform of its node and into properties of
 * one or two materials. The splat variant only exchanges the resource and reads its aim from the
 * skill before the common update. Cleaning resets the shape, so it must be set before each start.
 */
#include "game/fight/effects/Indicators.h"

#include "engine/draw/Renderer.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/types/LogOnce.h"
#include "game/fight/Directions.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/roles/RoleBase.h"
#include "game/fight/skills/SkillInstance.h"

DESCRIBED(PellhornIndMgr);

namespace {

constexpr float fullCircle = 360;
constexpr Color friendlyMark{0.3f, 0.72f, 1, 0.7f};  // red is for what the player should fear

struct Mark {
    SkillRangeEnum shape;
    std::uint32_t plain, splat;  // resources
};
constexpr Mark marks[] = {
    {SkillRangeEnum::E_Circle, 12000011, 12000001},
    {SkillRangeEnum::E_Sector, 12000011, 12000002},
    {SkillRangeEnum::E_Square, 12000012, 12000003},
};
// A shape that is not in the table gives an empty Mark, whose two ids are 0.
Mark MarkOf(SkillRangeEnum shape) {
    const auto found = std::ranges::find(marks, shape, &Mark::shape);
    return found == std::end(marks) ? Mark{} : *found;
}

}  // namespace

void PellhornIndMgr::Describe(Class<PellhornIndMgr>& c) {
    c.base<Component>()
        .field("indicator", &PellhornIndMgr::indicator)
        .field("indicator_back", &PellhornIndMgr::indicator_back)
        .field("colorParam", &PellhornIndMgr::colorParam);
}

// Without an `indicator_back` the second face keeps an empty renderer, which the loops over
// `faces` skip.
void PellhornIndMgr::Created() {
    faces[0].renderer = (indicator ? *indicator : GetNode()).Get<Renderer>();
    if (indicator_back) faces[1].renderer = indicator_back->Get<Renderer>();
    for (Face& face : faces)
        if (face.renderer) face.defaultColor = face.renderer->GetMaterial()->GetColor(colorParam);
}

void PellhornIndMgr::SetFloat(std::string_view property, float value) {
    for (const Face& face : faces)
        if (face.renderer) face.renderer->OwnMaterial().SetFloat(property, value);
}

void PellhornIndMgr::ChangeColor(Color color, bool change) {
    for (const Face& face : faces)
        if (face.renderer) face.renderer->OwnMaterial().SetColor(colorParam, change ? color : face.defaultColor);
}

void PellhornIndMgr::SetPos(Vec3 pos) { GetNode().SetPosition(pos); }
void PellhornIndMgr::SetDir(Vec3 dir) { GetNode().SetForward(dir); }

void PellhornIndMgr::SetRange(Vec3 locate, float range) {
    SetPos(locate);
    GetNode().SetLocalScale({range, 1, range});
}

void PellhornIndMgr::SetAngle(Vec3 locate, Vec3 dir, float angle) {
    SetPos(locate);
    SetDir(dir);
    // A whole disc switches the cut off and leaves `_Angle` as it was. Other angles are brought
    // below a full turn: 450 becomes 90.
    SetFloat("_Sector", angle == fullCircle ? 0 : 1);
    if (angle != fullCircle) SetFloat("_Angle", std::fmod(angle, fullCircle));
}

void PellhornIndMgr::SetWidth(Vec3 locate, Vec3 dir, float width) {
    SetPos(locate);
    SetDir(dir);
    GetNode().SetLocalScale({width, 1, 1});
}

void PellhornIndMgr::SetRect(Vec3 locate, Vec3 dir, float length, float width) {
    // The node stands at the middle of the strip: with a length of 6 it lies 3 ahead of `locate`.
    // `dir` is not normalised here, so it must have length 1.
    SetPos(locate + dir * (length / 2));
    SetDir(dir);
    GetNode().SetLocalScale({width, 1, length});
}

Vec3 PellhornIndMgr::GetPos(Vec3 locate, Vec3 dir, float offset, float max) {
    // The offset is held between 0 and `max`: 7 with a `max` of 5 gives 5, and -2 gives 0.
    return locate + UnitOf(dir) * std::max(0.f, std::min(offset, max));
}

std::uint32_t SkillEvtIndicator::GetResource() const { return MarkOf(shape.rangeType).plain; }

void SkillEvtIndicator::OnInitEvt() {
    res = ResMgr::CreateGoRes(GetResource(), false, pos, dir);
    if (!res) return LogOnce("fly resId is null:{0}", GetResource());
    duration = lastTime;
    mgr = res->GetComponent<PellhornIndMgr>();
    if (!mgr) return;
    // Called for the other camps too, since a pooled mark may still have the friendly colour.
    mgr->ChangeColor(friendlyMark, m_role && m_role->camp == CampType::E_BLUE);
    // Circle and sector share the plain resource, so a circle must also clear the cut that a
    // sector may have left.
    if (shape.rangeType != SkillRangeEnum::E_Square)
        mgr->SetAngle(pos, dir, shape.rangeType == SkillRangeEnum::E_Sector ? shape.angle : fullCircle);
    Place();
    mgr->SetProgress(0);  // a mark from the pool is still full
}

void SkillEvtIndicator::Place() {
    if (shape.rangeType == SkillRangeEnum::E_Square) return mgr->SetRect(pos, dir, shape.range, shape.angle);
    mgr->SetRange(pos, shape.range);
    mgr->SetDir(dir);
}

void SkillEvtIndicator::OnUpdateImp(float) {
    // Either is empty when the start found no visual or no component on it.
    if (!res || !mgr) return;
    Place();
    mgr->SetProgress(GetProgress());
}

void SkillEvtIndicator::OnCleanEvt() {
    shape = {};
    lastTime = 0;
    // Let go before the visual returns to the pool, where another event may take it.
    mgr = nullptr;
    ReturnVisual(res);
}

std::uint32_t SkillEvtIndicator_Splat::GetResource() const { return MarkOf(shape.rangeType).splat; }

void SkillEvtIndicator_Splat::OnUpdateImp(float deltaTime) {
    // The aim is copied first because the common update places the mark by it. A sector only turns
    // and keeps the place it was given.
    dir = skill->SkillDir;
    if (shape.rangeType != SkillRangeEnum::E_Sector) pos = skill->SkillPos;
    SkillEvtIndicator::OnUpdateImp(deltaTime);
}
