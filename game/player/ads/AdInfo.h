#pragma once
// The hero's two slots for buffs that videos pay: one for attributes, one for drops. A slot is a view of the account
// record, so it needs no loading and anybody may make one.
//
//     AdInfo(AdBuffTypeEnum::E_DropBuff).leftTime()
#include <cstdint>

#include "engine/base/Rec.h"
#include "engine/base/Signal.h"
#include "game/core/tables/ResGroupData.h"
#include "game/core/types/DateTime.h"
#include "game/core/types/TableEnums.h"

template <class T>
class Class;
struct ResAdBuffData;

class AdInfo {
public:
    static void Describe(Class<AdInfo>& c);
    explicit AdInfo(AdBuffTypeEnum adType) : adType(adType) {}
    AdBuffTypeEnum adType;

    std::uint32_t id() const;  // 0 when it is empty; a buff that ran out stays until ClearBuffTime
    Rec<ResAdBuffData> buffTab() const;
    DateTime endTime() const;
    int leftTime() const;  // whole seconds

    void SetBuffTime(const ResAdBuffData& buff, float lastTime) const;  // starts or extends it, up to LongestTime
    bool HasRoomFor(const ResAdBuffData& buff) const;                   // for half of its own duration at least
    void ClearBuffTime() const;
    static int LongestTime();  // seconds; month cards add to it

    // After a video: SetBuffTime with the buff's own duration, then `onChanged`, upon which the hero gets
    // RunningGroups.
    static void UseAdBuff(AdBuffTypeEnum adType, const Rec<ResAdBuffData>& buff);
    inline static Signal<> onChanged;
    static GroupList RunningGroups();  // copies from both slots that last as long as their slot does
    static bool HasInBuffState();

    static List<Rec<ResAdBuffData>> DrawOffer(AdBuffTypeEnum adType);  // four different ones, or all there are
};
