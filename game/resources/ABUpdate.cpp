/*
 * Brings the asset bundles up to date from the configured source, then tells the asset paths which
 * ones to take from the download folder. Run passes through Update to UseDownloaded, so the
 * earlier bundles still serve when the update gives up halfway. Update fetches the list and its
 * signature, works out what is missing, downloads it beside the files in use and swaps it in only
 * when nothing is missing any more. Fetch leaves its result in m_body, which is empty after a
 * failure and is overwritten by the next call.
 */
#include "game/resources/ABUpdate.h"

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "game/framework/DownloadKey.h"
#include "game/records/RecordCodec.h"
#include "game/resources/ABManager.h"
#include "game/resources/FileHelper.h"

namespace {
constexpr std::string_view listName = "assetbundleConfig_Android";
constexpr double longestDownload = 600;  // seconds for one bundle

// The list that the downloaded bundles belong to, kept beside them. Another version of the game brings newer bundles of
// its own and begins without one.
std::string KeptList() {
    return Format("{0}/{1}_{2}", AssetPath::persistBundleCfgDataPath(), listName, Device::GetVersion());
}
std::string FileOf(const AssetHashCfg& bundle) {
    return Format("{0}/{1}{2}{3}", AssetPath::persistBundleCfgDataPath(), bundle.abname, AssetPath::bundle_split_affix,
                  bundle.version);
}
std::string FileBeside(const AssetHashCfg& bundle) { return FileOf(bundle) + ".download"; }

bool Fits(const AssetHashCfg& bundle, std::string_view bytes) {
    return std::int64_t(bytes.size()) == bundle.length && RecordCodec::GetMD5(bytes) == bundle.md5;
}
bool Holds(const std::string& file, const AssetHashCfg& bundle) {
    std::error_code error;
    // The size is compared first, which spares reading and digesting a file that cannot match. A
    // missing file ends here too, through the error code.
    if (std::filesystem::file_size(file, error) != std::uintmax_t(bundle.length) || error) return false;
    std::optional<std::string> bytes = ReadFile(file);
    return bytes && Fits(bundle, *bytes);
}

// Lower-case parts of letters, digits, "_", "-" and inner dots.
bool IsBundleName(std::string_view name) {
    // The names become parts of file paths, so "ui/main.ab" passes while "ui/../main" is refused
    // at its second part.
    for (std::string_view part : Split(name, '/')) {
        if (part.empty() || part.front() == '.') return false;
        for (char c : part)
            if (!(c >= 'a' && c <= 'z') && !(c >= '0' && c <= '9') && !std::strchr("_-.", c)) return false;
    }
    return true;
}
}  // namespace

// One wrong line rejects the whole list. After the line "version,2.1" the line "ui/main,ab12,300"
// gives the bundle ui/main with the digest ab12, the length 300 and the version 2.1; a later
// version line changes only the bundles below it.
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
        // A missing or unreadable length becomes -1, so the check below refuses it together with
        // negative ones.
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

// Works from the kept list and not from m_source: after a complete TakeOver that is the new list,
// otherwise the one from before. A list that is missing or cannot be read counts as empty.
void ABUpdate::UseDownloaded() {
    std::optional<std::string> list = FileHelper::GetFileBytes(KeptList());
    Bundles bundles = list ? ReadList(*list).value_or(Bundles()) : Bundles();
    for (auto& [name, bundle] : bundles) bundle.isPersistPath = FileHelper::FileIsExist(FileOf(bundle));
    AssetPath::InitBundlepath(bundles);
    ABManager::TryReLoadManifest();
}

void ABUpdate::Started() { Run(); }

Routine ABUpdate::Run() {
    mDownloadDesc = "检测本地资源";
    if (!Settings::Text("update.source").empty()) co_await Update();
    UseDownloaded();
    m_bLoaded = true;
}

Routine ABUpdate::Update() {
    co_await Fetch(std::string(listName), 1 << 20);
    // Copied out, because fetching the signature clears m_body.
    std::optional<std::string> list = m_body;
    co_await Fetch(Format("{0}.sig", listName), 1 << 10);
    if (!list || !m_body) co_return;
    // Checked on the raw text before it is parsed, since the bundles are later judged by the
    // digests in this list.
    if (!DownloadKey::HasSigned(*list, *m_body)) {
        Log::Error("the update list is not signed by the game's key");
        co_return;
    }
    std::optional<Bundles> source = ReadList(*list);
    if (!source) co_return;
    m_list = *list;
    m_source = *source;
    co_await FindMissing();
    co_await Download();
    // After a partial download nothing is swapped. The finished ".download" files stay, and the
    // next run finds them in Download and fetches only the rest.
    if (m_missing.empty()) TakeOver();
}

