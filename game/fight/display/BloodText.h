#pragma once
// On a pooled text in the world: it starts near a role's anchor, moves and swells along its curves, and gives itself
// back when the longest has ended. An axis whose curve has ended jumps home, so a template lets them end together.
#include "engine/draw/Curve.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Node.h"

class GopoolRes;
class TextView;

class BloodText : public Component {
public:
    static void Describe(Class<BloodText>& c);
    // The colour tints that of the template. Without `raise` it sinks.
    void SetValue(Ref<GopoolRes> own, const Node& follow, Color color, const std::string& value, bool raise);
    void SetAlpha(float alpha);
    void TweenAlpha(float share);  // that part of the way to 0

    Curve positionXCuve{"0 0, 1 1"}, positionYCuve{"0 0, 1 1"}, scaleCuve{"0 0, 1 1"};  // by seconds

    void FindParts() override;
    void Frame() override;

private:
    void DoUpdate(float seconds);

    Ref<GopoolRes> battleRes;
    Ref<TextView> m_tMesh;
    Color ownColor;
    Vec3 oriPos{0};
    double m_fBeginTime = 0;
    float staytime = 1;
    bool mRaise = true;
};
