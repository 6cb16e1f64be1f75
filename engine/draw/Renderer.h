#pragma once
// Base of everything in the world that is drawn: figures, particles, trails, lines, texts, marks on the ground. World
// cameras draw those on their layers; one that stands in a page is drawn at its place between the page's widgets.
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

class DrawList;

class Renderer : public Component, public DrawnInPage {
public:
    static void Describe(Class<Renderer>& c);
    static const std::vector<Renderer*>& GetActive();

    // Shared by everybody who shows the same.
    const std::shared_ptr<Material>& GetMaterial();
    void SetMaterial(std::shared_ptr<Material> value);
    // This renderer's own from now on: changes touch nobody else.
    Material& OwnMaterial();

    // Larger ones are drawn later, among what is see-through; in a page see DrawnInPage.
    int GetSortingOrder() const override { return sortingOrder; }
    void SetSortingOrder(int value) { sortingOrder = value; }

    // Adds what is to be seen to the list. Called for each camera and for its shadows together.
    virtual void Draw(DrawList& list) = 0;
    void DrawInPage(const PageView& view) override;

    void Enabled() override;
    void Disabled() override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;

protected:
    virtual std::shared_ptr<Material> MakeMaterial() const = 0;  // when the template names none

private:
    std::string asset;  // path of the material
    std::shared_ptr<Material> material;
    bool isOwn = false;
    int sortingOrder = 0;
};
