#pragma once
// On a model: lists its clips with their lengths, for scripts and tools that time something by them.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

struct ClipCfg {
    std::string showName, type, clipName;
    float length = 0;  // seconds

    void format() { showName = type + "-" + clipName; }
};

class AnimatorCfg : public Component {
public:
    static void Describe(Class<AnimatorCfg>& c);

    std::string type = "body";  // under which the clips of its model are listed
    std::vector<ClipCfg> containsClips;

    bool IsContainsClip(const std::string& clipName) const;
    const ClipCfg* Get(const std::string& clipName, const std::string& ofType) const;  // the first, or null
    float GetDuration(const std::string& clipName, const std::string& ofType) const;   // 0 without such a clip

    void Created() override;
};
