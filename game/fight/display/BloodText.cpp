#include "game/fight/display/BloodText.h"

#include "engine/draw/Flats.h"
#include "game/core/resources/ResMgr.h"
#include "game/fight/display/CameraMotion.h"

namespace {
constexpr float scatterAside = 1, scatterUp = 0.5f;

// Sideways as the player sees it, whichever way the camera has turned.
Vec3 Right() { return CameraMotion::Main() ? CameraMotion::Main()->GetNode().GetRight() : Vec3(1, 0, 0); }

void DescribeCurve(Class<BloodText>& c, const char* name, Curve BloodText::*curve) {
    c.property(
        name, [curve](BloodText& text) { return (text.*curve).ToText(); },
        [curve](BloodText& text, std::string keys) { text.*curve = Curve(keys); });
}
}  // namespace

DESCRIBED(BloodText);
void BloodText::Describe(Class<BloodText>& c) {
    c.base<Component>();
    DescribeCurve(c, "positionXCuve", &BloodText::positionXCuve);
    DescribeCurve(c, "positionYCuve", &BloodText::positionYCuve);
    DescribeCurve(c, "scaleCuve", &BloodText::scaleCuve);
}

void BloodText::FindParts() {
    m_tMesh = GetNode().GetBelow<TextView>();
    if (m_tMesh) ownColor = m_tMesh->color;
}

void BloodText::SetValue(Ref<GopoolRes> own, const Node& follow, Color color, const std::string& value, bool raise) {
    battleRes = own;
    mRaise = raise;
    m_tMesh->SetText(value);
    m_tMesh->color = {ownColor.r * color.r, ownColor.g * color.g, ownColor.b * color.b, 1};
    staytime = std::max({positionXCuve.GetEnd(), positionYCuve.GetEnd(), scaleCuve.GetEnd()});
    oriPos = follow.GetPosition() + Right() * Random::Range(-scatterAside, scatterAside);
    oriPos.y += Random::Range(-scatterUp, scatterUp);
    m_fBeginTime = Clock::Game();
    DoUpdate(0);
}

void BloodText::Frame() {
    const float seconds = float(Clock::Game() - m_fBeginTime);
    if (seconds < staytime && CameraMotion::Main())
        DoUpdate(seconds);
    else
        ResMgr::UnloadCreate(std::exchange(battleRes, nullptr));
}

void BloodText::DoUpdate(float seconds) {
    const auto along = [seconds](const Curve& curve) { return seconds < curve.GetEnd() ? curve.At(seconds) : 0; };
    const float rise = mRaise ? along(positionYCuve) : -along(positionYCuve);
    GetNode().SetPosition(oriPos + Right() * along(positionXCuve) + Vec3(0, rise, 0));
    GetNode().SetLocalScale(scaleCuve.At(seconds));
}

void BloodText::SetAlpha(float alpha) { m_tMesh->color.a = alpha; }

void BloodText::TweenAlpha(float share) { m_tMesh->color.a *= 1 - std::clamp(share, 0.0f, 1.0f); }
