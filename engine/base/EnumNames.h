#pragma once
// The names of an enumeration's members, taken from the code itself: EnumMembers<ItemSlot>() lists {"E_Null", 0} and so
// on, ready for DESCRIBED_ENUM. Values from 0 to 127 are seen.
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace detail {
template <auto value>
constexpr std::string_view EnumeratorName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "… [value = ItemSlot::E_Head]", or "(ItemSlot)12" without a name
    text = text.substr(text.find("value = ") + 8);
    text = text.substr(0, text.size() - 1);
    return text.front() == '(' ? std::string_view() : text.substr(text.rfind(':') + 1);
}
template <class E, std::size_t... value>
std::vector<std::pair<std::string, std::int64_t>> MembersAmong(std::index_sequence<value...>) {
    std::vector<std::pair<std::string, std::int64_t>> members;
    constexpr std::string_view names[] = {EnumeratorName<E(value)>()...};
    for (std::size_t i = 0; i < sizeof...(value); ++i)
        if (!names[i].empty()) members.emplace_back(names[i], std::int64_t(i));
    return members;
}
}  // namespace detail

template <class E>
const std::vector<std::pair<std::string, std::int64_t>>& EnumMembers() {
    static const auto members = detail::MembersAmong<E>(std::make_index_sequence<128>());
    return members;
}
