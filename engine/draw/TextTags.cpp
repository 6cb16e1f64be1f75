/*
 * Follows the tags of a text and keeps what holds at the present place: a colour index, a size and
 * a count of bold tags. Read finds the tag's end, splits name and value and passes them to Open or
 * Close, which change that state or refuse. Opening a colour or size puts the outer value on a
 * stack of its own kind, and closing takes it back. So tags of different kinds may overlap, and
 * refused ones remain text.
 */
#include "engine/draw/TextTags.h"

#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"

namespace {
constexpr struct {
    const char* name;
    std::uint32_t rgb;
} namedColors[] = {{"aqua", 0x00ffff},    {"black", 0x000000},    {"blue", 0x0000ff},      {"brown", 0xa52a2a},
                   {"cyan", 0x00ffff},    {"darkblue", 0x0000a0}, {"fuchsia", 0xff00ff},   {"green", 0x008000},
                   {"grey", 0x808080},    {"gray", 0x808080},     {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},
                   {"magenta", 0xff00ff}, {"maroon", 0x800000},   {"navy", 0x000080},      {"olive", 0x808000},
                   {"orange", 0xffa500},  {"purple", 0x800080},   {"red", 0xff0000},       {"silver", 0xc0c0c0},
                   {"teal", 0x008080},    {"white", 0xffffff},    {"yellow", 0xffff00}};

std::string_view Unquote(std::string_view text) {
    // Both ends must carry the same quote, and a single quote character alone is left as it is.
    if (text.size() >= 2 && (text[0] == '"' || text[0] == '\'') && text.back() == text[0])
        return text.substr(1, text.size() - 2);
    return text;
}
}  // namespace

bool ReadTextColor(std::string_view text, Color& color) {
    text = Unquote(Trim(text));
    if (StartsWith(text, "#")) return ReadColor(text, color);
    for (const auto& named : namedColors) {
        if (text != named.name) continue;
        // Takes the bytes apart from the top: 0xa52a2a gives 165, 42, 42.
        color = Color::FromBytes(int(named.rgb >> 16), int(named.rgb >> 8 & 255), int(named.rgb & 255));
        return true;
    }
    return false;
}

std::size_t TextTags::Read(std::string_view text, std::size_t at) {
    const std::size_t end = text.find('>', at);
    // A ">" more than 32 bytes away is not taken for the end, so a lone "<" in a sentence stays
    // text.
    if (end == text.npos || end - at > 32) return at;
    std::string_view tag = text.substr(at + 1, end - at - 1);
    const bool closes = StartsWith(tag, "/");
    if (closes) tag.remove_prefix(1);
    // Without "=" the whole tag is the name and the value is empty.
    const std::size_t equals = std::min(tag.find('='), tag.size());
    const std::string_view value = equals < tag.size() ? tag.substr(equals + 1) : std::string_view();
    // A closing tag is compared whole, so "</size=3>" closes nothing.
    const bool known = closes ? Close(tag) : Open(tag.substr(0, equals), value);
    return known ? end + 1 : at;
}

bool TextTags::Open(std::string_view name, std::string_view value) {
    if (name == "b") return ++bold, true;
    if (name == "color") {
        Color read;
        // Refused before anything is changed, so a wrong colour leaves both stack and list alone.
        if (!ReadTextColor(value, read)) return false;
        outerColors.push_back(color);
        // The index the new colour gets by the next push. Colours are only added, so characters
        // read earlier keep valid indices.
        color = int(colors.size());
        colors.push_back(read);
        return true;
    }
    const std::optional<double> units = name == "size" ? ParseNumber(Unquote(value)) : std::nullopt;
    // Zero must not get through, as size 0 means the text's own.
    if (!units || *units <= 0) return false;
    outerSizes.push_back(size);
    // With a unit of 1.5, "<size=20>" gives 30 pixels.
    size = float(*units) * unit;
    return true;
}

bool TextTags::Close(std::string_view name) {
    // A closing tag with nothing open is refused and shows as text, which also keeps the count
    // from falling below zero.
    if (name == "b" && bold > 0) return --bold, true;
    if (name == "color" && !outerColors.empty()) {
        color = outerColors.back();
        outerColors.pop_back();
        return true;
    }
    if (name != "size" || outerSizes.empty()) return false;
    size = outerSizes.back();
    outerSizes.pop_back();
    return true;
}
