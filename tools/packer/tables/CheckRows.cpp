/*
 * Checks the rows of all tables against what the protobuf schema says about their fields, and
 * reports misfits with their place in the source. Checker walks a row's message and the messages
 * nested in it: first it looks for missing fields, then each set field goes to the check for its
 * kind. The field's cell option is a pattern that cuts a text into items and parts and says what
 * each part must be. The current row, field and line are shared members, which have to be set
 * before anything is reported.
 */
#include <chrono>
#include <cmath>

#include "engine/base/EnumNames.h"
#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "game/core/tables/Cells.h"
#include "game/core/types/TableEnums.h"
#include "schema/tables/cells.pb.h"
#include "schema/tables/resources.pb.h"
#include "schema/tables/shared.pb.h"
#include "schema/tables/skills.pb.h"
#include "tools/packer/tables/TableRows.h"

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
using Names = std::vector<std::pair<std::string, std::int64_t>>;
using NameLists = std::map<std::string, Names, std::less<>>;

// The keys are the words that cell patterns use, so an enumeration has to be listed under the
// exact name the schema writes. Attributes go by "E_" and their name, tags by their word and
// triggers by their phrase. The lists are built once, at the first call.
const NameLists& Enumerations() {
#define MEMBERS(name) \
    { #name, EnumMembers < name>() }
    static const NameLists lists = {
        MEMBERS(AchieveEnum),
        MEMBERS(ActivityConditionEnum),
        MEMBERS(AdBuffTypeEnum),
        MEMBERS(AffixPosEnum),
        MEMBERS(AffixTargetEnum),
        MEMBERS(AttrTypeEnum),
        MEMBERS(BuffEnum),
        MEMBERS(BuffTypeEnum),
        MEMBERS(BuffValueEnum),
        MEMBERS(CookType),
        MEMBERS(E_RolePos),
        MEMBERS(EquipType),
        MEMBERS(ItemQualityEnum),
        MEMBERS(ItemSlot),
        MEMBERS(ItemType),
        MEMBERS(MapTypeEnum),
        MEMBERS(MonsterBornEnum),
        MEMBERS(SkillFlyEnum),
        MEMBERS(SkillPosEnum),
        MEMBERS(SkillRangeEnum),
        MEMBERS(SkillTargetTypeEnum),
        MEMBERS(SkillTriggerEnum),
        MEMBERS(TalentTypeEnum),
        MEMBERS(TargetEnum),
        MEMBERS(TaskType),
        MEMBERS(TaskTypeEnum),
        MEMBERS(TitleEnum),
        {"attribute",
         {
#define ATTRIBUTE(id, name, type) {"E_" #name, id},
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
         }},
        {"tag",
         {
#define TAG(id, name, word, traditional, english) {word, id},
#include "game/core/types/Tags.inc"
#undef TAG
         }},
        {"trigger",
         {
#define TRIGGER(id, name, phrase) {phrase, id},
#include "game/core/types/Triggers.inc"
#undef TRIGGER
         }},
    };
#undef MEMBERS
    return lists;
}

bool IsNameOf(const Names& names, std::string_view word) {
    return std::any_of(names.begin(), names.end(), [&](const auto& name) { return name.first == word; });
}
bool IsValueOf(const Names& names, std::int64_t value) {
    return std::any_of(names.begin(), names.end(), [&](const auto& name) { return name.second == value; });
}

// The grammar of a cell, as schema/tables/cells.proto describes it.
struct Pattern {
    std::vector<std::string> parts;
    std::size_t needed = 0;  // the further ones may be left out
    char partSeparator = 0;
    std::string itemSeparators;  // empty: one item

    // "Buff;int;number? |" has the parts Buff, int and number with ; between them, needs two of
    // them, and splits items at |. Without a blank the text is one item; without any of ; , # an
    // item is one part.
    explicit Pattern(std::string_view text) {
        std::size_t blank = std::min(text.find(' '), text.size());
        itemSeparators = Trim(text.substr(blank));
        std::string_view item = text.substr(0, blank);
        std::size_t end = item.find_first_of(";,#");
        partSeparator = end == item.npos ? '\0' : item[end];
        for (std::string_view part : Split(item, partSeparator)) {
            bool isOptional = EndsWith(part, "?");
            parts.emplace_back(part.substr(0, part.size() - isOptional));
            // This counts up to the last part without "?", so an optional part before that one is
            // needed as well.
            if (!isOptional) needed = parts.size();
        }
    }
};

class Checker {
public:
    Checker(PackJob& job, const TableRows& rows) : job(job), rows(rows), assets(job) {}

    // Every report reads the asset and the row set here, so they must be in place before the first
    // check. Both pointers only borrow from the tables.
    void Check(const SourceTable& table, const SourceRow& source) {
        asset = &table.asset;
        at = &source;
        CheckMessage(*source.row, source.places);
        if (auto* resource = dynamic_cast<const Res_Table::ResGameResInfo*>(source.row)) CheckResource(*resource);
    }

private:
    using Places = google::protobuf::TextFormat::ParseInfoTree;

    void CheckResource(const Res_Table::ResGameResInfo& resource) {
        // It is static because `name` still points to it after this method returns. Reports put
        // the name before their words, which makes "path and name lead to".
        static const std::string path = "path";
        name = &path;
        line = at->line;
        if (!assets.Has(resource.path(), resource.name()))
            Warn(Format("and name lead to \"{0}/{1}\", which is not in the content", resource.path(), resource.name()));
    }

    void CheckMessage(const Message& message, const Places* places) {
        std::vector<const FieldDescriptor*> set;
        message.GetReflection()->ListFields(message, &set);
        CheckCounts(message);
        for (const FieldDescriptor* field : set) {
            if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
                CheckParts(message, field, places);
            } else {
                GoTo(field, -1, places);
                CheckField(message, field);
            }
        }
    }

    // ListFields leaves out unset fields, so missing ones are found by walking the descriptor
    // instead. A field with the option `least` has to be repeated or a string, since reflection
    // aborts when GetString meets another type.
    void CheckCounts(const Message& message) {
        const google::protobuf::Reflection& fields = *message.GetReflection();
        line = at->line;
        for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
            const FieldDescriptor* field = message.GetDescriptor()->field(i);
            const int least = int(field->options().GetExtension(Res_Table::least));
            if (!least) continue;
            name = &field->name();
            if (field->is_repeated() ? fields.FieldSize(message, field) < least
                                     : Cells::IsNone(fields.GetString(message, field)))
                Complain(Format("needs at least {0}", least));
        }
        const auto* skill = dynamic_cast<const Res_Table::ResSkillInfo*>(&message);
        if (skill && skill->hit_size() && !skill->range_size()) {
            name = &skill->GetDescriptor()->FindFieldByName("hit")->name();
            Complain("strikes nobody without a range");
        }
    }

    // Message fields are taken to be repeated, as reflection aborts when a single one is asked for
    // its size.
    void CheckParts(const Message& message, const FieldDescriptor* field, const Places* places) {
        const google::protobuf::Reflection& fields = *message.GetReflection();
        for (int i = 0; i < fields.FieldSize(message, field); ++i) {
            const Message& part = fields.GetRepeatedMessage(message, field, i);
            // This is done anew for each part, because checking the part before has moved `name`
            // and `line` into it.
            GoTo(field, i, places);
            if (const auto* group = dynamic_cast<const Res_Table::BuffGroup*>(&part); group && !group->id())
                Complain("has a group without an id");
            CheckMessage(part, places ? places->GetTreeForNested(field, i) : nullptr);
        }
    }

    // Index -1 stands for a field that is not repeated. The parser counts lines from 0 and reports
    // count from 1. Without recorded places, the line of the row has to do.
    void GoTo(const FieldDescriptor* field, int index, const Places* places) {
        name = &field->name();
        line = places ? places->GetLocation(field, index).line + 1 : at->line;
    }

    void CheckField(const Message& message, const FieldDescriptor* field) {
        const google::protobuf::Reflection& fields = *message.GetReflection();
        const std::string& pattern = field->options().GetExtension(Res_Table::cell);
        if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING) {
            std::string text = fields.GetString(message, field);
            if (text.find('\0') != text.npos) Complain("holds a zero byte");
            if (!pattern.empty()) CheckText(pattern, text);
            if (pattern.empty() && IsChinese(text)) CheckTranslation(message, field->name());
            if (pattern.empty() && StartsWith(text, "uis/") && field->name() != "path") CheckPath(text);
        } else if (!pattern.empty()) {
            // A number field with a pattern must be an int32 or a uint32, because reflection
            // aborts on a getter of the wrong type. The value 0 names nothing and is not checked.
            std::int64_t value = field->cpp_type() == FieldDescriptor::CPPTYPE_INT32 ? fields.GetInt32(message, field)
                                                                                     : fields.GetUInt32(message, field);
            if (value != 0) CheckNumber(pattern, value);
        }
    }

    // The value of a number field, or an id in a text.
    void CheckNumber(const std::string& word, std::int64_t value) {
        auto names = Enumerations().find(word);
        if (names != Enumerations().end()) {
            if (!IsValueOf(names->second, value)) Complain(Format("is {0}, which {1} does not have", value, word));
            return;
        }
        // If no table is found, an empty name lets the value pass, while a word that names no
        // table is a complaint. A negative value turns into a huge key, which no int32 or uint32
        // id can match.
        std::string_view table = word == "effect" ? TableOfEffect(value) : std::string_view(word);
        const SourceTable* other = rows.Find(table);
        if (other ? !other->keys.contains(std::uint64_t(value)) : !table.empty())
            Complain(Format("names {0}, which the table {1} does not have", value, table));
    }

    static std::string_view TableOfEffect(std::int64_t id) {
        // Ids up to 209 are tied to no table. 210 belongs to Buff, 3000000 and 3200000 both to
        // Skill, and 3200001 to SkillStone.
        if (id <= 209) return {};
        return id < 3'000'000 ? "Buff" : id <= 3'200'000 ? "Skill" : "SkillStone";
    }

    void CheckText(const std::string& patternText, const std::string& text) {
        if (Cells::IsNone(text)) return;
        if (patternText == "texts") return CheckLanguages(text);
        const Pattern& pattern = patterns.try_emplace(patternText, patternText).first->second;
        for (std::string_view rest = text; !rest.empty();) {
            // Without item separators nothing is found, and the whole text is one item. With | as
            // separator, "1;2||3;4" gives two items, since the empty one between them is skipped.
            std::size_t end = std::min(rest.find_first_of(pattern.itemSeparators), rest.size());
            std::string_view item = Trim(rest.substr(0, end));
            rest.remove_prefix(std::min(end + 1, rest.size()));
            if (!item.empty()) CheckItem(pattern, patternText, item);
        }
    }

    // Texts in columns of their own: "desc", "desc_ft", "desc_en".
    void CheckTranslation(const Message& message, const std::string& field) {
        // A message without such a column passes. This also keeps a Chinese "desc_ft" from being
        // asked for a "desc_ft_ft".
        for (const char* language : {"_ft", "_en"}) {
            const FieldDescriptor* other = message.GetDescriptor()->FindFieldByName(field + language);
            if (other && message.GetReflection()->GetString(message, other).empty())
                Warn(Format("is not translated, {0}{1} is empty", field, language));
        }
    }

    static bool IsChinese(std::string_view text) {
        // NextChar moves `at` on, which is what ends the loop. The range is Unicode's main block
        // of Chinese characters, traditional ones included.
        for (std::size_t at = 0; at < text.size();)
            if (char32_t letter = NextChar(text, at); letter >= 0x4E00 && letter <= 0x9FFF) return true;
        return false;
    }

    void CheckLanguages(const std::string& cell) {
        std::vector<std::string_view> texts = Split(cell, '|');
        // "a" and "a|b|c" pass, "a|b" and "a||c" are complaints. A single text in Chinese is only
        // warned about.
        bool isWhole =
            std::none_of(texts.begin(), texts.end(), [](std::string_view text) { return Trim(text).empty(); });
        if (!isWhole || (texts.size() != 1 && texts.size() != 3))
            Complain(Format("holds \"{0}\", not one text or three with | between them", cell));
        else if (texts.size() == 1 && IsChinese(cell))
            Warn("is in Chinese only");
    }

    void CheckItem(const Pattern& pattern, const std::string& patternText, std::string_view item) {
        std::vector<std::string_view> parts =
            pattern.partSeparator ? Split(item, pattern.partSeparator) : std::vector<std::string_view>{item};
        // For "Buff;int;number?" both "12;3" and "12;3;0.5" fit, while "12" has too few parts.
        // Refusing a fourth part also keeps the index below within the pattern.
        if (parts.size() < pattern.needed || parts.size() > pattern.parts.size())
            return Complain(Format("holds \"{0}\", which is not of the form \"{1}\"", item, patternText));
        for (std::size_t i = 0; i < parts.size(); ++i) CheckPart(pattern.parts[i], parts[i]);
    }

    // The order matters: simple kinds come first, then enumerations, and any word left is taken
    // for a table. An enumeration must be written by name here, while a number field holds its
    // value.
    void CheckPart(const std::string& word, std::string_view part) {
        std::optional<std::int64_t> whole = ParseInt(part);
        auto demand = [&](bool good) {
            if (!good) Complain(Format("holds \"{0}\", which is not of the kind \"{1}\"", part, word));
        };
        // A value fits if the cast leaves it unchanged: 2147483648 becomes negative as an int and
        // is refused.
        if (word == "int") return demand(whole && *whole == std::int32_t(*whole));
        if (word == "uint") return demand(whole && *whole == std::uint32_t(*whole));
        if (word == "number") return demand(ParseNumber(part) && std::isfinite(*ParseNumber(part)));
        if (word == "path") return CheckPath(part);
        if (word == "date") return demand(IsDate(part));
        // A tag given as a number need only be positive; one given as a word is looked up among
        // the names below.
        if (word == "tag" && whole) return demand(*whole > 0);
        auto names = Enumerations().find(word);
        if (names != Enumerations().end()) return demand(IsNameOf(names->second, part));
        if (!whole || *whole < 0) return demand(false);
        if (*whole) CheckNumber(word, *whole);
    }

    // "uis/bag/icon" means the asset "icon" of the bundle "uis/bag". A malformed path is a
    // complaint, a missing asset only a warning.
    void CheckPath(std::string_view path) {
        std::size_t cut = path.rfind('/');
        if (cut == path.npos || cut + 1 == path.size())
            Complain(Format("holds \"{0}\", which is not of the form \"folder/bundle/asset\"", path));
        else if (!assets.Has(path.substr(0, cut), path.substr(cut + 1)))
            Warn(Format("holds \"{0}\", which is not in the content", path));
    }

    static bool IsDate(std::string_view text) {
        std::vector<std::string_view> parts = Split(text, '-');
        auto number = [&](std::size_t part) { return int(ParseInt(parts[part]).value_or(-1)); };
        using namespace std::chrono;
        // The count is tested first, since `number` indexes the parts without a check. 2023-2-29
        // is refused, because ok() knows the leap years.
        return parts.size() == 3 &&
               year_month_day(year(number(0)), month(unsigned(number(1))), day(unsigned(number(2)))).ok();
    }

    std::string Name(std::string_view what) const {
        return Format("{0} {1}: {2} {3}", *asset, SourceTable::KeyOf(*at->row), *name, what);
    }
    void Complain(std::string_view what) { job.Complain(at->path, line, Name(what)); }
    // The game leaves out what is missing, so it stops nobody from trying a new row.
    void Warn(std::string_view what) { job.Warn(at->path, line, Name(what)); }

    PackJob& job;
    const TableRows& rows;
    KnownAssets assets;
    std::map<std::string, Pattern> patterns;
    const std::string* asset = nullptr;
    const SourceRow* at = nullptr;
    const std::string* name = nullptr;
    int line = 0;
};
}  // namespace

void CheckRows(PackJob& job, const TableRows& rows) {
    // One checker serves all tables, so parsed patterns and gathered asset names are reused from
    // row to row.
    Checker checker(job, rows);
    for (const auto& [asset, table] : rows.All())
        for (const SourceRow& source : table.rows) checker.Check(table, source);
}
