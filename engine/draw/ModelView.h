#pragma once
// Shows a model on its node, moved by the Animator beside it if there is one. All figures of a model are one draw call.
#include "engine/draw/Animator.h"
#include "engine/draw/Renderer.h"

class ModelView : public Renderer {
public:
    static void Describe(Class<ModelView>& c);
    const std::shared_ptr<Model>& GetModel();
    void SetModel(std::shared_ptr<Model> value);

    // On top of the material's colour, without a material of its own: many figures may differ and share a draw call.
    Color tint;               // an alpha below 1 lets the background through
    Color shine{0, 0, 0, 1};  // added light: a hit, a freeze
    Vec3 lean{0};             // how far it is pushed over, in the world, for each unit of its height
    bool castsShadow = true;

    void Draw(DrawList& list) override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    std::string asset, look = "Model";  // the shader, where the template names no material
    std::shared_ptr<Model> model;
    Ref<Animator> animator;
};
