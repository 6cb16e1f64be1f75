/*
 * Helpers that cut, compare, parse and convert texts byte by byte, without any state. Split and
 * Trim return views into the caller's text, which must outlive them. ToUtf32 decodes through
 * NextChar and ToUtf8 encodes through AppendUtf8, one character at a time.
 */
#include "engine/base/Strings.h"

#include <charconv>
#include <cmath>

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (;;) {
        std::size_t end = text.find(separator);
        // Without a further separator `end` is npos and substr takes the rest. "a,,b" gives "a",
        // "" and "b"; "a," ends with an empty piece.
        pieces.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    std::size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string Lower(std::string_view text) {
    std::string out(text);
    for (char& c : out)
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
    return out;
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string out;
    // An empty `from` would be found at 0 again and again, and the loop would never end.
    if (from.empty()) return std::string(text);
    // The search goes on behind each match and never looks at inserted text: "aaa" with "aa"
    // replaced by "b" becomes "ba".
    for (std::size_t at; (at = text.find(from)) != std::string_view::npos; text.remove_prefix(at + from.size())) {
        out += text.substr(0, at);
        out += to;
    }
    return out += text;
}

bool StartsWith(std::string_view text, std::string_view start) { return text.substr(0, start.size()) == start; }
bool EndsWith(std::string_view text, std::string_view end) {
    return text.size() >= end.size() && text.substr(text.size() - end.size()) == end;
}

namespace {
template <class T>
std::optional<T> ParseWhole(std::string_view text) {
    text = Trim(text);
    // from_chars accepts a minus sign but no plus sign.
    if (!text.empty() && text[0] == '+') text.remove_prefix(1);
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // "12x" stops short of the end and a number too large for T sets an error; both give nothing
    // instead of a partial value.
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}
}  // namespace

std::optional<std::int64_t> ParseInt(std::string_view text) { return ParseWhole<std::int64_t>(text); }
std::optional<double> ParseNumber(std::string_view text) {
    const std::optional<double> number = ParseWhole<double>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;  // "nan" and "inf" are words here
}

std::string ToHex(std::string_view bytes) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string text;
    // Unsigned, because a negative char would give an index outside the digits.
    for (unsigned char byte : bytes) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

std::optional<std::string> FromHex(std::string_view text) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 2) {
        unsigned byte = 0;
        const char* end = text.data() + i + 2;
        // Parsing must use up both characters: "1G" stops after the 1 and fails the whole text.
        if (std::from_chars(text.data() + i, end, byte, 16).ptr != end) return {};
        bytes += char(byte);
    }
    return bytes;
}

// At the end of the text this returns 0 and still moves `at`, so callers test the position first,
// as ToUtf32 does.
char32_t NextChar(std::string_view text, std::size_t& at) {
    auto byte = [&](std::size_t i) { return i < text.size() ? (unsigned char)text[i] : 0u; };
    unsigned first = byte(at);
    // The lead byte tells how many bytes follow. 80 to BF only continue a character, C0 and C1
    // could only begin overlong forms, and F5 upwards would lie beyond U+10FFFF.
    int extra = first < 0x80                    ? 0
                : first >= 0xC2 && first < 0xE0 ? 1
                : first >= 0xE0 && first < 0xF0 ? 2
                : first >= 0xF0 && first < 0xF5 ? 3
                                                : -1;
    if (extra == 0) return ++at, first;
    // Keeps the payload bits of the lead byte. E2 82 AC starts with 2, grows to 0x82 and ends as
    // 0x20AC, the euro sign.
    char32_t value = extra < 0 ? 0 : first & (0x3Fu >> extra);
    for (int i = 1; i <= extra; ++i) {
        unsigned next = byte(at + std::size_t(i));
        if ((next & 0xC0) != 0x80) {
            extra = -1;
            break;
        }
        value = (value << 6) | (next & 0x3F);
    }
    // Skips just one byte, so a sound character right after a broken start is still read.
    if (extra < 0) return ++at, U'\uFFFD';
    at += std::size_t(extra) + 1;
    return value;
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string out;
    for (std::size_t at = 0; at < text.size();) out += NextChar(text, at);
    return out;
}

// Picks the shortest form that holds the value: U+00E9 becomes C3 A9.
void AppendUtf8(std::string& out, char32_t c) {
    if (c < 0x80) {
        out += char(c);
    } else if (c < 0x800) {
        out += {char(0xC0 | (c >> 6)), char(0x80 | (c & 0x3F))};
    } else if (c < 0x10000) {
        out += {char(0xE0 | (c >> 12)), char(0x80 | ((c >> 6) & 0x3F)), char(0x80 | (c & 0x3F))};
    } else {
        out += {char(0xF0 | (c >> 18)), char(0x80 | ((c >> 12) & 0x3F)), char(0x80 | ((c >> 6) & 0x3F)),
                char(0x80 | (c & 0x3F))};
    }
}

std::string ToUtf8(std::u32string_view text) {
    std::string out;
    for (char32_t c : text) AppendUtf8(out, c);
    return out;
}
