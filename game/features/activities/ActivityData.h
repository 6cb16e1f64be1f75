#pragma once
// A gift or exchange activity as its page and the hub show it. It is a copy: what is taken later shows only in a new
// one.
#include <string>

#include "game/player/activities/ActivityEntries.h"

struct SGActivityGiftOneCS;
struct SGActivitySwapOneCS;

enum class ActivityType : int { None = 0, GiftActivity = 1, SwapActivity = 2 };

// What both kinds have. Pictures and texts are those of the first entry that has a row.
struct ActivityHead {
    ActivityHead();
    bool IsRunning() const;

    DateTime Start_Date, End_Date;  // long past for an empty record
    std::uint32_t menu_icon = 0, menu_txt = 0, activity_bg = 0;
    std::uint32_t msg_id = 0;  // its TabType
};

struct ActivityGiftData : ActivityHead {
    static void Describe(Class<ActivityGiftData>& c);
    explicit ActivityGiftData(Rec<SGActivityGiftOneCS> stored = {});
    void UpdateData();
    bool CheckRedNode() const;

    std::uint32_t version = 0;
    DateTime Disappear_Date;
    List<Rec<ActivityOneData>> awards;  // those of which nothing is left come last
    Rec<SGActivityGiftOneCS> data;
};

struct ActivitySwapData : ActivityHead {
    static void Describe(Class<ActivitySwapData>& c);
    explicit ActivitySwapData(Rec<SGActivitySwapOneCS> stored = {});
    bool CheckRedNode() const;  // one material of an exchange is enough

    std::uint32_t swap_version = 0;
    DateTime Current_Date;
    List<Rec<ActivitySwapOneData>> awards;
};

struct ActivityData {
    static void Describe(Class<ActivityData>& c);
    explicit ActivityData(Rec<SGActivityGiftOneCS> stored);
    explicit ActivityData(Rec<SGActivitySwapOneCS> stored);

    std::uint32_t version() const { return giftData ? giftData->version : swapData->swap_version; }
    bool redNode() const { return giftData ? giftData->CheckRedNode() : swapData->CheckRedNode(); }
    std::uint32_t menu_icon() const { return Head().menu_icon; }
    std::uint32_t menu_txt() const { return Head().menu_txt; }
    std::uint32_t activity_bg() const { return Head().activity_bg; }
    std::uint32_t msg_id() const { return Head().msg_id; }
    std::string dateMsg() const;   // from when to when
    std::string LastDate() const;  // how long it still runs
    bool InActivity() const { return Head().IsRunning(); }

    ActivityType activityType;
    Rec<ActivityGiftData> giftData;  // one of the two is set
    Rec<ActivitySwapData> swapData;

private:
    const ActivityHead& Head() const;
};

bool IsOpenForGood(DateTime end);  // more than a year from now
std::string OpenForGoodText();     // in place of the time left
