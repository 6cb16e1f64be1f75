/*
 * Keeps a sorted list of the monsters that have a card and draws random cards from it.
 * GetMonsterChips asks the current PlayerState for its chapter, CardsUpTo narrows the list to
 * cards found up to there, and the draws go into the reward list. The monster list is shared and
 * static, and is built again when the version of the tables changes.
 */
#include "game/core/rules/MonsterBook.h"

#include <algorithm>
#include <map>
#include <set>

#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/TableResMgr.h"

namespace {
constexpr int numberedPageText = 803997;

// Cards of monsters that some map of these chapters has.
List<std::uint32_t> CardsUpTo(std::uint32_t chapter) {
    List<std::uint32_t> cards;
    for (const auto& monster : MonsterBook::GetmonsterbookList()) {
        const bool isMet = std::any_of(monster->map_ids.begin(), monster->map_ids.end(), [&](std::uint32_t id) {
            auto map = GetRecordById<ResMapData>(id);
            return map && map->data.chapter <= chapter;
        });
        // Several monsters can share a card; it enters once, so their number doesn't change its
        // weight in the draw.
        if (isMet && !cards.Contains(monster->data.chip_id)) cards.push_back(monster->data.chip_id);
    }
    return cards;
}
}  // namespace

const List<Rec<ResMonsterData>>& MonsterBook::GetmonsterbookList() {
    static List<Rec<ResMonsterData>> list;
    static int madeOf = -1;
    // Callers get a reference to the static list, and a new table version refills it in place, so
    // don't keep iterators across a reload.
    if (madeOf == TableResMgr::Instance()->GetVersion()) return list;
    madeOf = TableResMgr::Instance()->GetVersion();
    list.clear();
    for (const auto& monster : GetAllRecord<ResMonsterData>())
        if (monster->data.chip_id != 0) list.push_back(monster);
    // The monster id breaks ties between equal cards, which keeps the order the same on each
    // build.
    std::sort(list.begin(), list.end(), [](const auto& a, const auto& b) {
        return std::pair(a->data.chip_id, a->id) < std::pair(b->data.chip_id, b->id);
    });
    return list;
}

List<SGReward> MonsterBook::GetMonsterChips(std::int64_t count) {
    const List<std::uint32_t> cards = CardsUpTo(PlayerState::Current().GetMainMapChapter());
    List<SGReward> rewards;
    // Without cards the loop ends at once, so PickAny gets no empty list; a count of 0 or less
    // gives no rewards either.
    for (std::int64_t i = 0; i < count && !cards.empty(); ++i) AddReward(rewards, {PickAny(cards), 1});
    return rewards;
}

std::string MonsterBook::TitleOf(const std::string& typed, int index) {
    return typed.empty() ? Format(GameItemHelper::GetPageValue(numberedPageText), index + 1) : typed;
}
