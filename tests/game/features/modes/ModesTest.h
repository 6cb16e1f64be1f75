#pragma once
// The started game, and the ways into a play mode's map and out of it.
#include "engine/ui/ScrollView.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/modes/HomeSys.h"
#include "tests/game/features/battle/BattleTest.h"
#include "views/uihome/UIHome.h"

class ModesTest : public BattleTest {
protected:
    // Presses a place on the home page, scrolled to the half that it stands in.
    void Visit(const std::string& place) {
        CGameRoot::CloseAllOverlapState();
        Tap("Button_HomePage");
        ScrollView& land = *HomeSys::Instance()->GetView()->GetNode().GetBelow<ScrollView>();
        const float fromTop = -land.GetNode().Find("Content/" + place)->GetRect()->GetAnchoredPosition().y;
        land.SetPlace({0, fromTop < 800 ? 1 : 0});
        Tap(place);
    }
    void SetStock(std::uint32_t item, int count) {
        if (const int held = Net().GetItemNum(item)) Net().ReduceItemOne(item, held);
        if (count > 0) Give(item, count);
    }
    void WaitForVideo() {  // for the pause between two of them
        RunSeconds(1);
        RunUntil([] { return Net().GetAdCDLastTime() <= 0; }, 120);
    }
    static SoundSource& Music() { return *AudioMgr::Instance()->GetNode().Find("Music")->Get<SoundSource>(); }
    bool IsBack() {
        return RunUntil([] { return IsPlaying() && MapId() == Net().GetOfflineMap(); }, 40);
    }
    void Win() {
        WaitForHero();
        NotifyNet::Event::Fire(Pb::CNetMsgID::E_BossKill);
        EXPECT_TRUE(RunUntil([] { return Sees("WinObj"); }, 20));
        EXPECT_TRUE(IsBack());
    }
    void GiveUp() {
        WaitForHero();
        Tap("BtnGoOut");
        Tap("OkBtn_Button");
        EXPECT_TRUE(IsBack());
    }
};
