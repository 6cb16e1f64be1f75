/*
 * Keeps the list of enabled renderers and settles which material each one uses. The material is
 * found at the first GetMaterial: the one that was set, else the one loaded from the asset path,
 * else what the subclass makes.
 */
#include "engine/draw/Renderer.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/draw/WorldPainter.h"

static std::vector<Renderer*> renderers;

DESCRIBED(Renderer);

void Renderer::Describe(Class<Renderer>& c) {
    c.base<Component>()
        .field("material", &Renderer::asset)
        .property("sortingOrder", &Renderer::GetSortingOrder, &Renderer::SetSortingOrder);
}

const std::vector<Renderer*>& Renderer::GetActive() { return renderers; }
void Renderer::Enabled() { renderers.push_back(this); }
void Renderer::Disabled() { std::erase(renderers, this); }

void Renderer::CopyFrom(const Component& original, const CopyMap&) {
    const Renderer& other = static_cast<const Renderer&>(original);
    // An own material is copied, so that changing one renderer leaves the other alone; a shared
    // one stays shared, and a missing one is still found later.
    material = other.isOwn ? other.material->Copy() : other.material;
    isOwn = other.isOwn;
}

const std::shared_ptr<Material>& Renderer::GetMaterial() {
    if (!material && !asset.empty()) material = Assets::Load<Material>(asset);
    if (!material) material = MakeMaterial();
    return material;
}

void Renderer::SetMaterial(std::shared_ptr<Material> value) {
    material = std::move(value);
    isOwn = false;
}

Material& Renderer::OwnMaterial() {
    // Copies once; later calls return the same material until SetMaterial clears the flag.
    if (!isOwn) material = GetMaterial()->Copy();
    isOwn = true;
    return *material;
}

void Renderer::DrawInPage(const PageView& page) {
    static DrawList list;
    const CameraView view(page.view, page.projection);
    list.Begin(view, nullptr);
    Draw(list);
    WorldPainter::Draw(list, WorldLight::OfPages(), page.alpha);
}
