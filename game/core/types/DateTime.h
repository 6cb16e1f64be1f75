#pragma once
// Calendar dates, and lengths of time split for display.
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A length of time as count-downs show it.
struct GameDateTime {
    int day = 0, hour = 0, minute = 0, seconds = 0;
    bool operator==(const GameDateTime&) const = default;
};

// A calendar date with its time of day, counted in ticks of 100 ns since the year 1. The first tick means "no date".
class DateTime {
public:
    enum class Kind { Unspecified = 0, Utc = 1, Local = 2 };
    static constexpr std::int64_t ticksPerSecond = 10'000'000;
    static constexpr int secondsADay = 86400;

    DateTime() = default;
    explicit DateTime(std::int64_t ticks, Kind kind = Kind::Unspecified);
    // Nothing for a date that no calendar has.
    static std::optional<DateTime> Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    // Year, month and day with "-", "/" or "." between them; a time "18:30" or "18:30:05" may follow.
    static std::optional<DateTime> Parse(std::string_view text);
    // Seconds since 1970-01-01 00:00 on the date's own clock.
    static DateTime FromSeconds(double seconds);
    double Seconds() const;

    // The form of the save files: a local date is stored as its universal time, so it names the same instant anywhere.
    static DateTime FromBinary(std::int64_t saved);
    std::int64_t ToBinary() const;

    std::int64_t Ticks() const { return ticks; }
    bool IsNil() const { return Year() == 1; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int Weekday() const;    // 1 Monday to 7 Sunday
    DateTime Date() const;  // its first moment
    DateTime AddSeconds(double seconds) const;
    DateTime AddDays(int days) const { return AddSeconds(double(days) * secondsADay); }

    std::string DayText() const;  // 2024-05-03
    std::string Text() const;     // 2024-05-03 23:59:58

    // Compared and subtracted as they stand, whatever their kinds.
    bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }
    // Seconds from `other` to this date.
    double operator-(const DateTime& other) const { return double(ticks - other.ticks) / double(ticksPerSecond); }

private:
    std::int64_t ticks = 0;
    Kind kind = Kind::Unspecified;
};
