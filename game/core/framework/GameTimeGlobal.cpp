#include "game/core/framework/GameTimeGlobal.h"

#include <array>

#include "engine/base/Clock.h"
#include "game/core/framework/GameServices.h"
#include "game/core/framework/PlatformTime.h"
#include "twins/account.h"
#include "twins/activities.h"

DESCRIBED(GameTimeGlobal);

namespace {
std::array<std::function<void()>, std::size_t(NewDayStep::Count)>& Resets() {
    static std::array<std::function<void()>, std::size_t(NewDayStep::Count)> resets;
    return resets;
}
}  // namespace

template <class Line>
GameTimeGlobal::Entry<Line>::Entry(const Rec<Line>& line)
    : one(line), oneDT(DateTime::FromBinary(line->last_die_time)), realTime(Clock::Real()) {}

// Seconds since it began. A clock that was set back counts from there anew.
template <class Line>
float GameTimeGlobal::Entry<Line>::GetDuration() {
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

void GameTimeGlobal::OnNewDay(NewDayStep step, std::function<void()> reset) {
    Resets()[std::size_t(step)] = std::move(reset);
}

void GameTimeGlobal::InitData() {
    GameServices::readHangupTime();
    enrollModes.clear();
    medicineModes.clear();
    for (const auto& box : GameServices::getRefreshBoxes()) AddEnrollRefresh(box);
    for (const auto& medicine : GameServices::getMedicines()) AddMedicineRefresh(medicine);

    NotifyNet::Event::Deregister(this);
    NotifyNet::Event::Register(Pb::CNetMsgID::E_Time_NewDay, this, &GameTimeGlobal::HandleNewDayOnline);

    const Ref<PlatformTime> clock = PlatformTime::Instance();
    if (!clock) return Log::Error("there is no clock to catch up with");
    const DateTime last = DateTime::FromBinary(GameServices::getLastOnlineTime());
    Log::Info("最后在线时间:{0}", last.Text());
    clock->CatchUp(last);
    GameServices::setOfflineTime();
}

void GameTimeGlobal::AddEnrollRefresh(const Rec<SGEnrollRefreshOneCS>& box) {
    if (box) enrollModes.emplace_back(box);
}

void GameTimeGlobal::AddMedicineRefresh(const Rec<SGMedicineOneCS>& medicine) {
    if (!medicine) return;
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
    const int whole = int(seconds);
    return Format("{0:00}:{1:00}:{2:00}", whole / 3600, whole / 60 % 60, whole % 60);
}

void GameTimeGlobal::Frame() {
    for (std::size_t i = enrollModes.size(); i-- > 0;) {
        // Listeners may start new boxes.
        if (i >= enrollModes.size() || !enrollModes[i].IsDue()) continue;
        const std::uint32_t type = enrollModes[i].one->type;
        enrollModes.erase(enrollModes.begin() + std::ptrdiff_t(i));
        Notify::Event::Fire(GameMsgID::E_UpdateEnroll, NotifyEnrollRefresh(type));
    }
    if (std::erase_if(medicineModes, [](auto& entry) { return entry.IsDue(); }))
        Notify::Event::Firedelay(GameMsgID::E_UpdateMedicine);
}

void GameTimeGlobal::HandleNewDayOnline() {
    Log::Info("<color=green>New Day!</color>");
    for (const auto& reset : Resets())
        if (reset) Guard("new day", reset);
    // Kept at once: a program that ends now must not find the same midnight again.
    GameServices::setOfflineTime();
}
void GameTimeGlobal::ResetnewDay() { HandleNewDayOnline(); }
