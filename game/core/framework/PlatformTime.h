#pragma once
// The trusted clock: every rule of the game that depends on the date reads PlatformTime::Now(). It is
// fetched from a web time source, runs on with real time and is corrected by later fetches. While the player is logged
// in it raises the notices of new hours, days and weeks, each moment once: however it moves on, what lies between is
// told, and what a step back passes again is not.
#include <memory>
#include <string>
#include <string_view>

#include "game/core/framework/Singleton.h"
#include "game/core/types/DateTime.h"

class HttpCall;

// Where the time comes from and how the answer reads. The address is the setting "time.NAME"; without one the device's
// own clock serves.
struct TimeSource {
    const char* name;
    std::optional<DateTime> (*read)(std::string_view reply);
};

class PlatformTime : public TUSingleton<PlatformTime> {
public:
    static void Describe(Class<PlatformTime>& c);
    // By the remote setting UseServerTime; an unknown number counts as 0.
    static const TimeSource& SourceOf(int useServerTime);
    static const TimeSource* FindSource(std::string_view name);
    void SetSource(const TimeSource& source) { m_source = &source; }

    // As the game's own services tell a moment: milliseconds since 1970, shown in the zone eight hours east or as they
    // are.
    static DateTime EpochMillisToTime(std::int64_t milliseconds, bool east8);

    static DateTime Now();  // without a clock, as in tests, the device's local time
    void SetNow(DateTime now);
    bool HasGotServerTime() const { return mHasGotServerTime; }
    DateTime ZeroCloclTime() const { return mCloclTime; }  // when the last new day was told
    double GetOnlineTime() const;                          // minutes since the last fetch

    void ServerTime();  // asks the source
    void LocalTime();   // takes the device's clock, unless a trusted time is known
    // Takes the answer of the source. False and a log line when it cannot be read; the clock then runs on as it was.
    bool ParseXml(std::string_view reply);

    // How far time has come: `reached` when the clock was set back, else `now`. More than a day back means that the
    // earlier time was wrong, and the days from now on are new ones.
    static DateTime Later(DateTime reached, DateTime now);
    // Tells what the player has missed since he was last here.
    void CatchUp(DateTime lastOnline);
    // Raises the notices between two moments; only a running game gets the red-packet rain.
    void ChecknewDate(DateTime now, DateTime before, bool online);

    void Frame() override;

private:
    void TellUpTo(DateTime now, bool online);
    void DateTimeTick();

    const TimeSource* m_source = &SourceOf(0);
    std::shared_ptr<HttpCall> m_request;
    double reconnect = 0;  // real time of the next request
    int mNetReConnectCheckDuration = 1800;
    bool mHasGotServerTime = false;
    DateTime mNow, mLoginTime, mCloclTime;
    DateTime m_told;  // the latest moment whose notices were raised
    double mBeginTime = 0;
};
