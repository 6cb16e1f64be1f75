// What scripts see of the tips, windows and fades that all pages share.
//     MessageTipSys.ShowMessage("Hello")
//     ConfirmWinSys.OpenSys("Go on?", function() ConfirmWinSys.Close() end, 0)
#include "engine/base/EnumNames.h"
#include "engine/scene/Describe.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/HandleWinSys.h"
#include "game/core/resources/MaskTransfer.h"
#include "game/core/resources/MessageTipSys.h"

DESCRIBED_ENUM(HandleType, EnumMembers<HandleType>());

namespace {
using Action = std::function<void()>;

void DescribeTips(ClassInfo& info) {
    Class<MessageTipSys>(info).base<CGameSystem>().function(
        "ShowMessage", +[](std::string text) { MessageTipSys::ShowMessage(text); });
}

void DescribeConfirmWindow(ClassInfo& info) {
    Class<ConfirmWinSys>(info)
        .base<CGameSystem>()
        .function<void, std::string, Action, int>("OpenSys", &ConfirmWinSys::OpenSys)
        .function("OpenByHeroDie", &ConfirmWinSys::OpenByHeroDie)
        .function("Close", &ConfirmWinSys::Close);
}

void DescribeHandleWindow(ClassInfo& info) {
    Class<HandleWinSys>(info)
        .base<CGameSystem>()
        .function("OpenWin", &HandleWinSys::OpenWin)
        .function("TryPickUp", &HandleWinSys::TryPickUp)
        .function("Close", &HandleWinSys::Close);
}

// A script has no routine to give: it changes the game in the first step, while the screen is black.
void DescribeFade(ClassInfo& info) {
    Class<MaskTransfer>(info).base<CGameSystem>().function(
        "OnShow", +[](Action first, Action finish) { return MaskTransfer::OnShow3(first, nullptr, finish); });
}

[[maybe_unused]] const bool described = [] {
    Classes::Register("MessageTipSys", typeid(MessageTipSys), DescribeTips);
    Classes::Register("ConfirmWinSys", typeid(ConfirmWinSys), DescribeConfirmWindow);
    Classes::Register("HandleWinSys", typeid(HandleWinSys), DescribeHandleWindow);
    Classes::Register("MaskTransfer", typeid(MaskTransfer), DescribeFade);
    return true;
}();
}  // namespace
