/*
 * Works out waiting times, splits durations into days, hours and minutes, checks identity numbers
 * and names, and picks the currency sign. The respawn checks all go through one subtraction, end
 * minus now, so a negative result means that the moment has passed. Text that can't be read as a
 * date becomes a default value instead of an error.
 */
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/device/Settings.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/types/GamePlatform.h"
#include "game/core/types/LocalText.h"
#include "game/core/types/LogOnce.h"

namespace {
constexpr double secondsPerHour = 3600;
constexpr int daysLeftText = 10581;
constexpr int hoursLeftText = 10582;
constexpr std::uint32_t minutesOfDayConfig = 151;

bool AreDigits(std::string_view text) { return text.find_first_not_of("0123456789") == std::string_view::npos; }
}  // namespace

// The exact moment of return counts as passed: with 0 seconds left this is already true.
bool GameItemHelper::BeyondNow(DateTime now, std::int64_t lastDie, double spawnSeconds) {
    return GetLastSeconds(now, lastDie, spawnSeconds) <= 0;
}

double GameItemHelper::GetLastSeconds(DateTime now, std::int64_t lastDie, double spawnSeconds) {
    return DateTime::FromBinary(lastDie).AddSeconds(spawnSeconds) - now;
}

double GameItemHelper::GetLaseSeconds(DateTime now, std::int64_t lastDie, double spawnSeconds) {
    return GetLastSeconds(now, lastDie, spawnSeconds);
}

// Unlike the overload above, this returns hours. Under one hour the fraction is kept, from there
// on it is cut: 1800 seconds give 0.5, 5400 give 1.
double GameItemHelper::GetLastSeconds(DateTime now, DateTime end) {
    const double seconds = end - now;
    return seconds < secondsPerHour ? seconds / secondsPerHour : std::trunc(seconds / secondsPerHour);
}

// From 24 hours on only whole days are shown, so 50 hours read as 2 days.
std::string GameItemHelper::GetPartyLastTime(DateTime end) {
    const double hours = GetLastSeconds(PlatformTime::Now(), end);
    return hours >= 24 ? Format(GetPageValue(daysLeftText), int(hours) / 24)
                       : Format(GetPageValue(hoursLeftText), hours);
}

DateTime GameItemHelper::StringToDate(std::string_view text) {
    auto date = DateTime::Parse(text);
    if (!date) LogOnce("\"{0}\" is no date", text);
    return date.value_or(DateTime());
}

// Days stay 0, so hours may pass 24: 90000 seconds become 25 hours.
GameDateTime GameItemHelper::SecondsToDate(int seconds) {
    return {0, seconds / 3600, seconds % 3600 / 60, seconds % 60};
}

GameDateTime GameItemHelper::MinutesToDate(int minutes, bool showDays) {
    // A missing config row reads as 0, and the check below then avoids dividing by it. With a day
    // of 1440 minutes, 1500 minutes give 1 day and 1 hour, or 25 hours when days are not wanted.
    const int dayLength = showDays ? GetConfigValueInt(minutesOfDayConfig) : 0;
    const int days = dayLength > 0 ? minutes / dayLength : 0, rest = minutes - days * dayLength;
    return {days, rest / 60, rest % 60, 0};
}

double GameItemHelper::CalDateDiff(DateTime a, DateTime b) { return std::fabs(a - b) / secondsPerHour; }

// Region of six digits, date of birth, three digits and a check character: 18 in all.
bool GameItemHelper::CheckIDRex(std::string_view text) {
    // The length is tested first, because the fixed positions read below need all 18 characters.
    if (text.size() != 18 || !AreDigits(text.substr(0, 17)) || text[0] == '0') return false;
    if (!AreDigits(text.substr(17)) && text[17] != 'X' && text[17] != 'x') return false;
    auto number = [&](std::size_t at, std::size_t length) {
        return int(ParseInt(text.substr(at, length)).value_or(0));
    };
    const int year = number(6, 4);
    return year >= 1800 && year < 2100 && DateTime::Of(year, number(10, 2), number(12, 2));
}

bool GameItemHelper::CheckNameRex(std::string_view text) {
    // Counted in code points, since these characters take several bytes each in UTF-8. A space,
    // Latin letter or middle dot fails the range test.
    const std::u32string name = ToUtf32(text);
    return name.size() >= 2 && name.size() <= 6 &&
           std::all_of(name.begin(), name.end(), [](char32_t c) { return c >= 0x4E00 && c <= 0x9FA5; });
}

int GameItemHelper::CalculateAge(std::string_view birthDate) {
    auto birth = DateTime::Parse(birthDate);
    if (!birth) return 0;
    const DateTime now = PlatformTime::Now();
    // Pairs compare the month first and the day second. Someone born on 15 June 2000 is 19 on 14
    // June 2020 and 20 a day later.
    const bool isBeforeBirthday = std::pair(now.Month(), now.Day()) < std::pair(birth->Month(), birth->Day());
    return now.Year() - birth->Year() - (isBeforeBirthday ? 1 : 0);
}

std::string GameItemHelper::PlatMoneySymbol() {
    switch (CurrentPlatform()) {
        case GamePlatform::Platform_China:
            return LocalText{"￥", "￥", "¥"}();
        case GamePlatform::Platform_Hongkong:
            return "HK$";
        case GamePlatform::Platform_Taiwan:
            return "NT$";
        default:
            return LocalText{"＄", "＄", "$"}();
    }
}
std::string GameItemHelper::PlatMoneyStr(float amount) { return PlatMoneySymbol() + ToText(amount); }
std::string GameItemHelper::GetQQGroup() { return Settings::Text("community.contact"); }
