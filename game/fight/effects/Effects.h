#pragma once
// The one way to show an effect and play its sound, and the one way to take a pooled visual at a size.
//
//     PlayEffect({.fx = slash, .clip = swing, .size = range}, skill, caster, place, direction);
//     PlayEffectAt(levelUp, place, 2);
#include "engine/base/Math.h"
#include "engine/base/Object.h"

class GopoolRes;
class RoleBase;
class SkillInstance;
struct ResData;
struct ResGameResData;

struct Effect {
    std::uint32_t fx = 0, clip = 0;  // resource ids; 0: none
    float size = 1;
    bool scales = true;    // false: shown as it was made, whatever the size
    bool follows = false;  // the anchor of the role that its resource names
    bool loops = false;    // as long as the skill is in use
    float seconds = -1;    // unless above 0: the visual's own time

    static Effect Of(const ResData& res, float size = 1, float seconds = -1);
};

// Both start with the next pass of the skill events. An effect ends early with its skill or role.
void PlayEffect(const Effect& effect, Ref<SkillInstance> skill, Ref<RoleBase> role, Vec3 pos, Vec3 dir);
// Stays at its place, and belongs to nobody. 0 seconds: the visual's own time.
void PlayEffectAt(std::uint32_t fx, Vec3 pos, float seconds = 0, float size = 1);

// At `size` times the resource's own scale; empty when it has no template. The taker gives it back with ReturnVisual.
Ref<GopoolRes> TakeVisual(const ResGameResData& resource, Vec3 pos, Vec3 dir, float size);
void ScaleVisual(GopoolRes& visual, float scale);
void ReturnVisual(Ref<GopoolRes>& visual);
