/*
 * Takes a search word from its window, checks it and keeps it until Forget clears it; the bag page
 * reads it through GetWord when it fills its cells. Bind has to come first, as Open, Close and
 * Confirm work on the panel it stores. Confirm stores the word and closes the window before it
 * calls onSearched, so the redraw already finds the new word.
 */
#include "game/features/items/bag/BagSearch.h"

#include "engine/base/Strings.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"
#include "twins/account.h"
#include "views/uibag/UISearchPanel.h"

namespace {
constexpr int noWordText = 100092;
constexpr std::size_t leastCharacters = 2, mostIdeographs = 4, mostLetters = 24;

bool IsIdeograph(char32_t c) { return c >= U'一' && c <= U'龥'; }
bool IsOfName(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == ' ' || c == '\'' || c == '-';
}
}  // namespace

bool BagSearch::IsWord(std::string_view input) {
    // Counts characters, not bytes: a Chinese word of two characters takes six bytes in UTF-8 and
    // has size 2 here.
    const std::u32string text = ToUtf32(Trim(input));
    if (text.size() < leastCharacters) return false;
    if (std::ranges::all_of(text, IsIdeograph)) return text.size() <= mostIdeographs;
    return CurrentLanguage() == Language::English && text.size() <= mostLetters && std::ranges::all_of(text, IsOfName);
}

void BagSearch::Bind(Ref<UISearchPanelView> view, std::function<void()> searched) {
    panel = view;
    onSearched = std::move(searched);
    OnPress(panel->BtnSearchOk, [this] { Confirm(); });
    for (const Ref<Node>& way : {panel->CloseBtn, panel->CloseBG}) OnPress(way, [this] { Close(); });
}

void BagSearch::Forget() {
    word.clear();
    Close();
}

void BagSearch::Close() { Show(panel, false); }

void BagSearch::Open() {
    Show(panel, true);
    panel->EditInputField->SetText(word);
    List<std::string> before;
    // Inserting at the front turns the order round, so the last record is shown first.
    for (const Rec<SGSearchItem>& entry : Net().Geteywords()) before.insert(before.begin(), entry->words);
    panel->SearchNull->Show(before.empty());
    panel->SearchContent->BindDataSource(before.Count(), [this, before](Node& cell, int index) {
        cell.Find("Content")->Get<Text>()->SetPlainText(before[index]);
        // A tap only fills the field; the search still waits for Confirm.
        OnPress(cell, [this, words = before[index]] { panel->EditInputField->SetText(words); });
    });
}

void BagSearch::Confirm() {
    const std::string& input = panel->EditInputField->GetText();
    // With no word kept, an empty field falls through to IsWord and brings the message instead.
    if (!word.empty() && Trim(input).empty()) {
        Forget();
        return onSearched();
    }
    if (!IsWord(input)) return MessageTipSys::ShowMessage(noWordText);
    word = Trim(input);
    Net().AddSearchItem(word);
    Close();
    onSearched();
}
