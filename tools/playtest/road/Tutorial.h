#pragma once
// Follows the guide as a new player does: by tapping only where it points.
#include <cstdint>
#include <vector>

class Playthrough;

namespace Tutorial {
std::uint32_t GetShownStep();               // 0 for none
std::vector<std::uint32_t> GetOpenSteps();  // all that are not done

// Takes the step that is shown, and waits a little for the next. Throws a PlayFailure when its spot cannot be tapped.
void TakeStep(Playthrough& play);
}  // namespace Tutorial
