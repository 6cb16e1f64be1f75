#pragma once
// Pages and pictures. A page is made once for each path, kept when it is left and entered again at the next request;
// list rows and other pieces are made anew each time. Paths ("uiloading/UILoading") ignore case.
#include <map>
#include <string>
#include <string_view>

#include "engine/draw/Sprite.h"
#include "game/core/framework/Singleton.h"
#include "game/core/resources/BaseUICtrl.h"

// The pictures of one bundle that pages asked for. The open bundle holds them, and so does whoever shows one.
struct UIAtlasCfg {
    std::map<std::string, std::weak_ptr<Sprite>, std::less<>> sprites;
    double unusedSince = -1;  // game time; negative while any is shown
    bool IsUsed() const;
};

struct ResItemData;

class UIManager : public TUSingleton<UIManager> {
public:
    static constexpr double atlasStaySeconds = 30;
    static void Describe(Class<UIManager>& c);

    // The view of the page, set up and shown; empty when there is no such page or its view is another class.
    template <class T>
    Ref<T> GetUI(std::string_view path) {
        Node* page = FindOrMake(path);
        T* view = page ? page->Get<T>() : nullptr;
        if (view) view->UIEnter();
        return view;
    }
    Ref<Node> GetUI(std::string path);
    // A new piece below a parent or in the current scene, set up but not entered.
    template <class T>
    Ref<T> GetItemUI(std::string_view path, Ref<Node> parent = nullptr) {
        Node* item = Make(path, parent.Get());
        if (item) item->SetLocalPosition(Vec3(0));
        T* view = item ? item->Get<T>() : nullptr;
        if (view) view->InitOnce();
        return view;
    }
    void UnloadUI(std::string path);  // destroys the page; the next request makes it again

    // Shows a picture by item, by resource id, or by its path "bundle/name". An unknown id changes nothing, a missing
    // picture shows none.
    void LoadUITextrue(Image& image, std::string_view bundle, std::string_view name);
    void LoadUITextrue(Image& image, std::string path);
    void LoadUITextrue(Image& image, std::uint32_t resource);
    void LoadUITextrue(Image& image, const ResItemData& item);  // its icon
    void LoadItemIcon(Image& image, std::uint32_t item);
    void UnloadUITextrue(Image& image);
    void ClearAtlas(std::string bundle);

    Ref<Node> uiRoot;

    void Created() override;
    void FixedStep() override;

private:
    Node* FindOrMake(std::string_view path);
    Node* Make(std::string_view path, Node* parent);
    std::map<std::string, Ref<Node>> m_UiDic;
    std::map<std::string, UIAtlasCfg, std::less<>> mAtlasDic;
    double nextSweep = 0;
};
