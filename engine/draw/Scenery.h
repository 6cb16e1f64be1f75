#pragma once
// Everything that stands still in a scene: trees, rocks, grass. Thousands of copies of a few models, one draw call
// each.
#include "engine/draw/Model.h"
#include "engine/draw/PropList.h"
#include "engine/draw/Renderer.h"

class PropSet : public Asset {
public:
    static std::shared_ptr<PropSet> Load(Bundle& bundle, std::string_view name, std::string bytes);
    std::vector<PropGroup> groups;
};

class Scenery : public Renderer {
public:
    static void Describe(Class<Scenery>& c);
    // Shows another model, or none, where this one and its variants (MODEL_x) stand. The first swap that fits holds.
    void Swap(std::string model, std::string other);
    const std::string& GetShown(const std::string& model) const;

    void Created() override;
    void Draw(DrawList& list) override;

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    void Arrange();  // again when the node was moved
    struct Patch {   // neighbours that are seen or left out together
        Vec3 center;
        float radius;
        std::vector<ModelInstance> figures;
    };
    struct Kind {
        std::shared_ptr<Model> model;
        float reach;
        bool castsShadow;
        std::vector<Patch> patches;
    };
    std::string asset;
    std::shared_ptr<PropSet> props;
    std::vector<std::pair<std::string, std::string>> swaps;
    std::uint32_t placeVersion = 0;
    std::vector<Kind> kinds;
};
