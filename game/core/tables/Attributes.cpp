/*
 * Builds the attribute records from their table rows. Most columns are copied or cast, but a whole
 * attribute set is read through protobuf reflection: Attributes.inc lists the attributes, and
 * AttrReader finds the message field for each id. Fixed sets can span several rows, whose groups
 * are joined in one record.
 */
#include "game/core/tables/Attributes.h"

#include "game/core/tables/RowParts.h"
#include "schema/tables/attributes.pb.h"

namespace {
// Field N of the message is attribute N.
class AttrReader {
public:
    explicit AttrReader(const Res_Table::AttrInfo& message) : message(message) {}
    // An unset field leaves value untouched, so the attribute keeps the default of SGAttrInfo. The
    // type of the member picks the overload, and it must match the type of the message field,
    // since reflection aborts on a getter of the wrong type.
    void Read(int id, float& value) const {
        if (auto* field = Find(id)) value = fields.GetFloat(message, field);
    }
    void Read(int id, int& value) const {
        if (auto* field = Find(id)) value = fields.GetInt32(message, field);
    }
    void Read(int id, std::int64_t& value) const {
        if (auto* field = Find(id)) value = fields.GetInt64(message, field);
    }

private:
    // field() takes the position in the message counted from 0, not the field number: attribute 1
    // is field(0), attribute 5 is field(4). The fields must therefore be declared in order and
    // without gaps, or ids would read their neighbours.
    const google::protobuf::FieldDescriptor* Find(int id) const {
        const google::protobuf::FieldDescriptor* field = message.GetDescriptor()->field(id - 1);
        return fields.HasField(message, field) ? field : nullptr;
    }
    // Must stay above fields, which is initialised from it.
    const Res_Table::AttrInfo& message;
    const google::protobuf::Reflection& fields = *message.GetReflection();
};

SGAttrInfo AttributesOf(const Res_Table::AttrInfo& message) {
    SGAttrInfo attributes;
    AttrReader reader(message);
// Each entry of the list becomes one Read call; type is not used, as the member itself decides the
// overload.
#define ATTRIBUTE(id, name, type) reader.Read(id, attributes.name);
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    return attributes;
}
}  // namespace

ResAttrUIData::ResAttrUIData(const Res_Table::ResAttrUIInfo& row, Cells&)
    : attrEnum(SGAttrEnum(row.id())),
      affix_show(row.affix_show() ? BuffValueEnum(row.affix_show()) : BuffValueEnum::E_Fixed),
      point_num(row.point_num()),
      min(row.min()),
      max(row.max()),
      cheat_max(row.cheat_max()),
      skill_tag(TagsOf(row.skill_tag())),
      auto_attr(row.auto_attr()),
      auto_type(row.auto_type()),
      auto_enum(row.auto_enum()),
      attrType(AttrTypeEnum(row.attr_type())),
      is_hide(row.is_hide()),
      ui_show{{row.ui_show(), row.ui_show_ft(), row.ui_show_en()}} {}

ResAttrTagData::ResAttrTagData(const Res_Table::ResAttrTagInfo& row, Cells&)
    : id(row.id()),
      auto_enum(row.auto_enum()),
      melee_weapon(row.melee_weapon()),
      auto_show{{row.auto_show(), row.auto_show_ft(), row.auto_show_en()}} {}

ResAttrTriggerData::ResAttrTriggerData(const Res_Table::ResAttrTriggerInfo& row, Cells&)
    : id(row.id()), auto_show(row.auto_show()), auto_enum(row.auto_enum()) {}

ResAttrData::ResAttrData(const Res_Table::ResAttrInfo& row, Cells& cells)
    : id(row.id()),
      grow_type(cells.Name("grow_type", row.grow_type(), BuffValueEnum::E_Fixed)),
      grow_id(row.grow_id()) {
    // Only the first set is read; a row without one keeps the defaults.
    if (row.attr_size()) attr = AttributesOf(row.attr(0));
}

ResAttrFixedData::ResAttrFixedData(const Res_Table::ResAttrFixedInfo& row, Cells& cells)
    : id(row.t_id()), tags(TextsOf(row.tags())), buffGroup(GroupsOf(row.buffgroup(), cells)) {}
// Adds groups only; the tags are those of the first row.
void ResAttrFixedData::Combine(const Res_Table::ResAttrFixedInfo& row, Cells& cells) {
    AddGroups(buffGroup, row.buffgroup(), cells);
}

ResSlotAttrData::ResSlotAttrData(const Res_Table::ResSlotAttrInfo& row, Cells& cells)
    : id(row.id()),
      slot(cells.Name("slot", row.slot(), ItemSlot::E_Null)),
      buffGroup(GroupsOf(row.buffgroup(), cells)) {}
