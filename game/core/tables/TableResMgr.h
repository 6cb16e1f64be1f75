#pragma once
// The configuration tables: every number and text of the game's content, by table and id. A table is read at its first
// use and kept. Its records are shared by all callers and live until the program ends, so a Rec of one costs nothing.
//
//     Rec<ResItemData> item = GetRecordById<ResItemData>(id);       // empty when the table has no such id
//     for (const Rec<ResMapData>& map : GetAllRecord<ResMapData>())  // in the order of the table's rows
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <unordered_map>

#include "engine/base/Rec.h"
#include "game/core/tables/TableIdx.h"

template <class T>
class Class;

// One loaded table. Its records all have the type that its entry in the catalogue names.
class CRecordTable {
public:
    virtual ~CRecordTable() = default;
    const TableIdx tableIdx;

    int Count() const { return int(m_cItemMap.size()); }
    template <class T>
    const List<Rec<T>>& GetAllRecord() const {
        static const List<Rec<T>> none;
        return Holds(typeid(T)) ? *static_cast<const List<Rec<T>>*>(m_itemList) : none;
    }
    // By key: the row's id, in merged tables its t_id. Empty when there is none.
    template <class T>
    Rec<T> FindItem(std::int64_t key) const {
        auto found = m_cItemMap.find(key);
        return found == m_cItemMap.end() ? Rec<T>() : GetRecord<T>(found->second);
    }
    template <class T>
    Rec<T> GetRecord(int position) const {
        const List<Rec<T>>& list = GetAllRecord<T>();
        return std::size_t(position) < list.size() ? list[std::size_t(position)] : Rec<T>();
    }

protected:
    CRecordTable(TableIdx index, const std::type_info& record, const void* list)
        : tableIdx(index), m_record(record), m_itemList(list) {}
    std::unordered_map<std::int64_t, int> m_cItemMap;  // key to position

private:
    bool Holds(const std::type_info& asked) const { return m_record == asked || WrongType(asked); }
    bool WrongType(const std::type_info& asked) const;  // says so in the log
    const std::type_info& m_record;
    const void* m_itemList;
};

class TableResMgr {
public:
    static TableResMgr* Instance();
    TableResMgr() = default;
    TableResMgr(const TableResMgr&) = delete;

    // Never null: a table that cannot be read is an empty one.
    const CRecordTable* GetTable(TableIdx index) {
        const CRecordTable* table = Loaded(index);
        return table ? table : Load(index);
    }
    void LoadBinary(TableIdx index) { GetTable(index); }

    template <class T>
    Rec<T> GetRecordById(TableIdx index, std::int64_t id) {
        return GetTable(index)->FindItem<T>(id);
    }
    // The same without ever loading a table.
    template <class T>
    Rec<T> GetRecordByIdWithNull(TableIdx index, std::int64_t id) {
        const CRecordTable* table = Loaded(index);
        return table ? table->FindItem<T>(id) : Rec<T>();
    }
    template <class T>
    Rec<T> GetRecordByIndex(TableIdx index, int position) {
        return GetTable(index)->GetRecord<T>(position);
    }

    // Where the bytes of a table come from, by the name of its asset ("Item") in the bundle "tableres". No answer is a
    // failure that the next request tries again.
    using Source = std::function<std::optional<std::string>(const std::string& asset)>;
    void SetSource(Source source);
    // All loaded tables with their records, as a new source does: only for the start, before anybody keeps one.
    void Forget();
    // Rises each time they are forgotten: what was made of a table then is to be made again.
    int GetVersion() const { return m_version; }

    static void Describe(Class<TableResMgr>& c);  // scripts read whole tables and the named values of their cells

private:
    const CRecordTable* Loaded(TableIdx index) const {
        return std::size_t(index) < m_resTable.size() ? m_resTable[std::size_t(index)].get() : nullptr;
    }
    const CRecordTable* Load(TableIdx index);

    std::array<std::unique_ptr<CRecordTable>, 68> m_resTable;
    Source m_source;
    int m_version = 0;
};

// The record class names its table, so these need no index.
template <class T>
Rec<T> GetRecordById(std::int64_t id) {
    return TableResMgr::Instance()->GetRecordById<T>(T::table, id);
}
template <class T>
const List<Rec<T>>& GetAllRecord() {
    return TableResMgr::Instance()->GetTable(T::table)->template GetAllRecord<T>();
}
