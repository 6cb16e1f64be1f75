/*
 * Connects the places on the home picture with the modes behind them. One table names the button,
 * the function that unlocks it, the action and the sound, and BindFunc passes each row through
 * Gate::Row. To add a place, add a row.
 */
#include "game/features/modes/HomeSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/Gate.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/modes/AreaSys.h"
#include "game/features/modes/BossAreaSys.h"
#include "game/features/modes/EndLessAreaSys.h"
#include "game/features/modes/EnterPlayMap.h"
#include "views/uihome/UIHome.h"

namespace {
using View = UIHomeView;
constexpr std::uint32_t trainingMap = 410001;
constexpr int closedText = 100005;

void SayClosed() { MessageTipSys::ShowMessage(closedText); }

// It is free and has no page of its own, so this press is all that it takes.
void EnterYard() {
    LeaveMapFor([] { EnterPlayMap(trainingMap); });
}

// The buttons are given as pointers to members, because the table exists before any page does;
// BindFunc applies them to the open view. The actions are plain function pointers, so they cannot
// capture anything. Several places may share one function id, as two do with the ruins.
constexpr struct {
    Ref<Node> View::*button;
    std::uint32_t function;
    void (*open)();
    ClickSound sound = ClickSound::Button;
} entries[] = {
    {&View::ShiLuoGuJi, FunctionId::ruins, DremwickAreaSys::OpenDremwickArea},
    {&View::WuJinSkarnow, FunctionId::tower, SkarnowAreaSys::OpenSkarnowArea},
    {&View::ShenQiZhiBei, FunctionId::monument, GodAreaSys::OpenArea},
    {&View::BossArea, FunctionId::bossArea, BossAreaSys::OpenArea},
    {&View::RongYanKuangDong, FunctionId::stair, EndLessAreaSys::OpenEndlessArea},
    {&View::AncientTree, FunctionId::ruins, AncientTreeSys::OpenAncientTree},
    {&View::MuRenZhuang, FunctionId::none, EnterYard, ClickSound::None},
    {&View::YuanGuShenShu, FunctionId::none, SayClosed},
    {&View::XveSeChengBao, FunctionId::none, SayClosed},
};
}  // namespace

DESCRIBED(HomeSys);

HomeSys::HomeSys() = default;
HomeSys::~HomeSys() = default;

void HomeSys::Describe(Class<HomeSys>& c) { c.base<CGameSystem>().function("OpenHome", &OpenHome); }

void HomeSys::BindFunc() {
    // Reads the widgets from CtrlUI, so the view has to exist by now. A row without a sound of its
    // own uses the ordinary button click.
    for (const auto& place : entries)
        Bind({Gate::Row((*CtrlUI).*place.button, place.sound, place.function, place.open)});
}
