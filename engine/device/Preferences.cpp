/*
 * Keeps named values in memory, read from one text file at the first use, and writes that file as
 * a whole whenever something changed. A new or removed name is saved within the call; a changed
 * value waits for SaveGathered, which hands the text to a thread at the end of a frame. One write
 * is under way at a time, and its outcome is collected before the next one starts. Hold stops all
 * this until HandOver gives the text to another writer, whose report then takes the place of the
 * thread's.
 */
#include "engine/device/Preferences.h"

#include <future>
#include <map>
#include <optional>
#include <variant>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"

namespace {
using Entry = std::variant<bool, std::int64_t, float, std::string>;
// Looked up with Entry's index(): a whole number is alternative 1 and so 'i'. Entry, these letters
// and ReadEntry have to change together.
constexpr std::string_view kinds = "bifs";  // one letter for each kind, in that order

struct State {
    std::filesystem::path file;
    std::map<std::string, Entry, std::less<>> entries;
    bool changed = false;
    // The -1 lets the first change through early: at Real() = 0.5 the difference is 1.5, above the
    // 1 that SaveGathered asks for.
    double written = -1;
    std::future<bool> writing;  // under way on a thread
    bool held = false;
    bool refused = false;     // by the disk, the last time
    bool handedOver = false;  // `writing` is somebody else's work
};
std::optional<State>& Loaded() {
    static std::optional<State> state;
    return state;
}

// Keeps a name or text on its line and in its column.
std::string Escape(std::string_view text) {
    // The backslash is replaced first; later, those that stand for line ends and tabs would be
    // doubled too.
    return Replace(Replace(Replace(text, "\\", "\\\\"), "\n", "\\n"), "\t", "\\t");
}
std::string Unescape(std::string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size())
            out += text[i];
        else if (text[++i] == 'n')
            out += '\n';
        else
            out += text[i] == 't' ? '\t' : text[i];
    }
    return out;
}

std::optional<Entry> ReadEntry(char kind, std::string_view text) {
    if (kind == 's') return Unescape(text);
    if (kind == 'b') return text == "1";
    if (kind == 'i')
        if (auto value = ParseInt(text)) return *value;
    if (kind == 'f')
        if (auto value = ParseNumber(text)) return float(*value);
    return {};
}

std::string WriteEntry(const Entry& entry) {
    if (auto* text = std::get_if<std::string>(&entry)) return Escape(*text);
    if (auto* flag = std::get_if<bool>(&entry)) return *flag ? "1" : "0";
    if (auto* whole = std::get_if<std::int64_t>(&entry)) return ToText(*whole);
    return ToText(std::get<float>(entry));
}

State Read() {
    State state;
    state.file = Device::GetDataFolder() / "preferences.txt";
    const std::optional<std::string> text = ReadFile(state.file);
    if (!text) return state;
    int number = 0;
    for (std::string_view line : Split(*text, '\n')) {
        ++number;
        if (line.empty()) continue;
        const auto columns = Split(line, '\t');
        // A line that does not fit never becomes an entry, so the next write drops it from the
        // file. Of two lines with the same name the first counts.
        const std::optional<Entry> entry =
            columns.size() == 3 && columns[0].size() == 1 ? ReadEntry(columns[0][0], columns[2]) : std::nullopt;
        if (entry)
            state.entries.emplace(Unescape(columns[1]), *entry);
        else
            Log::Warning("{0}:{1} cannot be read and is left out", state.file.string(), number);
    }
    return state;
}

State& Own() {
    if (!Loaded()) Loaded() = Read();
    return *Loaded();
}

template <class T>
T Get(std::string_view name, T fallback) {
    auto found = Own().entries.find(name);
    if (found == Own().entries.end()) return fallback;
    const T* value = std::get_if<T>(&found->second);
    return value ? *value : fallback;
}

void Set(std::string_view name, Entry value) {
    State& state = Own();
    auto found = state.entries.find(name);
    const bool known = found != state.entries.end();
    if (known && found->second == value) return;
    state.entries.insert_or_assign(std::string(name), std::move(value));
    state.changed = true;
    if (!known) Preferences::Save();
}

