/*
 * Runs the timers of refresh boxes and medicines and writes the last online time. InitData must
 * come first after a login: it fills both lists from the player's records, listens for new days
 * and hours, and lets the clock tell what was missed. From then on Frame takes out the entries
 * that are due and tells the listeners. The time left is worked out from an entry's start whenever
 * it is asked for, so nothing is counted down in between.
 */
#include "game/core/framework/GameTimeGlobal.h"

#include "engine/base/Clock.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/framework/PlatformTime.h"
#include "twins/account.h"
#include "twins/activities.h"

DESCRIBED(GameTimeGlobal);

template <class Line>
GameTimeGlobal::Entry<Line>::Entry(const Rec<Line>& line)
    : one(line), oneDT(DateTime::FromBinary(line->last_die_time)), realTime(Clock::Real()) {}

// Seconds since it began. A clock that was set back counts from there anew.
template <class Line>
float GameTimeGlobal::Entry<Line>::GetDuration() {
    // Until the server's time is known, only the real time since this entry was made counts, not
    // the time since the saved start. With an interval of 600, a start 45 seconds ago leaves 555;
    // a start 30 seconds ahead is moved to now and leaves the full 600.
    const Ref<PlatformTime> clock = PlatformTime::Instance();
    if (!clock || !clock->HasGotServerTime()) return float(Clock::Real() - realTime);
    const double passed = clock->Now() - oneDT;
    if (passed < 0) oneDT = clock->Now();
    return float(std::max(passed, 0.0));
}
template <class Line>
float GameTimeGlobal::Entry<Line>::Left() {
    return std::max(float(one->spawn_interval) - GetDuration(), 0.f);
}
template <class Line>
bool GameTimeGlobal::Entry<Line>::IsDue() {
    return GetDuration() >= float(one->spawn_interval);
}

void GameTimeGlobal::InitData() {
    AboveCore::Get().ReadHangupTime();
    enrollModes.clear();
    medicineModes.clear();
    for (const auto& box : AboveCore::Get().GetRefreshBoxes()) AddEnrollRefresh(box);
    for (const auto& medicine : AboveCore::Get().GetMedicines()) AddMedicineRefresh(medicine);

    // InitData may run again. Callbacks of one owner add up on the bus, so without this a second
    // login would reset each new day twice. Both must be registered before CatchUp, which needs
    // them to hear of missed days.
    NotifyNet::Event::Deregister(this);
    NotifyNet::Event::Register(Pb::CNetMsgID::E_Time_NewDay, this, &GameTimeGlobal::HandleNewDayOnline);
    // What an hour refills is saved with the stamp, or the next start would tell that hour again.
    NotifyNet::Event::Register(Pb::CNetMsgID::E_Time_OneHour, this, [] { AboveCore::Get().SetOfflineTime(); });

    const Ref<PlatformTime> clock = PlatformTime::Instance();
    if (!clock) return Log::Error("there is no clock to catch up with");
    // Read before SetOfflineTime, which replaces it with now.
    const DateTime last = AboveCore::Get().GetLastOnlineTime();
    Log::Info("最后在线时间:{0}", last.Text());
    clock->CatchUp(last);
    AboveCore::Get().SetOfflineTime();
}

void GameTimeGlobal::AddEnrollRefresh(const Rec<SGEnrollRefreshOneCS>& box) {
    if (box) enrollModes.emplace_back(box);
}

void GameTimeGlobal::AddMedicineRefresh(const Rec<SGMedicineOneCS>& medicine) {
    if (!medicine) return;
    // Taking a medicine again replaces its entry, so one id never runs twice.
    std::erase_if(medicineModes, [&](const auto& entry) { return entry.one->id == medicine->id; });
    medicineModes.emplace_back(medicine);
    Notify::Event::Firedelay(GameMsgID::E_UpdateMedicine);
}

void GameTimeGlobal::RemoveMedicineRefresh(std::uint32_t id) {
    if (id == 0) return;
    std::erase_if(medicineModes, [&](const auto& entry) { return entry.one->id == id; });
    Notify::Event::Firedelay(GameMsgID::E_UpdateMedicine);
}

float GameTimeGlobal::GetEnrollRefreshLeftTime(std::uint32_t type) {
    for (auto& entry : enrollModes)
        if (entry.one->type == type) return entry.Left();
    return 0;
}
float GameTimeGlobal::GetMedicineLeftTime(std::uint32_t id) {
    for (auto& entry : medicineModes)
        if (id != 0 && entry.one->id == id) return entry.Left();
    return 0;
}
std::string GameTimeGlobal::GetMedicineLeftTimeStr(std::uint32_t id) {
    for (auto& entry : medicineModes)
        if (id != 0 && entry.one->id == id) return FormatTime(entry.Left());
    return {};
}

std::string GameTimeGlobal::FormatTime(float seconds) {
    // Fractions are cut off and hours do not wrap into days: 90061.9 gives 25:01:01.
    const int whole = int(seconds);
    return Format("{0:00}:{1:00}:{2:00}", whole / 3600, whole / 60 % 60, whole % 60);
}

void GameTimeGlobal::Frame() {
    for (std::size_t i = enrollModes.size(); i-- > 0;) {
        // Listeners may start new boxes.
        if (i >= enrollModes.size() || !enrollModes[i].IsDue()) continue;
        // Copied because the erase destroys the entry. It is gone before the event, so listeners
        // that ask for the time left no longer find it, and a box they add waits for the next
        // frame.
        const std::uint32_t type = enrollModes[i].one->type;
        enrollModes.erase(enrollModes.begin() + std::ptrdiff_t(i));
        Notify::Event::Fire(GameMsgID::E_UpdateEnroll, NotifyEnrollRefresh(type));
    }
    if (std::erase_if(medicineModes, [](auto& entry) { return entry.IsDue(); }))
        Notify::Event::Firedelay(GameMsgID::E_UpdateMedicine);
}

void GameTimeGlobal::HandleNewDayOnline() {
    Log::Info("<color=green>New Day!</color>");
    AboveCore::Get().ResetForNewDay();
    // Kept at once: a program that ends now must not find the same midnight again.
    AboveCore::Get().SetOfflineTime();
}
void GameTimeGlobal::ResetnewDay() { HandleNewDayOnline(); }
