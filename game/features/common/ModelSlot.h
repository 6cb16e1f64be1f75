#pragma once
// The piece "model": a pooled model that stands in a page, as large as the piece allows. The slot gives it back when it
// is hidden and takes a new one when it is shown again or a map change has emptied the pools, so a page only says who
// stands there:
//
//     CtrlUI->Pet->ShowModel(pet.model_id);
//     CtrlUI->Hero->Show([skin](Node& stand) { return RoleManager::BuildRoleModelUI(skin, stand); });
#include <functional>

#include "game/core/resources/GopoolMgr.h"

class ModelSlot : public Component {
public:
    static void Describe(Class<ModelSlot>& c);
    using Maker = std::function<Ref<GopoolRes>(Node& stand)>;

    void ShowModel(std::uint32_t resource);  // 0 is nobody; the one who stands there already stays as he is
    void Show(Maker maker);
    void Clear() { Show(nullptr); }
    void Play(const std::string& clip);  // once, then he stands idle again
    Ref<Node> GetModel() const { return model ? model->obj() : nullptr; }

    float turn = 20;  // degrees by which he looks past the player

    void Enabled() override { Build(); }
    void Disabled() override { Release(); }
    void Frame() override;

private:
    void Build();
    void Release();
    void Fit();

    Maker maker;
    std::uint32_t resource = 0;
    Ref<GopoolRes> model;
    Vec2 fittedTo{0};
};
