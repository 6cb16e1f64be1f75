/*
 * Makes pages below one kept root and hands out pictures to images. Pages are cached by lower-case
 * path in m_UiDic. The different ways to ask for a picture end in the LoadUITextrue that takes
 * bundle and name, which notes each sprite under its bundle without holding it. FixedStep reads
 * those notes and passes a bundle to ClearAtlas once it has gone unused long enough. Created has
 * to run before the first page is made, since pages hang below uiRoot.
 */
#include "game/core/resources/UIManager.h"

#include <algorithm>

#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Rect.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"

DESCRIBED(UIManager);

void UIManager::Describe(Class<UIManager>& c) {
    c.base<Component>()
        .method<Ref<Node>, UIManager, std::string>("GetUI", &UIManager::GetUI)
        .method("UnloadUI", &UIManager::UnloadUI)
        .method("ClearAtlas", &UIManager::ClearAtlas)
        .function(
            "LoadUITextrue",  // by bundle and name, by path or by id
            +[](Ref<Image> image, std::string pathOrId, std::string name) {
                // With a name, the second argument is a bundle. Without one, text that reads as a
                // number is a resource id and anything else a path, so "1203" goes to the table
                // and "icons/sword" does not.
                if (!name.empty())
                    Instance()->LoadUITextrue(*image, pathOrId, name);
                else if (const auto id = ParseInt(pathOrId))
                    Instance()->LoadUITextrue(*image, std::uint32_t(*id));
                else
                    Instance()->LoadUITextrue(*image, pathOrId);
            })
        .function(
            "LoadItemIcon", +[](Ref<Image> image, std::uint32_t item) { Instance()->LoadItemIcon(*image, item); })
        .function(
            "UnloadUITextrue",
            +[](Ref<Image> image) {
                if (image) Instance()->UnloadUITextrue(*image);
            })
        .field("uiRoot", &UIManager::uiRoot);
}

// A picture is in use while an image, or anything else, holds it beside its bundle: what goes with its page needs no
// giving back.
bool UIAtlasCfg::IsUsed() const {
    // The open bundle counts as one owner, so 1 means that nobody shows the picture. An expired
    // entry counts 0.
    return std::ranges::any_of(sprites, [](const auto& entry) { return entry.second.use_count() > 1; });
}

void UIManager::Created() {
    TUSingleton::Created();
    uiRoot = Node::Create("UIRoot");
    Scenes::Keep(*uiRoot);
}

Node* UIManager::Make(std::string_view path, Node* parent) {
    std::string full = Format("{0}/{1}", ABBelong::uiprefab, path);
    Ref<Node> node = ResMgr::CreateGo(ResMgr::GetBundlePath(full), ResMgr::GetAssetPath(full), true, parent);
    if (!node) return nullptr;
    node->SetLocalScale(1);
    node->SetLocalRotation(Quat(1, 0, 0, 0));
    return node.Get();
}

Node* UIManager::FindOrMake(std::string_view path) {
    // Looking up an unknown path leaves an empty entry, which the failure branch below takes out
    // again. An entry whose page is empty is filled anew.
    Ref<Node>& page = m_UiDic[Lower(path)];
    if (page) return page.Get();
    Node* made = Make(path, uiRoot.Get());
    if (!made) {
        m_UiDic.erase(Lower(path));
        return nullptr;
    }
    page = made;
    // The page is stored before its set-up, so a request for the same path from within InitOnce
    // finds it instead of making a second one.
    if (auto* view = made->Get<BaseUICtrl>()) view->InitOnce();
    return made;
}

Ref<Node> UIManager::GetUI(std::string path) {
    Node* page = FindOrMake(path);
    // Only shows the node; unlike the typed GetUI it does not call UIEnter.
    if (page) page->Show(true);
    return page;
}

void UIManager::UnloadUI(std::string path) {
    auto found = m_UiDic.find(Lower(path));
    if (found == m_UiDic.end()) return;
    if (found->second) found->second->Destroy();
    m_UiDic.erase(found);
    std::string full = Format("{0}/{1}", ABBelong::uiprefab, path);
    ABManager::UnLoadGo(ResMgr::GetBundlePath(full), 1, true);
}

void UIManager::LoadUITextrue(Image& image, std::string_view bundle, std::string_view name) {
    if (bundle.empty() || name.empty()) return;
    UIAtlasCfg& atlas = mAtlasDic[Lower(bundle)];
    std::weak_ptr<Sprite>& known = atlas.sprites[Lower(name)];
    std::shared_ptr<Sprite> sprite = known.lock();
    // An entry that is new or has expired is loaded and noted again. The note is weak, so it does
    // not count as a use in IsUsed.
    if (!sprite) known = sprite = ResMgr::LoadAsset<Sprite>(bundle, name, true);
    image.SetSprite(std::move(sprite));
}

void UIManager::LoadUITextrue(Image& image, std::string path) {
    LoadUITextrue(image, ResMgr::GetBundlePath(path), ResMgr::GetAssetPath(path));
}

void UIManager::LoadUITextrue(Image& image, std::uint32_t resource) {
    if (Rec<ResGameResData> row = GetRecordById<ResGameResData>(resource)) LoadUITextrue(image, row->path, row->name);
}

void UIManager::LoadItemIcon(Image& image, std::uint32_t item) {
    if (Rec<ResItemData> row = GetRecordById<ResItemData>(item)) LoadUITextrue(image, *row);
}
void UIManager::LoadUITextrue(Image& image, const ResItemData& item) {
    LoadUITextrue(image, item.icon_bundle, item.icon_name);
}

void UIManager::UnloadUITextrue(Image& image) { image.SetSprite(nullptr); }

// Does not ask IsUsed itself: a direct call gives the bundle up even while images show its
// pictures.
void UIManager::ClearAtlas(std::string bundle) {
    auto found = mAtlasDic.find(Lower(bundle));
    if (found == mAtlasDic.end()) return;
    for (auto& [name, sprite] : found->second.sprites) ResMgr::Unload(sprite.lock());
    mAtlasDic.erase(found);
}

void UIManager::FixedStep() {
    if (Clock::Game() < nextSweep) return;
    nextSweep = Clock::Game() + 1;
    // Bundles are collected first because ClearAtlas erases from mAtlasDic, which would break the
    // loop over it.
    std::vector<std::string> ended;
    for (auto& [bundle, atlas] : mAtlasDic) {
        if (atlas.IsUsed())
            atlas.unusedSince = -1;
        else if (atlas.unusedSince < 0)
            atlas.unusedSince = Clock::Game();
        else if (Clock::Game() - atlas.unusedSince >= atlasStaySeconds)
            ended.push_back(bundle);
    }
    for (const std::string& bundle : ended) ClearAtlas(bundle);
}
