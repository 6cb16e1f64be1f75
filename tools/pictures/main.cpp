// pictures OUT [word…]: draws the pages whose path holds one of the words, or else those that changed since their
// picture was drawn, in all three languages on a small and a tall screen. Works without a window.
#include <cstdio>

#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/device/Window.h"
#include "tools/packer/Job.h"
#include "tools/pagecheck/PageStage.h"

namespace {
struct Shot {
    const char* name;
    PageView view;
};
constexpr Shot shots[] = {
    {"cn-small", {720, 1280, Language::Chinese, PageFilling::Sample}},
    {"cn-tall", {750, 1625, Language::Chinese, PageFilling::Sample}},
    {"tw-small", {720, 1280, Language::ComplexTaiWan, PageFilling::Longest}},
    {"en-small", {720, 1280, Language::English, PageFilling::Longest}},
    {"en-tall", {750, 1625, Language::English, PageFilling::Sample}},
};

// All pictures of one page; false when it is broken.
bool Draw(PageStage& stage, const std::string& page, const std::filesystem::path& out) {
    for (const Shot& shot : shots) {
        if (!stage.Show(page, shot.view)) return false;
        const std::filesystem::path file = out / Format("{0}-{1}.png", Replace(page, "/", "-"), shot.name);
        if (!stage.Take().Save(file)) return false;
        std::printf("%s\n", file.c_str());
    }
    return true;
}
}  // namespace

int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(stderr, "pictures OUT [word…]\n");
        return 2;
    }
    if (!Window::Open(Window::Mode::Offscreen, 750, 1334)) return 1;
    const std::filesystem::path out = arguments[1], source = SOURCE_FOLDER, build = BUILD_FOLDER;
    const std::vector<std::string> words(arguments + 2, arguments + count);
    std::filesystem::create_directories(out);
    PageStage stage({source / "content", source / "tests/content"}, build / "content");
    bool good = true;
    for (const std::string& page : stage.GetPages()) {
        // What a page looked like when it was last drawn lies beside its pictures.
        const std::filesystem::path mark = out / ("." + Replace(page, "/", "-"));
        const std::string now = stage.GetFingerprint(page);
        const bool wanted = words.empty() ? ReadFile(mark) != now
                                          : std::any_of(words.begin(), words.end(), [&](const std::string& word) {
                                                return page.find(word) != page.npos;
                                            });
        if (!wanted) continue;
        if (Draw(stage, page, out))
            WriteFileSafely(mark, now);
        else
            good = false;
    }
    return good ? 0 : 1;
}
