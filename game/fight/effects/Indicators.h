#pragma once
// The mark on the ground that warns of a blow, and fills up until it lands.
#include <array>

#include "engine/scene/Component.h"
#include "game/core/types/TableEnums.h"
#include "game/fight/skills/events/SkillEvtBase.h"

class GopoolRes;
class Renderer;

// Places and shapes the mark. It lies on the root of the mark's template.
class PellhornIndMgr : public Component {
public:
    static void Describe(Class<PellhornIndMgr>& c);
    Ref<Node> indicator, indicator_back;  // what is drawn; without the first, its own node
    std::string colorParam = "_Color";

    void Created() override;
    void ChangeColor(Color color, bool change);  // without `change`, back to the template's
    void SetRange(Vec3 locate, float range);
    void SetAngle(Vec3 locate, Vec3 dir, float angle);  // 360: the whole disc
    void SetLength(Vec3 locate, Vec3 dir, float length) { SetRect(locate, dir, length, 1); }
    void SetWidth(Vec3 locate, Vec3 dir, float width);
    void SetRect(Vec3 locate, Vec3 dir, float length, float width);  // `locate` is the middle of its near side
    void SetDir(Vec3 dir);
    void SetPos(Vec3 pos);
    void SetProgress(float progress) { SetFloat("_Duration", progress); }
    static Vec3 GetPos(Vec3 locate, Vec3 dir, float offset, float max);

private:
    struct Face {
        Ref<Renderer> renderer;
        Color defaultColor;
    };
    void SetFloat(std::string_view property, float value);
    std::array<Face, 2> faces;
};

// Shows a mark for its time, wherever its `pos` and `dir` are moved meanwhile.
class SkillEvtIndicator : public SkillEvtBase {
public:
    struct Shape {
        SkillRangeEnum rangeType = SkillRangeEnum::E_none;
        float range = 0;  // radius, or length
        float angle = 0;  // degrees of a sector, or width
    } shape;
    float lastTime = 0;

protected:
    virtual std::uint32_t GetResource() const;  // 0: the shape has no mark
    void OnInitEvt() override;
    void OnUpdateImp(float deltaTime) override;
    void OnCleanEvt() override;

private:
    void Place();
    Ref<GopoolRes> res;
    Ref<PellhornIndMgr> mgr;
};

// Follows the aim of its skill by itself.
class SkillEvtIndicator_Splat : public SkillEvtIndicator {
protected:
    std::uint32_t GetResource() const override;
    void OnUpdateImp(float deltaTime) override;
};
