/*
 * Finds protobuf messages by name, parses them from file bytes and checks those bytes against the
 * digest in the header. Verify needs the very bytes that Read parsed: it empties the digest in a
 * copy of them and hashes the result. The stored digest is enciphered under a key from the same
 * header, so that key must be set before a record can be sealed or read.
 */
#include "game/core/records/RecordCodec.h"

#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/util/delimited_message_util.h>
#include <openssl/evp.h>

#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "game/core/framework/CUility.h"
#include "game/core/rules/GameItemHelper.h"
#include "schema/records/settings.pb.h"

using google::protobuf::Message;

// As it stands within the record that holds it.
static std::string WithLength(const Message& nested) {
    // The length in front belongs to what is compared and replaced, because it shrinks when the
    // digest is cleared.
    std::string bytes;
    google::protobuf::io::StringOutputStream out(&bytes);
    google::protobuf::util::SerializeDelimitedToZeroCopyStream(nested, &out);
    return bytes;
}

// The record must have a message field of this name. Mutable access creates the header when it is
// not set, so even asking for it can change the record.
Pb::GameBaseCS& RecordCodec::HeaderOf(Message& record) {
    const auto* field = record.GetDescriptor()->FindFieldByName("baseCS");
    return static_cast<Pb::GameBaseCS&>(*record.GetReflection()->MutableMessage(&record, field));
}

// An MD5 of 32 hexadecimal characters is padded to 40 bytes, which makes 80 characters in the
// header.
std::string RecordCodec::GetDataMD5(std::string_view bytes, std::string_view key) {
    return GameItemHelper::EncryptString(GetMD5(bytes), key);
}

bool RecordCodec::Verify(Message& record, std::string_view bytes) {
    if (record.GetDescriptor() == Pb::MainDBKeyCS::descriptor()) return true;
    Pb::GameBaseCS& header = HeaderOf(record);
    // Both the digest and the sealed header must be taken before the field is cleared below.
    const std::string digest = GameItemHelper::DecryptString(header.md5(), header.key());
    // The record is not written anew for this: fields of a later version would come out in another order.
    const std::string sealed = WithLength(header);
    header.clear_md5();
    // The header must serialize to exactly the bytes it has in the file; otherwise it is not found
    // and the record counts as damaged.
    const std::size_t at = bytes.find(sealed);
    if (at == bytes.npos) return false;
    std::string open(bytes);
    return digest == GetMD5(open.replace(at, sealed.size(), WithLength(header)));
}

// The name comes without its package and must belong to a message compiled into the program.
std::unique_ptr<Message> RecordCodec::New(std::string_view name) {
    const auto* type =
        google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("Pb." + std::string(name));
    return std::unique_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
}

bool RecordCodec::IsOfLaterVersion(Message& record) {
    return CUility::CheckVersionLower(Device::GetVersion(), HeaderOf(record).file_version());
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
