#pragma once
// What the packer writes of a model and the engine reads: one mesh whose corners follow up to two joints, the tree of
// joints, named places on it, and clips. Colours are as on the screen, places in world units.
#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Math.h"

struct ModelVertex {
    Vec3 place{0};
    std::uint8_t normal[4] = {128, 255, 128, 0};   // 1 to 255 for -1 to 1; the last is how much it shines by itself
    std::uint8_t color[4] = {255, 255, 255, 255};  // the last is how much light from all around reaches it
    std::uint8_t joints[4] = {};                   // two joints, the second one's share, how much wind moves it
    Vec2 uv{0};

    void SetNormal(Vec3 value) {
        for (int i = 0; i < 3; ++i) normal[i] = std::uint8_t(std::lround(value[i] * 127) + 128);
    }
    Vec3 GetNormal() const { return (Vec3(normal[0], normal[1], normal[2]) - 128.0f) / 127.0f; }
};

struct JointPlace {
    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
    Vec3 scale{1};
};

struct ModelJoint {
    std::string name;
    int parent = -1;  // always an earlier one
    JointPlace rest;  // relative to the parent
};

struct ModelMarker {  // a named node that follows a joint
    std::string name;
    int joint = -1;
    JointPlace place;
};

// Pictures of the joints at even distances of time. Rotations and positions are changes against the rest place, so that
// one clip fits figures of different build; joints are found by name.
struct ModelClip {
    static constexpr float rate = 30;  // pictures a second
    struct Track {
        std::uint16_t joint = 0;                          // in the joint names of its set
        std::int32_t turns = -1, moves = -1, sizes = -1;  // first of `frames` entries in the lists below
    };
    std::string name;
    float length = 1;                     // seconds
    std::int32_t frames = 2, number = 0;  // the number starts it by an animator's parameter
    bool loops = true;
    std::vector<Track> tracks;
    std::vector<std::int16_t> turns;  // four for each rotation, x y z w, 32767 for 1
    std::vector<Vec3> moves, sizes;
};

struct ClipData {
    std::vector<std::string> joints;
    std::vector<ModelClip> clips;
};

struct ModelData {
    std::vector<ModelVertex> vertices;
    std::vector<std::uint16_t> triangles;  // clockwise seen from outside
    std::vector<ModelJoint> joints;
    std::vector<ModelMarker> markers;
    Vec3 low{0}, high{0};  // the box around it at rest
};

// Writes and reads plain values, texts and lists. Reading past the end gives empty values and sets `failed`.
class ByteStream {
public:
    ByteStream() = default;
    explicit ByteStream(std::string bytes) : bytes(std::move(bytes)) {}
    std::string bytes;
    bool failed = false;

    template <class T>
    void Put(const T& value) {
        if constexpr (std::is_trivially_copyable_v<T>) {
            bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
        } else {
            Put(std::uint32_t(value.size()));
            using Item = typename T::value_type;
            if constexpr (std::is_trivially_copyable_v<Item>)
                bytes.append(reinterpret_cast<const char*>(value.data()), value.size() * sizeof(Item));
            else
                for (const Item& item : value) Put(item);
        }
    }
    void Put(const ModelJoint& v) { Put(v.name), Put(v.parent), Put(v.rest); }
    void Put(const ModelMarker& v) { Put(v.name), Put(v.joint), Put(v.place); }
    void Put(const ModelClip& v) {
        Put(v.name), Put(v.length), Put(v.frames), Put(v.number), Put(v.loops), Put(v.tracks), Put(v.turns);
        Put(v.moves), Put(v.sizes);
    }

    template <class T>
    void Take(T& value) {
        if constexpr (std::is_trivially_copyable_v<T>) {
            Read(&value, sizeof value);
        } else {
            std::uint32_t count = 0;
            Take(count);
            using Item = typename T::value_type;
            if (count > bytes.size() - at) failed = true;  // every item takes at least a byte
            value.resize(failed ? 0 : count);
            if constexpr (std::is_trivially_copyable_v<Item>)
                Read(value.data(), value.size() * sizeof(Item));
            else
                for (Item& item : value) Take(item);
        }
    }
    void Take(ModelJoint& v) { Take(v.name), Take(v.parent), Take(v.rest); }
    void Take(ModelMarker& v) { Take(v.name), Take(v.joint), Take(v.place); }
    void Take(ModelClip& v) {
        Take(v.name), Take(v.length), Take(v.frames), Take(v.number), Take(v.loops), Take(v.tracks), Take(v.turns);
        Take(v.moves), Take(v.sizes);
    }

private:
    void Read(void* target, std::size_t size) {
        if (failed || size > bytes.size() - at) {
            failed = true;
            return;
        }
        if (size) std::memcpy(target, bytes.data() + at, size);
        at += size;
    }
    std::size_t at = 0;
};

// The marks in front change with the layout: old files are refused instead of misread.
constexpr std::uint32_t modelMark = 0x314c444d, clipsMark = 0x31504c43;

inline std::string ToBytes(const ModelData& data) {
    ByteStream out;
    out.Put(modelMark), out.Put(data.vertices), out.Put(data.triangles), out.Put(data.joints), out.Put(data.markers);
    out.Put(data.low), out.Put(data.high);
    return out.bytes;
}
inline std::string ToBytes(const ClipData& data) {
    ByteStream out;
    out.Put(clipsMark), out.Put(data.joints), out.Put(data.clips);
    return out.bytes;
}
inline std::optional<ModelData> ReadModel(std::string bytes) {
    ByteStream in(std::move(bytes));
    std::uint32_t mark = 0;
    ModelData data;
    in.Take(mark), in.Take(data.vertices), in.Take(data.triangles), in.Take(data.joints), in.Take(data.markers);
    in.Take(data.low), in.Take(data.high);
    return in.failed || mark != modelMark ? std::nullopt : std::optional(std::move(data));
}
inline std::optional<ClipData> ReadClips(std::string bytes) {
    ByteStream in(std::move(bytes));
    std::uint32_t mark = 0;
    ClipData data;
    in.Take(mark), in.Take(data.joints), in.Take(data.clips);
    return in.failed || mark != clipsMark ? std::nullopt : std::optional(std::move(data));
}
