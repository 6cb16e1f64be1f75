#include "tools/packer/icons/Drawings.h"

#include <zlib.h>

#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/base/Strings.h"

namespace {
constexpr const char* collection = "icons/game-icons.json.gz";

std::string Gunzip(std::string_view packed) {
    z_stream stream{};
    constexpr int gzipFormat = 16 + MAX_WBITS;
    if (inflateInit2(&stream, gzipFormat) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    std::string text;
    char block[65536];
    int result = Z_OK;
    while (result == Z_OK) {
        stream.next_out = reinterpret_cast<Bytef*>(block);
        stream.avail_out = sizeof block;
        result = inflate(&stream, Z_NO_FLUSH);
        text.append(block, sizeof block - stream.avail_out);
    }
    inflateEnd(&stream);
    return result == Z_STREAM_END ? text : std::string();
}
}  // namespace

std::shared_ptr<const Drawings> Drawings::Read(PackJob& job) {
    static std::mutex lock;
    static std::string readFrom;
    static std::shared_ptr<const Drawings> read;
    std::string packed = job.Read(collection).value_or("");
    std::lock_guard guard(lock);
    if (read && readFrom == packed) return read;
    auto drawings = std::make_shared<Drawings>();
    nlohmann::json json = nlohmann::json::parse(Gunzip(packed), nullptr, false);
    if (json.is_discarded() || !json.contains("icons")) {
        job.Complain(collection, 0, "this is no icon collection");
        return drawings;
    }
    for (const auto& [name, icon] : json["icons"].items())
        drawings->bodies[name] = Replace(icon.value("body", ""), " fill=\"currentColor\"", "");
    readFrom = std::move(packed);
    return read = drawings;
}

const std::string* Drawings::Find(std::string_view name) const {
    auto found = bodies.find(name);
    return found == bodies.end() ? nullptr : &found->second;
}
