#pragma once
// Components that work on the materials of effects.
#include "engine/base/Rec.h"
#include "engine/draw/Curve.h"
#include "engine/draw/Renderer.h"

// Makes shaders while the game starts. Stands in the template "materials/doshader".
class ShaderLoader : public Component {
public:
    static void Describe(Class<ShaderLoader>& c);
    List<std::shared_ptr<Material>> materials;
    void PreloadShader();
    std::shared_ptr<Material> GetMaterial(std::string_view name) const;  // null when it is not among them

private:
    std::string GetShaders() const;
    void SetShaders(const std::string& names);  // between blanks
};

// Animates a colour of the material on its node. A channel without a curve stays as it is.
class ShaderAlphaCurve : public Component {
public:
    static void Describe(Class<ShaderAlphaCurve>& c);
    Curve rCurve, gCurve, bCurve, aCurve;  // by seconds
    int loopNum = 1;                       // passes; negative ones never end
    std::string alphaName = "_TintColor";
    float strength = 1;  // of the alpha

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void Step();
    Ref<Renderer> render;
    Color _color;
    double m_fBeginTime = 0;
    int loopnum = 0;  // passes that are over
    bool isOver = true;
};

// Fades all that is drawn below its node together, each from its own alpha.
class ShaderAlphaGroup : public Component {
public:
    static void Describe(Class<ShaderAlphaGroup>& c);
    struct MatComp {
        Ref<Renderer> render;
        std::string colorName;
        float alpha;
        void SetAlpha(float share) const;
    };
    float curEffectAlpha = 1;

    void Created() override;
    void Enabled() override { curEffectAlpha = 1; }
    void LateFrame() override;

private:
    std::vector<MatComp> mclist;
    float shown = 1;
};
