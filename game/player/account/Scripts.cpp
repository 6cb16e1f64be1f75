// What scripts see of cards, counters, online time and purchases.
#include "engine/base/EnumNames.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/ScriptValues.h"
#include "game/player/ads/AdType.h"
#include "twins/account.h"
#include "twins/activities.h"

namespace {
// Gives scripts a getter, a Reset and a Change that are bound to one counter, so they need not
// name it as an argument. DescribeAccount calls this through the AD_COUNTER macro, which turns its
// first and third arguments into the strings passed here; a line of AdCounters.inc therefore
// decides the script names. With the name X the methods are ResetX and ChangeX, while the getter's
// name is taken as it stands.
void DescribeCounter(Class<CNetSys>& c, AdCounter counter, const std::string& name, const char* getter) {
    // The counter is captured by value because scripts call the lambda long after this function
    // has returned.
    c.method(getter, [counter](CNetSys& net) { return net.GetAdCounter(counter); });
    // Both arguments are left to the script: the number handed to ResetAdCounter and whether that
    // call is to save.
    c.method("Reset" + name,
             [counter](CNetSys& net, int number, bool save) { net.ResetAdCounter(counter, number, save); });
    // Returning here leaves this counter with its getter and its Reset but without a general
    // Change. DescribeAccount registers ChangeAdNumOffset for it by hand instead.
    if (counter == AdCounter::AdNumOffset) return;
    // Unlike Reset, this takes no save flag, so a script has no say in that here.
    c.method("Change" + name, [counter](CNetSys& net, int number) { net.ChangeAdCounter(counter, number); });
}
}  // namespace

