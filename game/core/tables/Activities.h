#pragma once
// Deals, gifts, exchanges, stepped offers, festivals and war orders. Dates are days at 00:00; a nil one is not set.
#include "engine/base/Rec.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/DateTime.h"
#include "game/core/types/LocalText.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

class Cells;
namespace Res_Table {
class ResDealInfo;
class ResActivityGiftInfo;
class ResActivitySwapInfo;
class ResRechargeInfo;
class ResDateGiftInfo;
class ResTermInfo;
class ResDayTermInfo;
class ResFestivalInfo;
class ResFestivalRewardInfo;
class ResWarorderInfo;
class ResWarorderRewardInfo;
}  // namespace Res_Table

struct ResDealData {
    static constexpr TableIdx table = TableIdx::cIdxDeal;
    ResDealData(const Res_Table::ResDealInfo& row, Cells& cells);

    struct Row {
        std::uint32_t id = 0, good_id = 0;
        int good_num_min = 0, good_num_max = 0;  // rolled units, both ends included
        int group = 0;                           // 1: in the card list
        std::uint32_t deal_id = 0;               // item that it is paid with
        std::uint32_t deal_price = 0;            // 0: not offered
        std::uint32_t per_good_num = 0;          // items in a unit
    } data;
};

struct ResActivityGiftData {
    static constexpr TableIdx table = TableIdx::cIdxActivityGift;
    ResActivityGiftData(const Res_Table::ResActivityGiftInfo& row, Cells& cells);

    ActivityConditionEnum condition;
    LocalText name;
    List<SGReward> reward, reward_ad;
    struct Row {
        std::uint32_t id = 0;
        std::uint32_t mapid = 0;  // the map to pass, or the diamonds to spend
        std::uint32_t menu_icon = 0, menu_txt = 0, activity_bg = 0, msg_id = 0;  // msg_id: its TabType
    } tab_data;
};

struct ResActivitySwapData {
    static constexpr TableIdx table = TableIdx::cIdxActivitySwap;
    ResActivitySwapData(const Res_Table::ResActivitySwapInfo& row, Cells& cells);

    LocalText title;
    List<SGReward> material, reward;
    struct Row {
        std::uint32_t id = 0, max = 0;
        std::uint32_t menu_icon = 0, menu_txt = 0, activity_bg = 0, msg_id = 0;  // msg_id: its TabType
    } tab_data;
};

// One step of an offer, with its amount on the platform where the game is sold.
struct ConditionRewards {
    float condition = 0;
    LocalText desc;
    List<SGReward> rewards;
};

struct ResRechargeData {
    static constexpr TableIdx table = TableIdx::cIdxRecharge;
    ResRechargeData(const Res_Table::ResRechargeInfo& row, Cells& cells);
    void Combine(const Res_Table::ResRechargeInfo& row, Cells& cells);

    std::uint32_t id, activity_id;
    List<ConditionRewards> condition_rewards;
    DateTime start_time, end_time;  // the last day counts to its end
    std::string icon_id;
};

struct ResDateGiftData {
    static constexpr TableIdx table = TableIdx::cIdxDateGift;
    ResDateGiftData(const Res_Table::ResDateGiftInfo& row, Cells& cells);
    void Combine(const Res_Table::ResDateGiftInfo& row, Cells& cells);

    std::uint32_t activity_id;
    int dategift_type;
    List<ConditionRewards> rewards;
};

struct ResTermData {
    static constexpr TableIdx table = TableIdx::cIdxTerm;
    ResTermData(const Res_Table::ResTermInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText desc;
    std::string icon;
    int type;  // AchieveEnum
    std::uint32_t map;
    int need_num;
    int priority = 0;  // written by the pages that sort
    List<SGReward> rewards;
};

// The terms of one day.
struct ResDayTermData {
    static constexpr TableIdx table = TableIdx::cIdxDayTerm;
    ResDayTermData(const Res_Table::ResDayTermInfo& row, Cells& cells);
    void Combine(const Res_Table::ResDayTermInfo& row, Cells& cells);

    std::uint32_t day;
    List<std::uint32_t> termids;
};

struct ResFestivalData {
    static constexpr TableIdx table = TableIdx::cIdxFestival;
    ResFestivalData(const Res_Table::ResFestivalInfo& row, Cells& cells);
    void Combine(const Res_Table::ResFestivalInfo& row, Cells& cells);

    int activityid;
    LocalText desc;
    DateTime start_time, end_time;
    std::uint32_t icon_id;
    List<std::uint32_t> days;  // ResDayTermData
};

struct ScoreRewardData {
    int score = 0;
    std::string icon;
    List<SGReward> rewards;
};

struct ResFestivalRewardData {
    static constexpr TableIdx table = TableIdx::cIdxFestivalReward;
    ResFestivalRewardData(const Res_Table::ResFestivalRewardInfo& row, Cells& cells);
    void Combine(const Res_Table::ResFestivalRewardInfo& row, Cells& cells);

    int activityid;
    List<ScoreRewardData> scoreRewards;
};

// One step of a war order: its threshold and its row of rewards.
struct ResConditionId {
    int condition = 0;
    std::uint32_t id = 0;
};

struct ResWarorderData {
    static constexpr TableIdx table = TableIdx::cIdxWarorder;
    ResWarorderData(const Res_Table::ResWarorderInfo& row, Cells& cells);
    void Combine(const Res_Table::ResWarorderInfo& row, Cells& cells);

    std::uint32_t id, activity_id;
    int warorder_type;  // 0: so many days from its start, 1: fixed dates, 2: no end
    int lastdays;
    float money_china, money_overseas, money_hongkong, money_taiwan;
    float money() const;  // where the game is sold
    LocalText desc;
    DateTime start_time, end_time;
    std::uint32_t icon_id;
    bool endcontinue;  // starts again when it is over
    List<ResConditionId> condition_rewards;
};

struct ResWarorderRewardData {
    static constexpr TableIdx table = TableIdx::cIdxWarorderReward;
    ResWarorderRewardData(const Res_Table::ResWarorderRewardInfo& row, Cells& cells);

    std::uint32_t id;
    List<SGReward> bases, more;  // more: for those who bought the pass
};
