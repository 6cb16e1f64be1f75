#pragma once
// The game's small tools: comparing and measuring, areas on the ground, calendar tests, count-down texts, names of
// players, versions and digests.
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/base/Object.h"
#include "engine/base/Strings.h"
#include "game/core/rules/CUtils.h"
#include "game/core/types/DateTime.h"
#include "game/core/types/Rounding.h"

class Camera;
class Graphic;
class Image;
class Node;
class RawImage;
class Rect;
template <class T>
class Class;

class CUility {
public:
    static void Describe(Class<CUility>& c);
    static constexpr float Epsilon = 0.001f;

    // Numbers.
    static bool equal(float a, float b) { return -Epsilon < b - a && b - a < Epsilon; }
    static bool equal(Vec3 a, Vec3 b) { return equalZero(a.x - b.x) && equalZero(a.y - b.y) && equalZero(a.z - b.z); }
    static bool equalZero(float a) { return -Epsilon <= a && a <= Epsilon; }
    static float Float0(float value) { return ::Float0(value); }
    static float Float1(float value) { return ::Float1(value); }
    static float Float2(float value) { return ::Float2(value); }
    static int FloatInt(float value) { return ::FloatInt(value); }
    static std::uint64_t FloatToULong(float value);  // 0 below 0
    static std::int64_t ClampLong(std::int64_t value, std::int64_t min, std::int64_t max) {
        return std::max(min, std::min(value, max));
    }

    // Lengths in a plane: xz is the ground.
    static float GetVectorLengthXY(Vec3 v) { return Float2(std::hypot(v.x, v.y)); }
    static float GetVectorLengthXY(Vec3 a, Vec3 b) { return GetVectorLengthXY(a - b); }
    static float GetVectorLengthXZ(Vec3 v) { return Float2(std::hypot(v.x, v.z)); }
    static float GetVectorLengthXZ(Vec3 a, Vec3 b) { return std::hypot(a.x - b.x, a.z - b.z); }  // not rounded
    static float GetVectorLengthXZSample(Vec3 a, Vec3 b) { return Float2(std::abs(a.x - b.x) + std::abs(a.z - b.z)); }
    static float GetVectorSquareLengthXY(Vec2 a, Vec2 b) { return Float2(glm::dot(a - b, a - b)); }
    static float GetVectorSquareLengthXY(Vec3 a, Vec3 b) { return GetVectorSquareLengthXY(Vec2(a), Vec2(b)); }
    static float GetVectorSquareLengthXZ(Vec3 a, Vec3 b) {
        return GetVectorSquareLengthXY(Vec2(a.x, a.z), Vec2(b.x, b.z));
    }

    // Directions and areas.
    static Vec3 GetCastDir(Vec3 forward, float angle) { return CUtils::GetCastDir(forward, angle); }
    static std::vector<Vec3> GetCastDirList(Vec3 forward, int flyNum, float castDirOffset, float castStep) {
        std::vector<Vec3> directions;
        return CUtils::GetCastDirList(directions, forward, flyNum, castDirOffset, castStep);
    }
    static float GetAngel(Vec3 oriPos, Vec3 forward, Vec3 comparePos);  // degrees, 0 to 180
    static float ClampAngle(float angle, float clamp);
    static float ClampAngle360(float angle);  // 360 stays 360
    static Vec3 PerpendicularL(Vec3 v) { return {-v.z, v.y, v.x}; }
    // Whether the point lies in a rectangle on the ground: its corners in turn, or what starts at a place and reaches
    // `length` ahead. Its edges count.
    static bool IsPointInMatrix(Vec3 p1, Vec3 p2, Vec3 p3, Vec3 p4, Vec3 point);
    static bool IsPointInMatrix(Vec3 position, Vec3 right, Vec3 forward, float width, float length, Vec3 point);
    static bool IsPointInMatrix(Vec3 position, const Node& turned, float width, float length, Vec3 point);
    static bool IsPointInMatrix(Vec3 position, Vec3 forward, float width, float length, Vec3 point) {
        return IsPointInMatrix(position, CUtils::GetRight(forward), forward, width, length, point);
    }
    static Node* GetTrans(Node& root, std::string_view name);  // itself or the first below it, hidden ones too

    // Whether a moment came after `before` and until `now`.
    static bool IsNewDay(DateTime now, DateTime before);
    static bool IsnewHour(DateTime now, DateTime before, int hour);
    static bool IsnewWeek(DateTime now, DateTime before,
                          int week);  // 1 Monday to 7 Sunday; six whole days always count
    static bool CheckDateTimeIsNil(DateTime date) { return date.IsNil(); }

    // Count-downs.
    static std::string FormatTime(float value) { return (value < 10 ? "0" : "") + ToText(value); }
    static std::string FormatTimeSecond(int seconds);         // 04:05 or 25:04:05
    static std::string FormatMinuteTime(int minutes);         // the same, without whole days
    static std::string FormatTimeSecond(std::int64_t ticks);  // in words, with days

    // Texts.
    static bool CheckSearchRex(std::string_view text);      // 2 to 8 Chinese characters, letters or digits
    static bool InputValidityCheck(std::string_view text);  // 1 to 14 characters of a name
    static std::string ToLower(std::string_view text) { return Lower(text); }
    static std::string Combine(std::string_view folder, std::string_view subPath);
    static std::string PbBytes2String(std::string_view bytes) { return CUtils::PbBytes2String(bytes); }
    static std::string String2PbBytes(std::string_view text) { return std::string(text); }
    // Whether a dotted version is lower than the other. An unreadable one is not.
    static bool CheckVersionLower(std::string_view current, std::string_view compare);
    static std::string GetMD5(std::string_view bytes);       // upper-case hexadecimal; empty for no bytes
    static std::string GetFileMD5(const std::string& path);  // empty when the file cannot be read

    // Views. Before a new picture the old one is given back.
    static bool IsInView(const Camera* camera, Vec3 place);
    static bool IsBattleView(Vec3 place);                    // whether the battle is what the player looks at
    static Vec3 UICam2World(const Rect& rect, Vec2 screen);  // on the plane of the pages
    static void LoadUITextrue(Image& image, std::string_view bundle, std::string_view asset);
    static void LoadUITextrue(RawImage& image, std::string_view bundle, std::string_view asset);
    static void UnloadUITextrue(Image& image, bool immediately = false);
    static void UnloadUITextrue(RawImage& image, bool immediately = false);
    static void TurnUI2Black(Ref<Graphic> graphic, bool on);  // darkened
    static void TurnUI2Gray(Ref<Graphic> graphic, bool on);

    static std::string GetApplicationVersion();
    static void ClearGameDataAndQuit();  // preferences and saves
};
