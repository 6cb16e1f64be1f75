/*
 * Explores the game by advice from the atlas, audits the pages it meets and photographs each view
 * once. Turn drives the first life: it visits the screen, presses one choice, and passes time when
 * a round's presses or the untried moves run out. Given steps are then followed in a second life.
 * Both lives share the sets of views and findings, so nothing is pictured or reported twice, and
 * the thumbnails gathered on the way become one contact sheet at the end.
 */
#include "tools/playtest/explore/Tour.h"

#include <ostream>

#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/ui/Text.h"
#include "tools/pagecheck/Audit.h"

namespace {
constexpr int lastPressOfRound[] = {9000, 10000, 12000};  // lists and tabs multiply the moves without end
constexpr int mostPressesAway = 300;
constexpr double settleSeconds = 0.7;  // until all that moves in has come to rest
constexpr double tipSeconds = 2.5;     // until messages have faded, which would spoil a picture
constexpr int shrink = 3, sheetColumns = 10, sheetGap = 6;

// Expects at least one target, since there is no greatest of none. On a tie the page of the
// earlier target wins.
const Node& BusiestPage(const std::vector<Target>& targets) {
    const auto pageOf = [](const Target& target) { return Screen::PageOf(*target.node); };
    return *pageOf(std::ranges::max(
        targets, {}, [&](const Target& one) { return std::ranges::count(targets, pageOf(one), pageOf); }));
}

// "UIBag-GemTab", and for a window within a page also the name of that window.
std::string NameOfView(const std::vector<Choice>& choices) {
    const Node* blocker = Screen::GetBlocker();
    std::vector<Target> targets;
    for (const Choice& choice : choices) targets.push_back(choice.target);
    const Node& page = blocker ? *Screen::PageOf(*blocker) : BusiestPage(targets);
    // The blocker's parent stands for the window, and nodes called "ViewRoot" are climbed past
    // because their name tells nothing. If the climb ends at the page itself, the name has no
    // window part.
    const Node* window = blocker && blocker != &page ? blocker->GetParent() : &page;
    while (window != &page && window->GetName() == "ViewRoot") window = window->GetParent();
    return page.GetName() + (window == &page ? "" : "-" + window->GetName()) + Atlas::TabsOf(page, targets);
}

Picture Shrunk(const Picture& picture) {
    // The sides are rounded down, so up to two columns and rows at the right and bottom edge are
    // left out and no block reaches beyond the picture.
    Picture small{picture.width / shrink, picture.height / shrink};
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x)
            for (int channel = 0; channel < 4; ++channel) {
                int sum = 0;
                // Walks a block of three by three row by row: i = 5 is column 2 of row 1. The nine
                // values are then averaged for one channel.
                for (int i = 0; i < shrink * shrink; ++i)
                    sum += picture.At(x * shrink + i % shrink, y * shrink + i / shrink)[channel];
                small.pixels.push_back(std::uint8_t(sum / (shrink * shrink)));
            }
    return small;
}
}  // namespace

Tour::Tour(const Exploration& exploration, std::filesystem::path pictures, std::ostream& out)
    : Explorer(exploration, out), pictures(std::move(pictures)), language(exploration.beginning.setup.language) {
    // Turn compares this with the running language, so it has to be a real one.
    if (language == Language::None) language = Language::Chinese;
}

void Tour::Run(const std::vector<std::string>& steps) {
    Explore([this] { return Turn(); });
    EndLife();
    if (!steps.empty())
        Explore([&] {
            // All steps run within one call, and the false after them ends this life.
            for (const std::string& step : steps) Follow(step);
            return false;
        });
    EndLife();
    SaveContactSheet();
}

// What a step opens may last only a moment and have nothing to press.
void Tour::Follow(const std::string& step) {
    const std::vector<Node*> before = Screen::GetPages();
    Do(step);
    if (Screen::GetPages() == before) return;
    Wait(Session::popupSeconds);
    std::vector<std::string> opened;
    for (Node* page : Screen::GetPages()) {
        if (std::ranges::count(before, page) > 0) continue;
        Audit(*page);
        opened.push_back(page->GetName());
    }
    // Pictures wait until all the new pages are audited. The insert also skips a page whose bare
    // name was already taken as a view.
    for (const std::string& page : opened)
        if (views.insert(page).second) Photograph(page);
}

bool Tour::Turn() {
    // Audits and pictures in another language would mix with the rest. The move is marked to be
    // avoided, and a new life starts over instead of searching for the way back.
    if (CurrentLanguage() != language) {  // by a press on the settings
        atlas.Avoid();
        EndLife();
        return true;
    }
    if (pressesSinceHome > mostPressesAway) GoHome();
    const std::vector<Choice>& choices = Visit();
    // The limits count presses from the start of the tour: the first round ends at 9000, the one
    // after "wait 90" at 10000 and the one after "away 1d" at 12000.
    if (presses >= lastPressOfRound[round]) return PassTime();
    const Choice* advised = atlas.Advise(true, std::size_t(Roll(INT32_MAX)));
    // Without advice but with moves still untried, the tour goes on with the choices made least.
    if (!advised && !atlas.HasUntried()) return PassTime();
    Use(advised ? *advised : PickRarelyMade(choices));
    Wait(Session::popupSeconds);
    return true;
}

