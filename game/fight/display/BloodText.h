#pragma once
// On a pooled text in the world: it starts near a role's anchor, moves and swells along its curves, and gives itself
// back when the longest has ended. An axis whose curve has ended jumps home, so a template lets them end together.
//
// Texts are drawn before all figures, and equally large near and far. They step aside for the hero, and newer ones and
// name plates push them up. One that would be pushed far from its role ends early, and so do the oldest of a throng.
#include "engine/draw/Curve.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Node.h"
#include "game/fight/display/ScreenRoom.h"

class Camera;
class GopoolRes;
class TextView;

class BloodText : public Component {
public:
    static void Describe(Class<BloodText>& c);
    // The colour tints that of the template. Without `raise` it sinks.
    void SetValue(Ref<GopoolRes> own, const Node& follow, Color color, const std::string& value, bool raise);
    void SetAlpha(float alpha);
    void TweenAlpha(float share);  // that part of the way to 0
    const ScreenBox& GetBox() const { return box; }

    Curve positionXCuve{"0 0, 1 1"}, positionYCuve{"0 0, 1 1"}, scaleCuve{"0 0, 1 1"};  // by seconds

    void FindParts() override;
    void LateFrame() override;

private:
    static void ArrangeAll();
    bool FindPlace(const Camera& camera, const std::optional<ScreenBox>& hero, const ScreenRoom& room);
    void DoUpdate(const Camera& camera);
    float GetAge() const { return float(Clock::Game() - m_fBeginTime); }

    Ref<GopoolRes> battleRes;
    Ref<TextView> m_tMesh;
    Color ownColor;
    Vec3 oriPos{0};
    ScreenBox box;
    Vec2 pushed{0};  // from the place that its curves give it
    Vec2 lag{0};     // how far what is drawn is behind the last pushes
    double m_fBeginTime = 0;
    float staytime = 1;
    bool mRaise = true, isNew = false;
};
