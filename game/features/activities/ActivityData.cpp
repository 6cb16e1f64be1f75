/*
 * Turns stored gift and exchange records into the form that the activity page and its menu read.
 * The constructors copy dates and entries out of a record, and CopyMenu takes the pictures and
 * texts from the entries' table rows. ActivityData wraps one of the two kinds and answers through
 * Head() for both. An empty record gets dates long past, so it never counts as running.
 */
#include "game/features/activities/ActivityData.h"

#include "game/core/framework/PlatformTime.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/tables/Activities.h"
#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"

namespace {
constexpr int newcomerDatesText = 10197, mainMapDatesText = 10198, datesText = 10319, forGoodText = 10583;

DateTime NewYear(int year) { return *DateTime::Of(year, 1, 1); }

// Entries without a row are passed over and the first one with a row decides; if there is none,
// the head stays as it was. The member pointer lets both kinds of entry share this code.
template <class Entry, class Row>
void CopyMenu(ActivityHead& head, const List<Rec<Entry>>& entries, Rec<Row> Entry::*rowOf) {
    for (const Rec<Entry>& entry : entries) {
        const Rec<Row>& row = (*entry).*rowOf;
        if (!row) continue;
        head.menu_icon = row->tab_data.menu_icon;
        head.menu_txt = row->tab_data.menu_txt;
        head.activity_bg = row->tab_data.activity_bg;
        head.msg_id = row->tab_data.msg_id;
        return;
    }
}
}  // namespace

bool IsOpenForGood(DateTime end) { return end > PlatformTime::Now().AddDays(365); }
std::string OpenForGoodText() { return PageText(forGoodText); }

ActivityHead::ActivityHead() : Start_Date(NewYear(2001)), End_Date(NewYear(2002)) {}
bool ActivityHead::IsRunning() const {
    return GameItemHelper::CompareDateTime(PlatformTime::Now(), Start_Date, End_Date);
}

ActivityGiftData::ActivityGiftData(Rec<SGActivityGiftOneCS> stored) : data(std::move(stored)) { UpdateData(); }

// A version without a start time counts as unset, although the version number itself is kept.
void ActivityGiftData::UpdateData() {
    version = data ? data->version : 0;
    const bool isSet = version != 0 && data->start_time != 0;
    Start_Date = isSet ? DateTime::FromBinary(data->start_time) : NewYear(2001);
    End_Date = isSet ? DateTime::FromBinary(data->end_time) : NewYear(2002);
    Disappear_Date = isSet ? DateTime::FromBinary(data->disappear_time) : NewYear(2003);
    if (!isSet) return;
    List<Rec<ActivityOneData>> gifts;
    for (const Rec<SGActivityGiftItemCS>& item : data->items) gifts.Add(Rec<ActivityOneData>::Make(version, item));
    CopyMenu(*this, gifts, &ActivityOneData::gift_tab);
    awards.clear();
    // Two passes put the gifts with something left in front and keep the order within each group:
    // with A and C taken, A, B, C, D becomes B, D, A, C.
    for (const bool taken : {false, true})
        for (const Rec<ActivityOneData>& gift : gifts)
            if (gift->take_flag() == taken) awards.Add(gift);
}

bool ActivityGiftData::CheckRedNode() const {
    return std::ranges::any_of(awards, [](const auto& gift) { return !gift->take_flag() && gift->reach_condition(); });
}

// The base is built first, so Current_Date starts from its default date and keeps it when the
// record is empty or unset.
ActivitySwapData::ActivitySwapData(Rec<SGActivitySwapOneCS> stored) : Current_Date(Start_Date) {
    if (!stored) return;
    swap_version = stored->swap_version;
    if (swap_version == 0 || stored->swap_start_time == 0) return;
    for (const Rec<SGActivitySwapItemCS>& item : stored->swap_items)
        awards.Add(Rec<ActivitySwapOneData>::Make(swap_version, int(item->index), item));
    CopyMenu(*this, awards, &ActivitySwapOneData::m_data);
    Start_Date = DateTime::FromBinary(stored->swap_start_time);
    Current_Date = DateTime::FromBinary(stored->swap_current_time);
    End_Date = DateTime::FromBinary(stored->swap_end_time);
}

// An exchange counts when it is still offered and the player holds enough of every material it
// asks for.
bool ActivitySwapData::CheckRedNode() const {
    const CNetSys& net = Net();
    const auto isHeld = [&](const ItemBase& material) { return net.GetItemNum(material.ItemID) >= material.ItemNum(); };
    return std::ranges::any_of(awards, [&](const Rec<ActivitySwapOneData>& exchange) {
        return exchange->IsOffered() && std::ranges::all_of(exchange->materials, isHeld);
    });
}

ActivityData::ActivityData(Rec<SGActivityGiftOneCS> stored)
    : activityType(ActivityType::GiftActivity), giftData(Rec<ActivityGiftData>::Make(stored)) {}
ActivityData::ActivityData(Rec<SGActivitySwapOneCS> stored)
    : activityType(ActivityType::SwapActivity), swapData(Rec<ActivitySwapData>::Make(stored)) {}

// Relies on the constructors, which each fill exactly one of the two pointers.
const ActivityHead& ActivityData::Head() const {
    if (giftData) return *giftData;
    return *swapData;
}

// The fixed wordings belong to gifts only, so an exchange that bears the same number still shows
// its dates. Months and days get two digits: day 5 of month 3 is written 03.05.
std::string ActivityData::dateMsg() const {
    if (giftData && version() == ActivityVersion::newcomer) return PageText(newcomerDatesText);
    if (giftData && version() == ActivityVersion::mainMap) return PageText(mainMapDatesText);
    const DateTime start = Head().Start_Date, end = Head().End_Date;
    if (IsOpenForGood(end)) return OpenForGoodText();  // the end is written without its year
    return PageText(datesText, Format("{0}.{1:00}.{2:00}", start.Year(), start.Month(), start.Day()),
                    Format("{0:00}.{1:00}", end.Month(), end.Day()));
}

std::string ActivityData::LastDate() const {
    if (giftData && version() == ActivityVersion::mainMap) return OpenForGoodText();
    return GameItemHelper::GetPartyLastTime(Head().End_Date);
}
