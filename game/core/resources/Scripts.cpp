// What scripts see of the tips, windows and fades that all pages share.
//     MessageTipSys.ShowMessage("Hello")
//     ConfirmWinSys.OpenSys("Go on?", ConfirmTitleStr.Cancel, ConfirmTitleStr.Sure, nil, function() GoOn() end)
#include "engine/base/EnumNames.h"
#include "engine/scene/Describe.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/HandleWinSys.h"
#include "game/core/resources/MaskTransfer.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"

DESCRIBED_ENUM(HandleType, EnumMembers<HandleType>());

namespace {
using Action = std::function<void()>;

// Operations that come in several forms read their arguments themselves.
using Given = std::span<const Value>;
const Value& Part(Given args, std::size_t place) {
    static const Value missing;
    return place < args.size() ? args[place] : missing;
}
bool IsNumber(const Value& value) { return value.Kind() == ValueKind::Whole || value.Kind() == ValueKind::Number; }

// A text or the number of a page text, perhaps with a list of what its places {0}, {1} take; or a page text with an
// item and its count.
Value ShowTip(void*, Given args) {
    const Value &text = Part(args, 0), &arguments = Part(args, 1);
    if (IsNumber(text) && IsNumber(arguments)) {
        MessageTipSys::ShowMessage(int(text.AsWhole()), std::uint32_t(arguments.AsWhole()),
                                   std::uint32_t(Part(args, 2).AsWhole()));
        return {};
    }
    std::string shown = IsNumber(text) ? GameItemHelper::GetPageValue(int(text.AsWhole())) : text.AsText();
    const List<std::string> words = FromValue<List<std::string>>(arguments);
    shown = FormatList(shown, std::vector<FormatArg>(words.begin(), words.end()));
    MessageTipSys::ShowMessage(shown);
    return {};
}

void DescribeTips(ClassInfo& info) {
    Class<MessageTipSys>(info).base<CGameSystem>();
    info.methods.push_back({"ShowMessage", &ShowTip, true});
}

// The count-down comes first or last. Before it stand one action for every way out; a caption and its action; or two
// captions and the actions of both buttons and of the cross.
Value AskPlayer(void*, Given args) {
    std::size_t next = 0;
    const auto take = [&]() -> const Value& { return Part(args, next++); };
    const auto caption = [&] { return ConfirmTitleStr(take().AsWhole()); };
    const auto action = [&] { return FromValue<Action>(take()); };
    const bool secondsFirst = IsNumber(Part(args, 0)) && Part(args, 1).As<std::string>();
    const int seconds = secondsFirst ? int(take().AsWhole()) : 0;
    ConfirmWinSys::Question question{.content = take().AsText()};
    if (!IsNumber(Part(args, next))) {
        const Action answer = action();
        ConfirmWinSys::OpenSys(question.content, answer, secondsFirst ? seconds : int(take().AsWhole()));
        return {};
    }
    question.first = caption();
    const bool hasSecond = IsNumber(Part(args, next));
    if (hasSecond) question.second = caption();
    if (secondsFirst && question.second == ConfirmTitleStr::None) question.second = ConfirmTitleStr::Sure;
    question.onFirst = action();
    if (hasSecond) question.onSecond = action();
    if (hasSecond) question.onClose = action();
    question.seconds = std::max(0, secondsFirst ? seconds : int(take().AsWhole()));
    ConfirmWinSys::OpenSys(std::move(question));
    return {};
}

void DescribeConfirmWindow(ClassInfo& info) {
    Class<ConfirmWinSys>(info)
        .base<CGameSystem>()
        .function("OpenByException", &ConfirmWinSys::OpenByException)
        .function("OpenByHeroDie", &ConfirmWinSys::OpenByHeroDie)
        .function("Close", &ConfirmWinSys::Close);
    info.methods.push_back({"OpenSys", &AskPlayer, true});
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
