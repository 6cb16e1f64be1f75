#pragma once
// Small helpers of combat: lengths on the ground plane, the directions of a volley, texts from bytes and tag lists.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

class CUtils {
public:
    static float Float2(float value);  // two decimals, halves to the even neighbour
    static float GetVectorLengthXZ(Vec3 a, Vec3 b);
    static float GetVectorLengthXZ(Vec3 v);
    static Vec3 GetRight(Vec3 forward) { return {forward.z, forward.y, -forward.x}; }

    // The direction turned about the vertical axis, flat and of unit length; zero when it only points up or down.
    static Vec3 GetCastDir(Vec3 forward, float angle);
    // Shots of a volley lie to both sides in turn: 0, -1, 1, -2, 2.
    static int PlaceInVolley(int shot) { return shot % 2 == 0 ? shot / 2 : -(shot + 1) / 2; }
    // One direction for each of `flyNum` projectiles, to both sides in turn, never beyond a full circle.
    static std::vector<Vec3>& GetCastDirList(std::vector<Vec3>& directions, Vec3 forward, int flyNum,
                                             float castDirOffset, float castStep);

    static std::string PbBytes2String(std::string_view bytes);  // up to the first zero

    static void Tag2list(std::vector<int>& tags, std::string_view text);  // words between ";"
    static void CombineTag(std::vector<int>& tags, int tag);              // unless it is there
};
