/*
 * Parses the icon collection and shares one result between the worker threads for as long as the
 * text stays the same.
 */
#include "tools/packer/icons/Drawings.h"

#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/base/Strings.h"

namespace {
constexpr const char* collection = "icons/game-icons.json";
}  // namespace

std::shared_ptr<const Drawings> Drawings::Read(PackJob& job) {
    static std::mutex lock;
    static std::string readFrom;
    static std::shared_ptr<const Drawings> read;
    // Read for each job even when the result is at hand, so that the file counts among the answers
    // of each bundle that uses it.
    std::string text = job.Read(collection).value_or("");
    std::lock_guard guard(lock);
    if (read && readFrom == text) return read;
    auto drawings = std::make_shared<Drawings>();
    nlohmann::json json = nlohmann::json::parse(text, nullptr, false);
    if (json.is_discarded() || !json.contains("icons")) {
        // A failure is not kept, so the next job complains as well.
        job.Complain(collection, 0, "this is no icon collection; tools/fetch-icons brings it");
        return drawings;
    }
    for (const auto& [name, icon] : json["icons"].items())
        drawings->bodies[name] = Replace(icon.value("body", ""), " fill=\"currentColor\"", "");
    readFrom = std::move(text);
    return read = drawings;
}

const std::string* Drawings::Find(std::string_view name) const {
    auto found = bodies.find(name);
    return found == bodies.end() ? nullptr : &found->second;
}
