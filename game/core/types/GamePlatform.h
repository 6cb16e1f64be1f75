#pragma once
// Where the game is sold: prices and amounts of offers differ. Set once before the tables load.

enum class GamePlatform : int { Platform_China = 1, Platform_Overseas = 2, Platform_Hongkong = 3, Platform_Taiwan = 4 };

GamePlatform CurrentPlatform();
void SetCurrentPlatform(GamePlatform platform);
