#pragma once
// The piece "batch": minus, slider, plus, maximum and the chosen number.
//
//     CtrlUI->Batch->Set({.most = owned / needed}, [this](std::int64_t count) { DrawPrice(count); });
#include <functional>
#include <string>

#include "engine/scene/Component.h"

class BatchPicker : public Component {
public:
    static void Describe(Class<BatchPicker>& c);
    struct Range {
        std::int64_t least = 1;
        std::int64_t most = 0;     // below `least` nothing can be chosen, and the count is 0
        std::int64_t step = 1;     // counts are `least` and whole steps above it
        std::int64_t start = 0;    // brought into the range
        std::string text = "{0}";  // of the number; {1} is `most`
    };
    using OnChange = std::function<void(std::int64_t count)>;

    // Replaces range and callback without calling either callback, so a recycled cell never hears its former item.
    void Set(Range range, OnChange onChange = nullptr);
    std::int64_t GetCount() const { return count; }
    void SetCount(std::int64_t wanted);  // as if the player had chosen it

    void FindParts() override;

private:
    std::int64_t CountSteps() const;
    std::int64_t Fit(std::int64_t wanted) const;
    void Slide(float share);
    void Draw();

    Range range;
    OnChange onChange;
    std::int64_t count = 0;
};
