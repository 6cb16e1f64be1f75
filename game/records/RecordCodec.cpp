/*
 * Builds protobuf records by name and checks them against the digest in their header. Read makes
 * an empty message through New, parses the bytes and hands it out only when the header carries a
 * key, which Verify needs to decrypt the stored digest. GetDataMD5 is the writing side of the same
 * scheme.
 */
#include "game/records/RecordCodec.h"

#include <openssl/evp.h>

#include "engine/base/Strings.h"
#include "game/rules/GameItemHelper.h"
#include "schema/records/settings.pb.h"

using google::protobuf::Message;

// MutableMessage creates the header when the record has none, so a missing header looks like one
// with an empty key.
Pb::GameBaseCS& RecordCodec::HeaderOf(Message& record) {
    const auto* field = record.GetDescriptor()->FindFieldByName("baseCS");
    return static_cast<Pb::GameBaseCS&>(*record.GetReflection()->MutableMessage(&record, field));
}

std::string RecordCodec::GetDataMD5(std::string_view bytes, std::string_view key) {
    return GameItemHelper::EncryptString(GetMD5(bytes), key);
}

bool RecordCodec::Verify(Message& record) {
    if (record.GetDescriptor() == Pb::MainDBKeyCS::descriptor()) return true;
    Pb::GameBaseCS& header = HeaderOf(record);
    const std::string digest = GameItemHelper::DecryptString(header.md5(), header.key());
    // The digest is taken with its own field empty. The field stays cleared in the caller's record
    // afterwards.
    header.clear_md5();
    return digest == GetMD5(record.SerializeAsString());
}

std::unique_ptr<Message> RecordCodec::New(std::string_view name) {
    const auto* type =
        google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("Pb." + std::string(name));
    return std::unique_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
}

std::unique_ptr<Message> RecordCodec::Read(std::string_view name, std::string_view bytes) {
    std::unique_ptr<Message> record = New(name);
    // A file that was cut off may still decode, but then its header misses the key.
    const bool whole = record->ParseFromArray(bytes.data(), int(bytes.size())) && !HeaderOf(*record).key().empty();
    return whole ? std::move(record) : nullptr;
}

std::string RecordCodec::GetMD5(std::string_view bytes) {
    if (bytes.empty()) return {};
    std::string digest(16, '\0');
    EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr, EVP_md5(),
               nullptr);
    return ToHex(digest);
}
