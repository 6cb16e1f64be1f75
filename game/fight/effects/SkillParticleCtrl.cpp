/*
 * Scales and fades an effect from values noted beforehand, so that repeated calls do not add up.
 * TakeAllItems sorts what lies below the node into three lists: particle items, alpha curves, and
 * meshes with a colour that can be faded. CtrlParticalSize and TestScale both go through Apply,
 * which fades all three lists first and then scales either the whole node or the particle items
 * one by one. What is added below the node later is left out until TakeAllItems runs again.
 */
#include "game/fight/effects/SkillParticleCtrl.h"

#include "game/core/widgets/ShaderWidgets.h"

DESCRIBED(ParticleObject);
DESCRIBED(SkillParticleCtrl);

namespace {

constexpr const char* colorStr[] = {"_Alpha", "_BaseColor", "_MainColor", "_TintColor"};  // the first that there is
constexpr float leastTestAlpha = 0.01f;

// A rate of 0.5 at scale 3 gives 1.5; at scale 1.5 it would give 0.75 and is raised to 1. A rate
// of 0 therefore gives 1 at every scale.
float Factor(float rate, float scale) { return std::max(1.f, rate * scale); }
Particles::Range Times(Particles::Range range, float factor) {
    return {range.low * factor, range.high * factor, range.isRange};
}
Color Times(Color color, float factor) {
    return {color.r * factor, color.g * factor, color.b * factor, color.a * factor};
}

}  // namespace

void ParticleObject::Describe(Class<ParticleObject>& c) {
    c.base<Component>()
        .field("particleStartSizeRate", &ParticleObject::particleStartSizeRate)
        .field("particleRadiusRate", &ParticleObject::particleRadiusRate)
        .field("particleEmissionRate", &ParticleObject::particleEmissionRate)
        .field("particleStartSpeedRate", &ParticleObject::particleStartSpeedRate)
        .field("animationXYZRate", &ParticleObject::animationXYZRate)
        .field("animationRate", &ParticleObject::animationRate)
        .field("animationDelayTime", &ParticleObject::animationDelayTime);
}

void ParticleObject::InitComponent() {
    // Both public methods call this first, so the authored values are noted once, before either of
    // them writes to the node or its particles.
    if (std::exchange(initSize, true)) return;
    origanXYZ = GetNode().GetLocalPosition();
    origanLocalScale = GetNode().GetLocalScale();
    particleObj = GetNode().Get<Particles>();
    if (!particleObj) return;
    const Particles& p = *particleObj;
    // Filled by position: the order here must stay that of the fields in Original.
    original = {p.startSpeed, p.startSize, p.startSizeLow, p.startSizeHigh,  p.radius,       p.rate,
                p.bursts,     p.maximum,   p.startColor,   p.startColorHigh, p.startGradient};
}

void ParticleObject::CtrlItemScale(float scale) {
    InitComponent();
    if (particleObj) ScaleParticles(scale);
    // Without a rate for place or scale the node is neither moved nor switched off and on.
    if (animationXYZRate == 0 && animationRate == 0) return;
    GetNode().SetLocalPosition(origanXYZ * Factor(animationXYZRate, scale));
    GetNode().SetLocalScale(origanLocalScale * Factor(animationRate, scale));
    // Hiding and showing starts what runs on the node anew. It also leaves the node shown, so a
    // delay has to hide it afterwards.
    GetNode().Show(false);
    GetNode().Show(true);
}

void ParticleObject::ScaleParticles(float scale) {
    Particles& p = *particleObj;
    const float size = Factor(particleStartSizeRate, scale), emission = Factor(particleEmissionRate, scale);
    p.startSpeed = Times(original.speed, Factor(particleStartSpeedRate, scale));
    p.startSize = Times(original.size, size);
    p.startSizeLow = original.sizeLow * size;
    p.startSizeHigh = original.sizeHigh * size;
    p.radius = original.radius * Factor(particleRadiusRate, scale);
    p.rate = original.rate * emission;
    // Copied afresh before the counts are multiplied. With an emission rate of 1, a burst of 10
    // becomes 20 at scale 2 and then 30 at scale 3, not 60.
    p.bursts = original.bursts;
    for (Particles::Burst& burst : p.bursts) burst.count *= emission;
    // Comes last, so that the new run begins with all the settings above.
    p.Restart();
}

