// What scripts may call on the battle screen. Most of it is the fight's, or the two ad-buff slots'.
#include "game/core/tables/Buffs.h"
#include "game/features/battle/screen/Panels.h"
#include "game/features/common/Flight.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/items/CDropTempCS.h"

DESCRIBED(UIBattleSys);

// The quoted names are what scripts call, so renaming one breaks them even if the C++ still
// builds. Calls that need the panels look them up anew and do nothing while the screen is left.
// adBuffInfo and adDropInfo make a new record at each read, so a script should not compare them by
// identity. ResetAdBuff changes no slot: it raises onChanged, upon which UpdateAdBuff looks at
// both slots again. BattleTween and SetmapDrop likewise only raise events, and the listeners do
// the work.
void UIBattleSys::Describe(Class<UIBattleSys>& c) {
    using Self = UIBattleSys&;
    // clang-format off
    c.base<CGameSystem>()
        .readOnly("CtrlUI", +[](Self self) { return self.CtrlUI; })
        .readOnly("CamAutoFollow", +[](Self) { return CameraMotion::Instance()->CamAutoFollow; })
        .readOnly("IsBossOk", +[](Self) { return BattleCourse::IsBossOk(); })
        .readOnly("adBuffInfo", +[](Self) { return Rec<AdInfo>::Make(AdBuffTypeEnum::E_AttrBuff); })
        .readOnly("adDropInfo", +[](Self) { return Rec<AdInfo>::Make(AdBuffTypeEnum::E_DropBuff); })
        .property("IsAutoBoss", +[](Self) { return IsAutoBoss(); }, +[](Self, bool on) { SetAutoBoss(on); })
        .method("OpenOrCloseBtnPanel", &UIBattleSys::OpenOrCloseBtnPanel)
        .function("SetmapFog", &UIBattleSys::SetmapFog)
        .function("BtnExitPlayMap", +[] { BattleCourse::Instance()->BtnExitPlayMap(); })
        .function("SearchBoss", +[] { BattleCourse::Instance()->SearchBoss(); })
        .function("SetBeginBattleTimer", +[] { BattleCourse::Instance()->SetBeginBattleTimer(); })
        .function("SetBossAreaBattle", +[] { BattleCourse::Instance()->SetBossAreaBattle(); })
        .function("UseAdBuff", +[](int kind, Rec<ResAdBuffData> buff) { AdInfo::UseAdBuff(AdBuffTypeEnum(kind), buff); })
        .function("ResetAdBuff", +[] { AdInfo::onChanged.Raise(); })
        .function("HasInBuffState", &AdInfo::HasInBuffState)
        .function("CheckInOffMap", +[](std::uint32_t map) { return Net().IsInOffMap(map); })
        .function("BattleTween", +[](int kind, Vec3 from) { MapDrops::rewardFlies.Raise(kind, from); })
        .function("SetmapDrop", +[] { MapDrops::gathered.Raise(); })
        .function("GetmapDroplist", +[] { return CDropTempCS::Current().list; })
        .function("CleanmapDrop", +[] { if (auto& all = Instance()->panels) all->loot.CleanmapDrop(); })
        .function("UpdateBattleCountDown", +[] { if (auto& all = Instance()->panels) all->map.Update(); })
        .function("SetRadius", +[](float charge, bool atOnce) {
            // A charge that is set while the screen is left is not remembered; the script has to
            // set it again after the next entry.
            if (auto& all = Instance()->panels) all->challenge.SetRadius(charge, atOnce);
        })
        .function("SetRadiusFull", +[](float charge) {
            // The panels are taken by reference, since the unique_ptr that owns them cannot be
            // copied.
            if (auto& all = Instance()->panels) all->challenge.SetRadiusFull(charge);
        })
        .function("PlayFx", +[](std::uint32_t fx, Vec3 at, float scale) {
            // This checks the view and not the panels, because the effect is played straight on
            // the view's ImageTween.
            if (Instance()->CtrlUI) Flight::PlayFx(*Instance()->CtrlUI->ImageTween, fx, at, scale);
        });
    // clang-format on
}
