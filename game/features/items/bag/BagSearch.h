#pragma once
// The search of the bag page: its window, the words searched before, and the word that darkens all other cells.
#include <functional>
#include <string>

#include "engine/scene/Node.h"

class UISearchPanelView;

class BagSearch {
public:
    // Two to four Chinese characters; in English also the words of a name.
    static bool IsWord(std::string_view input);

    void Bind(Ref<UISearchPanelView> view, std::function<void()> onSearched);
    const std::string& GetWord() const { return word; }  // empty: no search
    void Forget();                                       // and closes
    void Open();
    void Close();

private:
    void Confirm();  // an empty field ends a search

    Ref<UISearchPanelView> panel;
    std::function<void()> onSearched;
    std::string word;
};
