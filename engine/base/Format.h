#pragma once
// Texts with numbered placeholders: Format("{0} of {1:0.##}", name, amount).
// {n} prints argument n, floats in their shortest form; {n:0.00} fixes the decimals, {n:0.##} drops trailing zeros,
// {n:00} pads whole numbers. A placeholder without an argument, or broken, stays as it is. Nothing throws.
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

class FormatArg {
public:
    FormatArg(std::string_view text) : kind(Kind::Text), text(text) {}
    FormatArg(const std::string& text) : kind(Kind::Text), text(text) {}
    FormatArg(const char* text) : kind(Kind::Text), text(text ? text : "") {}
    FormatArg(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    FormatArg(float value) : kind(Kind::Float), number(value) {}
    FormatArg(double value) : kind(Kind::Double), number(value) {}
    template <std::signed_integral T>
    FormatArg(T value) : kind(Kind::Signed), whole(value) {}
    template <std::unsigned_integral T>
    requires(!std::same_as<T, bool>) FormatArg(T value) : kind(Kind::Unsigned), whole(std::int64_t(value)) {}
    template <class T>
    requires std::is_enum_v<T> FormatArg(T value) : kind(Kind::Signed), whole(std::int64_t(value)) {}

    // The argument printed by a pattern such as "0.00"; an empty pattern gives the plain form.
    void Append(std::string& out, std::string_view pattern) const;

private:
    enum class Kind { Text, Signed, Unsigned, Float, Double } kind;
    std::string_view text;
    std::int64_t whole = 0;
    double number = 0;
};

std::string FormatList(std::string_view text, std::span<const FormatArg> args);

template <class... Args>
std::string Format(std::string_view text, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) {
        return FormatList(text, {});
    } else {
        const FormatArg list[] = {FormatArg(args)...};
        return FormatList(text, list);
    }
}

// A number alone: ToText(1.5f) is "1.5".
inline std::string ToText(const FormatArg& value, std::string_view pattern = {}) {
    std::string out;
    value.Append(out, pattern);
    return out;
}
