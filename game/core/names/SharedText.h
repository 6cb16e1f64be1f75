#pragma once
// Numbered texts that more than one floor of the game shows. What one floor uses stays there.

namespace SharedText {
constexpr int tooFew = 10036;     // {0}: the item
constexpr int pagePrice = 10357;  // {0}: diamonds for one more page
constexpr int noSweepsLeft = 100071;
constexpr int noStairEntriesLeft = 100072;
constexpr int wrongWeapon = 100103;
constexpr int pageBought = 100131;
constexpr int fullyBlighted = 100171;
constexpr int neverBlighted = 100173;
constexpr int pageChosen = 100181;    // {0}: its number
constexpr int placeTooDear = 100183;  // for another hero
constexpr int oldVersion = 400012;
}  // namespace SharedText
