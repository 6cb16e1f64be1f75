/*
 * Sets a view up, shows and hides it, and keeps track of the listeners and pictures that it has to
 * let go of. InitOnce gathers the tweens and fits the content root to tall screens. Buttons and
 * toggles that get a callback through the view are remembered, and leaving or destroying it clears
 * them, so callbacks have to be added again for the next showing. Parts that are not found are
 * logged and do not stop the view.
 */
#include "game/core/resources/BaseUICtrl.h"

#include "engine/base/Log.h"
#include "engine/device/Window.h"
#include "engine/scene/Describe.h"

DESCRIBED_ENUM(AlighType, {{"None", 0}, {"Align_top", 1}, {"Align_bottom", 2}, {"Align_stretch", 3}});
DESCRIBED(BaseUICtrl);

void BaseUICtrl::Describe(Class<BaseUICtrl>& c) {
    c.base<Component>()
        .field("loadImg", &BaseUICtrl::loadImg)
        .field("loadedTex", &BaseUICtrl::loadedTex)
        .field("loadImgList", &BaseUICtrl::loadImgList)
        .field("loadRawImgList", &BaseUICtrl::loadRawImgList)
        .field("unloadDelay", &BaseUICtrl::unloadDelay)
        .field("RootRect", &BaseUICtrl::RootRect)
        .field("alignType", &BaseUICtrl::alignType)
        .field("handler", &BaseUICtrl::handler)
        .method("LoadParam", &BaseUICtrl::LoadParam)
        .method("InitOnce", &BaseUICtrl::InitOnce)
        .method("UIEnter", &BaseUICtrl::UIEnter)
        .method("UILeave", &BaseUICtrl::UILeave)
        .method("AddBtnListener", &BaseUICtrl::AddBtnListener)
        .method("AddBtnClickListeners", &BaseUICtrl::AddBtnClickListeners)
        .method("AddTogListener", &BaseUICtrl::AddTogListener)
        .method("ClearListener", &BaseUICtrl::ClearListener)
        .method("UnLoadRes", &BaseUICtrl::UnLoadRes)
        .method("LoadImg", &BaseUICtrl::LoadImg)
        .method("LoadTexture", &BaseUICtrl::LoadTexture)
        .method("Clear", &BaseUICtrl::Clear);
}

void BaseUICtrl::InitOnce() {
    // Emptied first, so that a second call does not list the tweens twice.
    handler.clear();
    for (UITweenHandler* tween : GetNode().GetAllBelow<UITweenHandler>())
        if (tween->group == 0) handler.Add(tween);
    Node* root = GetNode().Find("ViewRoot");
    RootRect = root ? root->GetRect() : nullptr;
    constexpr float plainScreen = 1.7777778f, moved = 60;  // 16:9; units that clear the edge of a taller one
    // A screen of 1080 by 2400 gives 2.22 and goes on; 1080 by 1920 is exactly 16:9 and stays as
    // it is.
    if (!RootRect || float(Window::GetHeight()) / float(Window::GetWidth()) <= plainScreen) return;
    // Only the lower edge rises, so the content gets 60 units shorter and its top stays. This adds
    // to the present offset, so each further call would raise it again.
    if (alignType == AlighType::Align_stretch) RootRect->SetOffsetMin(RootRect->GetOffsetMin() + Vec2(0, moved));
    if (alignType == AlighType::Align_bottom) RootRect->SetAnchoredPosition({0, moved});
}

void BaseUICtrl::UIEnter() { GetNode().Show(true); }

void BaseUICtrl::UILeave() {
    GetNode().Show(false);
    ClearListener();
}

void BaseUICtrl::AddBtnListener(Ref<Button> button, std::function<void()> callback) {
    // An empty callback leaves the button's present listeners alone, as this comes before the
    // clearing.
    if (!callback) return;
    button->onClick.Clear();
    AddBtnClickListeners(button, std::move(callback));
}

void BaseUICtrl::AddBtnClickListeners(Ref<Button> button, std::function<void()> callback) {
    if (!callback) return;
    button->onClick.Add(std::move(callback));
    m_Buttons.Add(button);
}

void BaseUICtrl::AddTogListener(Ref<Toggle> toggle, std::function<void(bool)> callback) {
    if (!callback) return;
    // Joins the listeners already there; adding the same callback again without ClearListener
    // between makes it run twice for one change.
    toggle->onValueChanged.Add(std::move(callback));
    m_Toggles.Add(toggle);
}

void BaseUICtrl::ClearListener() {
    // Clears the whole button, including listeners that others added to it. A widget may be gone
    // before its view, hence the check.
    for (Ref<Button> button : m_Buttons)
        if (button) button->onClick.Clear();
    for (Ref<Toggle> toggle : m_Toggles)
        if (toggle) toggle->onValueChanged.Clear();
    m_Buttons.clear();
    m_Toggles.clear();
}

// The lists themselves stay, so pictures set again later can be let go of by another call.
void BaseUICtrl::UnLoadRes() {
    for (Ref<Image> image : loadImg)
        if (image) image->SetSprite(nullptr);
    for (Ref<RawImage> image : loadedTex)
        if (image) image->SetTexture(nullptr);
}

// Forgets the widgets noted by LoadImg and LoadTexture but leaves their pictures in place.
void BaseUICtrl::Clear() {
    loadImgList.clear();
    loadRawImgList.clear();
}

void BaseUICtrl::TakeGiven(std::string_view path) {
    Node* node = GetNode().Find(path);
    // A node that has both kinds of widget counts as an Image; one with neither is reported like a
    // missing node.
    if (Image* image = node ? node->Get<Image>() : nullptr) return loadImg.Add(image);
    if (RawImage* image = node ? node->Get<RawImage>() : nullptr) return loadedTex.Add(image);
    MissPart(path);
}

void BaseUICtrl::MissPart(std::string_view path) const {
    Log::Error("the view {0} has no part \"{1}\"", GetNode().GetName(), path);
}
