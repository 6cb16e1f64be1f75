// Every record must survive its way to the disk and back without losing a field.
#include <google/protobuf/message.h>
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "game/core/records/WireWriter.h"
#include "schema/net/rank.pb.h"
#include "schema/records/activities.pb.h"
#include "schema/records/settings.pb.h"
#include "schema/records/signals.pb.h"
#include "twins/SGUtils.h"
#include "twins/activities.h"
#include "twins/rank.h"
#include "twins/settings.h"
#include "twins/signals.h"

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

namespace {

// Sets every field, at every depth, to a value that is not its default; lists get two elements.
void Fill(Message& message);
// Goes by the type that reflection reports, so a field added to the schema is filled without a
// change here. Strings begin with a character of three bytes in UTF-8, so text beyond ASCII is
// tried as well.
void FillField(Message& message, const FieldDescriptor* field) {
    const Reflection& r = *message.GetReflection();
    const int times = field->is_repeated() ? 2 : 1;
    for (int i = 0; i < times; ++i) {
        // The last bit is forced to 1, so the value stays odd and therefore not zero even when it
        // is cut to 32 bits. A zero could be left out of the bytes, and its loss would go
        // unnoticed.
        const auto bits = std::int64_t((std::uint64_t(Random::Bits()) << 32) | Random::Bits() | 1);
        const bool list = field->is_repeated();
        switch (field->cpp_type()) {
// Reflection has separate calls for lists and single fields, and using the wrong one is a fatal
// error. Each use of the macro makes one case that picks between Add and Set.
#define SET(kind, name, value)                   \
    case FieldDescriptor::kind:                  \
        if (list)                                \
            r.Add##name(&message, field, value); \
        else                                     \
            r.Set##name(&message, field, value); \
        break;
            SET(CPPTYPE_INT32, Int32, std::int32_t(bits))
            SET(CPPTYPE_UINT32, UInt32, std::uint32_t(bits))
            SET(CPPTYPE_INT64, Int64, bits)
            SET(CPPTYPE_UINT64, UInt64, std::uint64_t(bits))
            SET(CPPTYPE_FLOAT, Float, float(bits))
            SET(CPPTYPE_DOUBLE, Double, double(bits))
            SET(CPPTYPE_BOOL, Bool, true)
            SET(CPPTYPE_STRING, String, "文" + std::to_string(bits))
#undef SET
            case FieldDescriptor::CPPTYPE_MESSAGE:
                // Goes down into the nested message through Fill. This ends only because no
                // message here contains its own type; one that did would recurse without end.
                Fill(list ? *r.AddMessage(&message, field) : *r.MutableMessage(&message, field));
                break;
            default:
                // Enums end up here too, as they have no case above. The failure returns from this
                // call only, and Fill carries on with the next field.
                FAIL() << field->full_name();
        }
    }
}
void Fill(Message& message) {
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i)
        FillField(message, message.GetDescriptor()->field(i));
}

// Holds nothing itself; it is the hook by which the test below runs once for each type in the
// list.
template <class M>
class RecordTwins : public testing::Test {};
// The other messages are nested in these.
using Outermost =
    testing::Types<Pb::SettingDataCS, Pb::GameCfgCS, Pb::AccountDataCS, Pb::RoleCS, Pb::RolePlayerCS, Pb::ExpCS,
                   Pb::BagItemCS, Pb::BagEquipCS, Pb::AchieveCS, Pb::DailyCS, Pb::MapCS, Pb::MonthSignCS,
                   Pb::TaskListCS, Pb::ShopRefreshCS, Pb::EnrollRefreshCS, Pb::AdCDTimeCS, Pb::WarehouseItemCS,
                   Pb::EquipBookCS, Pb::TalentTreeCS, Pb::MainDBKeyCS, Pb::YearMonsterCS, Pb::Activity7DayCS,
                   Pb::MonsterBookCS, Pb::BaseTypeSignal, Pb::LoginCS, Pb::LoginRetCS, Pb::DownloadCS, Pb::AuditCS,
                   Pb::RankCS, Pb::RankRoleOneCS, Pb::SportsRankOneCS>;
TYPED_TEST_SUITE(RecordTwins, Outermost);

