/*
 * Does calendar arithmetic on one tick count and converts it to and from parts, text, Unix seconds
 * and the save format. Parse ends in Of, which checks the parts and builds the ticks; the getters
 * go the other way through Calendar and SecondOfDay. Every date passes through the constructor,
 * whose clamp keeps ticks between 0 and lastTick. The kind matters only to the save format, where
 * local dates are shifted to universal time and back.
 */
#include "game/core/types/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Strings.h"

namespace {
using namespace std::chrono;

constexpr std::int64_t ticksPerDay = DateTime::secondsADay * DateTime::ticksPerSecond;
// There are 719162 days from 0001-01-01 to 1970-01-01, where the day count of std::chrono starts.
constexpr std::int64_t ticksTo1970 = 719162 * ticksPerDay;
constexpr std::int64_t lastTick = 3652059 * ticksPerDay - 1;  // the end of the year 9999
// The low 62 bits of a saved date hold the ticks, the two above them the kind. lastTick, about
// 3.2e18, fits below 2^62, about 4.6e18.
constexpr std::int64_t tickBits = (std::int64_t(1) << 62) - 1;

year_month_day Calendar(std::int64_t ticks) {
    // Days before 1970 become negative: tick 0 gives day -719162, which is 0001-01-01.
    return sys_days(days(int(ticks / ticksPerDay) - int(ticksTo1970 / ticksPerDay)));
}

std::int64_t SecondOfDay(std::int64_t ticks) { return ticks % ticksPerDay / DateTime::ticksPerSecond; }

// What local clocks are ahead of universal time at that moment, in ticks.
std::int64_t LocalOffset(std::int64_t universalTicks) {
    // The clock takes seconds since 1970 and answers in seconds, hence the conversion both ways.
    return Clock::UtcOffset(double(universalTicks - ticksTo1970) / double(DateTime::ticksPerSecond)) *
           DateTime::ticksPerSecond;
}

// Numbers between separators; nothing when a piece is no number.
std::optional<std::vector<int>> Numbers(std::string_view text, char separator) {
    std::vector<int> numbers;
    for (std::string_view piece : Split(text, separator)) {
        auto number = ParseInt(piece);
        if (!number || *number < 0 || *number > 9999) return {};
        numbers.push_back(int(*number));
    }
    return numbers;
}
}  // namespace

DateTime::DateTime(std::int64_t ticks, Kind kind) : ticks(std::clamp<std::int64_t>(ticks, 0, lastTick)), kind(kind) {}

std::optional<DateTime> DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    const year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                              std::chrono::day(unsigned(day))};
    // The calendar check also turns down days that a month lacks, such as 30 February.
    if (year < 1 || year > 9999 || month < 1 || day < 1 || !date.ok()) return {};
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return {};
    const std::int64_t dayNumber = sys_days(date).time_since_epoch().count();
    // For 1970-01-02 00:00:01 dayNumber is 1, so the result is 719163 whole days plus one second,
    // in ticks.
    return DateTime(ticksTo1970 + dayNumber * ticksPerDay + (hour * 3600 + minute * 60 + second) * ticksPerSecond);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    text = Trim(text);
    const std::size_t gap = text.find_first_of(" T");
    const std::string_view day = text.substr(0, gap);
    const std::size_t separator = day.find_first_of("-/.");
    if (separator == std::string_view::npos) return {};
    // The first separator found must serve for the whole date: "2024-05/03" falls into two pieces
    // and is refused below.
    auto date = Numbers(day, day[separator]);
    auto time = gap == std::string_view::npos ? std::vector<int>{0, 0} : Numbers(text.substr(gap + 1), ':');
    if (!date || date->size() != 3 || !time || time->size() < 2 || time->size() > 3) return {};
    // A time without seconds gets 0 for them; a date without a time has become midnight above.
    time->resize(3);
    return Of((*date)[0], (*date)[1], (*date)[2], (*time)[0], (*time)[1], (*time)[2]);
}

DateTime DateTime::FromSeconds(double seconds) { return DateTime(ticksTo1970).AddSeconds(seconds); }
double DateTime::Seconds() const { return *this - DateTime(ticksTo1970); }

DateTime DateTime::FromBinary(std::int64_t saved) {
    const std::int64_t ticks = saved & tickBits;
    const int kind = int(std::uint64_t(saved) >> 62);
    // Kinds 2 and 3 both have the top bit set and are read as local. The stored ticks are
    // universal, so the offset is added back.
    if (kind >= 2) return DateTime(ticks + LocalOffset(ticks), Kind::Local);
    return DateTime(ticks, Kind(kind));
}

std::int64_t DateTime::ToBinary() const {
    std::int64_t stored = ticks;
    // The offset at the universal moment, found from the local one; exact but for the hour in which clocks change.
    if (kind == Kind::Local) stored -= LocalOffset(ticks - LocalOffset(ticks));
    // Near the year 1 the offset can push the ticks below 0; a negative number would spill into
    // the kind bits.
    return std::int64_t(std::uint64_t(std::max<std::int64_t>(stored, 0)) | std::uint64_t(kind) << 62);
}

int DateTime::Year() const { return int(Calendar(ticks).year()); }
int DateTime::Month() const { return int(unsigned(Calendar(ticks).month())); }
int DateTime::Day() const { return int(unsigned(Calendar(ticks).day())); }
int DateTime::Hour() const { return int(SecondOfDay(ticks) / 3600); }
int DateTime::Minute() const { return int(SecondOfDay(ticks) / 60 % 60); }
int DateTime::Second() const { return int(SecondOfDay(ticks) % 60); }
// Day 0 was a Monday. 1970-01-01 is day 719162, which leaves 3 when divided by 7 and so gives 4,
// Thursday.
int DateTime::Weekday() const { return int(ticks / ticksPerDay % 7) + 1; }
DateTime DateTime::Date() const { return DateTime(ticks - ticks % ticksPerDay, kind); }

DateTime DateTime::AddSeconds(double seconds) const {
    // The clamp comes before the rounding so that the result fits the integer and the sum cannot
    // overflow; the constructor then limits the date. A NaN leaves the date unchanged.
    const double moved = std::clamp(seconds * double(ticksPerSecond), -double(lastTick), double(lastTick));
    return DateTime(ticks + (std::isnan(moved) ? 0 : std::llround(moved)), kind);
}

std::string DateTime::DayText() const { return Format("{0:0000}-{1:00}-{2:00}", Year(), Month(), Day()); }
std::string DateTime::Text() const { return Format("{0} {1:00}:{2:00}:{3:00}", DayText(), Hour(), Minute(), Second()); }
