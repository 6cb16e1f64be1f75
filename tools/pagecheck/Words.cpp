/*
 * Strips style tags from a text and checks what is left against patterns of broken output, then
 * against the page's language. The first fault found is the one returned.
 */
#include "tools/pagecheck/Words.h"

#include <regex>

namespace {
struct Fault {
    std::regex pattern;
    const char* finding;
};

// The common ideographs, U+4000 to U+9FFF, begin with these bytes.
bool HasChinese(std::string_view text) {
    // Later bytes of a UTF-8 character lie between 0x80 and 0xBF, so only a first byte can match.
    return std::ranges::any_of(text, [](unsigned char byte) { return byte >= 0xE4 && byte <= 0xE9; });
}
}  // namespace

std::string WithoutTags(std::string_view text) {
    static const std::regex tag("</?(color|size|b|i)(=[^>]*)?>");
    return std::regex_replace(std::string(text), tag, "");
}

std::optional<std::string> FindFaultInWords(std::string_view text, Language language) {
    static const Fault faults[] = {
        {std::regex(R"(#\d{4,})"), "shows the number of a text"},
        {std::regex(R"(\{\d[^}]*\})"), "shows a gap that nothing filled"},
        {std::regex(R"((^|[^A-Za-z])(nan|NaN|inf)($|[^A-Za-z]))"), "shows a value that is no number"},
    };
    // Tags go first, or the value in a tag like color=#123456 would pass for the number of a text.
    const std::string words = WithoutTags(text);
    for (const Fault& fault : faults)
        if (std::regex_search(words, fault.pattern)) return std::string(fault.finding) + ": \"" + words + "\"";
    if (words == "简体中文" || words == "繁體中文") return {};  // a language is offered by its own name
    if (language == Language::English && HasChinese(words)) return "is Chinese on an English page: \"" + words + "\"";
    return {};
}