// Registers the methods in three groups: the long chain of fixed names, the numbered purchase
// methods made in a loop, and the methods of single counters made by the macro. The quoted strings
// are what scripts call, so renaming a C++ member is harmless to them while changing a string is
// not. Some strings differ from the member behind them.
void CNetSys::DescribeAccount(Class<CNetSys>& c) {
    // One expression that runs to BuyPrivilege, so a new entry belongs before the last semicolon.
    // Member functions are passed directly; small lambdas stand in where a script reads a plain
    // field or a computed value. CheckOpcfg is such a test: with opflag 3 it is true for stage 4
    // and false for stage 3. ResetAdClickLimit is offered under two names. ChangePet is overloaded
    // in C++, so a cast selects the form without an argument, and the form that takes a number
    // gets its own name, ChangePetTo.
    c.method("BuyMonthCard", &CNetSys::BuyMonthCard)
        .method("GetAdMonthCardType", &CNetSys::GetAdMonthCardType)
        .method("CheckHasAdMonthCard", &CNetSys::CheckHasAdMonthCard)
        .method("CheckIsNoAd", &CNetSys::CheckIsNoAd)
        .method("UseAdCardDayNum", &CNetSys::UseAdCardDayNum)
        .method("GetMonthCardFreeNum", &CNetSys::GetMonthCardFreeNum)
        .method("GetNoAdEndTime", &CNetSys::GetNoAdEndTime)
        .method("GetAdCardEndTimeOne", &CNetSys::GetAdCardEndTimeOne)
        .method("GetAdCardEndTimeTwo", &CNetSys::GetAdCardEndTimeTwo)
        .method("GetAdCardEndTimeThree", &CNetSys::GetAdCardEndTimeThree)
        .method("ResetAdMonthCardDayNum", &CNetSys::ResetAdMonthCardDayNum)
        .method("ResetAdMonthCardMapHost", &CNetSys::ResetAdMonthCardMapHost)
        .method("ResetHomeHostCount", &CNetSys::ResetHomeHostCount)
        .method("ResetOfflineHostDayCount", &CNetSys::ResetOfflineHostDayCount)
        .method("ResetOnlineHostDayCount", &CNetSys::ResetOnlineHostDayCount)
        .method("GetMaxOfflineTime", &CNetSys::GetMaxOfflineTime)
        .method("CheckOverMaxTime", &CNetSys::CheckOverMaxTime)
        .method("AddOfflineMaxTime", &CNetSys::AddOfflineMaxTime)
        .method("GetAddedOfflineTimeNum", &CNetSys::GetAddedOfflineTimeNum)
        .method("GetAdCounter", &CNetSys::GetAdCounter)
        .method("ChangeAdCounter", &CNetSys::ChangeAdCounter)
        .method("ResetAdCounter", &CNetSys::ResetAdCounter)
        .method("ChangeAdNumOffset", &CNetSys::ChangeAdNumOffset)
        .method("SetDayAdclickNum", &CNetSys::SetDayAdclickNum)
        .method("ResetAdClickLimit", &CNetSys::ResetAdClickLimit)
        .method("ResetADClickConfirmNum", &CNetSys::ResetAdClickLimit)
        .method("GetDayAdclickNum", &CNetSys::GetDayAdclickNum)
        .method("GetDayAdclickNumByConfirm", [](CNetSys& net) { return net.gameCfg->day_confirm_adclick_num; })
        .method("SetAdCDAndCount", &CNetSys::SetAdCDAndCount)
        .method("GetAdCDLastTime", &CNetSys::GetAdCDLastTime)
        .method("GetAdCDTimeCs", [](CNetSys& net) { return net.adCDTimeCS; })
        .method("GetAdLastDieTime", &CNetSys::GetAdLastDieTime)
        .method("GetASpawnInterval", &CNetSys::GetASpawnInterval)
        .method("SetAdBuffEndTime", &CNetSys::SetAdBuffEndTime)
        .method("ClearAdBuff", &CNetSys::ClearAdBuff)
        .method("SetOnlineToday", &CNetSys::SetOnlineToday)
        .method("ResetOnline", &CNetSys::ResetOnline)
        .method("GetOnlineToday", &CNetSys::GetOnlineToday)
        .method("GetOnlineTotal", &CNetSys::GetOnlineTotal)
        .method("SetOnlineReward", &CNetSys::SetOnlineReward)
        .method("SetOnlineTotalReward", &CNetSys::SetOnlineTotalReward)
        .method("GetDayOnlineRewardRecord", [](CNetSys& net) { return net.gameCfg->day_online_reward; })
        .method("GetDayOnlineRewardNum", [](CNetSys& net) { return net.gameCfg->day_online_reward_num; })
        .method("GetDayOnlineTotalRewardRecord", [](CNetSys& net) { return net.gameCfg->day_online_total_reward; })
        .method("GetDayOnlineTotalRewardNum", [](CNetSys& net) { return net.gameCfg->day_online_total_reward_num; })
        .method("SetOfflineTime", &CNetSys::SetOfflineTime)
        .method("GetLastOnlineTime", &CNetSys::GetLastOnlineTime)
        .method("SetHangupRecordTime", &CNetSys::SetHangupRecordTime)
        .method("GetHangupRecordTime", &CNetSys::GetHangupRecordTime)
        .method("GetHangupTime", [](CNetSys& net) { return MinutesSince(net.gameCfg->hangup_record); })
        .method("GetFirstTime", &CNetSys::GetFirstTime)
        .method("GameloginOK", &CNetSys::GameloginOK)
        .method("CheckOpcfg", [](CNetSys& net, std::uint32_t stage) { return net.gameCfg->opflag < stage; })
        .method("SetOpcfg", &CNetSys::SetOpcfg)
        .method("RebornByAd", &CNetSys::RebornByAd)
        .method("ResetRebornAd", &CNetSys::ResetRebornAd)
        .method("GetRebornNum", [](CNetSys& net) { return net.gameCfg->deadRefresh; })
        .method("OpenOrCloseMusic", &CNetSys::OpenOrCloseMusic)
        .method("OpenOrCloseSound", &CNetSys::OpenOrCloseSound)
        .method("GetMusicOnOff", &CNetSys::GetMusicOnOff)
        .method("GetSoundOnOff", &CNetSys::GetSoundOnOff)
        .method("AddSearchItem", &CNetSys::AddSearchItem)
        .method("Geteywords", &CNetSys::Geteywords)
        .method("GeteywordsByWords",
                [](CNetSys& net, std::string words) {
                    // Looks the entry up by its words field. The result is an empty record when no
                    // entry has these words, so the caller has to test it before reading from it.
                    return RecordWith(net.expCS->keywords, &SGSearchItem::words, words);
                })
        .method("ChangePet", static_cast<void (CNetSys::*)()>(&CNetSys::ChangePet))
        .method("ChangePetTo", Overload<std::uint32_t>(&CNetSys::ChangePet))
        .method("GetCurrentPet", &CNetSys::GetCurrentPet)
        .method("CheckHasPet", &CNetSys::CheckHasPet)
        .method("AddPet", &CNetSys::AddPet)
        .method("AddPetByID", &CNetSys::AddPetByID)
        .method("ChangeFollow", &CNetSys::ChangeFollow)
        .method("ChangeLeave", &CNetSys::ChangeLeave)
        .method("ChangeWing", &CNetSys::ChangeWing)
        .method("AddCurseData", &CNetSys::AddCurseData)
        .method("GetCurseData", &CNetSys::GetCurseData)
        .method("GetDeadCount", [](CNetSys& net) { return net.accountCS->dead_count; })
        .method("SetDeadCount", &CNetSys::SetDeadCount)
        .method("RefreshDeadCount", &CNetSys::RefreshDeadCount)
        .method("SetRealName", &CNetSys::SetRealName)
        .method("GetIsAdult", &CNetSys::GetIsAdult)
        .method("GetHasCheckRealName", &CNetSys::GetHasCheckRealName)
        .method("GetLastFileCopyTime", &CNetSys::GetLastFileCopyTime)
        .method("CheckInitRecharge", &CNetSys::CheckInitRecharge)
        .method("CheckInitForeverRecharge", &CNetSys::CheckInitForeverRecharge)
        .method("InitRecharge", &CNetSys::InitRecharge)
        .method("InitForeverRecharge", &CNetSys::InitForeverRecharge)
        .method("RechargeMoneyAdd", &CNetSys::RechargeMoneyAdd)
        .method("ForeverRechargeMoneyAdd", &CNetSys::ForeverRechargeMoneyAdd)
        .method("RecordMoneyAdd", &CNetSys::RecordMoneyAdd)
        .method("IsRechargeOver", &CNetSys::IsRechargeOver)
        .method("GetRechargeStartTime", &CNetSys::GetRechargeStartTime)
        .method("GetRechargeEndTime", &CNetSys::GetRechargeEndTime)
        .method("GetRechargeLeftTime", &CNetSys::GetRechargeLeftTime)
        .method("RechargeTakeItem", &CNetSys::RechargeTakeItem)
        .method("ForeverRechargeTakeItem", &CNetSys::ForeverRechargeTakeItem)
        .method("RechargeTime10DaysLeftMove", &CNetSys::RechargeTime10DaysLeftMove)
        .method("BuyDiamondCallBack", &CNetSys::BuyDiamondCallBack)
        .method("RecordPrivilegeCardMoney", &CNetSys::RecordPrivilegeCardMoney)
        .method("BuyPrivilege", &CNetSys::BuyPrivilege);
    // The position in this array makes the script name, not the value of the enum: CardForever has
    // the value 6 but stands fourth, so it is bought by BuyPrivilege4. Inserting or moving a card
    // would make existing script names buy another one.
    static constexpr MonthCardType cards[] = {MonthCardType::CardOne, MonthCardType::CardTwo, MonthCardType::CardThree,
                                              MonthCardType::CardForever};
    // The bound comes from the array, so a card added at its end gets its methods without a change
    // here.
    for (std::size_t i = 0; i < std::size(cards); ++i) {
        // The card is copied into the lambda at registration. A reference to the loop variable
        // would be dead by the time a script calls the method.
        const auto buy = [card = cards[i]](CNetSys& net) { net.BuyPrivilege(card); };
        // Names count from 1 while the index counts from 0, giving BuyPrivilege1 to BuyPrivilege4.
        // The plain BuyPrivilege of the chain above has no number and takes the card as its
        // argument.
        const std::string name = Format("BuyPrivilege{0}", i + 1);
        // The same function under two names, for example BuyPrivilege2 and BuyPrivilege2Back. Both
        // buy CardTwo, so a script that calls the two in turn runs the purchase twice.
        c.method(name, buy).method(name + "Back", buy);
    }
    // The count-down to the free video has its own change, above.
#define AD_COUNTER(name, field, getter) DescribeCounter(c, AdCounter::name, #name, #getter);
#include "game/player/account/AdCounters.inc"
#undef AD_COUNTER
}

// Scripts hand this enum to GetAdCounter, ChangeAdCounter and ResetAdCounter. Its members come
// from EnumMembers and not from a list written here.
DESCRIBED_ENUM(AdCounter, EnumMembers<AdCounter>());
// Needed for methods that take a card, such as BuyPrivilege. The values have a gap, CardThree
// being 3 and CardForever 6, so they must not be used as positions.
DESCRIBED_ENUM(MonthCardType, EnumMembers<MonthCardType>());
