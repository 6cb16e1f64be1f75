/*
 * Builds four kinds of record from their protobuf rows, each constructor taking one row and
 * leaving it unchanged.
 */
#include "game/core/tables/Resources.h"

#include "engine/base/Strings.h"
#include "game/core/tables/Cells.h"
#include "game/core/tables/TableResMgr.h"
#include "schema/tables/resources.pb.h"

namespace {
// Texts hold "\n" where a line ends.
std::string Lines(const std::string& text) { return std::string(Trim(Replace(text, "\\n", "\n"))); }
}  // namespace

// A scale of 0, which is what an unset number reads as, or below 0 becomes 1; 0.5 stays 0.5.
ResGameResData::ResGameResData(const Res_Table::ResGameResInfo& row, Cells& cells)
    : id(row.id()),
      scene(row.scene_name()),
      path(row.path()),
      name(row.name()),
      img_name{row.name_cn(), row.name_ft(), row.name_en()},
      suffix(row.suffix()),
      scale(row.scale() > 0 ? row.scale() : 1),
      pos(cells.Name("pos", row.pos(), E_RolePos::E_None)) {}

ResTexResData::ResTexResData(const Res_Table::ResTexResInfo& row, Cells&)
    : id(row.id()), path(row.path()), name(row.name()) {}

ResControlValData::ResControlValData(const Res_Table::ResControlValInfo& row, Cells&)
    : id(row.id()), control_val(row.control_val()) {}

// Lines turns the two written characters into a real line end before it trims, so Trim sees the
// finished text.
ResPageValueData::ResPageValueData(const Res_Table::ResPageValueInfo& row, Cells&)
    : id(row.id()), content{Lines(row.chinese()), Lines(row.oldchinese()), Lines(row.english())} {}
