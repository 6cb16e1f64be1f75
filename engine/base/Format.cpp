/*
 * Fills numbered places such as {0} or {1:0.00} in a text with arguments. FormatList finds the
 * places and leaves each to FormatArg::Append, which picks a form by the argument's kind. A number
 * with a usable pattern goes through ReadPattern and AppendPattern; without one it gets its
 * default form. All of them append to the same string.
 */
#include "engine/base/Format.h"

#include <charconv>
#include <cmath>

namespace {
template <class T>
void AppendShortest(std::string& out, T value) {
    if (std::isnan(value)) {
        out += "NaN";
        return;
    }
    char buffer[400];
    // Plain digits in the range of everyday numbers, an exponent beyond it.
    double size = std::fabs(double(value));
    // 0.00001 is still written plainly, while 1e15 becomes "1e+15". Zero needs its own test
    // because it lies below the lower bound.
    bool plain = size == 0 || (size >= 1e-5 && size < 1e15);
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value,
                             plain ? std::chars_format::fixed : std::chars_format::scientific)
                   .ptr;
    out.append(buffer, end);
}

// A float holds seven digits; what follows them is the noise of its sums: 0.1f * 3 is "0.3".
void AppendFloat(std::string& out, float value) {
    constexpr int digits = 7;
    char buffer[32];
    const auto end =
        std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific, digits - 1).ptr;
    // The rounded text is read back as a double, so that AppendShortest drops its trailing zeros:
    // 3.000000e-01 becomes 0.3. Printing the float widened to double would bring the noise back.
    double rounded = value;
    std::from_chars(buffer, end, rounded);
    AppendShortest(out, rounded);
}

// For "0.0#" minWhole is 1, minDecimals 1 and maxDecimals 2. The two views point into the
// pattern's text, which has to outlive this.
struct Pattern {
    int minWhole = 0;
    int minDecimals = 0;
    int maxDecimals = 0;
    std::string_view before, after;  // texts around the digits, for example a percent sign
    bool valid = false;
};

Pattern ReadPattern(std::string_view text) {
    Pattern pattern;
    std::size_t first = text.find_first_of("0#.");
    if (first == std::string_view::npos) return pattern;
    std::size_t last = text.find_last_of("0#.");
    pattern.before = text.substr(0, first);
    pattern.after = text.substr(last + 1);
    bool decimals = false;
    for (char c : text.substr(first, last - first + 1)) {
        if (c == '.') {
            decimals = true;
        } else if (c != '0' && c != '#') {
            // Any other character between the first and the last digit sign leaves the pattern
            // invalid, and the caller falls back to the default form.
            return pattern;
        } else if (!decimals) {
            pattern.minWhole += c == '0';
        } else {
            ++pattern.maxDecimals;
            // A 0 also makes the decimals before it required: "#.#0" gives minDecimals 2.
            if (c == '0') pattern.minDecimals = pattern.maxDecimals;
        }
    }
    pattern.valid = true;
    return pattern;
}

void AppendPattern(std::string& out, const Pattern& pattern, double value) {
    char buffer[400];
    // Works on the absolute value, so that padding never has to step around a sign. Rounding to
    // maxDecimals happens here; the steps below only trim or pad.
    auto end =
        std::to_chars(buffer, buffer + sizeof buffer, std::fabs(value), std::chars_format::fixed, pattern.maxDecimals)
            .ptr;
    std::string digits(buffer, end);
    std::size_t point = digits.find('.');
    std::size_t whole = point == std::string::npos ? digits.size() : point;
    if (point != std::string::npos) {
        while (digits.size() > point + 1 + std::size_t(pattern.minDecimals) && digits.back() == '0') digits.pop_back();
        // With "#.##", 3 becomes "3.00", then "3." and here "3".
        if (digits.back() == '.') digits.pop_back();
    }
    // Trimming has touched only what follows the point, so whole still holds: 3.14 with "00.00"
    // gets one zero and becomes "03.14".
    if (whole < std::size_t(pattern.minWhole)) digits.insert(0, std::size_t(pattern.minWhole) - whole, '0');
    // Without a 0 before the point, 0.5 is written ".5"; a lone "0" stays.
    if (pattern.minWhole == 0 && digits.size() > 1 && digits[0] == '0' && digits[1] == '.') digits.erase(0, 1);
    bool zero = digits.find_first_of("123456789") == std::string::npos;
    out += pattern.before;
    // Tested on the rounded digits, so that -0.004 with "0.00" gives "0.00" and not "-0.00".
    if (value < 0 && !zero) out += '-';
    out += digits;
    out += pattern.after;
}
}  // namespace

void FormatArg::Append(std::string& out, std::string_view patternText) const {
    // Text ignores its pattern.
    if (kind == Kind::Text) {
        out += text;
        return;
    }
    Pattern pattern = patternText.empty() ? Pattern{} : ReadPattern(patternText);
    bool isWhole = kind == Kind::Signed || kind == Kind::Unsigned;
    if (pattern.valid) {
        AppendPattern(out, pattern,
                      !isWhole               ? number
                      : kind == Kind::Signed ? double(whole)
                                             : double(std::uint64_t(whole)));
    } else if (kind == Kind::Signed) {
        out += std::to_string(whole);
    } else if (kind == Kind::Unsigned) {
        // Unsigned values are kept in the signed field; the cast gives back those above its range.
        out += std::to_string(std::uint64_t(whole));
    } else if (kind == Kind::Float) {
        AppendFloat(out, float(number));
    } else {
        AppendShortest(out, number);
    }
}

std::string FormatList(std::string_view text, std::span<const FormatArg> args) {
    std::string out;
    out.reserve(text.size() + 16);
    while (!text.empty()) {
        std::size_t open = text.find('{');
        std::size_t close = open == std::string_view::npos ? open : text.find('}', open);
        // Without a closing brace no further place can follow, and the rest is copied below.
        if (close == std::string_view::npos) break;
        out += text.substr(0, open);
        std::string_view inside = text.substr(open + 1, close - open - 1);
        std::size_t colon = inside.find(':');
        std::string_view number = inside.substr(0, colon);
        std::size_t index = 0;
        auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), index);
        // The whole part before the colon must be a number of an existing argument. Otherwise only
        // the brace is copied and the search goes on right behind it, so "{a {0}" still fills {0}.
        if (error != std::errc() || end != number.data() + number.size() || index >= args.size()) {
            out += '{';
            text.remove_prefix(open + 1);
            continue;
        }
        args[index].Append(out, colon == std::string_view::npos ? std::string_view() : inside.substr(colon + 1));
        text.remove_prefix(close + 1);
    }
    out += text;
    return out;
}
