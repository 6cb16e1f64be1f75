#pragma once
// A text in the languages of the game. Reading it gives the one of the moment: item->name().
#include <string>
#include <string_view>

#include "game/core/types/Language.h"

struct LocalText {
    std::string cn, ft, en;  // simplified Chinese, traditional Chinese, English

    const std::string& operator()() const {
        Language language = CurrentLanguage();
        if (language == Language::ComplexTaiWan) return ft;
        return language == Language::Chinese ? cn : en;
    }
    operator const std::string&() const { return (*this)(); }
    friend bool operator==(const LocalText& text, std::string_view other) { return text() == other; }
};

// The same for the words of the attribute model, where every further language reads the simplified Chinese ones.
struct AttrText : LocalText {
    const std::string& operator()() const {
        return CurrentLanguage() == Language::English || CurrentLanguage() == Language::ComplexTaiWan
                   ? LocalText::operator()()
                   : cn;
    }
};
