#pragma once
// Ties the texts of pages to the language that the player reads: numbered texts, the font, and the characters that are
// drawn ahead of time.
#include "game/core/types/Language.h"

class PageTexts {
public:
    // The root calls it whenever the language is set. Every text on a page changes with it.
    static void Use(Language language);
};
