/*
 * Turns one line of text into one act on the running game. Play splits off the first word, looks
 * it up in the verbs table and calls the member found there with the trimmed rest. Acts on widgets
 * go through the finger, those on time through the session, and read and list print to out what
 * Screen finds. The members take their numbers off the end of the rest, so what is left over names
 * the widget. A failure leaves as a PlayFailure and nothing is undone.
 */
#include "tools/playtest/play/Steps.h"

#include <ostream>

#include "engine/base/Strings.h"
#include "game/core/framework/LuaManager.h"
#include "tools/playtest/play/Screen.h"
#include "tools/playtest/play/Session.h"

namespace {
constexpr double patience = 3;  // seconds that a player waits for a widget to come within reach
// Counted in bytes, so a caption in Chinese is cut after about 30 characters.
constexpr std::size_t longestCaption = 90;

// "30", "30s", "5m", "8h", "2d"
double ReadSeconds(std::string_view text) {
    constexpr std::pair<char, double> units[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    // An empty text has no last character to look at, so a blank stands in for it; that is no
    // unit, and ParseNumber then gets the empty text.
    const auto unit = std::ranges::find(units, text.empty() ? ' ' : text.back(), &std::pair<char, double>::first);
    const bool hasUnit = unit != std::end(units);
    // hasUnit counts as 1 here: "5m" is parsed as "5" and gives 5 * 60 = 300, while "30" keeps
    // both digits and is multiplied by 1.
    const std::optional<double> number = ParseNumber(text.substr(0, text.size() - hasUnit));
    if (!number || !std::isfinite(*number)) throw PlayFailure(Format("\"{0}\" is no time such as 30, 5m or 8h", text));
    return *number * (hasUnit ? unit->second : 1);
}

// Shortens the caller's own view: "BagBtn 2s" becomes "BagBtn" and "2s" is returned. A text of one
// word throws, since nothing would be left to name the widget.
std::string_view TakeLastWord(std::string_view& text) {
    const std::size_t blank = text.rfind(' ');
    if (blank == text.npos) throw PlayFailure("a number is missing");
    const std::string_view word = text.substr(blank + 1);
    text = Trim(text.substr(0, blank));
    return word;
}

float TakeLastNumber(std::string_view& text) {
    const std::optional<double> number = ParseNumber(TakeLastWord(text));
    if (!number) throw PlayFailure("a number is missing");
    return float(*number);
}

std::string Shortened(std::string text) {
    if (text.size() <= longestCaption) return text;
    // The text is longer than the limit here, so text[end] exists. If one character fills bytes 89
    // to 91, end goes back from 90 to 89 and the character is dropped whole.
    std::size_t end = longestCaption;
    while ((text[end] & 0xC0) == 0x80) --end;  // not within a character
    return text.substr(0, end) + "…";
}
}  // namespace

// An empty second field means that the verb takes nothing; Play relies on that, and Help prints
// the same rows.
const Steps::Verb Steps::verbs[] = {
    {"press", "WIDGET", "waits until it can be reached, presses it, and lets a window open", &Steps::Press},
    {"tap", "WIDGET", "at once, within one frame", &Steps::Tap},
    {"twice", "WIDGET", "two taps within one frame", &Steps::TapTwice},
    {"hold", "WIDGET TIME", "a long press", &Steps::Hold},
    {"drag", "WIDGET X Y", "by so many page units, to the right and up", &Steps::Drag},
    {"type", "TEXT", "into the field that was pressed", &Steps::Type},
    {"key", "NAME", "Escape, Return, Backspace", &Steps::Key},
    {"wait", "TIME", "the game runs for 30, 5m, 8h or 2d", &Steps::Wait},
    {"sleep", "TIME", "the device sleeps with the game open", &Steps::Sleep},
    {"away", "TIME", "the game ends, and starts that much later", &Steps::Away},
    {"read", "WIDGET", "prints the texts in it", &Steps::Read},
    {"list", "", "prints what can be pressed now, with its caption", &Steps::List},
    {"lua", "TEXT", "runs a line of script", &Steps::Lua},
    {"picture", "FILE.png", "saves what the screen shows", &Steps::TakePicture},
};

std::string Steps::Help() {
    std::string help;
    for (const Verb& verb : verbs) {
        std::string use = Format("  {0} {1}", verb.name, verb.arguments);
        // Pads the left column so that the meanings line up. A use longer than 22 characters would
        // be cut, so a longer verb needs a wider column.
        use.resize(22, ' ');
        help += Format("{0}{1}\n", use, verb.meaning);
    }
    return help + "A WIDGET is CloseBtn, Parent/Child, Cell#3 (the third of that name) or @375,600 (pixels).\n";
}

void Steps::Play(std::string_view line) {
    line = Trim(line);
    if (line.empty() || line.starts_with('#')) return;
    // Without a blank, find gives npos and the whole line is the name.
    const std::string_view name = line.substr(0, line.find(' '));
    const auto verb = std::ranges::find(verbs, name, &Verb::name);
    if (verb == std::end(verbs)) throw PlayFailure(Format("there is no step \"{0}\"", name));
    const std::string_view rest = Trim(line.substr(name.size()));
    // Checks just whether something follows the name: "press" alone and "list all" both throw. How
    // many words are needed is left to the verb's own member.
    if (rest.empty() != verb->arguments.empty()) throw PlayFailure(Format("write: {0} {1}", name, verb->arguments));
    (this->*verb->play)(rest);
}

void Steps::Press(std::string_view widget) {
    // Unlike Tap, this gives the widget time to appear, and afterwards runs the game until a
    // window has opened, so the next line can act inside it.
    finger.Press(finger.Aim(widget, patience));
    game.RunSeconds(Session::popupSeconds);
}

void Steps::Tap(std::string_view widget) { finger.Tap(finger.Aim(widget), 1); }
void Steps::TapTwice(std::string_view widget) { finger.Tap(finger.Aim(widget), 2); }

void Steps::Hold(std::string_view rest) {
    // The time stands last and must come off first; "hold Cell#3 2s" then aims at "Cell#3" for 2
    // seconds.
    const double seconds = ReadSeconds(TakeLastWord(rest));
    finger.Hold(finger.Aim(rest), seconds);
}

void Steps::Drag(std::string_view rest) {
    // The words come off from the end, so y is read before x: "drag Map 10 -20" gives y = -20,
    // then x = 10, and leaves "Map". As arguments of one function call the two reads would have no
    // fixed order.
    const float y = TakeLastNumber(rest), x = TakeLastNumber(rest);
    finger.Drag(finger.Aim(rest), {x, y});
}

void Steps::Type(std::string_view text) { finger.Type(std::string(text)); }
void Steps::Key(std::string_view key) { finger.PressKey(std::string(key)); }
void Steps::Wait(std::string_view time) { game.RunSeconds(ReadSeconds(time)); }
void Steps::Away(std::string_view time) { game.Restart(ReadSeconds(time)); }

void Steps::Sleep(std::string_view time) {
    // Sleep merely moves the clock, so a negative time is raised to 0 to keep it from running
    // backwards. The frame after it is the first in which the game can notice the jump.
    game.Sleep(std::max(ReadSeconds(time), 0.0));
    game.RunFrame();
}

void Steps::Read(std::string_view widget) {
    const Node* node = Screen::Find(widget);
    if (!node) throw PlayFailure(Format("{0} {1}", widget, Screen::WhyNotReached(widget)));
    out << widget << ": " << Screen::CaptionOf(*node) << '\n';
}

void Steps::List(std::string_view) {
    const Node* page = nullptr;
    for (const Target& target : Screen::GetTargets()) {
        // exchange stores the new page and hands back the one before, so a page's name is printed
        // when it differs from that of the previous target.
        if (const Node* own = Screen::PageOf(*target.node); std::exchange(page, own) != own)
            out << own->GetName() << '\n';
        const bool dragged = target.kind == Target::Kind::Drag;
        out << "  " << Screen::NameOf(*target.node) << "  "
            << (dragged ? "(drag)" : Shortened(Screen::CaptionOf(*target.node))) << '\n';
    }
}

void Steps::Lua(std::string_view text) {
    if (!LuaManager::Instance()->CallString(text, "step")) throw PlayFailure("the script failed");
    game.RunSeconds(Session::popupSeconds);
}

void Steps::TakePicture(std::string_view file) {
    const std::filesystem::path path = file;
    // A bare file name has an empty parent path, which is no folder to create.
    if (path.has_parent_path()) create_directories(path.parent_path());
    if (!game.TakePicture().Save(path)) throw PlayFailure(Format("{0} cannot be written", file));
}
