#pragma once
// What a player collects without a fight, a video or a payment.
class Playthrough;

namespace Income {
void TakeTimeAway();
void SignIn();
void TakeGifts();  // of the first week, the free boxes and the skill book
void ClaimGoals(Playthrough& play);

// His map items play themselves while he is away, as many as the day allows.
void StartHosting();
void EndHosting();
}  // namespace Income
