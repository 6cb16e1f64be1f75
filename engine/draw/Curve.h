#pragma once
// Values over time, as templates write them: "0 0, 0.3 1.2, 1 1" is a curve of (time, value), and
// "0 #ffffff, 1 #ff800000" a gradient. Curves pass their keys without a kink; before and after them they keep still.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

class Curve {
public:
    struct Key {
        float time, value;
    };
    std::vector<Key> keys;  // by time

    Curve() = default;
    Curve(std::string_view text);
    float At(float time) const;  // 0 without keys
    float GetEnd() const { return keys.empty() ? 0 : keys.back().time; }
    std::string ToText() const;
};

class Gradient {
public:
    struct Key {
        float time;
        Color color;
    };
    std::vector<Key> keys;

    Gradient() = default;
    Gradient(std::string_view text);
    Color At(float time) const;  // white without keys
    std::string ToText() const;
};
