#pragma once
// A figure with a camera of its own that a page shows in a picture. It wears what the hero wears, and turns when the
// player drags the picture.
#include <map>

#include "engine/base/Rec.h"
#include "engine/scene/Describe.h"
#include "game/core/types/TableEnums.h"

class Animator;
class Camera;
class ClothCombine;
class GopoolRes;
class RawImage;

class ModelInfo : public Component {
public:
    static void Describe(Class<ModelInfo>& c);

    void Open(Ref<RawImage> image);
    void Refresh();
    void BuildClothes(const List<int>& clothIds);  // not when all of them are worn already
    void BuildEPos(const List<int>& equipIds);
    void ChangeWeapon(int equipId);

    void Created() override;
    void Destroyed() override;

private:
    void Hang(Ref<GopoolRes> model, E_RolePos anchor);

    Ref<ClothCombine> combine;
    Ref<Animator> m_animator;
    Ref<Camera> cam;
    List<int> mClothIds;
    List<Ref<GopoolRes>> models;
    std::map<int, Ref<GopoolRes>> weapon;  // by equipment id
};
