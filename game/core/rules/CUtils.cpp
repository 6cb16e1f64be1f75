/*
 * Turns directions, fans out volleys, converts byte texts and gathers tags. GetCastDirList gives
 * each shot an angle from its place in the volley and lets GetCastDir turn the forward direction
 * by it. The lists belong to the caller: directions are replaced, while tags are added to those
 * already there.
 */
#include "game/core/rules/CUtils.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Strings.h"
#include "game/core/types/Rounding.h"
#include "game/core/types/SGAttrData.h"

// A positive angle turns from z towards x: (0, 0, 1) by 90 degrees becomes (1, 0, 0).
static Vec3 Turn(Vec3 v, float angle) {
    const float s = std::sin(angle * toRadians), c = std::cos(angle * toRadians);
    return {v.x * c + v.z * s, v.y, v.z * c - v.x * s};
}

float CUtils::Float2(float value) { return ::Float2(value); }
float CUtils::GetVectorLengthXZ(Vec3 a, Vec3 b) { return GetVectorLengthXZ(a - b); }
float CUtils::GetVectorLengthXZ(Vec3 v) { return Float2(std::hypot(v.x, v.z)); }

Vec3 CUtils::GetCastDir(Vec3 forward, float angle) {
    const Vec3 turned = Turn(forward, angle);
    const float length = std::hypot(turned.x, turned.z);
    return length > 0.00001f ? Vec3(turned.x / length, 0, turned.z / length) : Vec3(0);
}

std::vector<Vec3>& CUtils::GetCastDirList(std::vector<Vec3>& directions, Vec3 forward, int flyNum, float castDirOffset,
                                          float castStep) {
    directions.clear();
    // Many shots narrow the step: 12 shots with a castStep of 45 lie 30 degrees apart. The test
    // for 0 shots avoids a division by zero.
    const float step = flyNum > 0 ? std::min(360.0f / float(flyNum), castStep) : 0;
    for (int i = 0; i < flyNum; ++i) {
        directions.push_back(GetCastDir(forward, step * float(PlaceInVolley(i)) + castDirOffset));
    }
    return directions;
}

std::string CUtils::PbBytes2String(std::string_view bytes) {
    // Without a zero byte, find gives npos and substr keeps the whole text.
    return ToUtf8(ToUtf32(bytes.substr(0, bytes.find('\0'))));
}

void CUtils::Tag2list(std::vector<int>& tags, std::string_view text) {
    for (std::string_view word : Split(text, ';'))
        if (!word.empty()) CombineTag(tags, SGAttrData::ParseTag(word));
}

void CUtils::CombineTag(std::vector<int>& tags, int tag) {
    if (std::find(tags.begin(), tags.end(), tag) == tags.end()) tags.push_back(tag);
}
