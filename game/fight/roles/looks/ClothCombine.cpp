/*
 * Loads the clothes by id, packs their pictures into one, and merges their meshes into the
 * figure's own model. BuildCloth undoes the last dressing through Clean before it starts, so
 * clothes never pile up. The model kept in bare is both what Clean puts back and the sign that
 * there is something to undo.
 */
#include "game/fight/roles/looks/ClothCombine.h"

#include <bit>

#include "engine/draw/ModelView.h"
#include "game/core/resources/ResMgr.h"

DESCRIBED(ClothCombine);

namespace {
constexpr int robe = 93002;
constexpr std::string_view looseHair = "mawei";  // swings by itself, so it is not merged
constexpr const char* mainPicture = "_MainTex";
constexpr int largestAtlas = 1024;
}  // namespace

void ClothCombine::Describe(Class<ClothCombine>& c) {
    c.base<Component>().field("target", &ClothCombine::target).field("obi", &ClothCombine::obi);
}

int ClothCombine::get2Pow(int value) {
    // The result is strictly above the value: 300 gives 512, but 512 gives 1024. Values below 1
    // give 2, and large ones stop at 1024.
    return int(std::bit_ceil(unsigned(std::clamp(value, 1, largestAtlas - 1) + 1)));
}

ModelView* ClothCombine::GetView() const { return (target ? *target : GetNode()).GetBelow<ModelView>(); }

void ClothCombine::BuildCloth(const List<int>& ids) {
    if (obi) obi->Show(ids.Contains(robe));
    ModelView* view = GetView();
    if (!view || !view->GetModel()) return;
    // Must happen before Clean and only while undressed, since a dressed figure's material may
    // hold the packed picture instead of its own.
    if (!bare) barePicture = view->GetMaterial()->GetPicture(mainPicture);
    Clean();
    bare = view->GetModel();

    std::vector<Model::Part> parts;
    std::vector<std::shared_ptr<Texture>> pictures;
    for (int id : ids) {
        const Ref<GopoolRes> cloth = ResMgr::CreateGoRes(std::uint32_t(id));
        if (!cloth) continue;
        for (ModelView* part : cloth->obj()->GetAllBelow<ModelView>()) {
            if (!part->GetModel() || part->GetNode().GetName().find(looseHair) != std::string::npos) continue;
            parts.push_back({part->GetModel()});
            // Added even when there is no picture, so that pictures[i], and later places[i],
            // belongs to parts[i].
            pictures.push_back(part->GetMaterial()->GetPicture(mainPicture));
        }
        ResMgr::UnloadCreate(cloth);
    }

    int width = 0, height = 0;
    for (const std::shared_ptr<Texture>& picture : pictures)
        if (picture) width += picture->GetWidth(), height += picture->GetHeight();
    if (width > 0) {
        std::vector<Area> places;
        view->OwnMaterial().SetPicture(mainPicture, PackPictures(pictures, get2Pow(width), get2Pow(height), places));
        for (std::size_t i = 0; i < parts.size(); ++i) parts[i].uv = places[i];
    }
    view->SetModel(parts.empty() ? bare : bare->Merge(parts));
}

void ClothCombine::Clean() {
    ModelView* view = bare ? GetView() : nullptr;
    if (!view) return;
    view->SetModel(std::exchange(bare, nullptr));
    if (view->GetMaterial()->GetPicture(mainPicture) != barePicture)
        view->OwnMaterial().SetPicture(mainPicture, barePicture);
}
