// Sprites: content/icons/NAME.txt and content/icons/NAME/*.svg make the bundle "uis/name", content/theme the bundle
// "uis/theme". A line of a text file is one sprite:
//
//     size 96
//     # name      drawing      colours     frame
//     sword_1     broadsword   steel       item
//     skill_fire  fireball     gold/blood  skill
//
// The frame is an SVG file in content/icons/frames that says how the drawing is painted: {drawing} stands for its
// paths, {light} {middle} {dark} for the first colour, {back-light} {back-middle} {back-dark} for the second. With "-"
// for a drawing the frame stands alone; letters in quotation marks are drawn as such.
// An SVG file with width and height keeps them; data-border="left bottom right top" makes it stretch between those.
#include <pugixml.hpp>

#include <set>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "tools/packer/Packer.h"
#include "tools/packer/Parallel.h"
#include "tools/packer/Theme.h"
#include "tools/packer/icons/Drawings.h"
#include "tools/packer/icons/Picture.h"

namespace {
// Pixels for each unit of a page, so that panels stay sharp on dense screens.
constexpr int svgDensity = 2;  // data-density="1" for large soft pictures

struct Sprite {
    std::string name;
    std::string svg, path;  // what is drawn, and where that was written
    int line = 0, width = 0, height = 0;
    int border[4] = {};  // left, bottom, right, top in pixels
    int density = 1;
};

class SpriteBundle {
public:
    explicit SpriteBundle(PackJob& job) : job(job), theme(Theme::Read(job)) {}

    void Pack() {
        for (const std::string& path : job.GetSources()) EndsWith(path, ".svg") ? AddSvg(path) : AddList(path);
        const std::vector<std::string> pictures = DrawAll();
        for (std::size_t i = 0; i < sprites.size(); ++i) {
            const int* b = sprites[i].border;
            job.Add(sprites[i].name + ".sprite",
                    Format("{0} {1} {2} {3} {4}\n", b[0], b[1], b[2], b[3], sprites[i].density) + pictures[i]);
        }
    }

private:
    std::vector<std::string> DrawAll() {
        std::vector<std::string> pictures(sprites.size()), reasons(sprites.size());
        ForAll(sprites.size(), [&](std::size_t i) {
            const Drawn drawn = DrawSvg(sprites[i].svg, sprites[i].width, sprites[i].height, reasons[i]);
            if (!drawn.pixels.empty()) pictures[i] = ToPng(drawn);
        });
        for (std::size_t i = 0; i < sprites.size(); ++i)
            if (pictures[i].empty()) job.Complain(sprites[i].path, sprites[i].line, reasons[i]);
        return pictures;
    }

    void AddSvg(const std::string& path) {
        std::string svg = theme->FillIn(job.Read(path).value_or(""), {}, job, path);
        AddDocument(std::filesystem::path(path).stem().string(), svg, 0, path, 1);
    }

    // A document with a size of its own is drawn denser than a page's units; others become squares of `size` pixels.
    void AddDocument(std::string name, const std::string& svg, int size, const std::string& path, int line) {
        if (!names.insert(Lower(name)).second)
            return job.Complain(path, line, Format("there is a picture named {0} already", name));
        pugi::xml_document document;
        document.load_string(svg.c_str());
        pugi::xml_node root = document.document_element();
        Sprite sprite{std::move(name), svg, path, line};
        int width = root.attribute("width").as_int(), height = root.attribute("height").as_int();
        if (width > 0 && height > 0) {
            sprite.density = root.attribute("data-density").as_int(svgDensity);
            ReadBorder(sprite, root.attribute("data-border").value());
        } else if (size > 0) {
            width = height = size;
        } else {
            return job.Complain(path, line, "a picture needs its width and height");
        }
        sprite.width = width * sprite.density;
        sprite.height = height * sprite.density;
        sprites.push_back(std::move(sprite));
    }

    static void ReadBorder(Sprite& sprite, std::string_view text) {
        std::vector<std::string_view> sides = Split(text, ' ');
        sides.resize(4);
        for (std::size_t i = 0; i < 4; ++i) sprite.border[i] = int(ParseInt(sides[i]).value_or(0)) * sprite.density;
    }

