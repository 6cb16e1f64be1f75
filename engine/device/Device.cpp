/*
 * Answers what the engine asks of the Linux machine it runs on: folders, a device id, network
 * state, clipboard, web addresses and permissions. One shared State holds the folders and the
 * overrides that the Set functions put in place of the system's own answers. Clipboard, browser
 * and screen saver go through SDL only while Window is in the Shown mode.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <fcntl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <openssl/evp.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Settings.h"
#include "engine/device/Window.h"

namespace {
struct State {
    std::filesystem::path data, package;
    // Empty means that the system is asked.
    std::optional<bool> reachable;
    std::function<bool(const std::string&)> opener;
    std::string clipboard;  // without a window there is no system clipboard
    std::vector<std::string> granted;
};
State& Own() {
    static State* state = new State;
    return *state;
}

// Follows the XDG rule: XDG_DATA_HOME if set, else .local/share in the home folder. The user
// database stands in for a missing HOME, and /tmp for a missing entry.
std::filesystem::path HomeFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return data;
    const char* home = std::getenv("HOME");
    if (home && *home) return std::filesystem::path(home) / ".local/share";
    const passwd* user = getpwuid(getuid());
    return std::filesystem::path(user ? user->pw_dir : "/tmp") / ".local/share";
}

// Networks come and go while the game runs; asking the system costs some microseconds, so it is asked once a second.
bool AnyNetworkUp() {
    static double asked = -1;
    static bool up = false;
    if (asked >= 0 && Clock::Real() - asked < 1) return up;
    asked = Clock::Real();
    // Cleared before the query, so a failed one reads as no network until the next try a second
    // later.
    up = false;
    ifaddrs* list = nullptr;
    if (getifaddrs(&list) != 0) return up;
    for (const ifaddrs* at = list; at; at = at->ifa_next) {
        // An interface without an address has a null ifa_addr.
        const bool address =
            at->ifa_addr && (at->ifa_addr->sa_family == AF_INET || at->ifa_addr->sa_family == AF_INET6);
        // Loopback runs without any network, so it does not count. A true answer means a running
        // interface with an IP address, not that the internet can be reached.
        if (address && (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK)) up = true;
    }
    freeifaddrs(list);
    return up;
}

std::string Digest(std::string_view text) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(text.data(), text.size(), bytes, &length, EVP_sha256(), nullptr);
    // The first 16 bytes of the SHA-256 digest, as 32 lower-case hex digits.
    return Lower(ToHex({reinterpret_cast<char*>(bytes), 16}));
}

// The machine's own id is a secret between it and its programs: only a digest of it leaves this function.
std::string MakeId() {
    // Mixing in the app identifier gives each program a different id on the same machine.
    if (std::optional<std::string> machine = ReadFile("/etc/machine-id"); machine && !Trim(*machine).empty())
        return Digest(Device::GetIdentifier() + "/" + std::string(Trim(*machine)));
    // Without a machine id, one is drawn once and kept in the data folder; it lasts as long as
    // that file.
    const std::filesystem::path file = Device::GetDataFolder() / "device-id";
    if (std::optional<std::string> kept = ReadFile(file); kept && !kept->empty()) return *kept;
    const std::optional<std::string> drawn = ReadFile("/proc/sys/kernel/random/uuid");
    // The device's time stands in when the kernel's random id cannot be read.
    const std::string id = Digest(drawn.value_or(ToText(Clock::DeviceTime())));
    if (!WriteFileSafely(file, id)) Log::Error("the device id cannot be kept in {0}", file.string());
    return id;
}
}  // namespace

std::string Device::GetVersion() { return Settings::Text("app.version"); }
std::string Device::GetIdentifier() { return Settings::Text("app.identifier"); }

std::string Device::GetId() {
    // Made on the first call and then fixed for the process. As it may read the data folder, call
    // SetDataFolder before this.
    static const std::string id = MakeId();
    return id;
}

const std::filesystem::path& Device::GetDataFolder() {
    if (Own().data.empty()) SetDataFolder(HomeFolder() / "tarnholt");
    return Own().data;
}
// By default the "content" folder beside the executable, so the working directory does not matter.
const std::filesystem::path& Device::GetPackageFolder() {
    std::error_code error;
    if (Own().package.empty())
        Own().package = std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "content";
    return Own().package;
}
void Device::SetDataFolder(std::filesystem::path folder) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) Log::Error("the data folder {0} cannot be made: {1}", folder.string(), error.message());
    // Without a closing separator or dot, so that what lies beside the folder can be named after it.
    folder = std::filesystem::absolute(folder, error).lexically_normal();
    // A path such as "/a/b/" has no file name after normalising; its parent_path is "/a/b".
    Own().data = folder.has_filename() ? folder : folder.parent_path();
}
// False only when the lock is held elsewhere. The kernel drops it when the process ends, even by a
// crash. Call this once, after SetDataFolder: a second call opens the folder anew and collides
// with the first lock.
bool Device::LockDataFolder() {
    const int folder = open(GetDataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);  // stays open: it is the lock
    // A file system that knows no locks does not keep anybody from playing.
    return folder < 0 || flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}
void Device::SetPackageFolder(std::filesystem::path folder) { Own().package = std::move(folder); }

bool Device::IsReachable() { return Own().reachable ? *Own().reachable : AnyNetworkUp(); }
void Device::SetReachable(std::optional<bool> answer) { Own().reachable = answer; }

std::string Device::GetClipboard() {
    if (Window::GetMode() != Window::Mode::Shown) return Own().clipboard;
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    // SDL allocates the text, so SDL has to free it.
    SDL_free(text);
    return result;
}
void Device::SetClipboard(const std::string& text) {
    // Kept in every mode, since GetClipboard reads it when no window is shown.
    Own().clipboard = text;
    if (Window::GetMode() == Window::Mode::Shown && SDL_SetClipboardText(text.c_str()) != 0)
        Log::Warning("the clipboard refused a text: {0}", SDL_GetError());
}

bool Device::OpenAddress(const std::string& address) {
    if (!StartsWith(address, "https://") && !StartsWith(address, "http://")) {
        Log::Error("no web address: {0}", address);
        return false;
    }
    // An opener replaces the browser entirely; its answer is final, even when false.
    if (Own().opener) return Own().opener(address);
    if (Window::GetMode() == Window::Mode::Shown && SDL_OpenURL(address.c_str()) == 0) return true;
    Log::Warning("{0} cannot be shown here", address);
    return false;
}
void Device::SetAddressOpener(std::function<bool(const std::string&)> opener) { Own().opener = std::move(opener); }

void Device::KeepAwake(bool on) {
    if (Window::GetMode() == Window::Mode::Shown) on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

// Everything is allowed except what the setting "device.refuses" lists, separated by spaces. With
// "camera" listed, the answer is false until AskPermission("camera") was called.
bool Device::HasPermission(std::string_view permission) {
    const auto contains = [&](const auto& list) {
        return std::find(list.begin(), list.end(), permission) != list.end();
    };
    // Held in a local because Split returns views into it.
    const std::string refused = Settings::Text("device.refuses");
    return !contains(Split(refused, ' ')) || contains(Own().granted);
}
void Device::AskPermission(std::string_view permission) {
    // Asking grants at once, for as long as the process runs; the test keeps duplicates out of the
    // list.
    if (!HasPermission(permission)) Own().granted.emplace_back(permission);
}
