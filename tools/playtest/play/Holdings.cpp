#include "tools/playtest/play/Holdings.h"

#include <google/protobuf/util/message_differencer.h>

#include "engine/base/Strings.h"
#include "engine/device/Settings.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/records/RecordFolder.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/tables/Items.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "schema/records/activities.pb.h"
#include "schema/records/items.pb.h"
#include "schema/records/maps.pb.h"
#include "twins/account.h"
#include "twins/heroes.h"
#include "twins/items.h"

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
bool IsCount(const FieldDescriptor& field) {
    const std::string name = Lower(field.name());
    return name.find("num") != name.npos || name.find("count") != name.npos;
}

// A count without a sign that went below 0 reads as a negative one of its width.
std::int64_t SignedValue(const Message& message, const FieldDescriptor& field) {
    const auto& reflection = *message.GetReflection();
    switch (field.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return reflection.GetInt32(message, &field);
        case FieldDescriptor::CPPTYPE_INT64:
            return reflection.GetInt64(message, &field);
        case FieldDescriptor::CPPTYPE_UINT32:
            return std::int32_t(reflection.GetUInt32(message, &field));
        case FieldDescriptor::CPPTYPE_UINT64:
            return std::int64_t(reflection.GetUInt64(message, &field));
        default:
            return 0;
    }
}

std::string FindNegativeField(const Message& message) {
    const auto& reflection = *message.GetReflection();
    std::vector<const FieldDescriptor*> fields;
    reflection.ListFields(message, &fields);
    std::string found;
    for (const FieldDescriptor* field : fields) {
        const bool nested = field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE;
        if (nested && field->is_repeated())
            for (int i = 0; i < reflection.FieldSize(message, field) && found.empty(); ++i)
                found = FindNegativeField(reflection.GetRepeatedMessage(message, field, i));
        else if (nested)
            found = FindNegativeField(reflection.GetMessage(message, field));
        else if (!field->is_repeated() && IsCount(*field) && SignedValue(message, *field) < 0)
            found = Format("a count is below 0: {0} is {1}", field->full_name(), SignedValue(message, *field));
        if (!found.empty()) break;
    }
    return found;
}

// Kills and the seconds of hosting change too often to write a file for each, so the files may lag behind.
void ForgetWhatMayLag(Message& record) {
    if (auto* hosting = dynamic_cast<Pb::EnrollRefreshCS*>(&record)) hosting->clear_online_day_last_seconds();
    if (auto* maps = dynamic_cast<Pb::MapCS*>(&record)) maps->clear_road_kills();
    auto* day = dynamic_cast<Pb::DailyCS*>(&record);
    for (int i = day ? day->list_size() - 1 : -1; i >= 0; --i)
        if (day->list(i).type() == int(AchieveEnum::E_KillMonster)) day->mutable_list()->DeleteSubrange(i, 1);
}

// Without the header, which each saving stamps, and the affixes ticked on the workbench, which are saved with the
// reroll.
std::string FindDifference(Message& file, Message& game) {
    ForgetWhatMayLag(file);
    ForgetWhatMayLag(game);
    std::string differences;
    {
        google::protobuf::util::MessageDifferencer differencer;
        differencer.IgnoreField(file.GetDescriptor()->FindFieldByName("baseCS"));
        differencer.IgnoreField(Pb::ItemOneCS::descriptor()->FindFieldByName("lock_attr"));
        differencer.set_report_ignores(false);
        differencer.ReportDifferencesToString(&differences);
        if (differencer.Compare(file, game)) return "";
    }
    return differences.substr(0, differences.find('\n'));
}
}  // namespace

Pieces::Pieces(const CNetSys& net) {
    std::map<int, int> places;  // by guid; all suits together are one place
    for (const auto& piece : net.GetAllEquips()) {
        pieces[piece->guid] = {piece->id, false};
        ++places[piece->guid];
    }
    for (const auto& suit : net.GetAllRolePlayers())
        for (const auto& slot : suit->slot_lst)
            if (slot->one->id != 0 && std::exchange(pieces[slot->one->guid].worn, true)) --places[slot->one->guid];
    for (const auto& [guid, count] : places)
        if (count > 1) doubled = Format("a piece is doubled: item {0}", pieces[guid].id);
    for (const auto& stack : net.bagItemCS->array) stock[stack->id] += stack->num;
}

std::string Pieces::FindLost(const Pieces& before, bool mayBeTakenApart) const {
    const auto countIn = [](const Pieces& moment, std::uint32_t item) {
        return moment.stock.contains(item) ? moment.stock.at(item) : 0;
    };
    for (const auto& [guid, piece] : before.pieces) {
        if (pieces.contains(guid)) continue;
        const std::uint32_t material = AppHelper::GetItemData(piece.id)->tab.decomp;
        if (!mayBeTakenApart || piece.worn || countIn(*this, material) <= countIn(before, material))
            return Format("a piece is lost: item {0}", piece.id);
    }
    return "";
}

std::string FindCountBelowZero(const CNetSys& net) {
    const auto below = [](std::string_view what, std::int64_t count) {
        return Format("a count is below 0: {0} is {1}", what, count);
    };
    const std::pair<const char*, std::int64_t> counts[] = {{"coins", std::int64_t(net.GetCoin())},
                                                           {"diamonds", std::int64_t(net.GetDiamond())},
                                                           {"room in the bag", net.GetLastBagEquipCapacity()},
                                                           {"room in the warehouse", net.GetLastWareHouseCapacity()}};
    for (const auto& [what, count] : counts)
        if (count < 0) return below(what, count);
    for (const auto& stack : net.bagItemCS->array)
        if (stack->num <= 0) return below(Format("the stack of item {0}", stack->id), stack->num);
    for (const auto& entry : net.Getmblist())
        if (entry->chip_num < 0) return below("the number of a monster's chips", entry->chip_num);
    for (const auto& title : net.GetTitleData())
        if (title->exp < 0) return below("the progress of a title", title->exp);
    return "";
}

std::string FindFaultInSave(CNetSys& net) {
    net.SaveQueued();
    const RecordFolder saves{AssetPath::gameDBPath(), "", AccountMag::Instance()->EntryKey(),
                             Settings::Text("records.key")};
    for (const RecordRow& row : CNetSys::GetRecords()) {
        const auto file = saves.Read(row.name), game = RecordCodec::New(row.name);
        if (!file || !game->ParseFromString(row.encode(net))) return Format("{0} cannot be read back", row.name);
        if (const std::string difference = FindDifference(*file, *game); !difference.empty())
            return Format("the save reads back differently: in the game's {0}, {1}", row.name, difference);
        if (std::string negative = FindNegativeField(*game); !negative.empty()) return negative;
    }
    return "";
}
