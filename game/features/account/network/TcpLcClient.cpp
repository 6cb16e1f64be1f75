/*
 * Runs a single TCP connection on two threads of its own. The receiver thread connects, starts the
 * sender, and reads until the socket ends; whichever side fails closes the socket, which brings
 * the other down too. One mutex guards both queues, and one condition variable announces new work,
 * written messages and state changes.
 */
#include "game/features/account/network/TcpLcClient.h"

#include <arpa/inet.h>

#include <array>

namespace {
constexpr double connectSeconds = 10;
constexpr std::size_t chunkBytes = 2048;

bool IsNumeric(const std::string& ip) {
    in_addr parsed;
    return inet_pton(AF_INET, ip.c_str(), &parsed) == 1;
}
}  // namespace

// The thread is the last member of the class, so the socket, mutex and queues it uses exist before
// it starts.
TcpLcClient::TcpLcClient(std::string ip, int port, bool secure)
    : receiver([this, ip = std::move(ip), port, secure] { LoginProc(ip, port, secure); }) {}

TcpLcClient::~TcpLcClient() {
    clientSocket.Close();
    receiver.join();
}

void TcpLcClient::SetState(NetworkStatus state) {
    // The state is atomic, yet it changes under the lock, so a thread between testing its wait
    // condition and falling asleep cannot miss the notification.
    const std::lock_guard lock(mutex);
    networkState = state;
    changed.notify_all();
}

void TcpLcClient::LoginProc(const std::string& ip, int port, bool secure) {
    if (!IsNumeric(ip) || !clientSocket.Connect(ip, port, connectSeconds, secure))
        return SetState(NetworkStatus::LoginFailed);
    SetState(NetworkStatus::Connected);
    std::thread sender([this] { SendDataProc(); });
    RecvDataProc();
    // The close frees a sender busy in Send, and the state change wakes one that waits for work;
    // the join needs both.
    clientSocket.Close();
    SetState(NetworkStatus::Error);
    sender.join();
}

void TcpLcClient::SendDataProc() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return IsOver() || !sendMsgQueue.empty(); });
        if (IsOver()) return;
        // The message stays at the front while the lock is released for the write. Other threads
        // only append, so the one popped below is the one written.
        const std::string frame = sendMsgQueue.front().getMsgData();
        lock.unlock();
        if (!clientSocket.Send(frame)) return clientSocket.Close();  // wakes the receiver, which reports it
        lock.lock();
        sendMsgQueue.pop_front();
        changed.notify_all();
    }
}

void TcpLcClient::RecvDataProc() {
    FrameParser parser;
    std::array<char, chunkBytes> buffer;
    // An error and an orderly end both become 0 and end the loop. The parser outlives the single
    // read, because a frame may be split over several.
    while (const std::size_t count = clientSocket.Receive(buffer).value_or(0)) {
        std::vector<MsgEntity> complete;
        const FrameParser::Result result = parser.RecvResponse({buffer.data(), count}, complete);
        const std::lock_guard lock(mutex);
        std::ranges::move(complete, std::back_inserter(recvMsgQueue));
        if (result == FrameParser::Result::TooLong) return;
    }
}

void TcpLcClient::WriteSendMsgQueue(MsgEntity message) {
    const std::lock_guard lock(mutex);
    if (IsOver()) return;
    sendMsgQueue.push_back(std::move(message));
    changed.notify_all();
}

bool TcpLcClient::WaitUntilSent(double seconds) {
    std::unique_lock lock(mutex);
    changed.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return IsOver() || sendMsgQueue.empty(); });
    return sendMsgQueue.empty();
}

std::optional<MsgEntity> TcpLcClient::ReadRecvMsgQueue() {
    const std::lock_guard lock(mutex);
    if (recvMsgQueue.empty()) return {};
    MsgEntity oldest = std::move(recvMsgQueue.front());
    recvMsgQueue.pop_front();
    return oldest;
}

std::size_t TcpLcClient::getRecvMsgQueueLen() const {
    const std::lock_guard lock(mutex);
    return recvMsgQueue.size();
}