// Time opens pages too, and frees buttons that refused before: what led nowhere is pressed again after each pause.
bool Tour::PassTime() {
    constexpr const char* pauses[] = {"wait 90", "away 1d"};
    // Ends the tour once both pauses are spent. So round stops at 2, the last index of
    // lastPressOfRound.
    if (round == int(std::size(pauses))) return false;
    Do(pauses[round++]);
    atlas.TryAgain();
    return true;
}

const std::vector<Choice>& Tour::Visit() {
    const std::vector<Choice>& first = Look();
    // A known view without new moves needs neither waiting nor audit, which keeps the many returns
    // to the same page quick.
    if (!atlas.SawNewMoves() && views.contains(NameOfView(first))) return first;
    // A known view only has to come to rest; a new one will be photographed and waits until
    // messages have faded.
    Wait(views.contains(NameOfView(first)) ? settleSeconds : tipSeconds);
    // The screen may have changed during the wait, so choices and name are both taken again.
    const std::vector<Choice>& choices = Look();
    const std::string view = NameOfView(choices);
    std::set<Node*> audited;
    // Many choices share a page; the set lets each page be audited once per visit.
    for (const Choice& choice : choices)
        if (Node* page = Screen::PageOf(*choice.target.node); audited.insert(page).second) Audit(*page);
    if (!views.insert(view).second) return choices;
    Photograph(view);
    // Taking a picture is a step of its own, so the choices are gathered afresh after it.
    return Look();
}

// Such as the loading page and the mask of a video, on which nothing can be pressed.
void Tour::SeeBusyScreen() {
    const Node* blocker = Screen::GetBlocker();
    Node* page = blocker ? Screen::PageOf(*blocker) : nullptr;
    // The insert comes last on purpose: a page that still has targets must not be marked as seen
    // here, or Visit could take it for known and skip its picture.
    if (!page || !Screen::GetTargets().empty() || !views.insert(page->GetName()).second) return;
    Audit(*page);
    Photograph(page->GetName());
}

void Tour::Audit(Node& page) {
    if (!atlas.IsInFocus(page.GetName())) return;
    for (const std::string& finding : AuditPlayedPage(page, CurrentLanguage())) {
        const std::string line = page.GetName() + ": " + Replace(finding, "\n", " ");
        // Findings that differ only in digits, or only after the first quotation mark, count as
        // one kind, and just the first of them is reported for a page.
        if (!kindsOfFinding.insert(WithoutDigits(line.substr(0, line.find('"')))).second) continue;
        findings.push_back(line);
        out << line << '\n';
    }
    // A path enters the map as false and turns true for good once its text holds something, so a
    // text seen empty a hundred times and filled once counts as filled.
    for (const Text* text : page.GetAllBelow<Text>(false))
        filled[Screen::PathOf(text->GetNode())] |= !text->GetText().empty();
}

void Tour::Photograph(const std::string& view) {
    if (pictures.empty() || !atlas.IsInFocus(view)) return;
    // A slash in the view's name would otherwise lead into another folder.
    const std::filesystem::path file = pictures / (Replace(view, "/", "-") + ".png");
    Do("picture " + file.string());
    if (const auto bytes = ReadFile(file))
        if (const auto picture = Picture::FromPng(*bytes)) thumbnails[view] = Shrunk(*picture);
}

void Tour::SaveContactSheet() const {
    if (thumbnails.empty()) return;
    const int count = int(thumbnails.size()), columns = std::min(count, sheetColumns);
    // The first thumbnail sets the size of the cells, so the pictures have to be of one size.
    const int width = thumbnails.begin()->second.width + sheetGap,
              height = thumbnails.begin()->second.height + sheetGap;
    // Rows are rounded up: 23 thumbnails give 10 columns and (23 + 9) / 10 = 3 rows.
    Picture sheet{columns * width, (count + columns - 1) / columns * height};
    sheet.pixels.assign(std::size_t(sheet.width * sheet.height) * 4, 255);
    for (int i = 0; const auto& [view, one] : thumbnails) {
        for (int y = 0; y < one.height; ++y) {
            // Thumbnail 13 goes to column 3 of row 1. The offset from the first pixel is needed
            // because the copy writes through an iterator, not a pointer.
            const auto start = sheet.At(i % columns * width, i / columns * height + y) - sheet.pixels.data();
            std::copy_n(one.At(0, y), one.width * 4, sheet.pixels.begin() + start);
        }
        ++i;
    }
    if (!sheet.Save(pictures / "all.png")) throw PlayFailure("the contact sheet cannot be written");
}

// The examples of a page's file are not packed, so a text whose example nothing replaces stays empty.
void Tour::PrintUnreached() const {
    Explorer::PrintUnreached();
    for (const auto& [path, held] : filled)
        if (!held) out << "never filled: " << path << '\n';
}

std::string Tour::GetSummary() const {
    return Format("{0} of {1} pages, {2} findings", pages.size() - GetUnreachedPages().size(), pages.size(),
                  findings.size() + failures.size());
}
