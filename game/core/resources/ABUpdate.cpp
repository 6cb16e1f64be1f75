#include "game/core/resources/ABUpdate.h"

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "game/core/framework/DownloadKey.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/resources/ABManager.h"
#include "game/core/resources/FileHelper.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/LocalText.h"

namespace {
// These are shown before the tables are opened.
const LocalText checkingText{"检测本地资源", "檢測本機資源", "Checking the installed files"};
const LocalText amountText{"需要下载的资源数量为{0},总大小{1}kb", "需要下載的資源數量為{0},總大小{1}kb",
                           "{0} files to download, {1} kb in all"};
const LocalText progressText{"需要下载资源个数{0}/{1}\n当前资源={2},进度={3}%100",
                             "需要下載資源個數{0}/{1}\n目前資源={2},進度={3}%100", "Downloading {0} of {1}\n{2}: {3}%"};

constexpr std::string_view listName = "assetbundleConfig_Android";
constexpr double listSeconds = 5, bundleSeconds = 600;  // to wait for each

// The signed list that the downloaded bundles belong to, kept beside them. Another version of the game brings newer
// bundles of its own and begins without one.
std::string KeptList() {
    return Format("{0}/{1}_{2}", AssetPath::persistBundleCfgDataPath(), listName, Device::GetVersion());
}
std::string Sign(std::string_view list, std::string_view signature) {
    return Format("{0}\n{1}", Trim(signature), list);
}
// A list is named after the version of the game that it is for: 2.5.12, 2.5.12a, 2.5.12b. The bundles of an older one
// would take the place of newer ones, and those of a later one may be more than this game can read.
bool IsForThisGame(const AssetHashCfg& bundle) {
    const std::string own = Device::GetVersion();
    const std::string_view version = bundle.version;
    return StartsWith(version, own) && (version == own || std::isalpha(version[own.size()]));
}
// The bundles of a signed list; nothing when the signature or a line is wrong, or the list is for another version.
std::optional<ABUpdate::Bundles> ReadSigned(std::string_view text) {
    const std::size_t end = text.find('\n');
    const std::string_view list = end == text.npos ? "" : text.substr(end + 1);
    if (!DownloadKey::HasSigned(list, text.substr(0, end))) {
        Log::Error("the list of downloaded bundles is not signed by the game's key");
        return std::nullopt;
    }
    std::optional<ABUpdate::Bundles> bundles = ABUpdate::ReadList(list);
    if (!bundles || std::ranges::all_of(*bundles, [](const auto& entry) { return IsForThisGame(entry.second); }))
        return bundles;
    Log::Info("the list of bundles is for another version of the game");
    return std::nullopt;
}

std::string FileOf(const AssetHashCfg& bundle) {
    return Format("{0}/{1}{2}{3}", AssetPath::persistBundleCfgDataPath(), bundle.abname, AssetPath::bundle_split_affix,
                  bundle.version);
}
std::string FileBeside(const AssetHashCfg& bundle) { return FileOf(bundle) + ".download"; }

bool Fits(const AssetHashCfg& bundle, std::string_view bytes) {
    return std::int64_t(bytes.size()) == bundle.length && RecordCodec::GetMD5(bytes) == bundle.md5;
}
bool HasLength(const std::string& file, const AssetHashCfg& bundle) {
    std::error_code error;
    return std::filesystem::file_size(file, error) == std::uintmax_t(bundle.length) && !error;
}
bool Holds(const std::string& file, const AssetHashCfg& bundle) {
    if (!HasLength(file, bundle)) return false;
    std::optional<std::string> bytes = ReadFile(file);
    return bytes && Fits(bundle, *bytes);
}

// Lower-case parts of letters, digits, "_", "-" and inner dots.
bool IsBundleName(std::string_view name) {
    for (std::string_view part : Split(name, '/')) {
        if (part.empty() || part.front() == '.') return false;
        for (char c : part)
            if (!(c >= 'a' && c <= 'z') && !(c >= '0' && c <= '9') && !std::strchr("_-.", c)) return false;
    }
    return true;
}
}  // namespace

std::optional<ABUpdate::Bundles> ABUpdate::ReadList(std::string_view text) {
    Bundles bundles;
    std::string version;
    for (std::string_view line : Split(text, '\n')) {
        std::vector<std::string_view> parts = Split(Trim(line), ',');
        if (parts.size() == 1 && parts[0].empty()) continue;
        if (parts.size() == 2 && parts[0] == "version" && IsBundleName(parts[1])) {
            version = parts[1];
            continue;
        }
        std::optional<std::int64_t> length = parts.size() == 3 ? ParseInt(parts[2]) : std::nullopt;
        AssetHashCfg bundle{std::string(parts[0]), "", length.value_or(-1), true, version};
        if (bundle.length < 0 || !IsBundleName(parts[0]) || bundles.contains(bundle.abname)) {
            Log::Error("the update list has a wrong line: {0}", line);
            return std::nullopt;
        }
        bundle.md5 = parts[1];
        bundles[bundle.abname] = std::move(bundle);
    }
    return bundles;
}

