#pragma once
// Words that players may not use as names. The list is the text "SensitiveWord" in the bundle "datas/comm", a word a
// line, read at the first question.
#include <string>
#include <string_view>
#include <vector>

class SensitiveWordHelper {
public:
    static SensitiveWordHelper& Instance();
    void SensitiveWordsLoad();
    bool SensitiveWordsCheck(std::string_view text);         // whether the whole text is such a word
    std::string SensitiveWordsPross(std::string_view text);  // in lower case, with a star for each character of one
    static std::string ConvertStarWords(int count) { return std::string(std::size_t(std::max(count, 0)), '*'); }

    void SetWords(std::string_view lines);

private:
    std::vector<std::string> m_SensitiveWordsLst;  // in lower case
    bool m_loaded = false;
};
