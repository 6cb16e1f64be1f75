/*
 * Loads configuration tables on demand and keeps them in the manager's slots. GetTable comes to
 * Load when a slot is empty; Load finds the catalogue entry, asks the source for the bytes and
 * lets the entry build the table. Failures end in a NoTable, so callers get an empty table instead
 * of null. Until a source is set, each load fails this way.
 */
#include "game/core/tables/TableResMgr.h"

#include "engine/base/Log.h"
#include "game/core/tables/Catalogue.h"
#include "game/core/types/LogOnce.h"

namespace {
class NoTable final : public CRecordTable {
public:
    // The type void matches no record type, so the null list is never read, and WrongType stays
    // silent for it.
    explicit NoTable(TableIdx index) : CRecordTable(index, typeid(void), nullptr) {}
};
}  // namespace

bool CRecordTable::WrongType(const std::type_info& asked) const {
    if (m_record != typeid(void)) Log::Error("table {0} holds {1}, not {2}", tableIdx, m_record.name(), asked.name());
    return false;
}

TableResMgr* TableResMgr::Instance() {
    static TableResMgr* m_cTableResMgr = new TableResMgr;
    return m_cTableResMgr;
}

void TableResMgr::SetSource(Source source) {
    m_source = std::move(source);
    Forget();
}
void TableResMgr::Forget() {
    ++m_version;
    for (auto& table : m_resTable) table.reset();
}

const CRecordTable* TableResMgr::Load(TableIdx index) {
    static const NoTable none{TableIdx(-1)};
    const TableEntry* entry = FindTable(index);
    std::optional<std::string> bytes = entry && m_source ? m_source(entry->asset) : std::nullopt;
    if (!bytes) {
        // The shared empty table is not put into the slot, so the next request asks the source
        // again.
        LogOnce("table {0} cannot be read", index);
        return &none;
    }
    std::unique_ptr<CRecordTable> table = entry->build(*entry, *bytes);
    if (!table) {
        Log::Error("table {0} is damaged", entry->asset);
        // Damaged bytes do fill the slot: they are neither parsed nor reported again until Forget.
        table = std::make_unique<NoTable>(index);
    }
    // A record that looks into another table may have had this one loaded meanwhile: callers keep what they have.
    std::unique_ptr<CRecordTable>& slot = m_resTable[std::size_t(index)];
    // If building this table led to a nested load of the same one, the slot is already filled and
    // the second copy is discarded.
    if (!slot) slot = std::move(table);
    return slot.get();
}

std::vector<std::string> FindDamagedTables() {
    std::vector<std::string> damaged;
    for (int index = 0; index <= int(TableIdx::cIdxPetConn); ++index) {
        const TableEntry* entry = FindTable(TableIdx(index));
        if (entry && dynamic_cast<const NoTable*>(TableResMgr::Instance()->GetTable(entry->index)))
            damaged.emplace_back(entry->asset);
    }
    return damaged;
}
