/*
 * Opens zip files as bundles and makes typed assets of their entries, using loaders registered by
 * type and name ending. Open bundles and loaded assets are remembered by weak pointers only, while
 * each asset holds its bundle, so neither outlasts its users. Load reads and builds at once;
 * LoadSlowly leaves the reading to a thread, and the request builds the asset when it is asked.
 * Both end in Finish, which keeps to one living asset for a type and name.
 */
#include "engine/assets/Bundle.h"

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>
#include <typeindex>

#include "engine/assets/ZipFile.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

namespace {
struct Kind {
    std::string ending;
    AssetKind::Loader loader;
};
// Made at the first call, since registrations run while the program's static objects are still
// being built, in no fixed order between source files.
std::multimap<std::type_index, Kind>& Kinds() {
    static std::multimap<std::type_index, Kind> kinds;
    return kinds;
}

struct OpenBundle {
    std::weak_ptr<Bundle> bundle;
    std::filesystem::file_time_type written;  // a replaced file is another bundle
};
// Guards openBundles. The table of loaded assets inside a bundle has no lock of its own.
std::mutex openLock;
std::map<std::string, OpenBundle> openBundles;

std::shared_ptr<Asset> LoadBytes(Bundle&, std::string_view, std::string bytes) {
    auto asset = std::make_shared<Bytes>();
    asset->text = std::move(bytes);
    return asset;
}
// Endings are tried in the order of registration. "config" finds config.bytes before config.txt,
// while "config.txt" fits only the last, empty ending unless a longer name such as
// config.txt.bytes exists.
const bool bytesKnown = AssetKind::Register<Bytes>(".bytes", LoadBytes) &&
                        AssetKind::Register<Bytes>(".txt", LoadBytes) &&
                        AssetKind::Register<Bytes>(".json", LoadBytes) &&
                        AssetKind::Register<Bytes>("", LoadBytes);  // any entry by its full name
}  // namespace

// Returns true so that a registration can initialise a constant and run at program start.
bool AssetKind::Register(const std::type_info& type, std::string_view ending, Loader loader) {
    Kinds().emplace(type, Kind{std::string(ending), std::move(loader)});
    return true;
}

struct Bundle::Content {
    std::filesystem::path file;
    std::unique_ptr<ZipFile> zip;
    // The type is part of the key, so one name may stand for several assets of different types.
    // Names are kept in lower case.
    std::map<std::pair<std::type_index, std::string>, std::weak_ptr<Asset>> loaded;

    // Its pointers lead into the table of kinds and the zip's entries, so a result is good only
    // while the bundle lives. A null place means that nothing was found.
    struct Found {
        const Kind* kind = nullptr;
        std::string entry;
        const ZipFile::Entry* place = nullptr;
    };
    Found Find(std::string_view name, const std::type_info& type) const {
        std::string lower = Lower(name);
        auto [from, to] = Kinds().equal_range(type);
        for (auto at = from; at != to; ++at) {
            auto place = zip->GetEntries().find(lower + at->second.ending);
            if (place != zip->GetEntries().end()) return {&at->second, place->first, &place->second};
        }
        return {};
    }
    // Also runs on the reading thread, so it must stay away from the unlocked table of loaded
    // assets.
    std::optional<std::string> Read(const std::string& entry, const ZipFile::Entry& place) const {
        std::optional<std::string> bytes = zip->Read(place);
        if (!bytes) Log::Error("{0}: the entry {1} is damaged", file.string(), entry);
        return bytes;
    }
};

Bundle::Bundle() : content(std::make_unique<Content>()) {}
Bundle::~Bundle() = default;

std::shared_ptr<Bundle> Bundle::Open(const std::filesystem::path& file) {
    // Held until the end, so that two callers asking for one file at the same time get the same
    // bundle.
    std::lock_guard lock(openLock);
    // With an error code a missing file does not throw here; it fails in ZipFile::Open below,
    // where the reason is logged.
    std::error_code ignored;
    auto written = std::filesystem::last_write_time(file, ignored);
    OpenBundle& known = openBundles[file.string()];
    // After a replacement the old bundle lives on with its holders, and the new one takes its
    // place in the table.
    if (std::shared_ptr<Bundle> bundle = known.bundle.lock(); bundle && known.written == written) return bundle;

    std::string why;
    std::unique_ptr<ZipFile> zip = ZipFile::Open(file, why);
    if (!zip) {
        // Ends the life of the reference "known", which must not be used after this line.
        openBundles.erase(file.string());
        Log::Error("the bundle {0} does not open: {1}", file.string(), why);
        return nullptr;
    }
    std::shared_ptr<Bundle> bundle(new Bundle);
    bundle->content->file = file;
    bundle->content->zip = std::move(zip);
    known = {bundle, written};
    return bundle;
}

bool Bundle::Has(std::string_view name, const std::type_info& type) const { return content->Find(name, type).place; }

std::shared_ptr<Asset> Bundle::Load(std::string_view name, const std::type_info& type) {
    std::weak_ptr<Asset>& cached = content->loaded[{type, Lower(name)}];
    if (std::shared_ptr<Asset> asset = cached.lock()) return asset;
    Content::Found found = content->Find(name, type);
    if (!found.place) {
        Log::Error("{0} has no asset {1} of that kind", content->file.string(), name);
        return nullptr;
    }
    std::optional<std::string> bytes = content->Read(found.entry, *found.place);
    return bytes ? Finish(name, type, std::move(*bytes)) : nullptr;
}

