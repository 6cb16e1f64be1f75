#pragma once
// One gift and one exchange of a dated activity, as pages show them and hand them back to the authority. They are
// copies: the stored entry decides what can still be taken.
#include <string>

#include "game/core/types/DateTime.h"
#include "game/core/types/SGReward.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/items/ItemBase.h"

template <class T>
class Class;
struct ResActivityGiftData;
struct ResActivitySwapData;
struct SGActivityGiftItemCS;
struct SGActivitySwapItemCS;

// The numbers of the activities in the remote schedule.
namespace ActivityVersion {
constexpr std::uint32_t newcomer = 100, mainMap = 200, diamonds = 300, dragon = YearMonster::activity;
}

struct ActivityOneData {
    static void Describe(Class<ActivityOneData>& c);
    ActivityOneData() = default;
    ActivityOneData(std::uint32_t version, Rec<SGActivityGiftItemCS> stored);
    void UpdateData(Rec<SGActivityGiftItemCS> stored);  // all but the rewards

    std::uint32_t version = 0, id = 0;
    std::string title;
    bool took_normal = false, took_ad = false;
    DateTime takeDay;
    Rec<ResActivityGiftData> gift_tab;  // may be absent
    Rec<SGActivityGiftItemCS> giftOneCs;
    List<ItemBase> awards, awards_ad;

    bool reach_condition() const;
    bool take_flag() const { return took_normal && (took_ad || awards_ad.empty()); }  // nothing is left
    std::string current_condition() const;                                            // how far the player is
};

enum class ActivitySwapDescType : int { HasOwn = 1, Normal = 2 };

struct ActivitySwapOneData {
    static void Describe(Class<ActivitySwapOneData>& c);
    ActivitySwapOneData() = default;
    ActivitySwapOneData(std::uint32_t version, int index, Rec<SGActivitySwapItemCS> stored);

    int index = 0;
    std::uint32_t swap_version = 0, id = 0;
    List<ItemBase> materials;
    ItemBase award;                            // empty when the row is missing or gives nothing
    std::uint32_t day_max = 0, day_count = 0;  // for the activity's whole life, despite the names
    Rec<ResActivitySwapData> m_data;

    bool ReachMax() const { return day_count >= day_max; }
    ActivitySwapDescType desc() const;  // whether the year monster's title or pet is owned already
    bool IsOffered() const { return !ReachMax() && desc() != ActivitySwapDescType::HasOwn; }
};