// Making the text already counts as writing it: `changed` is cleared and the second starts anew.
// Whoever takes the text must see that its outcome reaches Told, which sets `changed` again after
// a failure.
std::string WriteAll(State& state) {
    std::string text;
    for (const auto& [name, entry] : state.entries)
        text += std::string{kinds[entry.index()], '\t'} + Escape(name) + "\t" + WriteEntry(entry) + "\n";
    state.written = Clock::Real();
    state.changed = false;
    return text;
}

bool Told(State& state, bool worked) {
    const bool before = std::exchange(state.refused, !worked);
    if (!worked) state.changed = true;
    if (!worked && !before) Log::Error("{0} cannot be written", state.file.string());
    if (worked && before) Log::Info("{0} is written again", state.file.string());
    return worked;
}

// Takes the outcome of what a thread writes. False while that is under way and is not to be waited for.
bool Collect(State& state, bool wait) {
    if (!state.writing.valid()) return true;
    if (!wait && state.writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    const bool worked = Told(state, state.writing.get());
    // When the other writer failed, its files do not stand, so these values go back on hold
    // instead of reaching the disk alone.
    if (std::exchange(state.handedOver, false) && !worked) state.held = true;
    return true;
}

// No frame waits for the disk.
void SaveGathered() {
    if (!Loaded()) return;
    if (FrameLoop::IsQuitting()) return void(Preferences::Save());
    State& state = *Loaded();
    if (!Collect(state, false) || state.held || !state.changed || Clock::Real() - state.written <= 1) return;
    // WriteAll runs here, before the thread starts, so the thread works on its own copy and does
    // not touch the entries.
    state.writing = std::async(std::launch::async,
                               [file = state.file, text = WriteAll(state)] { return WriteFileSafely(file, text); });
}
[[maybe_unused]] const bool hooked = (FrameLoop::AddWork(FrameLoop::Stage::End, &SaveGathered), true);
}  // namespace

bool Preferences::GetBool(std::string_view name, bool fallback) { return Get(name, fallback); }
std::int64_t Preferences::GetInt(std::string_view name, std::int64_t fallback) { return Get(name, fallback); }
float Preferences::GetFloat(std::string_view name, float fallback) { return Get(name, fallback); }
std::string Preferences::GetString(std::string_view name, std::string_view fallback) {
    return Get(name, std::string(fallback));
}
bool Preferences::Has(std::string_view name) { return Own().entries.contains(name); }

void Preferences::SetBool(std::string_view name, bool value) { Set(name, value); }
void Preferences::SetInt(std::string_view name, std::int64_t value) { Set(name, value); }
void Preferences::SetFloat(std::string_view name, float value) { Set(name, value); }
void Preferences::SetString(std::string_view name, std::string_view value) { Set(name, std::string(value)); }

void Preferences::Remove(std::string_view name) {
    auto found = Own().entries.find(name);
    if (found == Own().entries.end()) return;
    Own().entries.erase(found);
    Own().changed = true;
    Save();
}
void Preferences::Wipe() {
    // Done before `held` is cleared, because collecting a failed handing over sets it again, and
    // Save would then leave the old file in place.
    Collect(Own(), true);
    Own().held = false;
    Own().entries.clear();
    Own().changed = true;
    Save();
}

bool Preferences::Save() {
    State& state = Own();
    // Waits for the write under way, which might otherwise land after this one; if it failed,
    // `changed` is set again and the values are written now.
    Collect(state, true);
    return !state.changed || (!state.held && Told(state, WriteFileSafely(state.file, WriteAll(state))));
}
void Preferences::Reload() {
    if (Loaded()) Save();
    Loaded().reset();
}

void Preferences::Hold() { Own().held = true; }

std::optional<Preferences::HeldFile> Preferences::HandOver() {
    if (!Loaded()) return {};
    State& state = *Loaded();
    // If the last handing over has failed by now, this puts the values back on hold, and they are
    // handed out again at once.
    Collect(state, state.held);  // an older text must not land on this one
    if (!std::exchange(state.held, false)) return {};
    // Shared because std::function needs something it can copy, which a promise is not. A second
    // call of `written` would throw.
    const auto outcome = std::make_shared<std::promise<bool>>();
    state.writing = outcome->get_future();
    state.handedOver = true;
    return HeldFile{state.file, WriteAll(state), [outcome](bool worked) { outcome->set_value(worked); }};
}
