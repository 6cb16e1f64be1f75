#pragma once
// The colours of rich text and of skill holes, and the captions of confirm windows.

enum class TextColor : int {
    Quality_White = 1,  // the qualities of items
    Quality_Green = 2,
    Quality_Blue = 3,
    Quality_Purple = 4,
    Quality_Orange = 5,
    Quality_Red = 6,
    Normal_Red = 11,
    Normal_Green = 12,
    Normal_Blue = 13,
    Normal_Yellow = 14,
    Normal_Gray = 15,
    Normal_Pink = 16,
    Normal_Black = 17,
    Normal_DeepGray = 18,
};

enum class SkillHoleColor : int { none = 0, red = 1, green = 2, blue = 3, white = 4 };

enum class ConfirmTitleStr : int {
    None = 0,
    Cancel = 1,
    Sure = 2,
    Retry = 3,
    ReBirth = 4,
    WatchAd = 5,
    Unlock = 6,
    Update = 7
};
