#pragma once
// Plays the clips of a model: one state at a time, cross-faded to the next. Moves the nodes that are named like the
// model's markers along with their joints, so that a weapon stays in its hand.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Model.h"
#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

class Animator : public Component {
public:
    static void Describe(Class<Animator>& c);

    // A state is a clip by its name. False, and nothing changes, when there is none of that name.
    bool Play(std::string_view state, float fadeSeconds = 0.1f);
    bool HasState(std::string_view state) const { return clips && clips->Find(state); }
    const std::string& GetState() const;
    float GetLength() const { return clip ? clip->length : 0; }  // of the state, at speed 1
    float GetTime() const { return time; }                       // seconds into it; loops count on
    void SetTime(float seconds) { time = seconds, stale = true; }
    bool IsOver() const { return clip && !clip->loops && time >= clip->length; }

    float GetSpeed() const { return speed; }
    void SetSpeed(float value) { speed = value; }
    // Any number by name. Setting "animvalue" plays the clip of that number.
    void SetInteger(std::string_view name, int value);

    const std::shared_ptr<ClipSet>& GetClips() const { return clips; }
    void SetClips(std::shared_ptr<ClipSet> value);  // goes on with the state of the same name
    void SetModel(std::shared_ptr<Model> value);    // ModelView tells it

    // For each joint, from the model at rest to where it is now. Worked out when somebody asks.
    const std::vector<Affine>& GetPose();

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;
    static void StepAll(float seconds);  // for the frame loop

private:
    struct Follower {
        Ref<Node> node;
        int joint;
        Affine place;
    };
    void Match();  // finds the model's joints in the clips, and the nodes that follow them
    void Step(float seconds);
    void Sample(const ModelClip& source, float at, std::vector<JointPlace>& places) const;
    void Arrange();
    void MoveFollowers();

    std::string asset, first = "idle";
    std::shared_ptr<ClipSet> clips;
    std::shared_ptr<Model> model;
    const ModelClip* clip = nullptr;
    float time = 0, speed = 1, fade = 0, fadeLength = 0;
    bool stale = true;
    std::vector<std::pair<std::string, int>> numbers;
    std::vector<int> jointOf;                 // of the model, for each joint that the clips name
    std::vector<JointPlace> current, before;  // changes against the rest place; `before` is faded out
    std::vector<Affine> joints, pose;
    std::vector<Follower> followers;
};
