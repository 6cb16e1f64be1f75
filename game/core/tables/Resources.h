#pragma once
// Models, effects, sounds and pictures by id, tuning values, and the texts of pages.
#include <string>

#include "game/core/tables/TableIdx.h"
#include "game/core/types/LocalText.h"
#include "game/core/types/TableEnums.h"

class Cells;
namespace Res_Table {
class ResGameResInfo;
class ResTexResInfo;
class ResControlValInfo;
class ResPageValueInfo;
}  // namespace Res_Table

struct ResGameResData {
    static constexpr TableIdx table = TableIdx::cIdxGameRes;
    ResGameResData(const Res_Table::ResGameResInfo& row, Cells& cells);

    std::uint32_t id;
    std::string scene;
    std::string path, name;  // bundle and asset
    LocalText img_name;
    std::string suffix;
    float scale;
    E_RolePos pos;  // where an effect hangs on a role
};

struct ResTexResData {
    static constexpr TableIdx table = TableIdx::cIdxTexRes;
    ResTexResData(const Res_Table::ResTexResInfo& row, Cells& cells);

    std::uint32_t id;
    std::string path, name;  // bundle and asset
};

struct ResControlValData {
    static constexpr TableIdx table = TableIdx::cIdxControlVal;
    ResControlValData(const Res_Table::ResControlValInfo& row, Cells& cells);

    std::uint32_t id;
    float control_val;
};

struct ResPageValueData {
    static constexpr TableIdx table = TableIdx::cIdxPageValue;
    ResPageValueData(const Res_Table::ResPageValueInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText content;
};
