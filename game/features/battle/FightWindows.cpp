#include "game/features/battle/FightWindows.h"

#include "engine/ui/Text.h"
#include "game/core/framework/CUility.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/AccountMag.h"

namespace {
constexpr int versionText = 10110;
}  // namespace

bool IsMapChanging() { return !MapSceneSys::Instance()->HasEnterMap(); }

void RunClosingAction(std::function<void()>& action) {
    const std::function<void()> once = std::exchange(action, nullptr);
    if (once && !IsMapChanging()) once();
}

void ShowSignature(Text& playerId, Text& version) {
    playerId.SetText(Format("ID:{0}", AccountMag::Instance()->PlayerID()));
    version.SetText(Format(GameItemHelper::GetPageValue(versionText), CUility::GetApplicationVersion()));
}
