/*
 * Reads the shared look from one XML file and serves it to the steps as lookups. Read fills the
 * maps element by element and goes on after a complaint, so one run can name several mistakes and
 * callers get a theme in any case. FillIn and GetRamp then use the finished maps without changing
 * them. A wrong colour value is stored despite its complaint, so GetRamp tests values again before
 * it shades them.
 */
#include "tools/packer/Theme.h"

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "tools/packer/Xml.h"

namespace {
constexpr const char* themeFile = "theme/theme.xml";

// Blends towards black (share below 0) or white, as "#rrggbb".
std::string Shade(std::string_view color, double share) {
    // Needs a text that passed IsColor, as std::stoi throws where it finds no digit. "#808080" is
    // 128 a channel: share 0.45 gives 128 + 127 * 0.45, cut to 185, so "#b9b9b9"; -0.5 gives 64,
    // so "#404040".
    std::string out = "#";
    for (int i = 1; i < 7; i += 2) {
        int value = std::stoi(std::string(color.substr(std::size_t(i), 2)), nullptr, 16);
        value = int(share < 0 ? value * (1 + share) : value + (255 - value) * share);
        const char* digits = "0123456789abcdef";
        out += {digits[value / 16], digits[value % 16]};
    }
    return out;
}

bool IsColor(std::string_view text) {
    return text.size() == 7 && text[0] == '#' && text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
}

// "{0}" in a text is no colour.
bool IsName(std::string_view text) {
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyz-0123456789";
    return !text.empty() && text[0] >= 'a' && text[0] <= 'z' && text.find_first_not_of(letters) == text.npos;
}

void ReadColors(Theme& theme, const XmlFile& file, pugi::xml_node element, PackJob& job) {
    std::vector<std::string> steps;
    for (std::string_view step : Split(element.attribute("value").value(), ' ')) {
        if (!IsColor(step)) file.Complain(job, element, Format("\"{0}\" is no colour like #aabbcc", step));
        steps.emplace_back(step);
    }
    std::string name = element.attribute("name").value();
    if (steps.size() == 1)
        theme.colors[name] = steps[0];
    else if (steps.size() == 3)
        theme.ramps[name] = steps;
    else
        file.Complain(job, element, "a colour has one value, a ramp three: light, middle and dark");
}
}  // namespace

std::shared_ptr<const Theme> Theme::Read(PackJob& job) {
    auto theme = std::make_shared<Theme>();
    std::shared_ptr<const XmlFile> file = XmlFile::Read(job, themeFile);
    if (!file) return theme;
    for (pugi::xml_node element : file->GetRoot().children()) {
        std::string kind = element.name();
        if (kind == "Color") {
            ReadColors(*theme, *file, element, job);
        } else if (kind == "Style") {
            // Two styles of one name share an entry: their attributes add up, and the later
            // "based" wins.
            ThemeStyle& style = theme->styles[element.attribute("name").value()];
            for (pugi::xml_attribute attribute : element.attributes()) {
                if (std::string_view(attribute.name()) == "based")
                    style.based = attribute.value();
                else if (std::string_view(attribute.name()) != "name")
                    style.attributes.emplace_back(attribute.name(), attribute.value());
            }
        } else if (kind == "Order") {
            // emplace keeps the first order of a page; a second one is complained about and
            // dropped.
            for (std::string_view page : Split(element.attribute("pages").value(), ' '))
                if (!theme->orders.emplace(page, element.attribute("value").value()).second)
                    file->Complain(job, element, Format("{0} has an order already", page));
        } else if (element.type() == pugi::node_element) {
            file->Complain(job, element, "a theme holds <Color>, <Style> and <Order>, not <" + kind + ">");
        }
    }
    return theme;
}

// A ramp goes before a colour of the same name. A name found in neither map is tried as a colour
// itself, so "#808080" gives its own three steps.
std::vector<std::string> Theme::GetRamp(std::string_view name) const {
    if (auto found = ramps.find(name); found != ramps.end()) return found->second;
    std::string color(name);
    if (auto found = colors.find(name); found != colors.end()) color = found->second;
    if (!IsColor(color)) return {};
    return {Shade(color, 0.45), color, Shade(color, -0.5)};
}

std::string Theme::FillIn(std::string_view text, const std::map<std::string, std::string>& more, PackJob& job,
                          std::string_view path, int line) const {
    std::string out;
    for (std::size_t at = 0; at < text.size();) {
        std::size_t end = text[at] == '{' ? text.find('}', at) : text.npos;
        std::string name(end == text.npos ? std::string_view() : text.substr(at + 1, end - at - 1));
        // What is no name is copied one character at a time, so in "{ {gold}" the first brace
        // stays as text and {gold} is still found. Line breaks are counted here alone, as a name
        // can hold none.
        if (!IsName(name)) {
            line += text[at] == '\n';
            out += text[at++];
            continue;
        }
        // The caller's names go before the theme's. What is put in is not searched again, and an
        // unknown name leaves nothing in its place.
        auto own = more.find(name);
        auto color = colors.find(name);
        if (own != more.end())
            out += own->second;
        else if (color != colors.end())
            out += color->second;
        else
            job.Complain(path, line, "the theme has no colour " + name);
        at = end + 1;
    }
    return out;
}
