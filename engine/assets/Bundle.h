#pragma once
// A bundle: one zip file of assets, written by the packer for each content folder. Mapped into memory and indexed by
// lower-case name; every read checks size and CRC. Readers share it, so letting go of it never waits for them.
//
// A library that owns a kind of asset registers how its bytes become one:
//     static const bool known = AssetKind::Register<Texture>(".png", &Texture::Load);
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

class Bundle;

class Asset {
public:
    virtual ~Asset() = default;
    const std::string& GetName() const { return name; }                  // as it was asked for, without the bundle
    const std::shared_ptr<Bundle>& GetBundle() const { return source; }  // null when it was made at run time

private:
    friend class Bundle;
    std::string name;
    std::shared_ptr<Bundle> source;  // kept open, so that the asset is found again while anybody holds it
};

class Bytes : public Asset {  // the plain content of an entry
public:
    std::string text;
};

class AssetRequest {  // an asset that is loaded over several frames
public:
    virtual ~AssetRequest() = default;
    virtual bool IsDone() const = 0;
    virtual float GetProgress() const = 0;
    virtual std::shared_ptr<Asset> Get() const = 0;  // null before it is done, and when it failed
};

class AssetKind {
public:
    using Loader = std::function<std::shared_ptr<Asset>(Bundle& bundle, std::string_view name, std::string bytes)>;
    template <class T>
    static bool Register(std::string_view ending, Loader loader) {
        return Register(typeid(T), ending, std::move(loader));
    }
    static bool Register(const std::type_info& type, std::string_view ending, Loader loader);
};

class Bundle : public std::enable_shared_from_this<Bundle> {
public:
    // The same bundle for everybody who opens the file. Null and a log line when it is missing or damaged.
    static std::shared_ptr<Bundle> Open(const std::filesystem::path& file);
    ~Bundle();

    // The asset of that name and kind; loaded once while anybody holds it. Null and a log line when it is missing.
    template <class T>
    std::shared_ptr<T> Load(std::string_view name) {
        return std::dynamic_pointer_cast<T>(Load(name, typeid(T)));
    }
    std::shared_ptr<Asset> Load(std::string_view name, const std::type_info& type);
    std::shared_ptr<AssetRequest> LoadSlowly(std::string_view name, const std::type_info& type);
    template <class T>
    bool Has(std::string_view name) const {
        return Has(name, typeid(T));
    }
    bool Has(std::string_view name, const std::type_info& type) const;

    // One entry by its full name with its ending, from any thread. Null and a log line when it is damaged.
    std::optional<std::string> Read(std::string_view entry) const;
    std::vector<std::string> GetEntries() const;
    const std::filesystem::path& GetFile() const;

private:
    friend class SlowLoad;
    Bundle();
    std::shared_ptr<Asset> Finish(std::string_view name, const std::type_info& type, std::string bytes);
    struct Content;
    std::unique_ptr<Content> content;
};

// What the packer wrote: every bundle's name and the bundles that its assets refer to. The asset
// "AssetBundleManifest" of the bundle "gameassetbundle".
class Manifest : public Asset {
public:
    std::vector<std::string> GetBundles() const;
    std::vector<std::string> GetDependencies(std::string_view bundle) const;     // direct
    std::vector<std::string> GetAllDependencies(std::string_view bundle) const;  // indirect too, no duplicates

private:
    friend class ManifestReader;
    std::map<std::string, std::vector<std::string>, std::less<>> bundles;
};
