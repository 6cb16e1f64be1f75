// What the game chooses once for its whole run is put back before each test, so that their order does not matter.
#include <gtest/gtest.h>

#include "engine/ui/Pointers.h"
#include "engine/ui/Text.h"
#include "game/core/types/GamePlatform.h"
#include "game/core/types/Language.h"

namespace {
class CleanSlate : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        SetCurrentLanguage(Language::Chinese);
        SetCurrentPlatform(GamePlatform::Platform_China);
        Text::SetPlainFont(FontRole::Simplified);
        Pointers::SetEnabled(true);
    }
};
[[maybe_unused]] const bool listening = (testing::UnitTest::GetInstance()->listeners().Append(new CleanSlate), true);
}  // namespace
