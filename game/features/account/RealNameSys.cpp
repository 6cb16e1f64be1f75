/*
 * Checks a player's identity and records whether he is an adult. OpenRealPage stores the age and
 * the callback before it opens the page, and Draw chooses between the form, the success part and
 * the failure part. From the form, Check validates the input and asks the web service, CheckReply
 * reads the answer, and TakeVerdict shows a fault or records the outcome. Faults travel as page
 * text numbers, with 0 for none.
 */
#include "game/features/account/RealNameSys.h"

#include <nlohmann/json.hpp>

#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "game/player/platform/RemoteSetControl.h"
#include "views/uisetting/UIRealNamePage.h"

DESCRIBED(RealNameSys);

namespace {
constexpr int adultAge = 18;
constexpr double answerSeconds = 30;

namespace text {
constexpr int noNumber = 10157, noName = 10158, badNumber = 10159, badName = 10160, noAnswer = 10161, mismatch = 10165;
constexpr std::pair<std::string_view, int> ofCode[] = {{"20010", 10162}, {"20310", 10163}, {"400", 10164}};
}  // namespace text

// The service writes its numbers with or without quotation marks.
std::optional<std::string> TextAt(const nlohmann::json& object, const char* key) {
    // In a value that is no object, find gives end(), so callers may pass whatever was parsed. A
    // number is dumped as its digits: 1 and "1" both give "1".
    const auto found = object.find(key);
    if (found == object.end() || found->is_structured()) return {};
    return found->is_string() ? found->get<std::string>() : found->dump();
}

// The birth date stands in characters 7 to 14: "19900307" there becomes "1990-03-07". Call it only
// with a number that CheckInput accepted, since substr throws when the text is too short.
int AgeOf(std::string_view number) {
    return GameItemHelper::CalculateAge(
        Format("{0}-{1}-{2}", number.substr(6, 4), number.substr(10, 2), number.substr(12, 2)));
}
}  // namespace

RealNameSys::RealNameSys() = default;
RealNameSys::~RealNameSys() = default;

void RealNameSys::Describe(Class<RealNameSys>& c) {
    using Callback = std::function<void()>;
    c.base<CGameSystem>()
        .function("OpenRealPage", static_cast<void (*)(Callback)>(&OpenRealPage))
        .function("OpenRealPageWithAge", static_cast<void (*)(int, Callback)>(&OpenRealPage));
}

void RealNameSys::OpenRealPage(std::function<void()> callback) {
    if (Net().GetHasCheckRealName() && Net().GetIsAdult()) return;
    // The age from an earlier call is passed on unchanged. While it is below 1, Draw goes by the
    // recorded outcome.
    OpenRealPage(Instance()->m_age, std::move(callback));
}

void RealNameSys::OpenRealPage(int age, std::function<void()> callback) {
    Instance()->m_age = age;
    Instance()->OnCallback = std::move(callback);
    CGameRoot::OverlapState(SystemEnum::RealName);
}

int RealNameSys::CheckInput(std::string_view name, std::string_view number) {
    // The first fault found is the one shown, so with both fields empty the player is told about
    // the number.
    if (number.empty()) return text::noNumber;
    if (name.empty()) return text::noName;
    if (!GameItemHelper::CheckIDRex(number)) return text::badNumber;
    return GameItemHelper::CheckNameRex(name) ? 0 : text::badName;
}

int RealNameSys::CheckReply(std::string_view reply) {
    // With `false` a broken reply throws nothing. It becomes a discarded value in which no key is
    // found, and ends as `noAnswer`.
    const auto json = nlohmann::json::parse(reply, nullptr, false);
    // Refusal codes come before the result: a code of 400, quoted or not, gives 10164 whatever
    // else the reply holds.
    for (const auto& [code, refusal] : text::ofCode)
        if (TextAt(json, "code") == code) return refusal;
    const auto result = json.find("result");
    const std::optional<std::string> verdict = result != json.end() ? TextAt(*result, "res") : std::nullopt;
    if (!verdict) return text::noAnswer;
    return verdict == "1" ? 0 : text::mismatch;
}

void RealNameSys::BindFunc() {
    Bind({{CtrlUI->OkButton, ClickSound::Button, [this] { Check(); }},
          {CtrlUI->SuccessButton, ClickSound::Button, [this] { Confirm(); }},
          {CtrlUI->FailButton, ClickSound::Button, [this] { QuitGame(); }}});
}

void RealNameSys::Draw() {
    const CNetSys& net = Net();
    Show(CtrlUI->ProgressPanel, false);
    CtrlUI->WarnText->SetText("");
    // A given age decides alone, without the form or the recorded outcome: 20 shows success, 12
    // failure.
    if (m_age >= 1) return ShowResult(m_age);
    ShowOnly(!net.GetHasCheckRealName() ? CtrlUI->MainPage : net.GetIsAdult() ? CtrlUI->SuccessPage : CtrlUI->FailPage);
}

void RealNameSys::Check() {
    const std::string name(Trim(CtrlUI->NameField->GetText())), number(Trim(CtrlUI->PassWordField->GetText()));
    const std::string& address = RemoteSetControl::Instance()->ServerRealNameIP;
    // The age of 0 is never used here, because TakeVerdict returns at a fault before it looks at
    // the age.
    if (const int fault = CheckInput(name, number)) return TakeVerdict(fault, 0);
    if (address.empty()) return TakeVerdict(text::noAnswer, 0);
    Show(CtrlUI->ProgressPanel, true);
    // The age is worked out now and captured, so the answer does not depend on what the fields
    // hold by then. A call that fails counts as no answer.
    Http::Send({.url = address,
                .form = {{"idcard", number}, {"name", name}},
                .headers = {"Authorization: APPCODE " + Settings::Text("identity.appcode"), "Expect:"},
                .timeout = answerSeconds},
               scope.GetOwner(), [this, age = AgeOf(number)](const HttpCall& call) {
                   TakeVerdict(call.Succeeded() ? CheckReply(call.GetBody()) : text::noAnswer, age);
               });
}

void RealNameSys::TakeVerdict(int fault, int age) {
    Show(CtrlUI->ProgressPanel, false);
    // At a fault the fields keep their text, so the player can correct it and try again.
    if (fault != 0) return CtrlUI->WarnText->SetText(PageText(fault));
    CtrlUI->NameField->SetText("");
    CtrlUI->PassWordField->SetText("");
    // A minor is recorded too: an age of 16 passes false for adult and true for checked.
    Net().SetRealName(age >= adultAge, true);
    ShowResult(age);
}

void RealNameSys::ShowResult(int age) {
    if (age >= adultAge) AnalyticsMgr::RegisterInGame(age);
    ShowOnly(age >= adultAge ? CtrlUI->SuccessPage : CtrlUI->FailPage);
}

void RealNameSys::ShowOnly(const Ref<Node>& shown) {
    for (const Ref<Node>& part : {CtrlUI->MainPage, CtrlUI->SuccessPage, CtrlUI->FailPage}) Show(part, part == shown);
}

void RealNameSys::Confirm() {
    // Calls a copy, so the function stays alive even if it sets OnCallback anew.
    if (const auto callback = OnCallback) callback();
    CGameRoot::CloseOverlapState(SystemEnum::RealName);
}
