#pragma once
// What a rewarded video is watched for.

enum class AdType : int {
    All = 0,  // no purpose: before the first request
    MaxOffTime = 1,
    OffTimeEx = 2,
    BattleBuff = 3,
    BagCellCount = 4,
    WareHouseCellCount = 5,
    ShopBuy = 6,
    DoubleReward = 7,
    SignUp = 8,
    Reborn = 9,
    AddDiamond = 10,
    BoxSpeedUp = 11,
    Activity = 12,
    EndScan = 13,
    AdBuff = 14,
    SuitUnlock = 15,
    OfflineHost = 16,
    OnlineHost = 17,
    TalentReset = 18,
    EndBattleNum = 19,
    TakeNoon = 20,
    TakeNight = 21,
    FastReward = 22,
    HomeHost = 23,
    BossArea = 24,
    PetFree = 25,
};
