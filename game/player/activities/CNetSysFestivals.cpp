// The newcomer's event and the festival: days of terms, whose rewards add to a score with steps of its own.
#include "engine/base/Strings.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/settings.h"

namespace {
// Runs two timed events through one set of free functions; an Event descriptor says which saved
// record, table row and score a call works on. Start builds the record with its days and terms,
// and Check calls it only when the record is empty or belongs to another row. TriggerTerm then
// raises the counts of matching terms, TakeTerm turns a term into items and score, and
// TakeScoreStep hands out the steps of the score. The records live in gameCfg, so a change ends
// with saving it, and claims and counts are announced too.
struct Event {
    Rec<SGFestivalCS> SGGameCfgCS::*state;
    int row;  // in the tables of events and of their score steps
    int termScore;
    int daysAfterFirst;  // counted from the day on which the record is made; 0: the row has the dates
    // Gives the live record, not a copy. Neither gameCfg nor the record is tested for null, so
    // both must exist before an event is touched.
    SGFestivalCS& Of(const CNetSys& net) const { return *((*net.gameCfg).*state); }
};
// Row 3, 2 points a term, 15 days: a record made on 1 May takes its end from 16 May, whatever
// dates the row has.
constexpr Event newbie{&SGGameCfgCS::newbie, 3, 2, 15};
constexpr Event festival{&SGGameCfgCS::festival, 2, 1, 0};

// The last logins are enough to know a day again, also after the clock was set back.
void AddLogin(std::string& dates, const std::string& today) {
    constexpr int kept = 7;
    dates += dates.empty() ? today : "#" + today;
    // Separators plus one is the number of days. An eighth date makes that 8, so one pass cuts the
    // oldest date together with its '#'; the loop also shortens longer lists.
    for (auto days = std::ranges::count(dates, '#') + 1; days > kept; --days) dates.erase(0, dates.find('#') + 1);
}

// Callers cut the result to int: the first 24 hours give 0, and so does a start less than a day
// ahead.
double DaysSince(DateTime then) { return (PlatformTime::Now() - then) / DateTime::secondsADay; }

void Changed(CNetSys& net) {
    net.LocalSaveGameCfg();
    Announce(Pb::CNetMsgID::E_UpdateFestival);
}

// A missing row still gives a day, with its place and no terms, so the days after it keep their
// places. A term without a row is left out.
Rec<SGDayOneCS> MakeDay(int place, std::uint32_t rowId) {
    auto day = Rec<SGDayOneCS>::Make();
    day->id = place;
    const auto row = FindRow<ResDayTermData>("day of terms", rowId);
    if (!row) return day;
    // Kind and map are copied into the saved term, so _UpdateTerm can match without the tables. A
    // later change of the row does not reach terms already made.
    for (std::uint32_t id : row->termids)
        if (const auto term = FindRow<ResTermData>("term", id))
            day->terms.Add(
                Rec<SGTermOneCS>::Make(SGTermOneCS{.id = id, .achievetype = term->type, .mapid = term->map}));
    return day;
}

void Start(CNetSys& net, const Event& event) {
    const auto row = FindRow<ResFestivalData>("event", std::uint32_t(event.row));
    // Leaves before the record is touched: without its row, the event keeps what it had.
    if (!row) return;
    const bool own = event.daysAfterFirst != 0;
    const DateTime first = own ? PlatformTime::Now() : row->start_time;
    const DateTime last = own ? first.AddDays(event.daysAfterFirst) : row->end_time;
    SGFestivalCS& state = event.Of(net);
    // Replaces the whole record, so score, taken steps and old days fall back to their defaults.
    // It must come before the days are added, whose places are counted from the then empty list:
    // 0, 1, 2.
    state = {.starttime = first.Date().Ticks(), .endtime = LastSecondOf(last).Ticks(), .activityid = event.row};
    for (std::uint32_t day : row->days) state.days.Add(MakeDay(state.days.Count(), day));
    net.LocalSaveGameCfg();
}

void Check(CNetSys& net, const Event& event) {
    SGFestivalCS& state = event.Of(net);
    // The dates play no part: an event that is over keeps its record. With row 3, an activityid of
    // 2 starts anew, while 0 together with days is kept and stamped below.
    if (state.days.empty() || (state.activityid != 0 && state.activityid != event.row)) return Start(net, event);
    state.activityid = event.row;  // old saves lack it
}

void TakeTerm(CNetSys& net, const Event& event, std::uint32_t termId) {
    Rec<SGTermOneCS> term;
    for (const Rec<SGDayOneCS>& day : event.Of(net).days)
        if (!term) term = RecordWith(day->terms, &SGTermOneCS::id, termId);
    // Told whether the term was already taken, so it has to come before the mark is set.
    PlayClaimSound(term && term->taked);
    // The row is looked up before anything is marked; if it is missing, the term stays open for a
    // later claim.
    const auto row = term && !term->taked ? FindRow<ResTermData>("term", termId) : nullptr;
    if (!row) return;
    term->taked = true;
    event.Of(net).score += event.termScore;
    net.AddItems(row->rewards, true);
    Changed(net);
}

void TakeScoreStep(CNetSys& net, const Event& event, int index) {
    List<int>& taken = event.Of(net).taked_list;
    PlayClaimSound(taken.Contains(index));
    const auto row = FindRow<ResFestivalRewardData>("event's reward", std::uint32_t(event.row));
    // AddOnce stands last because it writes: an index outside the row is turned away before it can
    // enter the saved list. With 5 steps, 0 to 4 pass.
    if (!row || index < 0 || index >= row->scoreRewards.Count() || !AddOnce(taken, index)) return;
    net.AddItems(row->scoreRewards[std::size_t(index)].rewards, true);
    Changed(net);
}
}  // namespace

