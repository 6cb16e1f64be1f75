#pragma once
// Base of every view: pages, panels, list cells and popups. A view is set up once, entered each time it is shown and
// left when its system is; leaving takes away the listeners that were added through it. The classes made from
// content/pages derive from it and know their widgets.
#include "engine/base/Rec.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/core/widgets/UITween.h"

// How the content root moves on screens taller than 16:9.
enum class AlighType { None = 0, Align_top = 1, Align_bottom = 2, Align_stretch = 3 };

class BaseUICtrl : public Component {
public:
    static void Describe(Class<BaseUICtrl>& c);

    virtual void LoadParam() {}
    virtual void InitOnce();  // after the page was made; the manager of pages calls it
    void Destroyed() override { ClearListener(); }
    virtual void UIEnter();
    virtual void UILeave();

    // The callback becomes the button's only one, or joins those it has.
    void AddBtnListener(Ref<Button> button, std::function<void()> callback);
    void AddBtnClickListeners(Ref<Button> button, std::function<void()> callback);
    void AddTogListener(Ref<Toggle> toggle, std::function<void(bool)> callback);
    // Takes all listeners from the buttons and toggles that were used through this view.
    void ClearListener();

    // Lets go of the pictures of loadImg and loadedTex, which a page names by loads="1", while the view stays. With the
    // view they go by themselves.
    void UnLoadRes();
    void LoadImg(Ref<Image> image) { loadImgList.Add(image); }
    void LoadTexture(Ref<RawImage> image) { loadRawImgList.Add(image); }
    void Clear();

    List<Ref<Image>> loadImg, loadImgList;
    List<Ref<RawImage>> loadedTex, loadRawImgList;
    float unloadDelay = 120;
    Ref<Rect> RootRect;  // the child "ViewRoot"
    AlighType alignType = AlighType::None;
    List<Ref<UITweenHandler>> handler;  // those below that belong to no group

protected:
    // For the generated classes: the widget at a path below this view, or the node itself.
    template <class T>
    void TakePart(Ref<T>& part, std::string_view path) {
        Node* node = GetNode().Find(path);
        if constexpr (std::is_same_v<T, Node>)
            part = node;
        else
            part = node ? node->Get<T>() : nullptr;
        if (!part) MissPart(path);
    }
    template <class T>
    void TakePart(List<Ref<T>>& parts, std::string_view path) {
        Ref<T> part;
        TakePart(part, path);
        parts.Add(part);
    }
    void TakeGiven(std::string_view path);

    List<Ref<Button>> m_Buttons;
    List<Ref<Toggle>> m_Toggles;

private:
    void MissPart(std::string_view path) const;
};
