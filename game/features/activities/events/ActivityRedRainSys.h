#pragma once
// The red-packet rain: after a count of three, packets fall for ten seconds over whatever is open, and each one that
// the player touches is his. The fight stands still meanwhile. The back button forfeits the catch.
#include "game/core/resources/PageSys.h"
#include "game/fight/FightHold.h"

class UIRedRainPageView;

// One packet. It falls in the space of its parent, in units of the page.
class RedBagCtrl : public Component {
public:
    static void Describe(Class<RedBagCtrl>& c);
    void SetArguments(float x, float y, float z, float speed, float endY, std::function<void()> atEnd);
    void Frame() override;

    float speedY = 500, speedX = 0, endPosY = 0;
    bool fallDown = false;

private:
    std::function<void()> fallOver;
};

class ActivityRedRainSys : public PageSys<ActivityRedRainSys, UIRedRainPageView> {
public:
    ActivityRedRainSys();
    ~ActivityRedRainSys() override;
    static void Describe(Class<ActivityRedRainSys>& c);

    static bool IsredrainOpen();  // within the remote dates
    static void OpenSys();        // only then
    static void CloseSys() { CGameRoot::CloseOverlapState(SystemEnum::ActivityRedRain); }
    void PopRedpackage();  // a wave
    void GameOver();       // pays and closes

    int PickRedCount = 0;

protected:
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;
    void SysLeave() override;

private:
    void SetCountDown(int count);
    void CreatePrefab(int count);
    Ref<RedBagCtrl> TakeFreePacket();
    void Catch(RedBagCtrl& packet);

    List<Ref<RedBagCtrl>> packets;   // kept from rain to rain; the hidden ones are free
    int countDownBeginTime = 0;      // 3 to 1 before the rain, then 11 to 0
    double countDownRecordTime = 0;  // game time of the next tick
    bool IsCountDown = false;
    FightHold hold{FightHold::Owner::Page};
    bool hidMap = false;  // it was shown before
};
