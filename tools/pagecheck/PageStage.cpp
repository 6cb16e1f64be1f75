/*
 * Builds pages outside the game so that they can be examined and pictured. The constructor
 * connects content, tables and texts to the engine; the destructor clears the frame loop and the
 * table source and goes back to Chinese. Show turns a page's XML into a tree, a template and then
 * nodes, and Take reads the screen afterwards. Language, window and frame loop are shared by the
 * whole program, so one page is shown at a time.
 */
#include "tools/pagecheck/PageStage.h"

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/widgets/ItemLists.h"
#include "game/core/widgets/PageTexts.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "tools/packer/Job.h"

namespace {
constexpr std::size_t folderLength = 6, endingLength = 4;  // "pages/" and ".xml"

// Stands in for the game behind popups. A cell has no surface of its own, and is shown in the middle of this one.
Node* MakeGround() {
    auto ground = Template::Read(
        "<Node name=\"Ground\" fill=\"0\"><Canvas order=\"-1\"/><Image sprite=\"uis/theme/ground\" fill=\"0\"/></Node>",
        "the ground of page pictures");
    return ground->Make();
}
}  // namespace

PageStage::PageStage(const std::vector<std::filesystem::path>& content, const std::filesystem::path& package)
    : files(std::make_unique<ContentFiles>(content)) {
    Device::SetPackageFolder(package);
    // The bundle is opened when a table is asked for; without it the table counts as not there.
    TableResMgr::Instance()->SetSource([](const std::string& asset) {
        std::shared_ptr<Bundle> tables = Assets::Open(ABBelong::tables);
        return tables ? tables->Read(asset + ".bytes") : std::nullopt;
    });
    const std::string list = files->Read("texts.txt").value_or("");
    for (std::string_view line : Split(list, '\n')) {
        std::vector<std::string_view> parts = Split(line, '|');
        // A line is an id and three texts, in the order that UseLanguage picks from; lines of
        // another shape are passed over. A \n spelled out in a text becomes a line break.
        if (parts.size() != 4) continue;
        for (std::size_t i = 1; i < 4; ++i)
            texts[int(ParseInt(parts[0]).value_or(0))].push_back(Replace(parts[i], "\\n", "\n"));
    }
}

PageStage::~PageStage() {
    FrameLoop::Clear();
    SetCurrentLanguage(Language::Chinese);
    PageTexts::Use(Language::Chinese);
    TableResMgr::Instance()->SetSource({});
}

std::vector<std::string> PageStage::GetPages() const {
    std::vector<std::string> pages;
    // "pages/bag.xml" has 13 letters; less 6 and 4 that leaves "bag".
    for (const std::string& path : files->List("pages", ".xml"))
        pages.push_back(path.substr(folderLength, path.size() - folderLength - endingLength));
    return pages;
}

void PageStage::UseLanguage(Language language) {
    SetCurrentLanguage(language);
    PageTexts::Use(language);
    Text::SetLookup([this, language](int id) {
        // Ids that texts.txt lacks go to GameItemHelper. An id is stored with three texts, so
        // index 2, for the remaining languages, exists.
        auto found = texts.find(id);
        if (found == texts.end()) return GameItemHelper::GetPageValue(id);
        return found->second[language == Language::Chinese ? 0 : language == Language::ComplexTaiWan ? 1 : 2];
    });
}

std::unique_ptr<PageElement> PageStage::Read(const std::string& page) const {
    Job job(*files, "pages");
    std::unique_ptr<PageElement> tree = PageReader(job).Read("pages/" + page + ".xml");
    // Logged whether or not a tree came out; callers have to expect null.
    for (const std::string& message : job.messages) Log::Error("{0}", message);
    return tree;
}

std::string PageStage::GetFingerprint(const std::string& page) const {
    std::unique_ptr<PageElement> tree = Read(page);
    if (!tree) return "broken";
    // Worked out at the first call that gets here and kept while the program runs, so a later
    // change of the theme goes unnoticed.
    static const std::string theme = [] {
        std::string all;
        if (const std::shared_ptr<Bundle> bundle = Assets::Open("uis/theme"))
            for (const std::string& entry : bundle->GetEntries()) all += bundle->Read(entry).value_or("");
        return Fingerprint(all);
    }();
    // Both fillings count, so a change that shows in one of them alone still gives another
    // fingerprint.
    return Fingerprint(WriteTemplate(*tree, PageFilling::Sample) + WriteTemplate(*tree, PageFilling::Longest) + theme);
}

// Lists hide the rows that nobody filled.
static void ShowExamples(Node& page) {
    // Shows the holder too, since a row under a hidden node stays hidden.
    const auto show = [](Node& content) {
        content.Show(true);
        for (Node* row : content.GetChildren()) row->Show(true);
    };
    for (const ItemList* list : page.GetAllBelow<ItemList>()) show(list->GetNode());
    // A looper whose content has a layout group gets its existing rows shown. Another is bound to
    // as many zeros as it has visible cells, so the view is filled without real data.
    for (ScrollViewLooper* list : page.GetAllBelow<ScrollViewLooper>()) {
        if (!list->content) continue;
        if (list->content->GetNode().Get<LayoutGroup>())
            show(list->content->GetNode());
        else
            list->BindDataSource(std::vector<int>(std::size_t(list->GetVisibleCellsTotalCount())), true);
    }
}

Node* PageStage::Show(const std::string& page, const PageView& view) {
    // The old page's frame work goes first. Size and language are set before nodes are made, so
    // that the page is built for this view.
    FrameLoop::Clear();
    Window::Resize(view.width, view.height);
    UseLanguage(view.language);
    std::unique_ptr<PageElement> tree = Read(page);
    if (!tree) return nullptr;
    std::shared_ptr<Template> made = Template::Read(WriteTemplate(*tree, view.filling), page);
    if (!made) return nullptr;
    // Looks at the direct children alone. A page with its own canvas stands by itself; one without
    // is put under the ground, whose canvas it then uses.
    const bool hasCanvas = std::any_of(tree->children.begin(), tree->children.end(),
                                       [](const auto& child) { return child->kind == "Canvas"; });
    Node* ground = MakeGround();
    Node* node = made->Make(hasCanvas ? nullptr : ground);
    if (node) node->Show(true);
    if (node) ShowExamples(*node);
    for (int frame = 0; frame < 3; ++frame) FrameLoop::Run(1);  // whatever flies in has arrived
    return node;
}

// The picture is empty when the window cannot draw.
Picture PageStage::Take() { return Window::CanDraw() ? RenderTarget::Screen().Read() : Picture(); }