void CNetSys::TriggerTerm(AchieveEnum kind, int amount, std::uint32_t mapId) {
    if (amount < 0) return Log::Warning("refused: terms cannot count {0}", amount);
    // One report counts for both events, which are then saved and announced together. An amount of
    // 0 also gets this far.
    for (const Event& event : {newbie, festival}) _UpdateTerms(event.Of(*this).days, kind, amount, mapId);
    Changed(*this);
}

void CNetSys::_UpdateTerms(const List<Rec<SGDayOneCS>>& days, AchieveEnum kind, int amount, std::uint32_t mapId) {
    for (const Rec<SGDayOneCS>& day : days)
        for (const Rec<SGTermOneCS>& term : day->terms) _UpdateTerm(term, kind, amount, mapId);
}

void CNetSys::_UpdateTerm(const Rec<SGTermOneCS>& term, AchieveEnum kind, int amount, std::uint32_t mapId) {
    // The map has to match exactly: a report with map 0 does not count for a term bound to map 3.
    if (term->achievetype != int(kind) || term->mapid != mapId) return;
    if (kind == AchieveEnum::E_DailyLogin) {
        const DateTime now = Now();
        const std::string today = Format("{0}.{1}.{2}", now.Year(), now.Month(), now.Day());
        // Each term has its own list of dates, so a login counts once a day for each of them. The
        // test must come before today is added, or it would find its own entry.
        if (VerifyDateIn(term->verifyCache, today)) return;
        AddLogin(term->verifyCache, today);
    }
    AddToCount(term->num, amount);
}

bool CNetSys::VerifyDateIn(const std::string& dates, const std::string& date) {
    // Compares whole entries: a plain text search would find "2024.1.1" inside "2024.1.11" and
    // take a new day for a known one.
    return !dates.empty() && std::ranges::count(Split(dates, '#'), std::string_view(date)) > 0;
}

// Reads the binary form of a DateTime, while the starttime of the events holds ticks; the two are
// not to be mixed.
int CNetSys::GetDayCount(std::int64_t since) { return int(DaysSince(DateTime::FromBinary(since))); }

void CNetSys::CheckInitNewbie() { Check(*this, newbie); }
void CNetSys::CheckInitFestival() { Check(*this, festival); }
// Starts over without a check, dropping score and claims; CheckInitNewbie is the call that keeps a
// record in use.
void CNetSys::InitNewbie() { Start(*this, newbie); }
void CNetSys::InitFestival() { Start(*this, festival); }
void CNetSys::TakeNewbieDayItermReward(std::uint32_t termId) { TakeTerm(*this, newbie, termId); }
void CNetSys::TakeFestivalDayItermReward(std::uint32_t termId) { TakeTerm(*this, festival, termId); }
void CNetSys::TakeNewbieScoreReward(int index) { TakeScoreStep(*this, newbie, index); }
void CNetSys::TakeFestivalScoreReward(int index) { TakeScoreStep(*this, festival, index); }

const List<Rec<SGDayOneCS>>& CNetSys::GetNewbieDays() const { return gameCfg->newbie->days; }
const List<Rec<SGDayOneCS>>& CNetSys::GetFestivalDays() const { return gameCfg->festival->days; }
int CNetSys::GetNewbieScore() const { return gameCfg->newbie->score; }
int CNetSys::GetFestivalScore() const { return gameCfg->festival->score; }
const List<int>& CNetSys::GetNewbieTaked() const { return gameCfg->newbie->taked_list; }
const List<int>& CNetSys::GetFestivalTaked() const { return gameCfg->festival->taked_list; }
// The start was stored as a bare date, so the number changes at midnight rather than at the hour
// of the first login. The first day is 0.
int CNetSys::NewbieWhichDay() const { return int(DaysSince(GetNewbieStartTime())); }
int CNetSys::FestivalWhichDay() const { return int(DaysSince(GetFestivalStartTime())); }
DateTime CNetSys::GetNewbieStartTime() const { return DateTime(gameCfg->newbie->starttime); }
DateTime CNetSys::GetFestivalStartTime() const { return DateTime(gameCfg->festival->starttime); }
DateTime CNetSys::GetNewbieEndTime() const { return DateTime(gameCfg->newbie->endtime); }
DateTime CNetSys::GetFestivalEndTime() const { return DateTime(gameCfg->festival->endtime); }
bool CNetSys::IsNewbieOver() const { return GetNewbieEndTime() < Now(); }
bool CNetSys::IsFestivalOver() const { return GetFestivalEndTime() < Now(); }
bool CNetSys::IsFestivalStart() const { return GetFestivalStartTime() < Now(); }
bool CNetSys::IsInFestival() const { return IsFestivalStart() && !IsFestivalOver(); }
// In ticks, and negative once the event is over.
std::int64_t CNetSys::GetNewBieLeftTime() const { return gameCfg->newbie->endtime - Now().Ticks(); }
