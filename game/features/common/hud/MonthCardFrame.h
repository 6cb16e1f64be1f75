#pragma once
// The frame around the portrait of a player who holds a month card (the piece "month-card").
#include "game/player/account/MonthCardType.h"

class Node;

void ShowMonthCardFrame(Node& frame, MonthCardType card);  // of anybody; None hides it
void ShowMonthCardFrame(Node& frame);                      // of the one who plays
MonthCardType GetShownMonthCard();                         // his best card while videos are off for him
