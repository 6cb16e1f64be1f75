/*
 * Keeps a clock that is set from a web answer or the device, moves on by whole real seconds, and
 * is fetched again when reconnect falls due. ServerTime sends the request, ParseXml reads the
 * reply through the chosen source and calls SetNow, and DateTimeTick then plans the next fetch.
 * While the player is logged in, SetNow passes through TellUpTo, which moves m_told and lets
 * ChecknewDate raise the notices for what was crossed. ToldMoments holds jumps of that mark, so
 * that an hour told ahead is not told again.
 */
#include "game/core/framework/PlatformTime.h"

#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/framework/CUility.h"
#include "game/core/framework/SpentMoments.h"
#include "game/core/records/SGBaseTypeSignal.h"
#include "game/core/resources/MessageTipSys.h"

DESCRIBED(PlatformTime);

void PlatformTime::Describe(Class<PlatformTime>& c) {
    c.base<Component>()
        .readOnly("HasGotServerTime", &PlatformTime::HasGotServerTime)
        .readOnly(
            "Now", +[](PlatformTime&) { return Now().Text(); })
        .method("ServerTime", &PlatformTime::ServerTime);
}

namespace {
constexpr double retrySeconds = 600;
constexpr double anHour = 3600, day = 24 * anHour;
constexpr int newDayText = 100153;
constexpr int firstRainHour = 20, lastRainHour = 22;  // red packets fall at each of these full hours

SpentMoments ToldMoments() { return SpentMoments("ClockMoments"); }

// Whether the latest stroke of that hour was told once before, when the clock stood further on than it does now.
bool WasToldAhead(DateTime now, int hour) {
    // Asked both ways round: when neither moment has a stroke of this hour that the other lacks,
    // both follow the same one. For hour 20, 21:10 and 20:05 of one day match.
    const auto sameStroke = [&](DateTime told) {
        return !CUility::IsnewHour(now, told, hour) && !CUility::IsnewHour(told, now, hour);
    };
    return std::ranges::any_of(ToldMoments().Get(), sameStroke);
}

// A text like {"time": "2024-05-03 23:59:58"} is cut at its quotes.
std::string_view Quoted(std::string_view reply, std::size_t piece) {
    // The text above gives five pieces: the brace, time, the colon, the date and the closing
    // brace, so the date is piece 3. Too few quotes give an empty view.
    const auto pieces = Split(reply, '"');
    return piece < pieces.size() ? pieces[piece] : std::string_view();
}

// Reads 2024-05-03 23:59:58 as six numbers. The loop ends at the first piece that is no number
// from 0 to 65535, or at a seventh, which would overrun the array; fewer than six give no date.
std::optional<DateTime> ReadPlain(std::string_view reply) {
    const std::string text = Replace(Replace(reply, "-", " "), ":", " ");
    int numbers[6], count = 0;
    for (std::string_view piece : Split(text, ' ')) {
        const auto number = ParseInt(piece);
        if (!number || *number < 0 || *number > 65535 || count == 6) break;
        numbers[count++] = int(*number);
    }
    if (count < 6) return {};
    return DateTime::Of(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers[5]);
}
std::optional<DateTime> ReadFourthPiece(std::string_view reply) { return DateTime::Parse(Quoted(reply, 3)); }

// Milliseconds since 1970 in universal time, as the device's zone shows them.
std::optional<DateTime> ReadStamp(std::string_view reply) {
    // Odd pieces lie inside quotes, so 17 is the ninth quoted text.
    const auto milliseconds = ParseInt(Quoted(reply, 17));
    if (!milliseconds) return {};
    const double seconds = double(*milliseconds / 1000);
    return DateTime::FromSeconds(seconds + Clock::UtcOffset(seconds));
}
std::optional<DateTime> ReadOwn(std::string_view reply) {
    const auto milliseconds = ParseInt(reply);
    if (!milliseconds) return {};
    return PlatformTime::EpochMillisToTime(*milliseconds, true);
}

// In the order of the remote setting UseServerTime; the last is not chosen by it.
constexpr TimeSource sources[] = {
    {"PlatformTime", ReadPlain},       {"PlatformTime_TB", ReadStamp},       {"PlatformTime_SN", ReadFourthPiece},
    {"PlatformTime_SelfNet", ReadOwn}, {"PlatformTime_BJ", ReadFourthPiece},
};
}  // namespace

const TimeSource& PlatformTime::SourceOf(int useServerTime) {
    return sources[useServerTime >= 0 && useServerTime <= 3 ? useServerTime : 0];
}
const TimeSource* PlatformTime::FindSource(std::string_view name) {
    for (const TimeSource& source : sources)
        if (name == source.name) return &source;
    return nullptr;
}

DateTime PlatformTime::EpochMillisToTime(std::int64_t milliseconds, bool east8) {
    return DateTime::FromSeconds(double(milliseconds) / 1000 + (east8 ? 8 * 3600 : 0));
}

static DateTime DeviceDate() {
    const double seconds = std::floor(Clock::DeviceTime());
    return DateTime::FromSeconds(seconds + Clock::UtcOffset(seconds));
}

DateTime PlatformTime::Now() {
    const Ref<PlatformTime> clock = Instance();
    return clock ? clock->mNow : DeviceDate();
}
double PlatformTime::GetOnlineTime() const { return (mNow - mLoginTime) / 60; }

