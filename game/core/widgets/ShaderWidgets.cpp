/*
 * Three components that work on materials. ShaderLoader keeps a list of shared materials, set as
 * text, and prepares their shaders on request. ShaderAlphaCurve reads a colour once when it is
 * created and then writes it every frame from its curves until its passes are over.
 * ShaderAlphaGroup notes the alpha of each renderer below it when it is created and scales those
 * values whenever curEffectAlpha changes.
 */
#include "game/core/widgets/ShaderWidgets.h"

#include "engine/base/Strings.h"
#include "engine/draw/WorldShaders.h"
#include "engine/scene/Describe.h"

DESCRIBED(ShaderLoader);
DESCRIBED(ShaderAlphaCurve);
DESCRIBED(ShaderAlphaGroup);

void ShaderLoader::Describe(Class<ShaderLoader>& c) {
    c.base<Component>()
        .property("materials", &ShaderLoader::GetShaders, &ShaderLoader::SetShaders)
        .method("PreloadShader", &ShaderLoader::PreloadShader);
}

std::string ShaderLoader::GetShaders() const {
    std::string names;
    // Joined by single blanks, the form that SetShaders splits again.
    for (const auto& material : materials) names += (names.empty() ? "" : " ") + material->GetShader();
    return names;
}
void ShaderLoader::SetShaders(const std::string& names) {
    materials.clear();
    for (std::string_view name : Split(names, ' '))
        if (!name.empty()) materials.Add(Material::GetShared(name));
}

void ShaderLoader::PreloadShader() {
    for (const auto& material : materials) WorldShaders::Prepare(material->GetShader());
}

std::shared_ptr<Material> ShaderLoader::GetMaterial(std::string_view name) const {
    for (const auto& material : materials)
        if (material->GetShader() == name) return material;
    return nullptr;
}

namespace {
// The member is a template argument, so both lambdas know it without capturing anything.
template <Curve ShaderAlphaCurve::*member>
void AddCurve(Class<ShaderAlphaCurve>& c, const char* name) {
    c.property(
        name, [](const ShaderAlphaCurve& self) { return (self.*member).ToText(); },
        [](ShaderAlphaCurve& self, const std::string& text) { self.*member = Curve(text); });
}
}  // namespace

void ShaderAlphaCurve::Describe(Class<ShaderAlphaCurve>& c) {
    c.base<Component>()
        .field("loopNum", &ShaderAlphaCurve::loopNum)
        .field("alphaName", &ShaderAlphaCurve::alphaName)
        .field("strength", &ShaderAlphaCurve::strength);
    AddCurve<&ShaderAlphaCurve::rCurve>(c, "rCurve");
    AddCurve<&ShaderAlphaCurve::gCurve>(c, "gCurve");
    AddCurve<&ShaderAlphaCurve::bCurve>(c, "bCurve");
    AddCurve<&ShaderAlphaCurve::aCurve>(c, "aCurve");
}

void ShaderAlphaCurve::Created() {
    render = GetNode().Get<Renderer>();
    // The starting colour supplies the channels that have no curve.
    if (render) _color = render->OwnMaterial().GetColor(alphaName);
}

void ShaderAlphaCurve::Enabled() {
    loopnum = 0;
    isOver = !render;
    m_fBeginTime = Clock::Game();
    // Draws the start of the curves at once, so the colour left from an earlier run is not shown
    // for a frame.
    Frame();
}

void ShaderAlphaCurve::Frame() {
    if (isOver || !render) return;
    // Comes before the check of the time, so the value at the end of a pass is still drawn.
    Step();
    // The longest curve sets the length of a pass for all channels.
    const float duration = std::max({rCurve.GetEnd(), gCurve.GetEnd(), bCurve.GetEnd(), aCurve.GetEnd()});
    if (Clock::Game() - m_fBeginTime < duration) return;
    // With 2 passes the counter reaches 1, then 2, and stops there. A negative loopNum is never
    // counted, and 0 still plays one pass.
    isOver = loopNum >= 0 && ++loopnum >= loopNum;
    m_fBeginTime = Clock::Game();
}

void ShaderAlphaCurve::Step() {
    const float time = float(Clock::Game() - m_fBeginTime);
    if (!rCurve.keys.empty()) _color.r = rCurve.At(time);
    if (!gCurve.keys.empty()) _color.g = gCurve.At(time);
    if (!bCurve.keys.empty()) _color.b = bCurve.At(time);
    // The cap applies before strength: a curve value of 1.4 with strength 0.5 gives 0.5, while a
    // strength above 1 can still exceed 1.
    if (!aCurve.keys.empty()) _color.a = strength * std::min(aCurve.At(time), 1.f);
    render->OwnMaterial().SetColor(alphaName, _color);
}

void ShaderAlphaGroup::Describe(Class<ShaderAlphaGroup>& c) {
    c.base<Component>().field("curEffectAlpha", &ShaderAlphaGroup::curEffectAlpha);
}

void ShaderAlphaGroup::Created() {
    for (Renderer* renderer : GetNode().GetAllBelow<Renderer>())
        for (const char* name : {"_Color", "_TintColor"})
            if (const auto& material = renderer->GetMaterial(); material->Has(name)) {
                mclist.push_back({renderer, name, material->GetColor(name).a});
                // One colour per renderer: _TintColor is looked at only if there is no _Color.
                // Renderers with neither are left out of the fading.
                break;
            }
}

void ShaderAlphaGroup::LateFrame() {
    // Nothing is written while the value stays the same, starting from 1, at which the materials
    // have their own alpha.
    if (std::exchange(shown, curEffectAlpha) == curEffectAlpha) return;
    for (const MatComp& each : mclist) each.SetAlpha(curEffectAlpha);
}

void ShaderAlphaGroup::MatComp::SetAlpha(float share) const {
    if (!render) return;
    Color color = render->OwnMaterial().GetColor(colorName);
    // Scales the alpha noted at the start, not the current one, so repeated fades do not add up:
    // 0.8 at a share of 0.5 gives 0.4, and a share of 1 brings back 0.8.
    color.a = alpha * share;
    render->OwnMaterial().SetColor(colorName, color);
}
