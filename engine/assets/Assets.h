#pragma once
// Assets by path, as content names them: "uis/uiatlas/panel" is the asset "panel" of the bundle "uis/uiatlas".
// A bundle opens at the first use and stays open while anybody holds it or something loaded from it.
// For the main thread only. A file that was replaced is noticed from the next frame on.
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/scene/Template.h"

class Assets {
public:
    // Where the bundles lie. Unset, nothing is found.
    static void SetFolder(std::filesystem::path folder);
    // The file of a bundle, when some are kept elsewhere than in the folder; null gives back the plain rule.
    static void SetLocator(std::function<std::filesystem::path(std::string_view bundle)> locator);

    static std::shared_ptr<Bundle> Open(std::string_view bundle);
    // Null and a log line when the path leads nowhere.
    template <class T>
    static std::shared_ptr<T> Load(std::string_view path) {
        return std::dynamic_pointer_cast<T>(Load(path, typeid(T)));
    }
    static std::shared_ptr<Asset> Load(std::string_view path, const std::type_info& type);
};

// A page, cell, model or effect: a tree of nodes that can be made any number of times.
class Prefab : public Asset {
public:
    explicit Prefab(std::shared_ptr<Template> tree) : tree(std::move(tree)) {}
    Node* Make(Node* parent = nullptr) const { return tree->Make(parent); }
    const std::shared_ptr<Template>& GetTemplate() const { return tree; }

private:
    std::shared_ptr<Template> tree;
};
