/*
 * Gives the tools one question, IsOpen, and a printable name for each enumerator. The day's report
 * walks the names and asks IsOpen for each of them.
 */
#pragma once
// What opens behind the lamps of the road, by its row of the table.
#include <string_view>

#include "game/core/rules/GameItemHelper.h"

enum class Opening : std::uint32_t {
    Places = 1001,
    Equipment = 1002,
    Skills = 1003,
    Town = 1004,
    Maps = 1010,
    Workbench = 1011,
    MainSkills = 1012,
    Goals = 1015,
    Compounding = 1017,
    Hosting = 1020,
    Gifts = 1021,
    FastReward = 1022,
    Heroes = 1023,
    Pets = 1024,
    BossGrounds = 2301,
    Stair = 2401,
};

// The enumerator's number goes to the check unchanged, so a new enumerator must carry the id that
// CheckFuncUnlock expects.
inline bool IsOpen(Opening opening) { return GameItemHelper::CheckFuncUnlock(std::uint32_t(opening)); }

// The report prints in this order. It remembers openings by name, so names must differ, and an
// enumerator without a row is never told.
constexpr std::pair<Opening, std::string_view> openingNames[] = {
    {Opening::Equipment, "equipment"},
    {Opening::Skills, "skills"},
    {Opening::Town, "town"},
    {Opening::Goals, "goals"},
    {Opening::Workbench, "workbench"},
    {Opening::Gifts, "gifts"},
    {Opening::MainSkills, "main skills"},
    {Opening::Maps, "maps"},
    {Opening::FastReward, "fast reward"},
    {Opening::Pets, "pets"},
    {Opening::Places, "places"},
    {Opening::Heroes, "heroes"},
    {Opening::Compounding, "compounding"},
    {Opening::Hosting, "hosting"},
    {Opening::Stair, "stair"},
    {Opening::BossGrounds, "boss grounds"},
};
