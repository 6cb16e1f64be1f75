/*
 * Decides when the conditions of a story task are met and puts them into words, with one table row
 * for each known kind. KindOf finds the row, and AreAllMet goes through the task's conditions
 * using one of two columns: onPage for the page, forPeople for the people of a map. CountOf
 * supplies the number for both the test and the shown text, so the two agree while a task is held.
 */
#include "game/features/activities/tasks/TaskConditions.h"

#include "game/core/tables/Heroes.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/Wordings.h"
#include "game/player/CNetSys.h"
#include "twins/activities.h"

namespace {
constexpr int talkText = 2006;

// ByCount compares the condition's own counter and ByStock what the player now owns.
// WithoutEndPerson is met only if the task has nobody to end it, and Always needs nothing.
enum class Met { ByCount, ByStock, WithoutEndPerson, Always };

// A missing row leaves the name empty but keeps the progress. The closing tab separates this
// condition from the next, as GetText simply joins them.
template <class Row>
std::string NameWithProgress(const SGTaskProgressCS& condition) {
    const Rec<Row> row = GetRecordById<Row>(condition.id);
    return (row ? row->name() : "") + ": " + TaskConditions::GetProgressText(condition, false) + "\t";
}

struct Kind {
    TaskType type;
    Met onPage = Met::ByCount, forPeople = Met::ByCount;
    std::string (*text)(const SGTaskProgressCS&) = nullptr;
    bool isFoe = false;
};

// Fields left out keep their defaults, so E_Useprop goes by its count on both sides and has no
// words. The columns differ for E_Dialog and E_Toplace: the page needs no count for them, but
// people do.
constexpr Kind kinds[] = {
    {TaskType::E_Dialog, Met::WithoutEndPerson, Met::ByCount,
     [](const SGTaskProgressCS&) { return PageText(talkText); }},
    {.type = TaskType::E_Hunting, .text = NameWithProgress<ResMonsterData>, .isFoe = true},
    {TaskType::E_Useprop},
    {TaskType::E_Require, Met::ByStock, Met::ByStock},
    {TaskType::E_Search},
    {TaskType::E_Toplace, Met::Always},
    {.type = TaskType::E_NpcBattle, .text = NameWithProgress<ResHeroData>, .isFoe = true},
    {TaskType::E_RequireState},
    {.type = TaskType::E_ToScene, .text = NameWithProgress<ResMapData>},
    {TaskType::E_UseTent},
    {TaskType::E_PackupTent},
};

const Kind& KindOf(const SGTaskProgressCS& condition) {
    // A kind that is not in the table counts as met and has no words, so it cannot hold up a task.
    static constexpr Kind unknown{TaskType(0), Met::Always, Met::Always};
    const auto found = std::ranges::find(kinds, TaskType(condition.type), &Kind::type);
    return found == std::end(kinds) ? unknown : *found;
}

std::int64_t CountOf(const SGTaskProgressCS& condition) {
    // Only the onPage column is looked at here, even when people judge, so a kind that goes by
    // stock needs ByStock in that column.
    if (KindOf(condition).onPage == Met::ByStock) return Net().GetNum(condition.id);
    return condition.have_count;
}

// The member pointer chooses the column. A task without conditions is met at once.
bool AreAllMet(const SGTaskCS& task, Met Kind::*judge, bool hasEndPerson) {
    return std::ranges::all_of(task.progress, [&](const Rec<SGTaskProgressCS>& condition) {
        const Met rule = KindOf(*condition).*judge;
        // On the page a talking condition stays unmet while the task has an end person, however
        // high its count, so such a task is not finished there.
        if (rule == Met::WithoutEndPerson) return !hasEndPerson;
        return rule == Met::Always || CountOf(*condition) >= condition->count;
    });
}
}  // namespace

// The false has no effect at present, since no kind uses WithoutEndPerson in the forPeople column.
bool TaskConditions::AreMet(const SGTaskCS& task) { return AreAllMet(task, &Kind::forPeople, false); }

bool TaskConditions::AreMetOnPage(const SGTaskCS& task, const ResTaskData& row) {
    return AreAllMet(task, &Kind::onPage, row.data.end_npc_id != 0);
}

std::string TaskConditions::GetText(const SGTaskCS& task) {
    std::string text;
    for (const Rec<SGTaskProgressCS>& condition : task.progress)
        if (const auto words = KindOf(*condition).text) text += words(*condition);
    return text;
}

bool TaskConditions::NamesFoes(const SGTaskCS& task) {
    return std::ranges::any_of(task.progress, [](const auto& condition) { return KindOf(*condition).isFoe; });
}

std::string TaskConditions::GetProgressText(const SGTaskProgressCS& condition, bool complete) {
    // A completed condition reads as full, such as 20/20, whatever the player owns now. Otherwise
    // the present count is used, so 3 of 20 reads 3/20 and falls short.
    const std::int64_t count = complete ? condition.count : CountOf(condition);
    return GreenOrRed(Format("{0}/{1}", count, condition.count), count >= condition.count);
}
