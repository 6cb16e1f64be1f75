#pragma once
// Save records as the bytes of their files. The header holds a digest of the whole record, by which damage is noticed.
#include <google/protobuf/message.h>

#include <memory>
#include <string>
#include <string_view>

namespace Pb {
class GameBaseCS;
}

class RecordCodec {
public:
    static Pb::GameBaseCS& HeaderOf(google::protobuf::Message& record);
    // The digest of a record's bytes, taken while the one in its header is empty, under the header's key.
    static std::string GetDataMD5(std::string_view bytes, std::string_view key);
    // Whether the digest fits the bytes that the record was read from. It is empty in the header afterwards. The
    // main-key record has none.
    static bool Verify(google::protobuf::Message& record, std::string_view bytes);
    // Whether a later version of the game wrote it. This one does not start on such a save.
    static bool IsOfLaterVersion(google::protobuf::Message& record);
    static std::unique_ptr<google::protobuf::Message> New(std::string_view name);
    // The record of that name. Nothing when the bytes are not a whole record.
    static std::unique_ptr<google::protobuf::Message> Read(std::string_view name, std::string_view bytes);

    static std::string GetMD5(std::string_view bytes);  // upper-case hexadecimal; empty for no bytes
};
