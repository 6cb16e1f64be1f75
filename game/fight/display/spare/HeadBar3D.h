#pragma once
// A bar made of sprites that hangs in the world, for what has no bar on the screen. It lies on a pooled object.
#include "engine/scene/Describe.h"
#include "engine/scene/Node.h"

class GopoolRes;

class HeadBar3D : public Component {
public:
    static void Describe(Class<HeadBar3D>& c);
    void Init(Ref<GopoolRes> own, int value, int order);  // full or empty; drawn `order` later than it was made
    void SetBloodBar(float amount);                       // 0 to 1; it glides there, and is hidden once it is empty
    float FillAmount() const { return fillAmount; }
    void Clean();

    Ref<Node> bloodRender;  // the fill, whose width is scaled

private:
    void Reorder(int by);
    Ref<GopoolRes> mBloodBarRes;
    float fillAmount = 1, m_BloodLength = 0;
    int sortingOrder = 0;
};
