-- What the tutorial says, a text for each of its steps.
Texts {
  { 901001, "灯就在前面。点这里出发。", "燈就在前面。點這裡出發。", "The lamp is just ahead. Tap here to set out." },
}
