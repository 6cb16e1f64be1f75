-- Words that stand in the world of a map.
Texts {
  { 801600, "回到记录点", "回到記錄點", "Back to the camp" },
}
