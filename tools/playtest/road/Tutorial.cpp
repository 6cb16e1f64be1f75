/*
 * Finds the guide step on display by asking GuideSys about each row of the guide table, then taps
 * its button and checks that the guide has moved on. No step is stored: the game is asked each
 * time.
 */
#include "tools/playtest/road/Tutorial.h"

#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/guide/GuideSys.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/play/Playthrough.h"

namespace Tutorial {
namespace {
constexpr double readingSeconds = 1.5, longestLoading = 10;
}  // namespace

std::uint32_t GetShownStep() {
    if (!CGameRoot::SystemIsOn(SystemEnum::Guide)) return 0;
    for (const auto& step : GetAllRecord<ResGuideData>())
        if (GuideSys::IsShowing(step->tab_data.id)) return step->tab_data.id;
    return 0;
}

std::vector<std::uint32_t> GetOpenSteps() {
    std::vector<std::uint32_t> open;
    for (const auto& step : GetAllRecord<ResGuideData>())
        if (!Net().GuildIsDone(step->tab_data.id)) open.push_back(step->tab_data.id);
    return open;
}

void TakeStep(Playthrough& play) {
    // First he reads, then up to ten seconds are allowed for a map that is still loading.
    play.GetGame().RunSeconds(readingSeconds);
    play.GetGame().RunUntil(Session::IsPlaying, longestLoading);
    const std::uint32_t step = GetShownStep();
    if (step == 0) return;  // its page has left; it comes again with it
    play.Do("press Click_Button");
    // Any other answer, 0 included, means that the tap has worked.
    if (GetShownStep() == step) throw PlayFailure(Format("the guide stays at step {0}", step));
    play.GetGame().RunUntil([] { return GetShownStep() != 0; }, readingSeconds);
}
}  // namespace Tutorial
