#pragma once
// The cards that free a player from videos: three for a month each, of rising rank, and one for good.

enum class MonthCardType : int { None = 0, CardOne = 1, CardTwo = 2, CardThree = 3, CardForever = 6 };
