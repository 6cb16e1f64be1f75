/*
 * Turns text into keys, keys into a value at a time, and keys back into text. Both constructors go
 * through EachPair and keep the keys in the order of the text. Nothing sorts them, so At counts on
 * times that rise. Curves run smoothly through their keys, gradients blend in straight lines.
 */
#include "engine/draw/Curve.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"

// The two words of each piece between commas.
template <class F>
static void EachPair(std::string_view text, F use) {
    for (std::string_view piece : Split(text, ',')) {
        const std::string_view pair = Trim(piece);
        const std::size_t blank = pair.find(' ');
        // A piece without a blank inside has no second word and is left out, and so is an empty
        // one after a stray comma.
        if (blank == pair.npos) continue;
        use(float(ParseNumber(pair.substr(0, blank)).value_or(0)), Trim(pair.substr(blank)));
    }
}

Curve::Curve(std::string_view text) {
    EachPair(text, [&](float time, std::string_view value) {
        keys.push_back({time, float(ParseNumber(value).value_or(0))});
    });
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // Time now lies between the first and the last key, so the search ends at the last one at the
    // latest, and span is above 0.
    std::size_t next = 1;
    while (keys[next].time <= time) ++next;
    const Key a = keys[next - 1], b = keys[next];
    const float span = b.time - a.time, t = (time - a.time) / span;
    // An inner key takes the slope between its two neighbours, so the pieces on both sides of it
    // agree. With keys 0 0, 1 2, 2 2 the slopes are 2 and 1 in the first piece, and At(0.5) is 1 +
    // 0.25 - 0.125 = 1.125.
    const auto slope = [&](std::size_t at) {
        if (at == 0 || at + 1 == keys.size()) return (b.value - a.value) / span;
        return (keys[at + 1].value - keys[at - 1].value) / (keys[at + 1].time - keys[at - 1].time);
    };
    const float t2 = t * t, t3 = t2 * t;
    return a.value * (2 * t3 - 3 * t2 + 1) + b.value * (3 * t2 - 2 * t3) +
           span * (slope(next - 1) * (t3 - 2 * t2 + t) + slope(next) * (t3 - t2));
}

std::string Curve::ToText() const {
    std::string text;
    for (const Key& key : keys) text += Format("{0}{1} {2}", text.empty() ? "" : ", ", key.time, key.value);
    return text;
}

Gradient::Gradient(std::string_view text) {
    EachPair(text, [&](float time, std::string_view value) {
        Color color;
        if (ReadColor(value, color)) keys.push_back({time, color});
    });
}

Color Gradient::At(float time) const {
    if (keys.empty()) return {};
    for (std::size_t i = 0; i < keys.size(); ++i) {
        // Of two keys at the same time the later one counts from then on, which makes a hard step
        // without dividing by 0.
        if (time >= keys[i].time) continue;
        if (i == 0) return keys[0].color;
        return Lerp(keys[i - 1].color, keys[i].color, (time - keys[i - 1].time) / (keys[i].time - keys[i - 1].time));
    }
    return keys.back().color;
}

std::string Gradient::ToText() const {
    std::string text;
    for (const Key& key : keys) {
        const auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
        char color[10];
        std::snprintf(color, sizeof color, "#%02x%02x%02x%02x", byte(key.color.r), byte(key.color.g), byte(key.color.b),
                      byte(key.color.a));
        text += Format("{0}{1} {2}", text.empty() ? "" : ", ", key.time, color);
    }
    return text;
}
