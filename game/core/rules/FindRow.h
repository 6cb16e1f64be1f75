#pragma once
// Rows that the player's records name by id. Old saves and other players' heroes may name rows that are gone: these are
// told once in the log and passed over.
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/LogOnce.h"

template <class T>
Rec<T> FindRow(std::string_view what, std::uint32_t id) {
    auto row = GetRecordById<T>(id);
    if (!row) LogOnce("{0} {1} is in no table", what, id);
    return row;
}
