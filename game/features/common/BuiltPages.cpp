/*
 * Wraps the opening of a page so that its system is looked up at the moment of the press, and a
 * message appears if there is none with a page.
 */
#include "game/features/common/BuiltPages.h"

#include "game/core/resources/MessageTipSys.h"

namespace {
constexpr int notBuiltText = 100900;
}  // namespace

bool IsBuilt(SystemEnum system) {
    const CGameSystem* found = CGameRoot::GetSystem(system);
    return found && found->HasPage();
}

std::function<void()> WhenBuilt(SystemEnum system, std::function<void()> open) {
    return [system, open = std::move(open)] {
        if (IsBuilt(system))
            open();
        else
            MessageTipSys::ShowMessage(notBuiltText);
    };
}