void PlatformTime::SetNow(DateTime now) {
    // mNow changes even before login, but nothing is told then. The first time without a told
    // moment, telling starts at the previous time, so this step reports only what it crosses.
    const DateTime before = std::exchange(mNow, now);
    if (!AboveCore::Get().IsLogin()) return;
    if (m_told.IsNil()) m_told = before;
    TellUpTo(now, true);
}

// Tells up to mNow, so the clock must be set beforehand.
void PlatformTime::CatchUp(DateTime lastOnline) {
    m_told = lastOnline;  // no date for a new player, whose first day is a new one
    TellUpTo(mNow, false);
}

DateTime PlatformTime::Later(DateTime reached, DateTime now) {
    // With 12:00 reached, a clock set back to 11:00 leaves 12:00 standing; one set back by two
    // days is taken as it is.
    return reached > now && reached - now <= day ? reached : now;
}

void PlatformTime::TellUpTo(DateTime now, bool online) {
    // After a small step back m_told stays and now is not past it, so nothing is raised until the
    // clock overtakes it. A mark that moves by more than an hour, such as 12:00 to 14:30, is also
    // left in ToldMoments.
    const DateTime before = std::exchange(m_told, Later(m_told, now));
    if (std::abs(m_told - before) > anHour || (!online && m_told == now)) ToldMoments().Leave(before, now);
    if (now > before) ChecknewDate(now, before, online);
}

void PlatformTime::ChecknewDate(DateTime now, DateTime before, bool online) {
    // Goes by hour of the day, not along the timeline: 22:30 to 01:30 tells 0, 1 and then 23, and
    // an absence of three days tells an hour once at most.
    for (int hour = 0; hour < 24; ++hour) {
        if (!CUility::IsnewHour(now, before, hour) || (!before.IsNil() && WasToldAhead(now, hour))) continue;
        Log::Info("<color=yellow>整点={0}</color>", hour);
        // Midnight raises the new-day notice in place of an hour notice, so E_Time_OneHour carries
        // 1 to 23. Having no payload, it waits for the next pump, while hour notices run their
        // listeners at once.
        if (hour == 0) {
            mCloclTime = mNow;
            MessageTipSys::ShowMessage(newDayText);
            NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_Time_NewDay);
            continue;
        }
        NotifyNet::Event::Fire(Pb::CNetMsgID::E_Time_OneHour, SGBaseTypeSignal(hour));
        if (!online || hour < firstRainHour || hour > lastRainHour) continue;
        Log::Info("红包雨信息发送");
        // Queued by id alone, so a step across several of these hours still brings one rain.
        Notify::Event::Firedelay(GameMsgID::E_Newyear_Redrain);
    }
    for (int weekday = 1; weekday <= 7; ++weekday) {
        if (!CUility::IsnewWeek(now, before, weekday)) continue;
        Log::Info("<color=yellow>New Weak={0}</color>", weekday);
        NotifyNet::Event::Fire(Pb::CNetMsgID::E_Time_NewWeak, SGBaseTypeSignal(weekday));
    }
}

void PlatformTime::Frame() {
    const double real = Clock::Real();
    // The fraction of a second stays in mBeginTime, so that the clock never drifts.
    if (const double passed = std::floor(real - mBeginTime); mHasGotServerTime && passed > 0) {
        // With mBeginTime at 10.0 and real at 12.7, the clock gains 2 seconds and mBeginTime
        // becomes 12.0; the other 0.7 counts later.
        mBeginTime += passed;
        SetNow(mNow.AddSeconds(passed));
    }
    // reconnect begins at 0, so the first frame with a network asks at once.
    if (real >= reconnect && Device::IsReachable()) ServerTime();
}

void PlatformTime::ServerTime() {
    // Set before sending, so that frames do not ask again while an answer is awaited and a failed
    // request is retried later. A success replaces it in DateTimeTick.
    reconnect = Clock::Real() + retrySeconds;
    const std::string address = Settings::Text(std::string("time.") + m_source->name);
    if (address.empty()) return LocalTime();
    if (m_request) m_request->Cancel();  // a new one may find the way where the last one still waits
    m_request = Http::Send({.url = address}, this, [this](const HttpCall& call) {
        if (!call.Succeeded())
            Log::Warning("the time source did not answer: {0}", call.GetError());
        else if (ParseXml(call.GetBody()))
            DateTimeTick();
    });
}

void PlatformTime::LocalTime() {
    if (mHasGotServerTime) return;
    SetNow(DeviceDate());
    // This sets mHasGotServerTime too, so the device's time runs on in Frame and later calls
    // return above.
    DateTimeTick();
}

bool PlatformTime::ParseXml(std::string_view reply) {
    const std::optional<DateTime> read = m_source->read(Trim(reply));
    if (read)
        SetNow(*read);
    else
        Log::Warning("the answer of the time source cannot be read: {0}", reply.substr(0, 200));
    return bool(read);
}

// Has to follow SetNow, because mLoginTime copies mNow. The wait doubles with each success: 1800
// seconds, then 3600, then 7200.
void PlatformTime::DateTimeTick() {
    const double real = Clock::Real();
    reconnect = real + mNetReConnectCheckDuration;
    mNetReConnectCheckDuration *= 2;
    mHasGotServerTime = true;
    mBeginTime = real;
    mLoginTime = mNow;
    Notify::Event::Firedelay(GameMsgID::E_GetServerTime);
}
