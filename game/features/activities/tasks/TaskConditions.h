#pragma once
// The conditions of a story task: when each kind is met, and how it reads.
#include <string>

struct ResTaskData;
struct SGTaskCS;
struct SGTaskProgressCS;

class TaskConditions {
public:
    // The page and the people of a map judge talking and going to a place differently.
    static bool AreMet(const SGTaskCS& task);
    static bool AreMetOnPage(const SGTaskCS& task, const ResTaskData& row);
    static std::string GetText(const SGTaskCS& task);  // empty when no condition has words
    static bool NamesFoes(const SGTaskCS& task);
    static std::string GetProgressText(const SGTaskProgressCS& condition, bool complete);  // "3/20", red or green
};
