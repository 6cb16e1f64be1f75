/*
 * Starts the platform's age check and calls the stored callback when the player is let in.
 * StartAnti keeps the callback and registers Answered before it starts the check, so the handler
 * is in place for the first answer.
 */
#include "game/core/framework/AntiAddictionSys.h"

#include "engine/device/AgeGate.h"
#include "engine/device/Service.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/types/LocalText.h"

DESCRIBED(AntiAddictionSys);

void AntiAddictionSys::Describe(Class<AntiAddictionSys>& c) { c.base<Component>(); }

void AntiAddictionSys::StartAnti(std::function<void(bool)> mayPlay) {
    m_mayPlay = std::move(mayPlay);
    // The answer may come after this component is gone; the Ref then tests false.
    Service<AgeGate>::Get().Prepare(Settings::Text("agegate.client"),
                                    [self = Ref<AntiAddictionSys>(this)](int code, const std::string&) {
                                        if (self) self->Answered(code);
                                    });
    ReqAnti();
}
void AntiAddictionSys::ReqAnti() { Service<AgeGate>::Get().Start(AboveCore::Get().GetPlayerId()); }
void AntiAddictionSys::Logout() { Service<AgeGate>::Get().Exit(); }

void AntiAddictionSys::Answered(int code) {
    AgeGate& gate = Service<AgeGate>::Get();
    if (code == 1000 || code == 1001 || code == 9002) return Logout();
    // Other codes change nothing: the callback stays stored for a later answer.
    if (code != 500 && code != 1095) return;
    constexpr int adult = 18;
    if (gate.GetAge() < adult)
        return MessageTipSys::ShowMessage(
            LocalText{"未成年人不允许游戏！", "未成年人不允許遊戲！", "Minors may not play this game."}());
    gate.EnterGame();
    AboveCore::Get().SetRealName(true, true);
    // Emptied before the call, so a second good answer calls nobody, and the callback may itself
    // start a new check.
    if (const auto told = std::exchange(m_mayPlay, {})) told(true);
}
