-- Words of the shared pieces, the item tip and the reward popups.
Texts {
  { 802000, "最大", "最大", "Max" },
}
