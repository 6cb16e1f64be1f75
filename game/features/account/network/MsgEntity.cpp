/*
 * Writes messages as frames and puts received ones together again. RecvResponse gathers a header,
 * then the body it announces, and keeps both between calls, so one parser must see the chunks of a
 * connection in order.
 */
#include "game/features/account/network/MsgEntity.h"

#include <utility>

void AppendBigEndian(std::string& bytes, std::int32_t number) {
    // Highest byte first: 258 gives 0, 0, 1, 2.
    for (int shift = 24; shift >= 0; shift -= 8) bytes += char(std::uint32_t(number) >> shift);
}

std::int32_t ReadBigEndian(std::string_view bytes, std::size_t offset) {
    std::uint32_t number = 0;
    // Without the cast to unsigned, a byte from 0x80 up could extend its sign over the bytes
    // before it.
    for (char byte : bytes.substr(offset, 4)) number = number << 8 | std::uint8_t(byte);
    return std::int32_t(number);
}

std::string MsgEntity::getMsgData() const {
    // The length sent counts the three numbers after it: a body of 5 bytes gives 17.
    constexpr std::int32_t restOfHeader = 12;
    std::string frame;
    for (std::int32_t number : {std::int32_t(MsgBody.size()) + restOfHeader, TimeStamp, Reserved, MsgID})
        AppendBigEndian(frame, number);
    return frame + MsgBody;
}

// Moves up to so many bytes and answers how many there were.
static std::size_t Take(std::string_view& chunk, std::size_t wanted, std::string& into) {
    const std::string_view taken = chunk.substr(0, wanted);
    into += taken;
    chunk.remove_prefix(taken.size());
    return taken.size();
}

FrameParser::Result FrameParser::RecvResponse(std::string_view chunk, std::vector<MsgEntity>& complete) {
    while (!chunk.empty()) {
        if (missing == 0) {
            Take(chunk, MAX_HEADER_LEN - header.size(), header);
            if (header.size() < MAX_HEADER_LEN) break;
            // Emptied before the length is checked, so after a refusal the next call starts a new
            // header.
            const std::string whole = std::exchange(header, {});
            const std::int32_t length = ReadBigEndian(whole, 12);
            if (length < 0) return Result::Dropped;
            if (length > longestBody) return Result::TooLong;
            message = {ReadBigEndian(whole, 0), ReadBigEndian(whole, 4), ReadBigEndian(whole, 8), {}};
            missing = std::size_t(length);
        }
        // The body grows with what has come, not with what was announced.
        missing -= Take(chunk, missing, message.MsgBody);
        // A message without a body is complete here, in the same pass as its header.
        if (missing == 0) complete.push_back(std::exchange(message, {}));
    }
    return Result::Read;
}
