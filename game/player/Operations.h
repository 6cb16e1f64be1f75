#pragma once
// The small steps, texts and sounds that several families of the authority's operations share.
#include "engine/base/Log.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Counts.h"
#include "game/core/types/Lists.h"
#include "game/core/types/SGReward.h"

namespace GoodsText {
constexpr int gained = 10005;  // with the item and its count
constexpr int cannotPayRefresh = 100018;
constexpr int bagFull = 100087;
constexpr int tooFewItems = 100108;
}  // namespace GoodsText

// Of the stones that change equipment and boxes.
namespace StoneSound {
constexpr std::uint32_t green = 11300123;
constexpr std::uint32_t touch = 11300124;
constexpr std::uint32_t blue = 11300125;
constexpr std::uint32_t pink = 11300126;
constexpr std::uint32_t reroll = 11300127;
constexpr std::uint32_t chaos = 11300128;
constexpr std::uint32_t recast = 11300129;
}  // namespace StoneSound

inline void PlayClaimSound(bool claimedBefore) {
    constexpr std::uint32_t reward = 11300101, refused = 11300105;
    AudioMgr::PlaySound(claimedBefore ? refused : reward);
}

// Queues change notices.
template <std::same_as<Pb::CNetMsgID>... Notice>
void Announce(Notice... notices) {
    (NotifyNet::Event::Firedelay(notices), ...);
}

// Passes `found` on, and logs a call that names something which is not there.
template <class Found, class Key>
Found Known(Found found, std::string_view what, Key key) {
    if (!found) Log::Warning("refused: there is no {0} {1}", what, key);
    return found;
}

// The row that a call names. Without one the call is logged as refused.
template <class Row>
Rec<Row> KnownRow(std::string_view what, std::uint32_t id) {
    return Known(GetRecordById<Row>(id), what, id);
}

// Copies that share nothing with the caller's lines.
inline List<Rec<SGKeyValue>> CopyLines(const List<Rec<SGKeyValue>>& lines) {
    List<Rec<SGKeyValue>> copies;
    for (const Rec<SGKeyValue>& line : lines)
        if (line) copies.Add(line->Clonenew());
    return copies;
}

// The lines that name an item and a count, as rewards.
inline List<SGReward> ToRewards(const List<Rec<SGKeyValue>>& lines) {
    List<SGReward> rewards;
    for (const Rec<SGKeyValue>& line : lines)
        if (line->id != 0 && line->value >= 1) rewards.Add(SGReward(*line));
    return rewards;
}

// Whole minutes from a stored date to now; below 0 when it lies ahead.
inline int MinutesSince(std::int64_t stored) {
    return int(std::clamp((PlatformTime::Now() - DateTime::FromBinary(stored)) / 60, -2e9, 2e9));
}

inline DateTime LastSecondOf(DateTime day) { return day.Date().AddDays(1).AddSeconds(-1); }
