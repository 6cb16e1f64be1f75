#pragma once

enum class Language : int { Chinese = 0, ComplexTaiWan = 1, English = 2, Japanese = 3, Korean = 4, None = 31 };

// The language that the player reads. The root sets it; localized texts are picked when they are read.
Language CurrentLanguage();
void SetCurrentLanguage(Language language);
