// What scripts see of the videos.
#include "game/core/tables/Buffs.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "game/player/ads/AdInfo.h"

DESCRIBED(AdController);
DESCRIBED(AdInfo);
// Makes the script's name and the number from one word, so the two cannot differ. A new purpose
// needs its own entry in the list below, or scripts do not see it by name.
#define MEMBER(name) \
    { #name, int(AdType::name) }
// clang-format off
DESCRIBED_ENUM(AdType, {
    MEMBER(All), MEMBER(MaxOffTime), MEMBER(OffTimeEx), MEMBER(BattleBuff), MEMBER(BagCellCount),
    MEMBER(WareHouseCellCount), MEMBER(ShopBuy), MEMBER(DoubleReward), MEMBER(SignUp), MEMBER(Reborn),
    MEMBER(AddDiamond), MEMBER(BoxSpeedUp), MEMBER(Activity), MEMBER(EndScan), MEMBER(AdBuff), MEMBER(SuitUnlock),
    MEMBER(OfflineHost), MEMBER(OnlineHost), MEMBER(TalentReset), MEMBER(EndBattleNum), MEMBER(TakeNoon),
    MEMBER(TakeNight), MEMBER(FastReward), MEMBER(HomeHost), MEMBER(BossArea), MEMBER(PetFree)});
// clang-format on
#undef MEMBER

namespace {
// The names under which scripts read a purpose's count and its maximum.
constexpr struct {
    // Handed to LastNum and MaxNum when a script reads either of the two names beside it.
    AdType type;
    // Scripts look these up as text, so renaming one breaks its readers without any complaint from
    // the compiler. The endings are not uniform, which is why both names are written out and not
    // built from the type.
    const char *left, *most;
} counts[] = {
    {AdType::Reborn, "rebornLastAdNum", "rebornMaxAdNum"},
    {AdType::AddDiamond, "addDiamondLastAdNum", "addDiamondMaxAdNum"},
    {AdType::BoxSpeedUp, "boxSpeedUpLastAdNum", "boxSpeedUpMaxAdNum"},
    {AdType::EndScan, "endScanLastAdNum", "endScanMaxAdNum"},
    {AdType::AdBuff, "adBuffLastNum", "adBuffMaxNum"},
    {AdType::OfflineHost, "offlineHostLastAdNum", "offlineHostMaxAdNum"},
    {AdType::OnlineHost, "onlineHostLastAdNum", "onlineHostMaxAdNum"},
    {AdType::TalentReset, "talentResetLastAdNum", "talentResetMaxAdNum"},
    {AdType::EndBattleNum, "endBattleAdLastAdNum", "endBattleAdMaxAdNum"},
    {AdType::TakeNoon, "noonLastNum", "noonMaxNum"},
    {AdType::TakeNight, "nightLastNum", "nightMaxNum"},
    {AdType::FastReward, "fastRewardLastAdNum", "fastRewardMaxAdNum"},
    {AdType::HomeHost, "homeHostLastNum", "homeHostMaxNum"},
    {AdType::BossArea, "bossAreaLastNum", "bossAreaMaxNum"},
    {AdType::PetFree, "petFreeLastNum", "petFreeMaxNum"},
};
}  // namespace

// Registers what scripts may call, read and set. The counts of free rewards and end battles are
// read straight from the account's counters, as they have no row in `counts`.
void AdController::Describe(Class<AdController>& c) {
    using Ads = AdController;
    // The plain fields can be written by scripts, while the readOnly ones are worked out at each
    // reading. AbnormalAd and adCdOffsetNum are not tied to one controller, so their lambdas take
    // the object only to fit the signature and ignore it.
    c.base<Component>()
        .method("ShowPosAds", &Ads::ShowPosAds)
        .method("InitMaxCount", &Ads::InitMaxCount)
        .method("NewDayCome", &Ads::NewDayCome)
        .method("BuyForeverCard", &Ads::BuyForeverCard)
        .method("AdComplete", &Ads::AdComplete)
        .method("AdPlayError", &Ads::AdPlayError)
        .method("AdVideoBarClick", &Ads::AdVideoBarClick)
        .method("CheckNewDay", &Ads::CheckNewDay)
        .field("adMaxNum", &Ads::adMaxNum)
        .field("adCdNum", &Ads::adCdNum)
        .field("freeRewardMaxAdNum", &Ads::freeRewardMaxAdNum)
        .field("endBattleMaxAdNum", &Ads::endBattleMaxAdNum)
        .field("currentUnit", &Ads::currentUnit)
        .readOnly("currentType", &Ads::currentType)
        .readOnly("adLastNum", &Ads::adLastNum)
        .readOnly("TotalDayAd", &Ads::TotalDayAd)
        .readOnly("TotalDayRealAd", &Ads::TotalDayRealAd)
        .readOnly("freeRewardLastAdNum", [](Ads&) { return Net().GetAdCounter(AdCounter::FreeRewardLastAdNum); })
        .readOnly("endBattleLastAdNum", [](Ads&) { return Net().GetAdCounter(AdCounter::EndBattleLastAdNum); })
        .property(
            "AbnormalAd", [](Ads&) { return AbnormalAd(); }, [](Ads&, int n) { SetAbnormalAd(n); })
        .property(
            "adCdOffsetNum", [](Ads&) { return adCdOffsetNum(); }, [](Ads&, int n) { SetAdCdOffsetNum(n); });
    // Each row yields two read-only members, so a purpose with a counter becomes readable by
    // adding a row above, with no change here.
    for (const auto& count : counts) {
        // The type is copied into the closure, which is called long after this loop and its
        // reference have ended. The count is asked for at each reading and is thus up to date.
        c.readOnly(count.left, [type = count.type](Ads& ads) { return ads.LastNum(type); });
        c.readOnly(count.most, [type = count.type](Ads& ads) { return ads.MaxNum(type); });
    }
}

// Scripts can clear a slot or fill it through UseAdBuff, which also raises onChanged. SetBuffTime
// is left out, as it changes the time without that signal.
void AdInfo::Describe(Class<AdInfo>& c) {
    // A script makes a slot from its kind alone. Since adType can be written, setting it turns the
    // same object into a view of the other slot. The end time is handed over as text, not as a
    // DateTime.
    c.constructor<AdBuffTypeEnum>()
        .field("adType", &AdInfo::adType)
        .readOnly("id", &AdInfo::id)
        .readOnly("buffTab", &AdInfo::buffTab)
        .readOnly("leftTime", &AdInfo::leftTime)
        .readOnly("endTime", [](AdInfo& slot) { return slot.endTime().Text(); })
        .method("ClearBuffTime", &AdInfo::ClearBuffTime)
        .function("UseAdBuff", &UseAdBuff)
        .function("HasInBuffState", &HasInBuffState);
}
