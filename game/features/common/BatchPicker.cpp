/*
 * Keeps one chosen count on a grid of steps and draws the slider, number and buttons from it.
 * Buttons, slider and outside callers all go through SetCount, which fits the wish into the range,
 * draws, and then tells the listener if the count changed.
 */
#include "game/features/common/BatchPicker.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/features/common/Widgets.h"

DESCRIBED(BatchPicker);

void BatchPicker::Describe(Class<BatchPicker>& c) {
    c.base<Component>().method("GetCount", &BatchPicker::GetCount).method("SetCount", &BatchPicker::SetCount);
}

void BatchPicker::FindParts() {
    OnPress(PartOf(*this, "ReduceBtn"), [this] { SetCount(count - range.step); });
    OnPress(PartOf(*this, "AddBtn"), [this] { SetCount(count + range.step); });
    OnPress(PartOf(*this, "MaxBtn"), [this] { SetCount(range.most); });
    PartOf(*this, "Slider").Get<Slider>()->onValueChanged.Set(this, [this](float share) { Slide(share); });
}

void BatchPicker::Set(Range newRange, OnChange callback) {
    range = std::move(newRange);
    // CountSteps and Fit divide by the step, so it must be at least 1.
    range.step = std::max<std::int64_t>(range.step, 1);
    onChange = std::move(callback);
    count = Fit(range.start);
    Draw();
}

void BatchPicker::SetCount(std::int64_t wanted) {
    const std::int64_t before = std::exchange(count, Fit(wanted));
    Draw();
    // A copy is called because the callback may itself call Set, which replaces onChange.
    if (const OnChange call = onChange; call && count != before) call(count);
}

std::int64_t BatchPicker::CountSteps() const {
    return std::max<std::int64_t>(range.most - range.least, 0) / range.step;
}

std::int64_t BatchPicker::Fit(std::int64_t wanted) const {
    if (range.most < range.least) return 0;
    // Rounds down to a whole step: with least 1, most 10 and step 4, a wish of 8 gives 1 + 7 / 4 *
    // 4 = 5.
    return range.least + (std::clamp(wanted, range.least, range.most) - range.least) / range.step * range.step;
}

// The slider only knows a share of the way: a float could not hold the counts.
void BatchPicker::Slide(float share) {
    SetCount(range.least + std::llround(double(share) * double(CountSteps())) * range.step);
}

void BatchPicker::Draw() {
    const std::int64_t steps = CountSteps();
    const double share = steps > 0 ? double((count - range.least) / range.step) / double(steps) : count > 0 ? 1 : 0;
    // Silent, or drawing would come back through Slide and SetCount.
    PartOf(*this, "Slider").Get<Slider>()->SetValueSilently(float(share));
    PartOf(*this, "Count").Get<Text>()->SetText(Format(range.text, count, range.most));
    PartOf(*this, "ReduceBtn").Get<Button>()->SetUsable(count > range.least);
    // Compared with the highest count that can be reached, which may lie below most: 9 in a range
    // of 1 to 10 by 4.
    PartOf(*this, "AddBtn").Get<Button>()->SetUsable(count < Fit(range.most));
}
