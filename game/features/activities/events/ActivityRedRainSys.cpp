/*
 * Runs a timed catching game on a pool of reusable packets. Draw resets the count and fills the
 * pool; SysUpdate then takes one step a second, first through the count of three, then through the
 * waves that PopRedpackage starts. The flag fallDown means both that a packet moves and that it is
 * in use, so landing, touch and leaving all end in Release. GameOver pays the catch, and SysLeave
 * undoes what Draw changed outside the page.
 */
#include "game/features/activities/events/ActivityRedRainSys.h"

#include "game/core/framework/PlatformTime.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/features/battle/UIBattleSys.h"
#include "game/features/common/Widgets.h"
#include "game/fight/display/CameraMotion.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/RemoteSetControl.h"
#include "views/uiactivity/UIRedRainPage.h"

namespace {
constexpr int readyCount = 3, rainCount = 11;  // ticks of a second
constexpr int firstPackets = 30, leastInWave = 3, mostCaught = 15;
constexpr int slowest = 800, fastest = 1500, mostDrift = 100;  // units a second
constexpr int mostTilt = 20, mostRaise = 20;
constexpr float bottomY = -1100;

void Release(RedBagCtrl& packet) {
    packet.fallDown = false;
    packet.GetNode().Show(false);
}
}  // namespace

void RedBagCtrl::SetArguments(float x, float y, float z, float speed, float endY, std::function<void()> atEnd) {
    Node& node = GetNode();
    node.Show(true);
    node.SetLocalEuler({0, 0, float(Random::Range(-mostTilt, mostTilt))});
    node.SetPosition({x, y, z});
    // The start point is in world space, but the raise and the whole fall are in the parent's
    // space, as is endY.
    node.SetLocalPosition(node.GetLocalPosition() + Vec3(0, float(Random::Range(0, mostRaise)), 0));
    node.SetLocalScale(Vec3(1));
    speedY = speed;
    speedX = float(Random::Range(-mostDrift, mostDrift));
    endPosY = endY;
    fallOver = std::move(atEnd);
    fallDown = true;
}

void RedBagCtrl::Frame() {
    if (!fallDown) return;
    // Both speeds are subtracted: a positive speedY falls and a positive speedX drifts left. From
    // 600 at speed 1000 the end at -1100 is reached after 1.7 seconds.
    const Vec2 place = Vec2(GetNode().GetLocalPosition()) - Vec2(speedX, speedY) * float(Clock::Delta());
    GetNode().SetLocalPosition(Vec3(place, 0));
    if (place.y > endPosY) return;
    fallDown = false;
    // The callback is taken out before it runs, so it may start the packet again without losing
    // the new callback.
    if (const auto atEnd = std::exchange(fallOver, nullptr)) atEnd();
}

ActivityRedRainSys::ActivityRedRainSys() = default;
ActivityRedRainSys::~ActivityRedRainSys() = default;

bool ActivityRedRainSys::IsredrainOpen() {
    const RemoteSetControl& remote = *RemoteSetControl::Instance();
    const auto begin = DateTime::Parse(remote.RedrainBeginTime), end = DateTime::Parse(remote.RedrainEndTime);
    // A date that cannot be parsed keeps the rain closed.
    return begin && end && GameItemHelper::CompareDateTime(PlatformTime::Now(), *begin, *end);
}

// A device that wakes late in the evening tells several hours at once.
void ActivityRedRainSys::OpenSys() {
    if (IsredrainOpen() && !CGameRoot::SystemIsOn(SystemEnum::ActivityRedRain))
        CGameRoot::OverlapState(SystemEnum::ActivityRedRain);
}

void ActivityRedRainSys::BindFunc() { Bind({{CtrlUI->BackBtn, ClickSound::Close, CloseSys}}); }

