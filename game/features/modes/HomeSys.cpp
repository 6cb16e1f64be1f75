#include "game/features/modes/HomeSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/features/battle/UIBattleSys.h"
#include "game/features/common/Gate.h"
#include "game/features/modes/AreaSys.h"
#include "game/features/modes/BossAreaSys.h"
#include "game/features/modes/EndLessAreaSys.h"
#include "game/features/modes/RewardAndWords.h"
#include "views/uihome/UIHome.h"

namespace {
using View = UIHomeView;
constexpr std::uint32_t ruinsFunction = 2001, towerFunction = 2101, monumentFunction = 2201, bossFunction = 2301,
                        stairFunction = 2401, alwaysOpen = 0;
constexpr std::uint32_t trainingMap = 410001;
constexpr int closedText = 100005;

void SayClosed() { MessageTipSys::ShowMessage(closedText); }

constexpr struct {
    Ref<Node> View::*button;
    std::uint32_t function;
    void (*open)();
    ClickSound sound = ClickSound::Button;
} entries[] = {
    {&View::ShiLuoGuJi, ruinsFunction, DremwickAreaSys::OpenDremwickArea},
    {&View::WuJinSkarnow, towerFunction, SkarnowAreaSys::OpenSkarnowArea},
    {&View::ShenQiZhiBei, monumentFunction, GodAreaSys::OpenArea},
    {&View::BossArea, bossFunction, BossAreaSys::OpenArea},
    {&View::RongYanKuangDong, stairFunction, EndLessAreaSys::OpenEndlessArea},
    {&View::AncientTree, ruinsFunction, AncientTreeSys::OpenAncientTree},
    {&View::MuRenZhuang, alwaysOpen, [] { EnterPlayMap(trainingMap); }, ClickSound::None},
    {&View::YuanGuShenShu, alwaysOpen, SayClosed},
    {&View::XveSeChengBao, alwaysOpen, SayClosed},
};
}  // namespace

DESCRIBED(HomeSys);

HomeSys::HomeSys() = default;
HomeSys::~HomeSys() = default;

void HomeSys::Describe(Class<HomeSys>& c) { c.base<CGameSystem>().function("OpenHome", &OpenHome); }

void HomeSys::BindFunc() {
    for (const auto& place : entries)
        Bind({Gate::Row((*CtrlUI).*place.button, place.sound, place.function, place.open)});
}

void HomeSys::Draw() { UIBattleSys::SetmapFog(false); }
