// Clips: a few places in time for each joint, joined by smooth curves and written out at an even rate.
//
//     <Clip name="run" length="0.6" number="3">
//         <Joint name="leg_l" turn="0 -35 0 0, 0.5 40 0 0" twin="0.5"/>     time (0 to 1 of the clip), then x y z
//         <Joint name="hips" move="0 0 0.05 0, 0.25 0 0 0, 0.5 0 0.05 0"/>
//     </Clip>
//     <Clip name="dead" length="1" loop="0"> … </Clip>       stays at its end
//     <Clip name="atstand" same="idle"/>
//
// `twin` also moves the joint of the other side, that much of the clip later.
#include <algorithm>

#include "engine/base/Format.h"
#include "tools/packer/models/ModelBuilder.h"

namespace {

struct Key {
    float time;
    Vec3 value;
};

// Numbers beyond the last whole group of four are reported and dropped, while the groups before
// them still count.
std::vector<Key> ReadKeys(PackJob& job, const XmlFile& file, pugi::xml_node node, const char* attribute) {
    const std::vector<float> numbers = ReadNumbers(node.attribute(attribute).value());
    std::vector<Key> keys;
    if (numbers.size() % 4)
        file.Complain(job, node, Format("{0} needs four numbers for each moment: time x y z", attribute));
    for (std::size_t i = 0; i + 3 < numbers.size(); i += 4)
        keys.push_back({numbers[i], {numbers[i + 1], numbers[i + 2], numbers[i + 3]}});
    // At searches for the first key later than a moment, so the keys must be in order of time.
    std::sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
    return keys;
}

// The value between the keys, on a curve that passes each of them without a kink.
Vec3 At(const std::vector<Key>& keys, float time, bool loops) {
    // Needs at least one key, or key would divide by zero; AddTrack checks that. A single key is
    // answered at once, because key is asked for places from -2 to count + 1, which is more than
    // one round of it.
    const int count = int(keys.size());
    if (count == 1) return keys[0].value;
    const auto key = [&](int at) {  // beyond the ends: the next round of a loop, or the end itself
        // In a loop with keys at 0 and 0.5, key(-1) is the second one at -0.5 and key(2) the first
        // one at 1.
        const int round = at < 0 ? -1 : at / count;
        if (loops)
            return Key{keys[std::size_t(at - round * count)].time + float(round),
                       keys[std::size_t(at - round * count)].value};
        Key end = keys[std::size_t(std::clamp(at, 0, count - 1))];
        if (at < 0) end.time -= 1;
        if (at >= count) end.time += 1;
        return end;
    };
    int next = 0;
    while (next < count && keys[std::size_t(next)].time <= time) ++next;
    const Key a = key(next - 1), b = key(next);
    const float span = b.time - a.time;
    if (span < 1e-5f) return b.value;
    const auto slope = [&](int at) {
        const Key before = key(at - 1), here = key(at), after = key(at + 1);
        if (!loops && (at <= 0 || at >= count - 1)) return Vec3(0);
        Vec3 tangent = (after.value - before.value) / std::max(after.time - before.time, 1e-5f);
        // For values 0, 40, 10 the product is 40 * -30, so the curve is level at 40; a neighbour
        // of equal value levels it too.
        for (int axis = 0; axis < 3; ++axis)  // no swinging past a turning point
            if ((here.value[axis] - before.value[axis]) * (after.value[axis] - here.value[axis]) <= 0)
                tangent[axis] = 0;
        return tangent;
    };
    // At t = 0 only a.value counts, at t = 1 only b.value, and halfway each has a weight of one
    // half. Slopes are per unit of clip time, so span turns them into the change over this
    // stretch.
    const float t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    return a.value * (2 * t3 - 3 * t2 + 1) + slope(next - 1) * (span * (t3 - 2 * t2 + t)) +
           b.value * (3 * t2 - 2 * t3) + slope(next) * (span * (t3 - t2));
}

std::uint16_t FindJoint(ClipData& clips, const std::string& name) {
    const auto found = std::find(clips.joints.begin(), clips.joints.end(), name);
    // For a new name this is the old size, just where push_back puts it. It is taken first because
    // push_back may invalidate found.
    const auto index = std::uint16_t(found - clips.joints.begin());
    if (found == clips.joints.end()) clips.joints.push_back(name);
    return index;
}

void AddTrack(ClipData& clips, ModelClip& clip, pugi::xml_node node, const std::vector<Key> (&keys)[3], bool twin) {
    ModelClip::Track track;
    std::string name = node.attribute("name").value();
    const float shift = twin ? node.attribute("twin").as_float() : 0;
    track.joint = FindJoint(clips, twin ? TwinName(name) : name);
    // A channel with keys notes where its samples begin and then adds one for each frame. A
    // rotation takes four numbers, hence the division.
    if (!keys[0].empty()) track.turns = std::int32_t(clip.turns.size() / 4);
    if (!keys[1].empty()) track.moves = std::int32_t(clip.moves.size());
    if (!keys[2].empty()) track.sizes = std::int32_t(clip.sizes.size());
    for (int frame = 0; frame < clip.frames; ++frame) {
        float time = float(frame) / float(clip.frames - 1);
        // With twin="0.5" the moment 0.25 reads the keys at 0.25 + 1 - 0.5 = 0.75. The last frame,
        // at 1, wraps to the same place as the first, which closes the loop. Clips that do not
        // loop ignore the shift.
        if (clip.loops) time = time + 1 - shift - std::floor(time + 1 - shift);
        if (!keys[0].empty()) {
            Vec3 turn = At(keys[0], time, clip.loops);
            if (twin) turn = {turn.x, -turn.y, -turn.z};
            const Quat rotation = FromDegrees(turn);
            for (float part : {rotation.x, rotation.y, rotation.z, rotation.w})
                clip.turns.push_back(std::int16_t(std::lround(part * 32767)));
        }
        if (!keys[1].empty()) {
            Vec3 move = At(keys[1], time, clip.loops);
            if (twin) move.x = -move.x;
            clip.moves.push_back(move);
        }
        if (!keys[2].empty()) clip.sizes.push_back(At(keys[2], time, clip.loops));
    }
    clip.tracks.push_back(track);
}

void ReadClip(PackJob& job, const XmlFile& file, pugi::xml_node node, ClipData& clips) {
    ModelClip clip;
    const auto find = [&](const std::string& name) {
        return std::find_if(clips.clips.begin(), clips.clips.end(),
                            [&](const ModelClip& other) { return other.name == name; });
    };
    const std::string name = node.attribute("name").value(), same = node.attribute("same").value();
    if (!same.empty()) {
        const auto found = find(same);
        if (found == clips.clips.end())
            return file.Complain(job, node, Format("there is no clip {0} before this one", same));
        clip = *found;
    }
    // The number belongs to the name: whoever takes its place is started by it.
    const auto replaced = find(name);
    clip.name = name;
    clip.number = replaced == clips.clips.end() ? 0 : replaced->number;
    clip.length = node.attribute("length").as_float(clip.length);
    clip.number = node.attribute("number").as_int(clip.number);
    clip.loops = node.attribute("loop").as_bool(clip.loops);
    // Copied tracks keep their frame count, since their samples were made for it. A new clip
    // counts both ends and has at least 2 frames, because AddTrack divides by frames - 1.
    if (clip.tracks.empty()) clip.frames = std::max(2, int(std::lround(clip.length * ModelClip::rate)) + 1);
    for (pugi::xml_node joint : node.children("Joint")) {
        const std::vector<Key> keys[3] = {ReadKeys(job, file, joint, "turn"), ReadKeys(job, file, joint, "move"),
                                          ReadKeys(job, file, joint, "size")};
        AddTrack(clips, clip, joint, keys, false);
        if (joint.attribute("twin")) AddTrack(clips, clip, joint, keys, true);
    }
    // The iterator is still valid: until here AddTrack has changed only the local clip and the
    // list of joints.
    if (replaced != clips.clips.end()) clips.clips.erase(replaced);
    clips.clips.push_back(std::move(clip));
}

}  // namespace

// Order matters: a later clip replaces an earlier one of its name, and `same` finds only clips
// already read. Use reads the shared file into the same ClipData at its place, so clips after it
// can copy or replace the shared ones.
void ReadClips(PackJob& job, const XmlFile& file, pugi::xml_node parent, ClipData& clips) {
    for (pugi::xml_node node : parent.children()) {
        const std::string_view kind = node.name();
        if (kind == "Clip") ReadClip(job, file, node, clips);
        if (kind != "Use") continue;
        const std::string path = Format("models/clips/{0}.xml", node.attribute("clips").value());
        if (const std::shared_ptr<const XmlFile> shared = XmlFile::Read(job, path))
            ReadClips(job, *shared, shared->GetRoot(), clips);
    }
}
