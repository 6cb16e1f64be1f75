#pragma once
// What may be learned and forgotten on one page of a talent record. A link that either talent lists joins both.
//
//     if (TalentRules(tree, page).WhyNotLearn(id, level) == TalentRules::Obstacle::None) …
#include <map>

#include "engine/base/Rec.h"

struct SGTalentPageCS;
struct SGTalentTreeCS;

class TalentRules {
public:
    TalentRules(const Rec<SGTalentTreeCS>& tree, int page);  // a page that the record lacks holds nothing

    enum class Obstacle { None, Learned, Level, NoNeighbour, NoPoint };
    bool IsLearned(std::uint32_t id) const;
    bool CheckCanUnlock(std::uint32_t id) const;  // a linked talent is learned
    Obstacle WhyNotLearn(std::uint32_t id, std::uint32_t level) const;
    bool CheckCanForget(std::uint32_t id) const;  // never the root, nor what holds others to it

private:
    const List<std::uint32_t>& LinksOf(std::uint32_t id) const;

    Rec<SGTalentPageCS> page;
    int pointsLeft = 0;
    std::map<std::uint32_t, List<std::uint32_t>> linkDicts;
};