void ActivityRedRainSys::Draw() {
    hold.Take(FightHold::Both);
    // Remembered so that SysLeave turns on again only what was on before.
    hidMap = CameraMotion::Main() && CameraMotion::Main()->GetNode().IsShown();
    if (hidMap) UIBattleSys::SetmapFog(false);

    PickRedCount = 0;
    IsCountDown = true;
    countDownBeginTime = readyCount;
    countDownRecordTime = Clock::Game();
    SetCountDown(readyCount);
    CtrlUI->ReadyPanel->Show(true);
    CtrlUI->RainPanel->Show(false);
    CtrlUI->PackageNum->SetText(ToText(PickRedCount));
    // Packets may have been destroyed since the last rain; their empty references go before the
    // pool is filled up.
    std::erase_if(packets, [](const Ref<RedBagCtrl>& packet) { return !packet; });
    CreatePrefab(firstPackets);
}

void ActivityRedRainSys::SysUpdate() {
    if (!CtrlUI) return;
    if (PickRedCount >= mostCaught) return GameOver();
    if (Clock::Game() <= countDownRecordTime) return;
    // Adding one, not taking the present time, keeps the rhythm: after a long frame the late ticks
    // follow one per frame.
    countDownRecordTime += 1;
    if (IsCountDown) {
        SetCountDown(countDownBeginTime--);
        IsCountDown = countDownBeginTime > 0;
        // The tick that shows 1 sets 11, so the next one, a second later, shows 10 and drops the
        // first wave.
        if (!IsCountDown) countDownBeginTime = rainCount;
        return;
    }
    CtrlUI->ReadyPanel->Show(false);
    CtrlUI->RainPanel->Show(true);
    CtrlUI->LastTime->SetText(ToText(--countDownBeginTime));
    PopRedpackage();
    if (countDownBeginTime <= 0) GameOver();
}

void ActivityRedRainSys::SetCountDown(int count) {
    CtrlUI->Countdown1->Show(count == 1);
    CtrlUI->Countdown2->Show(count == 2);
    CtrlUI->Countdown3->Show(count == 3);
}

// The count is the size the pool shall have, not the number of copies to add.
void ActivityRedRainSys::CreatePrefab(int count) {
    while (packets.Count() < count) {
        Node& copy = *CtrlUI->RadItemPrefab->Copy(CtrlUI->RadItemPrefab->GetParent());
        const Ref<RedBagCtrl> packet = copy.Get<RedBagCtrl>();
        Release(*packet);
        // On the touch: a packet has left the finger before that is lifted.
        UIEventListener::Get(copy)->onDown = [this, packet] { Catch(*packet); };
        packets.Add(packet);
    }
}

Ref<RedBagCtrl> ActivityRedRainSys::TakeFreePacket() {
    for (const Ref<RedBagCtrl>& packet : packets)
        if (!packet->fallDown) return packet;
    CreatePrefab(packets.Count() + 1);
    return packets.back();
}

void ActivityRedRainSys::PopRedpackage() {
    if (!CtrlUI) return;
    List<Vec3> points;
    for (const Node* point : CtrlUI->RainPos->GetChildren()) points.Add(point->GetPosition());
    for (int left = Random::Range(leastInWave, points.Count()); left > 0 && !points.empty(); --left) {
        const Vec3 point = TakeAny(points);
        const Ref<RedBagCtrl> packet = TakeFreePacket();
        // This sets fallDown at once, so the next TakeFreePacket in the loop finds another packet.
        packet->SetArguments(point.x, point.y, point.z, float(Random::Range(slowest, fastest)), bottomY,
                             [packet] { Release(*packet); });
    }
}

void ActivityRedRainSys::Catch(RedBagCtrl& packet) {
    // A packet counts once: Release clears fallDown, which also keeps its landing callback from
    // running.
    if (!CtrlUI || !packet.fallDown) return;
    Release(packet);
    CtrlUI->PackageNum->SetText(ToText(++PickRedCount));
}

void ActivityRedRainSys::GameOver() {
    if (!CtrlUI) return;
    CloseSys();
    // The count outlives the closing, since only Draw sets it back to 0.
    if (PickRedCount > 0) Net().AddItems(List<SGReward>{{AppHelper::red_bag, PickRedCount}}, true);
}

void ActivityRedRainSys::SysLeave() {
    // The pool is kept, so a packet left falling would still count as in use at the next rain.
    for (const Ref<RedBagCtrl>& packet : packets)
        if (packet) Release(*packet);
    hold.End();
    if (std::exchange(hidMap, false)) UIBattleSys::SetmapFog(true);
    Page::SysLeave();
}
