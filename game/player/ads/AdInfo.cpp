/*
 * Reads and writes the timed buffs that videos pay, directly in the account record. Readers look
 * their entry up again on each call, so a change of the record shows at once and nothing has to be
 * refreshed. Writing clears the old entries of a kind before it stores the new end time, and the
 * signal follows when a video paid for it. An expired entry stays in the record, so running buffs
 * are told by the time left and not by the id.
 */
#include "game/player/ads/AdInfo.h"

#include "game/core/framework/PlatformTime.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/account/MonthCardTerms.h"

namespace {
constexpr int offered = 4;
constexpr AdBuffTypeEnum kinds[] = {AdBuffTypeEnum::E_AttrBuff, AdBuffTypeEnum::E_DropBuff};

// Of several entries of a kind, which an older save may have, the last counts.
Rec<SGAdBuffOneCS> FindEntry(AdBuffTypeEnum kind) {
    Rec<SGAdBuffOneCS> last;
    // Before the account is ready every slot looks empty instead of failing, which lets screens
    // ask early.
    if (!CNetSys::Instance() || !Net().InitOk()) return last;
    for (const Rec<SGAdBuffOneCS>& entry : Net().accountCS->adbuff_lst)
        if (entry->type == int(kind)) last = entry;
    return last;
}
}  // namespace

std::uint32_t AdInfo::id() const {
    const Rec<SGAdBuffOneCS> entry = FindEntry(adType);
    return entry ? entry->id : 0;
}

Rec<ResAdBuffData> AdInfo::buffTab() const { return GetRecordById<ResAdBuffData>(id()); }

DateTime AdInfo::endTime() const {
    const Rec<SGAdBuffOneCS> entry = FindEntry(adType);
    return entry ? DateTime::FromBinary(entry->end_time) : DateTime();
}

// An end in the past gives 0, and the cast drops fractions, so a last half second already counts
// as 0.
int AdInfo::leftTime() const { return int(std::clamp(endTime() - PlatformTime::Now(), 0.0, double(INT32_MAX))); }

int AdInfo::LongestTime() {
    const MonthCardTerms* card = Net().GetCardInForce();
    return Config(ConfigId::longestAdBuff) + (card ? Config(card->buffSecondsValue) : 0);
}

void AdInfo::SetBuffTime(const ResAdBuffData& buff, float lastTime) const {
    const int left = leftTime();
    // Adds the new time to what is left, up to the longest. With 600 left, 1800 added and a
    // longest of 2000, the result is 2000. The outer maximum keeps 2500 that are left if the
    // longest has since shrunk to 2000, so a buff is not cut short.
    const double seconds = std::max<double>(left, std::min<double>(LongestTime(), left + double(lastTime)));
    ClearBuffTime();
    Net().SetAdBuffEndTime(adType, buff.tab.id, PlatformTime::Now().AddSeconds(seconds));
}

bool AdInfo::HasRoomFor(const ResAdBuffData& buff) const {
    // With a longest of 7200 and 5000 left, 2200 are free, which is enough for a buff of 3600
    // because half of it is 1800.
    return float(LongestTime() - leftTime()) >= buff.lastTime / 2;
}

// Loops because an older save may hold several entries of the kind. It ends only because each call
// removes the entry just found.
void AdInfo::ClearBuffTime() const {
    while (const Rec<SGAdBuffOneCS> entry = FindEntry(adType)) Net().ClearAdBuff(adType, entry->id);
}

void AdInfo::UseAdBuff(AdBuffTypeEnum adType, const Rec<ResAdBuffData>& buff) {
    if (!buff) return;
    AdInfo(adType).SetBuffTime(*buff, buff->lastTime);
    onChanged.Raise();
}

GroupList AdInfo::RunningGroups() {
    GroupList groups;
    for (AdBuffTypeEnum kind : kinds) {
        const AdInfo slot(kind);
        const int seconds = slot.leftTime();
        // The time is tested first, since an expired buff still has its id and would otherwise be
        // found.
        const Rec<ResAdBuffData> buff = seconds > 0 ? slot.buffTab() : nullptr;
        if (!buff) continue;
        for (const Rec<ResGroupData>& group : buff->buffGroup) {
            // A copy, because the next line writes the remaining time into it and the table row
            // must keep its own.
            groups.Add(group->Clonenew());
            groups.back()->last_time = float(seconds);
        }
    }
    return groups;
}

bool AdInfo::HasInBuffState() {
    return std::ranges::any_of(kinds, [](AdBuffTypeEnum kind) { return AdInfo(kind).leftTime() > 0; });
}

List<Rec<ResAdBuffData>> AdInfo::DrawOffer(AdBuffTypeEnum adType) {
    List<Rec<ResAdBuffData>> rest = GetAllRecord<ResAdBuffData>(), offer;
    std::erase_if(rest, [&](const Rec<ResAdBuffData>& buff) { return buff->typeEnum != adType; });
    while (offer.Count() < offered && !rest.empty()) offer.Add(TakeAny(rest));
    return offer;
}
