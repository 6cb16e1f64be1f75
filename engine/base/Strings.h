#pragma once
// Small helpers for texts. All texts are UTF-8.
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Pieces between separators, empty ones included; an empty text gives one empty piece.
std::vector<std::string_view> Split(std::string_view text, char separator);
template <std::same_as<std::string> T>
std::vector<std::string_view> Split(T&& text, char separator) = delete;  // the pieces would outlive it
std::string_view Trim(std::string_view text);
std::string Lower(std::string_view text);  // ASCII letters only
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
bool StartsWith(std::string_view text, std::string_view start);
bool EndsWith(std::string_view text, std::string_view end);

// A whole number or a real one that fills the trimmed text; nothing otherwise.
std::optional<std::int64_t> ParseInt(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);

std::string ToHex(std::string_view bytes);                  // two upper-case digits a byte
std::optional<std::string> FromHex(std::string_view text);  // a last odd digit is left out

// Reads one character and moves `at` behind it; a broken byte reads as U+FFFD.
char32_t NextChar(std::string_view text, std::size_t& at);
std::u32string ToUtf32(std::string_view text);
void AppendUtf8(std::string& out, char32_t character);
std::string ToUtf8(std::u32string_view text);