    void AddList(const std::string& path) {
        std::string text = job.Read(path).value_or("");
        int number = 0, size = 96;
        for (std::string_view line : Split(text, '\n')) {
            ++number;
            std::vector<std::string_view> words = Split(Trim(line.substr(0, line.find("# "))), ' ');
            std::erase(words, "");
            if (words.empty() || words[0] == "#") continue;
            if (words[0] == "size" && words.size() == 2)
                size = int(ParseInt(words[1]).value_or(size));
            else if (words.size() == 4)
                AddLine(words, size, path, number);
            else
                job.Complain(path, number, "a sprite has a name, a drawing, colours and a frame");
        }
    }

    // As large as fits the box of a drawing.
    static std::string DrawLetters(const std::string& letters) {
        // Hundredths of a letter: an I is narrow. A frame may set a size of its own, and the baseline follows it.
        const int width = 100 * int(letters.size()) - 35 * int(std::ranges::count(letters, 'I'));
        return Format(
            "<text x=\"256\" y=\"256\" dy=\"0.36em\" font-size=\"{0}\" font-weight=\"bold\" text-anchor=\"middle\" "
            "font-family=\"Noto Serif CJK SC, serif\">{1}</text>",
            std::min(420, 64000 / width), letters);
    }

    std::optional<std::string> FindDrawing(std::string_view name) {
        if (name == "-") return "";
        if (name.front() == '"') return DrawLetters(Replace(name, "\"", ""));
        if (!drawings) drawings = Drawings::Read(job);
        const std::string* drawing = drawings->Find(name);
        return drawing ? std::optional(*drawing) : std::nullopt;
    }

    void AddLine(const std::vector<std::string_view>& words, int size, const std::string& path, int line) {
        std::optional<std::string> drawing = FindDrawing(words[1]);
        if (!drawing) return job.Complain(path, line, Format("there is no drawing \"{0}\"", words[1]));
        std::map<std::string, std::string> parts{{"drawing", *drawing}};
        std::vector<std::string_view> colors = Split(words[2], '/');
        const char* starts[] = {"", "back-"};
        for (std::size_t i = 0; i < 2; ++i) {
            std::vector<std::string> ramp = theme->GetRamp(colors[std::min(i, colors.size() - 1)]);
            if (ramp.empty()) return job.Complain(path, line, Format("the theme has no colours \"{0}\"", words[2]));
            parts[std::string(starts[i]) + "light"] = ramp[0];
            parts[std::string(starts[i]) + "middle"] = ramp[1];
            parts[std::string(starts[i]) + "dark"] = ramp[2];
        }
        std::string frame = Format("icons/frames/{0}.svg", words[3]);
        if (!job.Has(frame)) return job.Complain(path, line, Format("there is no frame {0}", frame));
        std::string svg = theme->FillIn(*job.Read(frame), parts, job, frame);
        AddDocument(std::string(words[0]), svg, size, path, line);
    }

    PackJob& job;
    std::shared_ptr<const Theme> theme;
    std::shared_ptr<const Drawings> drawings;
    std::vector<Sprite> sprites;
    std::set<std::string> names;
};

void PackSprites(PackJob& job) { SpriteBundle(job).Pack(); }

std::string IconBundle(std::string_view path) {
    if (StartsWith(path, "icons/frames/") || EndsWith(path, ".json")) return {};
    std::string_view name = path.substr(path.find('/') + 1);
    return "uis/" + Lower(name.substr(0, name.find_first_of("/.")));
}

std::string ThemeBundle(std::string_view path) { return EndsWith(path, ".xml") ? "" : "uis/theme"; }

const bool iconsKnown = Packer::AddStep({.folder = "icons", .bundleOf = IconBundle, .pack = PackSprites});
const bool themeKnown = Packer::AddStep({.folder = "theme", .bundleOf = ThemeBundle, .pack = PackSprites});
}  // namespace
