#pragma once
// What the rest of the game asks about the two hosting windows.
namespace Hosting {
bool IsOn();            // one of them plays for the player
bool IsScreenOff();     // and nothing of the fight need be shown
bool RevivesTheHero();  // and he has allowed it to pay for that
}  // namespace Hosting
