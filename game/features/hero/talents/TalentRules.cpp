/*
 * Decides from one page of a talent record what may be learned or forgotten. The constructor takes
 * the page, counts the points left and builds a two-way link map from every talent row; the
 * questions then only read these. As the points are counted once, an object should be made anew
 * after the record changes.
 */
#include "game/features/hero/talents/TalentRules.h"

#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "twins/maps.h"

TalentRules::TalentRules(const Rec<SGTalentTreeCS>& tree, int index)
    : page(tree ? RecordAt(tree->pages, index) : nullptr) {
    if (page) pointsLeft = tree->point - page->use_point;
    for (const auto& talent : GetAllRecord<ResTalentData>())
        for (const std::uint32_t other : talent->linkDict) {
            // Both directions are written together, so testing one is enough: if 1 and 2 list each
            // other, the second finding is skipped.
            if (linkDicts[other].Contains(talent->id)) continue;
            linkDicts[other].Add(talent->id);
            linkDicts[talent->id].Add(other);
        }
}

const List<std::uint32_t>& TalentRules::LinksOf(std::uint32_t id) const {
    static const List<std::uint32_t> none;
    const auto found = linkDicts.find(id);
    return found == linkDicts.end() ? none : found->second;
}

bool TalentRules::IsLearned(std::uint32_t id) const { return bool(CNetSys::GetTalentOneCS(page, id)); }

bool TalentRules::CheckCanUnlock(std::uint32_t id) const {
    return std::ranges::any_of(LinksOf(id), [this](std::uint32_t other) { return IsLearned(other); });
}

// The first obstacle in this order is the one reported. An unknown talent that is not learned
// counts as having no neighbour.
TalentRules::Obstacle TalentRules::WhyNotLearn(std::uint32_t id, std::uint32_t level) const {
    const auto talent = AppHelper::GetTalentData(id);
    if (IsLearned(id)) return Obstacle::Learned;
    if (talent && level < talent->data.open_level) return Obstacle::Level;
    if (!talent || (!talent->data.first && !CheckCanUnlock(id))) return Obstacle::NoNeighbour;
    return pointsLeft > 0 ? Obstacle::None : Obstacle::NoPoint;
}

// Walks the learned talents from the root as if id were gone, then asks whether its learned
// neighbours were still reached. With root, A and B in a row, A must stay because B would be cut
// off; with another learned way to B it may go.
bool TalentRules::CheckCanForget(std::uint32_t id) const {
    if (id == CNetSys::rootTalent || !IsLearned(id)) return false;
    List<std::uint32_t> reached{CNetSys::rootTalent};
    for (std::size_t next = 0; next < reached.size(); ++next)
        for (const std::uint32_t other : LinksOf(reached[next]))
            if (other != id && IsLearned(other) && !reached.Contains(other)) reached.Add(other);
    return std::ranges::all_of(LinksOf(id),
                               [&](std::uint32_t other) { return !IsLearned(other) || reached.Contains(other); });
}
