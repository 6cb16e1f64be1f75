/*
 * Copies the names and lengths of a model's clips into a list when the component is created, and
 * answers queries from that list alone. A clip set that the Animator is given later does not
 * change the answers.
 */
#include "game/fight/roles/looks/spare/AnimatorCfg.h"

#include <algorithm>

#include "engine/draw/Animator.h"

DESCRIBED(AnimatorCfg);

void AnimatorCfg::Describe(Class<AnimatorCfg>& c) {
    c.base<Component>()
        .field("type", &AnimatorCfg::type)
        .method("IsContainsClip", &AnimatorCfg::IsContainsClip)
        .method("GetDuration", &AnimatorCfg::GetDuration);
}

void AnimatorCfg::Created() {
    const Animator* animator = GetNode().GetBelow<Animator>();
    if (!animator || !animator->GetClips()) return;
    // With the default type, a clip named idle gets the showName body-idle.
    for (const ModelClip& clip : animator->GetClips()->GetData().clips)
        containsClips.emplace_back(ClipCfg{.type = type, .clipName = clip.name, .length = clip.length}).format();
}

bool AnimatorCfg::IsContainsClip(const std::string& clipName) const {
    return !clipName.empty() && std::ranges::count(containsClips, clipName, &ClipCfg::clipName) > 0;
}

// The pointer leads into containsClips and holds only until that vector changes.
const ClipCfg* AnimatorCfg::Get(const std::string& clipName, const std::string& ofType) const {
    for (const ClipCfg& clip : containsClips)
        if (!clipName.empty() && clip.clipName == clipName && clip.type == ofType) return &clip;
    return nullptr;
}

float AnimatorCfg::GetDuration(const std::string& clipName, const std::string& ofType) const {
    const ClipCfg* clip = Get(clipName, ofType);
    return clip ? clip->length : 0;
}