bool ABUpdate::HasSource() { return DownloadKey::IsSet() && !Settings::Text("update.source").empty(); }

void ABUpdate::UseDownloaded() {
    const std::optional<std::string> kept = DownloadKey::IsSet() ? FileHelper::GetFileBytes(KeptList()) : std::nullopt;
    Bundles bundles = kept ? ReadSigned(*kept).value_or(Bundles()) : Bundles();
    for (auto& [name, bundle] : bundles) bundle.isPersistPath = HasLength(FileOf(bundle), bundle);
    AssetPath::InitBundlepath(bundles);
}

void ABUpdate::Started() { Run(); }

Routine ABUpdate::Run() {
    mDownloadDesc = checkingText();
    if (HasSource()) co_await Update();
    m_bLoaded = true;
}

Routine ABUpdate::Update() {
    co_await Fetch(std::string(listName), 1 << 20, listSeconds);
    if (!m_body) co_return;
    const std::string list = *m_body;
    co_await Fetch(Format("{0}.sig", listName), 1 << 10, listSeconds);
    if (!m_body) co_return;
    m_list = Sign(list, *m_body);
    const std::optional<Bundles> source = ReadSigned(m_list);
    if (!source) co_return;
    m_source = *source;
    if (IsUpToDate()) co_return;
    co_await FindMissing();
    co_await Download();
    if (m_missing.empty()) TakeOver();
}

// After most starts. While the list is the one that was taken over, a look at the lengths is enough.
bool ABUpdate::IsUpToDate() const {
    return ReadFile(KeptList()) == m_list && std::ranges::all_of(m_source, [](const auto& entry) {
               return HasLength(FileOf(entry.second), entry.second) ||
                      HasLength(AssetPath::loadPath() + "/" + entry.first, entry.second);
           });
}

// One bundle a frame: their digests take a while.
Routine ABUpdate::FindMissing() {
    m_missing.clear();
    for (auto& [name, bundle] : m_source) {
        bundle.isPersistPath = !Holds(AssetPath::loadPath() + "/" + name, bundle);
        if (bundle.isPersistPath && !Holds(FileOf(bundle), bundle)) m_missing[name] = bundle;
        co_await NextFrame();
    }
}

Routine ABUpdate::Download() {
    totalDownLoadCount = int(m_missing.size());
    double length = 0;
    for (const auto& [name, bundle] : m_missing) length += double(bundle.length);
    mDownloadDesc = Format(amountText(), totalDownLoadCount, length / 1024);
    Log::Info(mDownloadDesc);
    const Bundles wanted = m_missing;
    for (const auto& [name, bundle] : wanted) {
        ++currentDownCount;
        assetbundlename = name;
        if (!Holds(FileBeside(bundle), bundle)) {
            co_await Fetch(name, bundle.length, bundleSeconds);
            const bool good = m_body && Fits(bundle, *m_body);
            if (m_body && !good) Log::Error("the downloaded bundle {0} is not the one of the list", name);
            FileHelper::CreateFolder(std::filesystem::path(FileOf(bundle)).parent_path().string());
            if (!good || !WriteFileSafely(FileBeside(bundle), *m_body)) continue;
        }
        m_missing.erase(name);
    }
}

Routine ABUpdate::Fetch(std::string file, std::int64_t length, double seconds) {
    m_body.reset();
    const std::string from = Settings::Text("update.source") + "/" + file;
    if (!StartsWith(from, "http")) {
        m_body = FileHelper::GetFileBytes(from);
        co_return;
    }
    std::shared_ptr<HttpCall> call =
        Http::Send({.url = from, .timeout = seconds, .maxBytes = std::max<std::int64_t>(length, 1)});
    while (!call->IsDone()) {
        if (totalDownLoadCount > 0)
            mDownloadDesc = Format(progressText(), currentDownCount, totalDownLoadCount, assetbundlename,
                                   int(std::ceil(call->GetProgress() * 100)));
        co_await NextFrame();
    }
    if (call->Succeeded())
        m_body = call->GetBody();
    else
        Log::Warning("{0} was not downloaded: {1}", from, call->GetError());
}

// The list is the last to change: until then the old bundles are the ones in use.
void ABUpdate::TakeOver() {
    std::set<std::string> kept{KeptList()};
    for (const auto& [name, bundle] : m_source) {
        if (!bundle.isPersistPath) continue;
        std::error_code none;
        std::filesystem::rename(FileBeside(bundle), FileOf(bundle), none);  // an unchanged one has nothing beside it
        kept.insert(FileOf(bundle));
    }
    if (!WriteFileSafely(KeptList(), m_list)) return Log::Error("the update list cannot be written");
    for (const std::string& file : FileHelper::GetFolderAllFiles(AssetPath::persistBundleCfgDataPath()))
        if (!kept.contains(file)) FileHelper::DeleteFile(file);
    // What is open or was read from them belongs to the old ones.
    UseDownloaded();
    ResMgr::UnloadAll(true);
    ABManager::TryReLoadManifest();
    TableResMgr::Instance()->Forget();
}
