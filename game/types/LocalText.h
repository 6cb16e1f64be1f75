#pragma once
// A text in the languages of the game. Reading it gives the one of the moment: item->name().
#include <string>

#include "game/types/Language.h"

struct LocalText {
    std::string cn, ft, en;  // simplified Chinese, traditional Chinese, English

    const std::string& operator()() const { return In(CurrentLanguage()); }
    const std::string& In(Language language) const {
        if (language == Language::ComplexTaiWan) return ft;
        return language == Language::Chinese ? cn : en;
    }
};
