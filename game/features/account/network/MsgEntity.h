#pragma once
// Messages and their frames. A frame is four big-endian 32-bit numbers and a body; the two directions order the numbers
// differently:
//
//     to the server      body length + 12, TimeStamp, Reserved, MsgID
//     from the server    MsgID, TimeStamp, Reserved, body length
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

template <class T>
class Class;

struct MsgEntity {
    static void Describe(Class<MsgEntity>& c);
    std::int32_t MsgID = 0;
    std::int32_t TimeStamp = 0;  // some replies carry an account id here
    std::int32_t Reserved = 0;   // the argument of a request, the status of a reply
    std::string MsgBody;

    std::string getMsgData() const;  // as the game sends it
    bool operator==(const MsgEntity&) const = default;
};

void AppendBigEndian(std::string& bytes, std::int32_t number);
std::int32_t ReadBigEndian(std::string_view bytes, std::size_t offset);

// Puts the server's messages together from chunks that may end anywhere.
class FrameParser {
public:
    static constexpr std::size_t MAX_HEADER_LEN = 16;
    static constexpr std::int32_t longestBody = 64 << 20;
    enum class Result {
        Read,
        Dropped,  // a negative length: the rest of the chunk is lost, and the next one begins with a header
        TooLong,  // nothing after it can be understood
    };
    Result RecvResponse(std::string_view chunk, std::vector<MsgEntity>& complete);

private:
    std::string header;
    MsgEntity message;
    std::size_t missing = 0;  // of the body, once the header is whole
};
