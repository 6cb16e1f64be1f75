/*
 * Carries the player from one map to another and asks first when something would be lost.
 * LeaveMapFor decides whether a question is due, AskToLeaveMap puts it, and the action handed over
 * usually ends in EnterPlayMap, which does the change itself.
 */
#include "game/features/modes/EnterPlayMap.h"

#include "engine/base/SlowTime.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/Scope.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"

namespace {
constexpr int leaveForAnotherText = 803309;
}

void EnterPlayMap(std::uint32_t mapId, const List<SGKeyValue>& affixes) {
    // The running fight is booked as given up before the new map is registered and loaded.
    if (const Ref<BattleCourse> course = BattleCourse::Instance()) course->RecordGiveUp();
    List<Rec<SGKeyValue>> copies;
    for (const SGKeyValue& affix : affixes) copies.Add(Rec<SGKeyValue>::Make(affix));
    Net().SetPlayMapEnter(mapId, std::move(copies));
    // The loading page may have to wait for a fade, and no button that costs may be pressed again meanwhile.
    CGameRoot::CloseAllOverlapState();
    MapSceneSys::Instance()->ChangeMap(mapId, true);
}

void LeaveMapFor(std::function<void()> another, const List<SGReward>& price) {
    // Goes on without a question from a free map, or when the price cannot be paid, as nothing
    // will be left then.
    if (MapKind::Current().isFree || Net().GetShortItem(price)) return another();
    AskToLeaveMap(leaveForAnotherText, std::move(another));
}

void AskToLeaveMap(int questionText, std::function<void()> leave) {
    if (BattleCourse::Instance()->IsDecided()) return leave();
    struct Asked {
        SlowTime stopped;
        Scope scope;
    };
    // The window's onLeft shares this object, so the stopped time and the listener last as long as
    // the window holds on to it.
    const auto asked = std::make_shared<Asked>();
    ConfirmWinSys::OpenSys({.content = GameItemHelper::GetPageValue(questionText),
                            .second = ConfirmTitleStr::Sure,
                            .onSecond =
                                [leave = std::move(leave)] {
                                    // The window closes before the action runs, since that may
                                    // change the map or open something else.
                                    ConfirmWinSys::Close();
                                    leave();
                                },
                            .onLeft = [asked] { asked->stopped.End(); }});
    asked->stopped.Take(0);
    asked->scope.Listen(GameMsgID::E_LeaveMap, ConfirmWinSys::Close);
}
