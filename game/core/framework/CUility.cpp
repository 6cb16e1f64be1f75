/*
 * Works out numbers, angles, areas on the ground, calendar limits, clock texts and the form of
 * names and versions, and keeps no state between calls. The area tests lead into one another: a
 * place with a direction becomes four corners, which are then tested edge by edge. The calendar
 * tests compare two moments that the caller supplies, so the caller has to remember the earlier
 * one.
 */
#include "game/core/framework/CUility.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "game/core/rules/GameItemHelper.h"

std::uint64_t CUility::FloatToULong(float value) {
    // Written as a negation so that NaN, which fails every comparison, ends here too.
    if (!(value > 0)) return 0;
    // This is 2 to the 64th, exact as a float. Converting it or more to 64 bits would be
    // undefined, so such values become the maximum.
    constexpr float end = 18446744073709551616.f;
    return value < end ? std::uint64_t(value) : UINT64_MAX;
}

// The height of both places is ignored, but `forward` is used as it comes: a slope in it widens
// the angle. The result has no sign, so left and right look the same, and places that coincide on
// the ground give 0.
float CUility::GetAngel(Vec3 oriPos, Vec3 forward, Vec3 comparePos) {
    const Vec3 way(comparePos.x - oriPos.x, 0, comparePos.z - oriPos.z);
    const float length = glm::length(way), reach = glm::length(forward);
    if (length <= 1e-5f || reach < 1e-15f) return 0;
    // Rounding can push the cosine slightly past 1, for which acos would return NaN; hence the
    // clamp.
    return std::acos(std::clamp(glm::dot(forward, way) / (reach * length), -1.f, 1.f)) * toDegrees;
}

// Moves the angle by whole multiples of `clamp` until it lies between -clamp and clamp. With a
// clamp of 360, 800 is 440 too high, which rounds up to two steps and gives 80.
float CUility::ClampAngle(float angle, float clamp) {
    if (!(clamp > 0) || !std::isfinite(angle)) return angle;
    if (angle < -clamp) angle += clamp * std::ceil((-clamp - angle) / clamp);
    if (angle > clamp) angle -= clamp * std::ceil((angle - clamp) / clamp);
    return angle;
}
// -30 gets one turn and becomes 330; 750 loses two and becomes 30.
float CUility::ClampAngle360(float angle) {
    if (!std::isfinite(angle)) return angle;
    if (angle < 0) angle += 360 * std::ceil(-angle / 360);
    if (angle > 360) angle -= 360 * std::ceil((angle - 360) / 360);
    return angle;
}

// On which side of the line from a to b the point lies, on the ground.
static float Side(Vec3 a, Vec3 b, Vec3 point) { return (b.x - a.x) * (point.z - a.z) - (b.z - a.z) * (point.x - a.x); }
// Opposite edges run in opposite directions, so a point between them has the same sign for both
// and the product is not negative. For corners (0,0), (2,0), (2,3), (0,3) the point (1,1) gives 2
// * 4 and 3 * 3, while (1,4) gives 8 * -2 and is outside. Either sense of rotation works, but the
// corners must follow the outline.
bool CUility::IsPointInMatrix(Vec3 p1, Vec3 p2, Vec3 p3, Vec3 p4, Vec3 point) {
    return Side(p1, p2, point) * Side(p3, p4, point) >= 0 && Side(p2, p3, point) * Side(p4, p1, point) >= 0;
}
// `position` is the middle of the near edge, not of the area. `right` and `forward` need length 1
// for `width` and `length` to hold as distances.
bool CUility::IsPointInMatrix(Vec3 position, Vec3 right, Vec3 forward, float width, float length, Vec3 point) {
    const Vec3 half = right * (width / 2), ahead = forward * length;
    return IsPointInMatrix(position - half, position + half, position + half + ahead, position - half + ahead, point);
}
bool CUility::IsPointInMatrix(Vec3 position, const Node& turned, float width, float length, Vec3 point) {
    return IsPointInMatrix(position, turned.GetRight(), turned.GetForward(), width, length, point);
}

Node* CUility::GetTrans(Node& root, std::string_view name) {
    return root.GetName() == name ? &root : root.FindDeep(name);
}

namespace {
constexpr double day = DateTime::secondsADay;
constexpr int daysHoursMinutesText = 10831;
constexpr int hoursMinutesText = 10832;
}  // namespace

// A gap of 24 hours or more counts even where both Day values are equal.
bool CUility::IsNewDay(DateTime now, DateTime before) { return now.Day() != before.Day() || now - before >= day; }

