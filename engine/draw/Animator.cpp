/*
 * Turns a clip and a moment in it into one transform for each joint of the model. A step only
 * moves the time and the fade on and marks the pose stale; sampling, blending and the walk down
 * the joint tree wait until GetPose is called, be it from outside or for a follower node that
 * carries children. Match sizes the joint arrays anew whenever clips or model change, and Play
 * chooses the clip. Enabled animators stand in one shared list, which a single piece of work in
 * the frame loop steps.
 */
#include "engine/draw/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/draw/ModelView.h"
#include "engine/scene/Scene.h"

DESCRIBED(Animator);

static std::vector<Animator*> animators;

void Animator::Describe(Class<Animator>& c) {
    c.base<Component>()
        .field("clips", &Animator::asset)
        .field("play", &Animator::first)
        .property("speed", &Animator::GetSpeed, &Animator::SetSpeed);
}

void Animator::Created() {
    // Clips and a model that were set earlier are kept. Without a playable first state, the first
    // clip of the set serves.
    if (!clips && !asset.empty()) SetClips(Assets::Load<ClipSet>(asset));
    ModelView* view = GetNode().Get<ModelView>();
    if (view && !model) SetModel(view->GetModel());
    if (!clip && !Play(first, 0) && clips && !clips->GetData().clips.empty()) Play(clips->GetData().clips[0].name, 0);
}

void Animator::Enabled() {
    // The first animator to be enabled adds the work for all; later ones only join the list.
    static bool joined = false;
    if (!joined) FrameLoop::AddWork(FrameLoop::Stage::AfterFrame, [] { StepAll(float(Clock::Delta())); });
    joined = true;
    animators.push_back(this);
}

void Animator::Disabled() { std::erase(animators, this); }

void Animator::CopyFrom(const Component& original, const CopyMap&) {
    const Animator& other = static_cast<const Animator&>(original);
    // Clips go before Play, which looks the state up in them.
    SetClips(other.clips);
    SetModel(other.model);
    Play(other.GetState(), 0);
}

void Animator::SetClips(std::shared_ptr<ClipSet> value) {
    // A copy of the name, because the clip lies in the old set, which may be freed by the next
    // line. When the new set has the name, time is left alone and the state goes on from there.
    const std::string state = GetState();
    clips = std::move(value);
    clip = clips ? clips->Find(state) : nullptr;
    Match();
    if (!clip && clips) Play(first, 0);
}

void Animator::SetModel(std::shared_ptr<Model> value) {
    model = std::move(value);
    Match();
}

void Animator::Match() {
    jointOf.clear();
    followers.clear();
    const std::size_t count = model ? model->GetJoints().size() : 0;
    current.assign(count, {});
    before.assign(count, {});
    pose.assign(count, {});
    joints.assign(count, {});
    stale = true;
    if (!model) return;
    // Goes from a joint's number in the clips to its number in the model. Sample skips entries
    // below 0.
    if (clips)
        for (const std::string& name : clips->GetData().joints) jointOf.push_back(model->FindJoint(name));
    // Nodes are looked up only here: one added under the animator later is not moved until the
    // next Match.
    for (const ModelMarker& marker : model->GetMarkers())
        if (Node* node = GetNode().FindDeep(marker.name))
            followers.push_back({node, marker.joint, Affine(marker.place)});
}

const std::string& Animator::GetState() const {
    static const std::string none;
    return clip ? clip->name : none;
}

bool Animator::Play(std::string_view state, float fadeSeconds) {
    const ModelClip* next = clips ? clips->Find(state) : nullptr;
    if (!next) return false;
    // A loop that is already playing runs on undisturbed, so asking for it every frame does no
    // harm. A clip that does not loop starts again.
    if (next == clip && next->loops) return true;
    if (clip && fadeSeconds > 0 && !current.empty()) {
        // Brings `current` up to date with any fade still under way, so that a change in the
        // middle of a fade starts from the blended pose and does not jump.
        GetPose();
        before = current;
        fade = fadeLength = fadeSeconds;
    } else {
        fade = 0;
    }
    clip = next;
    time = 0;
    stale = true;
    return true;
}

void Animator::SetInteger(std::string_view name, int value) {
    auto found = std::find_if(numbers.begin(), numbers.end(), [&](const auto& entry) { return entry.first == name; });
    // The same number twice does nothing, even if another clip has been played in between.
    if (found != numbers.end() && found->second == value) return;
    if (found == numbers.end())
        numbers.emplace_back(name, value);
    else
        found->second = value;
    const ModelClip* wanted = name == "animvalue" && clips ? clips->FindNumber(value) : nullptr;
    if (wanted) Play(wanted->name);
}

void Animator::StepAll(float seconds) {
    for (std::size_t i = 0; i < animators.size(); ++i) animators[i]->Step(seconds);
}