// One bundle a frame: their digests take a while.
Routine ABUpdate::FindMissing() {
    m_missing.clear();
    for (auto& [name, bundle] : m_source) {
        // True means that the copy under loadPath does not match the list, so the bundle has to
        // come from the download folder. It is missing only if the copy there does not match
        // either.
        bundle.isPersistPath = !Holds(AssetPath::loadPath() + "/" + name, bundle);
        if (bundle.isPersistPath && !Holds(FileOf(bundle), bundle)) m_missing[name] = bundle;
        co_await NextFrame();
    }
}

Routine ABUpdate::Download() {
    totalDownLoadCount = int(m_missing.size());
    double length = 0;
    for (const auto& [name, bundle] : m_missing) length += double(bundle.length);
    mDownloadDesc = Format("需要下载的资源数量为{0},总大小{1}kb", totalDownLoadCount, length / 1024);
    Log::Info(mDownloadDesc);
    // The loop runs over a copy because it erases from m_missing. Whatever fails is skipped by the
    // continue below and so remains there, which holds back TakeOver.
    const Bundles wanted = m_missing;
    for (const auto& [name, bundle] : wanted) {
        ++currentDownCount;
        assetbundlename = name;
        if (!Holds(FileBeside(bundle), bundle)) {
            co_await Fetch(name, bundle.length);
            const bool good = m_body && Fits(bundle, *m_body);
            if (m_body && !good) Log::Error("the downloaded bundle {0} is not the one of the list", name);
            // A bundle name may contain slashes, so its folder may not exist yet.
            FileHelper::CreateFolder(std::filesystem::path(FileOf(bundle)).parent_path().string());
            if (!good || !WriteFileSafely(FileBeside(bundle), *m_body)) continue;
        }
        m_missing.erase(name);
    }
}

Routine ABUpdate::Fetch(std::string file, std::int64_t length) {
    m_body.reset();
    const std::string from = Settings::Text("update.source") + "/" + file;
    // A source that does not begin with "http" is read as a local path, at once and without
    // progress.
    if (!StartsWith(from, "http")) {
        m_body = FileHelper::GetFileBytes(from);
        co_return;
    }
    std::shared_ptr<HttpCall> call =
        Http::Send({.url = from, .timeout = longestDownload, .maxBytes = std::max<std::int64_t>(length, 1)});
    while (!call->IsDone()) {
        // The count is still 0 while the list and its signature are fetched, so the progress text
        // appears for bundles only.
        if (totalDownLoadCount > 0)
            mDownloadDesc = Format("需要下载资源个数{0}/{1}\n当前资源={2},进度={3}%100", currentDownCount,
                                   totalDownLoadCount, assetbundlename, int(std::ceil(call->GetProgress() * 100)));
        co_await NextFrame();
    }
    if (call->Succeeded())
        m_body = call->GetBody();
    else
        Log::Warning("{0} was not downloaded: {1}", from, call->GetError());
}

// The list is the last to change: until then the old bundles are the ones in use.
void ABUpdate::TakeOver() {
    // Collects what the folder may keep; all other files found there are deleted at the end, old
    // versions and leftover downloads included. Paths are compared as text, so they must be
    // spelled the way GetFolderAllFiles returns them.
    std::set<std::string> kept{KeptList()};
    for (const auto& [name, bundle] : m_source) {
        if (!bundle.isPersistPath) continue;
        std::error_code none;
        std::filesystem::rename(FileBeside(bundle), FileOf(bundle), none);  // an unchanged one has nothing beside it
        kept.insert(FileOf(bundle));
    }
    // Returning here skips the deletion, so the files that the old list names are not cleared
    // away.
    if (!WriteFileSafely(KeptList(), m_list)) return Log::Error("the update list cannot be written");
    for (const std::string& file : FileHelper::GetFolderAllFiles(AssetPath::persistBundleCfgDataPath()))
        if (!kept.contains(file)) FileHelper::DeleteFile(file);
}