// The bytes of the filled message are the yardstick. They are parsed, turned into a twin, and
// written again by two ways: back through protobuf, and straight from the twin by WireWriter. A
// field that the twin lacks would be missing from the result.
TYPED_TEST(RecordTwins, KeepEveryField) {
    TypeParam message;
    Fill(message);
    const std::string bytes = message.SerializeAsString();
    TypeParam read;
    ASSERT_TRUE(read.ParseFromString(bytes));
    auto twin = SGUtils::ToSafe(read);
    EXPECT_EQ(SGUtils::SafeTo(*twin).SerializeAsString(), bytes);
    EXPECT_EQ(WireWriter::Encode(*twin), bytes);

    // Equal alone could overlook the same field that Clone forgot, so the copy is also compared by
    // its bytes.
    auto copy = SGUtils::Clone(*twin);
    EXPECT_TRUE(SGUtils::Equal(*twin, *copy));
    EXPECT_EQ(SGUtils::SafeTo(*copy).SerializeAsString(), bytes);
}

// Both ways to the bytes must agree.
template <class T>
std::string HexOf(const T& twin) {
    // A disagreement is only noted, so the hex text still comes back and the caller's comparison
    // shows where the bytes differ.
    const std::string bytes = WireWriter::Encode(twin);
    EXPECT_EQ(SGUtils::SafeTo(twin).SerializeAsString(), bytes);
    return ToHex(bytes);
}

// A leading byte is the field number times 8 plus the wire type: 08 is field 1 as a varint, 1D is
// field 3 with four bytes. Varints hold seven bits a byte, lowest first, so 300 becomes AC 02: 44
// with the continuation bit, then 2 times 128.
TEST(Twins, WriteTheseBytes) {
    SGKeyValue line(5, 1.5f);
    line.id2 = -1;
    line.impact_tags = {1, 300, 3};
    EXPECT_EQ(HexOf(line),
              "0805"                    // id
              "10FFFFFFFFFFFFFFFFFF01"  // id2: ten bytes, no zigzag
              "1D0000C03F"              // value
              "400140AC024003");        // tags: one field for each, not packed

    SGRolePlayerCS players;  // nested records are written even when nothing is in them
    players.index = 2;
    // After index 2 come 52 00 and A2 01 00, which are fields 10 and 20 with a length of zero.
    EXPECT_EQ(HexOf(players), "08025200A20100");

    SGMonthSignOneCS day;
    day.mark_day = 1.0;
    // 19 is field 3 with eight bytes, the double 1.0 with its lowest byte first. 22 00 is field 4,
    // empty but still written.
    EXPECT_EQ(HexOf(day), "19000000000000F03F2200");
}

TEST(Twins, HaveNestedRecordsAtEveryDepthAfterReading) {
    // The message read from is empty, yet the twin has its nested records, so code that uses them
    // needs no check for null.
    Rec<SGRolePlayerCS> players = SGUtils::ToSafe(Pb::RolePlayerCS());
    ASSERT_TRUE(players->pet && players->baseCS);
    Pb::RolePlayerOneCS player;
    player.add_slot_lst();
    EXPECT_TRUE(SGUtils::ToSafe(player)->slot_lst[0]->one);
}

TEST(Twins, ReadTextCutInsideACharacter) {
    Pb::SearchItem word;
    // The field holds E6 96, the first two bytes of a character of three. The text must pass
    // through unchanged, neither refused nor repaired. The length 4 is the whole message: tag,
    // length and these two bytes.
    ASSERT_TRUE(word.ParseFromString(std::string("\x12\x02\xe6\x96", 4)));
    EXPECT_EQ(SGUtils::ToSafe(word)->words, "\xe6\x96");
}

TEST(Twins, ClonesShareNothing) {
    auto item = Rec<SGItemOneCS>::Make();
    item->wash_attr.Add(Rec<SGKeyValue>::Make(7u, 1.f));
    Rec<SGItemOneCS> copy = SGItemOneCS::CloneItemOne(item);
    // Writing through the copy would show in the original if the list had been copied as mere
    // references.
    copy->wash_attr[0]->value = 2;
    EXPECT_EQ(item->wash_attr[0]->value, 1);
    EXPECT_FALSE(SGItemOneCS::CloneItemOne(nullptr));
}

TEST(Twins, AreKnownToScripts) {
    const ClassInfo* info = Classes::Find("SGPetOneCS");
    ASSERT_TRUE(info);
    auto pet = Rec<SGPetOneCS>::Make();
    pet->quality = 5;
    // Reads a member by its name, as a script would, without the compiler knowing the type.
    auto read = [&](const char* name) { return FindMember(*info, pet.Get(), name).field->get(pet.Get()).AsWhole(); };
    EXPECT_EQ(read("quality"), 5);
    // The test sets only quality, so 95 is what a newly made record answers.
    EXPECT_EQ(read("inherit"), 95);
    FindMember(*info, pet.Get(), "level").field->set(pet.Get(), Value(std::int64_t(11)));
    EXPECT_EQ(pet->level, 11);
}

}  // namespace