// Counts how often the hour has come until each moment: more often until now means in between.
bool CUility::IsnewHour(DateTime now, DateTime before, int hour) {
    // Shifting by the hour lets the quotient step up just as the clock reaches it. With hour 5,
    // day 10 gives 9 at 04:00 and 10 at 05:00.
    const auto passed = [hour](DateTime moment) { return std::floor((moment.Seconds() - hour * 3600.0) / day); };
    return passed(now) > passed(before);
}

bool CUility::IsnewWeek(DateTime now, DateTime before, int week) {
    if (now.Weekday() < week) return false;
    // For week 3, Tuesday to Thursday counts by the second test and Friday to Wednesday by the
    // third. The same weekday a week later needs the first: late Wednesday to early Wednesday is
    // more than six days but less than seven.
    return now - before >= 6 * day || before.Weekday() < week || now.Weekday() < before.Weekday();
}

static std::string ClockText(int hours, int minutes, int seconds) {
    return hours < 1 ? Format("{0:00}:{1:00}", minutes, seconds)
                     : Format("{0:00}:{1:00}:{2:00}", hours, minutes, seconds);
}
std::string CUility::FormatTimeSecond(int seconds) {
    return ClockText(seconds / 3600, seconds % 3600 / 60, seconds % 60);
}
std::string CUility::FormatMinuteTime(int minutes) {
    const GameDateTime split = GameItemHelper::MinutesToDate(minutes, true);
    return ClockText(split.hour, split.minute, split.seconds);
}
// Seconds are cut off, not rounded. 1563 minutes give 01 day, 02 hours and 03 minutes.
std::string CUility::FormatTimeSecond(std::int64_t ticks) {
    const std::int64_t minutes = ticks / DateTime::ticksPerSecond / 60;
    const std::string hour = ToText(minutes / 60 % 24, "00"), minute = ToText(minutes % 60, "00");
    if (minutes < 24 * 60) return Format(GameItemHelper::GetPageValue(hoursMinutesText), hour, minute);
    return Format(GameItemHelper::GetPageValue(daysHoursMinutesText), ToText(minutes / 60 / 24, "00"), hour, minute);
}

namespace {
bool IsPlainLetter(char32_t c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }
bool IsChinese(char32_t c) { return c >= 0x4E00 && c <= 0x9FA5; }
template <class Test>
bool ConsistsOf(std::string_view text, std::size_t least, std::size_t most, Test test) {
    // Lengths count characters, not bytes: two Chinese characters are six bytes in UTF-8 but count
    // as 2.
    const std::u32string characters = ToUtf32(text);
    return characters.size() >= least && characters.size() <= most &&
           std::all_of(characters.begin(), characters.end(), test);
}
}  // namespace

bool CUility::CheckSearchRex(std::string_view text) {
    return ConsistsOf(text, 2, 8, [](char32_t c) { return IsPlainLetter(c) || IsChinese(c); });
}
bool CUility::InputValidityCheck(std::string_view text) {
    constexpr char32_t wideZ = 0xFF5A;  // names in other scripts and full-width letters are welcome
    // The last range takes in everything from 'a' up to `wideZ`, so a space fails, as do emoji
    // beyond U+FFFF.
    return ConsistsOf(text, 1, 14,
                      [](char32_t c) { return IsPlainLetter(c) || c == '_' || c == '\n' || (c >= 'a' && c <= wideZ); });
}

// An empty folder gets no slash, which would turn a relative path into an absolute one.
std::string CUility::Combine(std::string_view folder, std::string_view subPath) {
    std::string path(folder);
    if (!path.empty() && path.back() != '/' && path.back() != '\\') path += '/';
    return path += subPath;
}

bool CUility::CheckVersionLower(std::string_view current, std::string_view compare) {
    if (Trim(current).empty() || Trim(compare).empty()) return false;
    const std::string own = Replace(current, " ", ""), other = Replace(compare, " ", "");
    const auto ownParts = Split(own, '.'), otherParts = Split(other, '.');
    for (std::size_t i = 0; i < std::max(ownParts.size(), otherParts.size()); ++i) {
        // A missing part counts as 0, so 1.2 equals 1.2.0. Parts are compared as numbers, which
        // makes 1.9 lower than 1.10.
        const auto a = i < ownParts.size() ? ParseInt(ownParts[i]) : 0;
        const auto b = i < otherParts.size() ? ParseInt(otherParts[i]) : 0;
        // Tests for a part that could not be parsed; a part of 0 passes.
        if (!a || !b) {
            Log::Error("a version cannot be read: \"{0}\" or \"{1}\"", current, compare);
            return false;
        }
        if (*a != *b) return *a < *b;
    }
    return false;
}