void ParticleObject::CtrlFxTransparent(float transparency) {
    InitComponent();
    if (!particleObj) return;
    Particles& p = *particleObj;
    // Fewer particles may live at once as the effect fades: 50 become 25 at 0.5, but at least 1
    // remains.
    p.maximum = std::max(1, int(float(original.maximum) * transparency));
    // The plain colours are multiplied in all four channels, whereas the keys of the gradient
    // below change only in alpha.
    p.startColor = Times(original.color, transparency);
    p.startColorHigh = Times(original.colorHigh, transparency);
    p.startGradient = original.gradient;
    for (Gradient::Key& key : p.startGradient.keys) key.color.a *= transparency;
}

void SkillParticleCtrl::Describe(Class<SkillParticleCtrl>& c) {
    c.base<Component>()
        .field("ctrlLocalScale", &SkillParticleCtrl::ctrlLocalScale)
        .field("TestSphere", &SkillParticleCtrl::TestSphere)
        .field("testScale", &SkillParticleCtrl::testScale)
        .field("testAlpha", &SkillParticleCtrl::testAlpha)
        .method("CtrlParticalSize", &SkillParticleCtrl::CtrlParticalSize)
        .method("TestScale", &SkillParticleCtrl::TestScale);
}

void SkillParticleCtrl::TakeAllItems() {
    const Node& root = GetNode();
    // This list is appended to, unlike the other two, which are assigned whole; without clearing,
    // a second call would double it.
    allMeshItems.clear();
    for (Renderer* renderer : root.GetAllBelow<Renderer>()) {
        if (CastTo<Particles>(*renderer)) {
            // Must happen before the ParticleObjects are collected below, or those added here
            // would be missing from `items`.
            renderer->GetNode().GetOrAdd<ParticleObject>();  // without rates it only follows the transparency
            continue;
        }
        const Material* material = renderer->GetMaterial().get();
        // A mesh with a ShaderAlphaCurve is faded through the strength of that curve instead.
        if (!material || renderer->GetNode().Get<ShaderAlphaCurve>()) continue;
        const auto property = std::ranges::find_if(colorStr, [&](const char* name) { return material->Has(name); });
        // A material with none of the four properties is not listed, so its mesh does not fade.
        if (property != std::end(colorStr))
            allMeshItems.push_back({renderer, *property, material->GetColor(*property)});
    }
    const auto scaled = root.GetAllBelow<ParticleObject>();
    items.assign(scaled.begin(), scaled.end());
    const auto curves = root.GetAllBelow<ShaderAlphaCurve>();
    allAnimationItems.assign(curves.begin(), curves.end());
}

void SkillParticleCtrl::TestScale() {
    if (TestSphere) {
        TestSphere->Show(true);
        // Twice the scale, so that a sphere of diameter 1 shows `testScale` as its radius.
        TestSphere->SetLocalScale(2 * testScale);
    }
    Apply(testScale, testAlpha > 0 ? testAlpha : leastTestAlpha);
}

void SkillParticleCtrl::Apply(float scale, float transparency) {
    currentScale = scale;
    // Before the scaling, because that restarts the particles, which should start with the new
    // colours.
    SetTransparency(transparency);
    // In this mode the items keep their own settings, and their delays are not used.
    if (ctrlLocalScale) return GetNode().SetLocalScale(scale);
    // A timer left from an earlier call would show an item too soon after it is hidden again
    // below.
    CancelTimers();
    for (const Ref<ParticleObject>& item : items) {
        if (!item) continue;
        item->CtrlItemScale(scale);
        // Has to follow CtrlItemScale, which may have just shown the node.
        if (item->animationDelayTime > 0) CtrlItemDelay(item->GetNode(), item->animationDelayTime);
    }
}

void SkillParticleCtrl::CtrlItemDelay(Node& item, float seconds) {
    item.Show(false);
    // The node may be gone when the time is up, so the timer holds a reference and tests it.
    After(seconds, [node = Ref<Node>(item)] {
        if (node) node->Show(true);
    });
}

// Only a change is applied: a material of its own would cost each renderer a draw call.
void SkillParticleCtrl::SetTransparency(float transparency) {
    // The value starts at 1, so a first call with 1 changes nothing and creates no materials.
    if (std::exchange(currentFxTransparent, transparency) == transparency) return;
    for (const Ref<ParticleObject>& item : items)
        if (item) item->CtrlFxTransparent(transparency);
    for (const Ref<ShaderAlphaCurve>& curve : allAnimationItems)
        if (curve) curve->strength = transparency;
    // Reckoned from the noted alpha: 0.8 becomes 0.4 at a transparency of 0.5, and 0.8 again at 1.
    for (const MeshObject& mesh : allMeshItems)
        if (mesh.renderer)
            mesh.renderer->OwnMaterial().SetColor(mesh.property, mesh.color.WithAlpha(mesh.color.a * transparency));
}
