#pragma once
// Makes an effect larger item by item, where scaling its node would blow up every spark as well. The items are the
// nodes below it that carry a ParticleObject:
//
//     <Node name="quake"><SkillParticleCtrl/>
//         <Node name="dust"><Particles …/><ParticleObject particleRadiusRate="1" particleEmissionRate="1"/></Node>
#include <vector>

#include "engine/draw/Particles.h"

class ShaderAlphaCurve;

// How strongly the settings of its node follow the scale; 0 leaves one alone. Nothing gets smaller than it was made.
class ParticleObject : public Component {
public:
    static void Describe(Class<ParticleObject>& c);
    float particleStartSizeRate = 0, particleRadiusRate = 0, particleEmissionRate = 0, particleStartSpeedRate = 0;
    float animationXYZRate = 0, animationRate = 0;  // the node's place and scale
    float animationDelayTime = 0;                   // seconds for which the node stays hidden

    void CtrlItemScale(float scale);  // always from the authored values, and starts the item anew
    void CtrlFxTransparent(float transparency);

private:
    struct Original {
        Particles::Range speed, size;
        Vec3 sizeLow, sizeHigh;
        float radius, rate;
        std::vector<Particles::Burst> bursts;
        int maximum;
        Color color, colorHigh;
        Gradient gradient;
    };
    void InitComponent();
    void ScaleParticles(float scale);

    bool initSize = false;
    Ref<Particles> particleObj;
    Original original{};
    Vec3 origanXYZ{0}, origanLocalScale{1};
};

class SkillParticleCtrl : public Component {
public:
    static void Describe(Class<SkillParticleCtrl>& c);
    bool ctrlLocalScale = false;  // scale the whole node after all
    float currentScale = 1, currentFxTransparent = 1;
    // For whoever makes the effect: TestScale shows it at these, with the sphere as a measure.
    Ref<Node> TestSphere;
    float testScale = 1, testAlpha = 1;

    void CtrlParticalSize(float scale) { Apply(scale, 1); }
    void TestScale();
    void TakeAllItems();
    void Created() override { TakeAllItems(); }

private:
    struct MeshObject {
        Ref<Renderer> renderer;
        const char* property;
        Color color;
    };
    void Apply(float scale, float transparency);
    void SetTransparency(float transparency);
    void CtrlItemDelay(Node& item, float seconds);

    std::vector<Ref<ParticleObject>> items;
    std::vector<Ref<ShaderAlphaCurve>> allAnimationItems;
    std::vector<MeshObject> allMeshItems;
};
