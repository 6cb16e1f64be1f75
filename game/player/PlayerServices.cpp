/*
 * Points the callbacks of a new PlayerServices at the game's confirm window and message tips.
 */
#include "game/player/PlayerServices.h"

#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/MessageTipSys.h"

namespace {
constexpr int skillUnlockedText = 100036;
}

PlayerServices::PlayerServices() {
    tell = [](const std::string& text, Action closed) { ConfirmWinSys::OpenSys(text, std::move(closed)); };
    ask = [](const std::string& text, Action sure, Action cancel) {
        // The first button and closing the window both get cancel, so dismissing the question
        // counts as a no.
        ConfirmWinSys::OpenSys({.content = text,
                                .second = ConfirmTitleStr::Sure,
                                .onFirst = cancel,
                                .onSecond =
                                    [sure] {
                                        // Closing comes first, so that a window which sure opens
                                        // is not the one closed here.
                                        ConfirmWinSys::Close();
                                        sure();
                                    },
                                .onClose = cancel});
    };
    tellSkill = [](std::uint32_t skillId) { MessageTipSys::ShowMessage(skillUnlockedText, skillId, 1); };
}
