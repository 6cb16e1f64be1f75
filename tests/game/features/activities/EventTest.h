#pragma once
// The whole game on a chosen day of 2026, for a player whose card skips every video.
#include "engine/device/Device.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/activities/PartySys.h"
#include "tests/game/support/GameTest.h"

class EventTest : public GameTest {
protected:
    static constexpr double hour = 3600, day = 24 * hour;
    static constexpr int framesUntilPaid = 6;
    static constexpr std::uint32_t scale = 220023, whisker = 220024;  // what the Nian drops
    EventTest() { Device::SetReachable(true); }
    ~EventTest() override { Device::SetReachable({}); }

    void LaunchOn(int dayOfJanuary, int level = 30) {
        deviceStart += (dayOfJanuary - 1) * day + 12 * hour;
        Launch(level);
        Net().BuyMonthCard(MonthCardType::CardForever);
        for (const std::uint32_t item : {AppHelper::table_item, AppHelper::red_bag, scale, whisker})
            Net().ReduceItemOne(item, Net().GetItemNum(item));
        Net().ResetDayItemGetNum();
        Sleep(120);  // a new save begins with the pause between videos
        CloseAll();
    }
    void Sleep(double seconds) {
        session.Sleep(seconds);
        RunFrames(3);
    }
    void CloseAll() {
        CGameRoot::CloseAllOverlapState();
        RunFrames(2);
    }
    // Whether the press opened the popup of what was gained, which is closed again.
    bool TapPays(std::string_view button) {
        Tap(button);
        RunFrames(framesUntilPaid);
        const bool paid = IsOpen(SystemEnum::ItemShow);
        CGameRoot::CloseOverlapState(SystemEnum::ItemShow);
        return paid;
    }
    // Presses such buttons until none is left, and counts them. Each must pay.
    int ClaimAll(std::initializer_list<std::string_view> buttons) {
        constexpr int tooMany = 60;
        int claims = 0;
        for (; claims < tooMany; ++claims) {
            const auto button = std::ranges::find_if(buttons, Sees);
            if (button == buttons.end()) break;
            if (TapPays(*button)) continue;
            ADD_FAILURE() << *button << " paid nothing";
            break;
        }
        return claims;
    }
    void OpenBoard(PartyType group) {
        CGameRoot::SwitchStateSington(SystemEnum::MainCity);
        Tap(group == PartyType::NewerParty ? "BtnNewActivity" : "BtnHotActivity");
    }
    // In Chinese on the short screen, and in English on the tall one.
    void Pictures(const std::string& name, const std::function<void()>& open) {
        if (!std::getenv("PICTURES")) return open();
        SetLanguage(Language::English);
        open();
        RunSeconds(3);  // until the tips are gone
        Picture(name + "-en", 1625);
        CloseAll();
        SetLanguage(Language::Chinese);
        open();
        Picture(name);
    }
};
