/*
 * Holds the reader's language in one variable, Chinese until set.
 */
#include "game/core/types/Language.h"

namespace {
Language current = Language::Chinese;
}

Language CurrentLanguage() { return current; }
void SetCurrentLanguage(Language language) { current = language; }
