#include "engine/assets/Assets.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"

namespace {
std::filesystem::path& Folder() {
    static std::filesystem::path folder;
    return folder;
}
std::function<std::filesystem::path(std::string_view)>& Locator() {
    static std::function<std::filesystem::path(std::string_view)> locator;
    return locator;
}
}  // namespace

void Assets::SetFolder(std::filesystem::path folder) { Folder() = std::move(folder); }
void Assets::SetLocator(std::function<std::filesystem::path(std::string_view)> locator) {
    Locator() = std::move(locator);
}

std::shared_ptr<Bundle> Assets::Open(std::string_view bundle) {
    std::string name = Lower(bundle);
    return Bundle::Open(Locator() ? Locator()(name) : Folder() / name);
}

std::shared_ptr<Asset> Assets::Load(std::string_view path, const std::type_info& type) {
    std::size_t cut = path.rfind('/');
    if (cut == path.npos) {
        Log::Error("the asset path {0} names no bundle", path);
        return nullptr;
    }
    std::shared_ptr<Bundle> bundle = Open(path.substr(0, cut));
    return bundle ? bundle->Load(path.substr(cut + 1), type) : nullptr;
}
