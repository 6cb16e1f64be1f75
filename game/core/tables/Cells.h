#pragma once
// Reads the text cells of one table row. A cell holds items, an item holds parts: "1001;3#1002;1" is two rewards.
// Blanks around parts and empty items are accepted, and "0" means none like an empty cell. What does not parse is
// logged with table, row and field, and makes the row bad: it is skipped, and the rest of its table loads.
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/base/Rec.h"
#include "engine/base/Strings.h"
#include "game/core/types/DateTime.h"
#include "game/core/types/LocalText.h"
#include "game/core/types/SGAttrInfo.h"
#include "game/core/types/SGReward.h"

class Cells {
public:
    Cells(std::string_view table, std::int64_t row) : table(table), row(row) {}
    bool Good() const { return good; }
    static bool IsNone(std::string_view text) { return Trim(text).empty() || Trim(text) == "0"; }
    void Complain(std::string_view field, std::string_view text);

    // The parts of one item as numbers. A missing part is a complaint unless there is a value to take instead.
    class Item {
    public:
        int Count() const { return int(parts.size()); }
        std::uint32_t Id(int part, std::optional<std::uint32_t> otherwise = {}) const;
        std::int32_t Whole(int part, std::optional<std::int32_t> otherwise = {}) const;
        float Number(int part, std::optional<float> otherwise = {}) const;

    private:
        friend class Cells;
        template <class T>
        T Read(int part, std::optional<T> otherwise) const;
        Cells& cells;
        std::string_view field, text;
        std::vector<std::string_view> parts;
        mutable bool isNamed = false;  // in the log, once for all its parts
        Item(Cells& cells, std::string_view field, std::string_view text, char separator);
    };
    template <class Use>
    void Each(std::string_view field, std::string_view text, char itemSeparator, char partSeparator, Use&& use) {
        for (std::string_view item : Items(text, itemSeparator))
            if (!partSeparator || item != "0") use(Item(*this, field, item, partSeparator));
    }

    List<std::uint32_t> Ids(std::string_view field, std::string_view text, char separator = ';');  // without zeros
    SGReward Reward(std::string_view field, std::string_view text);                                // id;count[;quality]
    List<SGReward> Rewards(std::string_view field, std::string_view text);  // id;count[;quality]#…
    List<SGDropItem> Drops(std::string_view field, std::string_view text);  // id;most;rate#…, without id 0
    std::pair<int, int> Pair(std::string_view field, std::string_view text, std::pair<int, int> empty = {});
    std::pair<float, float> Range(std::string_view field, std::string_view text);  // one number counts for both
    Vec2 Point(std::string_view field, std::string_view text, Vec2 empty);         // x;y
    DateTime Date(std::string_view field, std::string_view text);                  // year-month-day; nil when empty
    SGAttrEnum Attribute(std::string_view field, std::string_view text);

    // The member of that name; `empty` for an empty cell.
    template <class E>
    E Name(std::string_view field, std::string_view text, E empty) {
        return E(FindName(field, text, EnumMembers<E>(), std::int64_t(empty)));
    }
    // A list of names without the members of value 0, which stand for "any".
    template <class E>
    List<E> Names(std::string_view field, std::string_view text) {
        List<E> names;
        for (std::string_view word : Items(text, ';'))
            if (E name = Name(field, word, E(0)); name != E(0)) names.push_back(name);
        return names;
    }

    static std::vector<std::string_view> Items(std::string_view text, char separator);  // without empty ones

private:
    std::int64_t FindName(std::string_view field, std::string_view text,
                          const std::vector<std::pair<std::string, std::int64_t>>& members, std::int64_t empty);
    std::string_view table;
    std::int64_t row;
    bool good = true;
};

LocalText TrimmedText(std::string_view cn, std::string_view ft, std::string_view en);

// A cell with a text in all languages: "磨石|磨石|Whetstone". Without "|" it reads the same in each.
LocalText TextsOf(std::string_view cell);

// "folder/bundle/asset" into "folder/bundle" and "asset".
void SplitPath(std::string_view path, std::string& bundle, std::string& asset);

List<int> TagsOf(std::string_view words);  // ";" between tag words or numbers; unknown ones are left out
