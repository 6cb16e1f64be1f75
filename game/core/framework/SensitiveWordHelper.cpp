/*
 * Answers whether a text is a listed word, and masks such words inside longer texts. Both
 * questions load the list on demand and compare in lower case, as SetWords stores it.
 */
#include "game/core/framework/SensitiveWordHelper.h"

#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"

SensitiveWordHelper& SensitiveWordHelper::Instance() {
    static SensitiveWordHelper helper;
    return helper;
}

void SensitiveWordHelper::SensitiveWordsLoad() {
    if (m_loaded) return;
    const auto asset = Assets::Load<Bytes>("datas/comm/SensitiveWord");
    SetWords(asset ? std::string_view(asset->text) : std::string_view());
}

void SensitiveWordHelper::SetWords(std::string_view lines) {
    // Set even when the list is empty, so a missing asset is not asked for again, and words set by
    // hand are not overwritten by a later load.
    m_loaded = true;
    m_SensitiveWordsLst.clear();
    for (std::string_view line : Split(lines, '\n')) {
        if (EndsWith(line, "\r")) line.remove_suffix(1);
        if (!line.empty()) m_SensitiveWordsLst.push_back(Lower(line));
    }
}

bool SensitiveWordHelper::SensitiveWordsCheck(std::string_view text) {
    SensitiveWordsLoad();
    const auto& words = m_SensitiveWordsLst;
    return !text.empty() && std::find(words.begin(), words.end(), Lower(text)) != words.end();
}

std::string SensitiveWordHelper::SensitiveWordsPross(std::string_view text) {
    SensitiveWordsLoad();
    std::string masked = Lower(text);
    // Stars count characters, not bytes: a word of two Chinese characters, six bytes in UTF-8,
    // becomes "**".
    for (const std::string& word : m_SensitiveWordsLst)
        if (masked.find(word) != std::string::npos)
            masked = Replace(masked, word, ConvertStarWords(int(ToUtf32(word).size())));
    return masked;
}