void Animator::Step(float seconds) {
    if (!clip) return;
    time += seconds * speed;
    // The fade ignores speed: at speed 2, a step of 0.05 moves the clip by 0.1 but the fade by
    // 0.05.
    fade = std::max(0.0f, fade - seconds);
    stale = true;
    // What hangs on a joint is part of the game, seen or not: shots start at the weapon.
    for (const Follower& follower : followers)
        if (follower.node && follower.node->GetChildCount() > 0) return MoveFollowers();
}

void Animator::MoveFollowers() {
    GetPose();
    for (const Follower& follower : followers) {
        if (!follower.node || follower.joint < 0) continue;
        const Mat4 place = (joints[std::size_t(follower.joint)] * follower.place).ToMatrix();
        // The length of each column is the scale on that axis. It is divided out below, since
        // quat_cast needs a pure rotation.
        const Vec3 scale(glm::length(Vec3(place[0])), glm::length(Vec3(place[1])), glm::length(Vec3(place[2])));
        follower.node->SetLocalPosition(Vec3(place[3]));
        follower.node->SetLocalRotation(
            glm::quat_cast(glm::mat3(Vec3(place[0]) / scale.x, Vec3(place[1]) / scale.y, Vec3(place[2]) / scale.z)));
        follower.node->SetLocalScale(scale);
    }
}

// A quaternion and its negative are the same rotation; turning the sign of b when the dot is below
// 0 takes the shorter way round. The straight blend changes the length, hence the normalizing.
static Quat Mix(const Quat& a, const Quat& b, float share) {
    const float side = glm::dot(a, b) < 0 ? -share : share;
    return glm::normalize(a * (1 - share) + b * side);
}

void Animator::Sample(const ModelClip& source, float at, std::vector<JointPlace>& places) const {
    // Joints without a track must read as unchanged, not keep what an earlier clip left.
    std::fill(places.begin(), places.end(), JointPlace());
    // With 31 frames over 2 seconds, 0.5 gives frame 7.5: first is 7 and share 0.5. At the end,
    // frame 30 is read as first 29 and share 1, so that first + 1 stays inside the track. This
    // needs at least two frames.
    const float frame = std::clamp(at / source.length, 0.0f, 1.0f) * float(source.frames - 1);
    const int first = std::min(int(frame), source.frames - 2);
    const float share = frame - float(first);
    const auto turn = [&](std::int32_t index) {
        // Stored as x, y, z, w in 16 bits each, while Quat takes w first. The index counts whole
        // rotations, hence the 4.
        const std::int16_t* v = &source.turns[std::size_t(index) * 4];
        return Quat(v[3], v[0], v[1], v[2]) * (1 / 32767.0f);
    };
    for (const ModelClip::Track& track : source.tracks) {
        const int joint = jointOf[track.joint];
        if (joint < 0) continue;
        JointPlace& place = places[std::size_t(joint)];
        if (track.turns >= 0) place.rotation = Mix(turn(track.turns + first), turn(track.turns + first + 1), share);
        if (track.moves >= 0) {
            const Vec3* v = &source.moves[std::size_t(track.moves + first)];
            place.position = v[0] + (v[1] - v[0]) * share;
        }
        if (track.sizes >= 0) {
            const Vec3* v = &source.sizes[std::size_t(track.sizes + first)];
            place.scale = v[0] + (v[1] - v[0]) * share;
        }
    }
}

const std::vector<Affine>& Animator::GetPose() {
    if (stale && model) Arrange();
    stale = false;
    return pose;
}

void Animator::Arrange() {
    // A loop of length 2 at time 5 is sampled at 1. Other clips pass their time as it is, and
    // Sample's clamp holds them on the last frame.
    if (clip) Sample(*clip, clip->loops ? std::fmod(std::max(time, 0.0f), clip->length) : time, current);
    if (fade > 0) {
        // Share of the old pose, eased at both ends: 1 when the fade begins, about 0.84 with three
        // quarters left, 0.5 at half.
        const float rest = fade / fadeLength, share = rest * rest * (3 - 2 * rest);
        for (std::size_t i = 0; i < current.size(); ++i) {
            current[i].rotation = Mix(current[i].rotation, before[i].rotation, share);
            current[i].position = glm::mix(current[i].position, before[i].position, share);
            current[i].scale = glm::mix(current[i].scale, before[i].scale, share);
        }
    }
    const std::vector<ModelJoint>& tree = model->GetJoints();
    const std::vector<Affine>& unrest = model->GetUnrest();
    // One pass is enough only because parents come before their children in the tree:
    // joints[parent] must already be this frame's.
    for (std::size_t i = 0; i < tree.size(); ++i) {
        const JointPlace &rest = tree[i].rest, &change = current[i];
        const Affine own(
            JointPlace{rest.position + change.position, rest.rotation * change.rotation, rest.scale * change.scale});
        joints[i] = tree[i].parent >= 0 ? joints[std::size_t(tree[i].parent)] * own : own;
        pose[i] = joints[i] * unrest[i];
    }
}