// The bytes must come from the entry that Find gives for this same name and type, as the loader is
// chosen by finding it again. A missing asset must be turned away before this call, because the
// kind is used unchecked.
std::shared_ptr<Asset> Bundle::Finish(std::string_view name, const std::type_info& type, std::string bytes) {
    std::weak_ptr<Asset>& cached = content->loaded[{type, Lower(name)}];
    if (std::shared_ptr<Asset> asset = cached.lock()) return asset;  // loaded otherwise in the meantime
    Content::Found found = content->Find(name, type);
    std::shared_ptr<Asset> asset;
    Guard("loading an asset", [&] { asset = found.kind->loader(*this, name, std::move(bytes)); });
    if (!asset) {
        Log::Error("{0}: the asset {1} is broken", content->file.string(), found.entry);
        return nullptr;
    }
    asset->name = name;
    // Keeps the bundle open as long as the asset lives. The bundle points back only weakly, so the
    // two do not hold each other forever.
    asset->source = shared_from_this();
    cached = asset;
    return asset;
}

namespace {
// One thread that reads entries in the order they were asked for.
class ReadingThread {
public:
    using Task = std::packaged_task<std::optional<std::string>()>;
    static std::future<std::optional<std::string>> Run(Task task) {
        static ReadingThread thread;
        // Taken before the task moves into the queue, where the thread may run it at once.
        std::future<std::optional<std::string>> answer = task.get_future();
        {
            std::lock_guard lock(thread.mutex);
            thread.tasks.push_back(std::move(task));
        }
        thread.added.notify_one();
        return answer;
    }

private:
    void Work(std::stop_token stop) {
        // The wait ends with false only when a stop is asked for and the queue is empty, so tasks
        // already queued are still finished at the end of the program.
        for (std::unique_lock lock(mutex); added.wait(lock, stop, [this] { return !tasks.empty(); });) {
            Task task = std::move(tasks.front());
            tasks.pop_front();
            // Unlocked during the reading, so that Run can add tasks without waiting for the disk.
            lock.unlock();
            task();
            lock.lock();
        }
    }
    std::mutex mutex;
    std::condition_variable_any added;
    std::deque<Task> tasks;
    // Declared last on purpose: the thread starts when the queue and its lock exist, and it is
    // stopped and joined before they are destroyed.
    std::jthread thread{[this](std::stop_token stop) { Work(stop); }};
};
}  // namespace

// The entry is read and unpacked on another thread; the asset is made of it on the main one, when that asks.
class SlowLoad : public AssetRequest {
public:
    // An empty entry means there is nothing to read, because the asset is already loaded or does
    // not exist. The request is then done from the start.
    SlowLoad(std::shared_ptr<Bundle> bundle, std::string name, const std::type_info& type, std::string entry)
        : bundle(std::move(bundle)), name(std::move(name)), type(type) {
        if (entry.empty()) return;
        // The task holds the bundle itself, so the reading can finish even if the request is
        // dropped meanwhile.
        reading = ReadingThread::Run(ReadingThread::Task([held = this->bundle, entry] { return held->Read(entry); }));
    }
    // Asks without waiting. The first call after the reading ends also builds the asset, on the
    // caller's thread; taking the result leaves the future invalid, so later calls return at the
    // first line. GetProgress and Get come through here too.
    bool IsDone() const override {
        if (!reading.valid()) return true;
        if (reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
        if (std::optional<std::string> bytes = reading.get()) asset = bundle->Finish(name, type, std::move(*bytes));
        return true;
    }
    float GetProgress() const override { return IsDone() ? 1.f : 0.f; }
    std::shared_ptr<Asset> Get() const override { return IsDone() ? asset : nullptr; }

    // Changed by the const IsDone, and set by LoadSlowly when the asset is already loaded. It
    // stays null after a failure.
    mutable std::shared_ptr<Asset> asset;

private:
    std::shared_ptr<Bundle> bundle;
    std::string name;
    const std::type_info& type;
    mutable std::future<std::optional<std::string>> reading;
};

std::shared_ptr<AssetRequest> Bundle::LoadSlowly(std::string_view name, const std::type_info& type) {
    auto cached = content->loaded.find({type, Lower(name)});
    // A strong pointer, handed on to the request, so the loaded asset cannot vanish before it is
    // fetched.
    std::shared_ptr<Asset> asset = cached == content->loaded.end() ? nullptr : cached->second.lock();
    std::string entry = asset ? std::string() : content->Find(name, type).entry;
    if (!asset && entry.empty()) Log::Error("{0} has no asset {1} of that kind", content->file.string(), name);
    auto request = std::make_shared<SlowLoad>(shared_from_this(), std::string(name), type, entry);
    request->asset = asset;
    return request;
}

// Takes the full entry name with its ending and goes past the loaded assets. A missing entry gives
// an empty result without a log line.
std::optional<std::string> Bundle::Read(std::string_view entry) const {
    auto place = content->zip->GetEntries().find(Lower(entry));
    if (place == content->zip->GetEntries().end()) return {};
    return content->Read(place->first, place->second);
}

std::vector<std::string> Bundle::GetEntries() const {
    std::vector<std::string> names;
    for (const auto& [name, place] : content->zip->GetEntries()) names.push_back(name);
    return names;
}

const std::filesystem::path& Bundle::GetFile() const { return content->file; }
