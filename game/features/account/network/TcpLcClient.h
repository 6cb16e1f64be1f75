#pragma once
// One connection to the backup and rank server, owned by NetworkLite. One thread connects and then receives, another
// sends; they meet the main thread in two queues and the state. It connects once: what ended stays ended.
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/net/TcpSocket.h"
#include "game/features/account/network/MsgEntity.h"

class TcpLcClient {
public:
    enum class NetworkStatus : int { Idle = 0, Connecting = 1, Connected = 2, Error = 3, LoginFailed = 4 };

    // The address is a numeric IPv4 one, since looking up a name could not be woken.
    TcpLcClient(std::string ip, int port, bool secure);
    ~TcpLcClient();  // wakes and joins the threads, also while it connects

    NetworkStatus GetState() const { return networkState; }
    void WriteSendMsgQueue(MsgEntity message);  // waits while it connects; dropped once the connection is over
    bool WaitUntilSent(double seconds);         // whether all that was queued is written
    std::optional<MsgEntity> ReadRecvMsgQueue();
    std::size_t getRecvMsgQueueLen() const;

private:
    void LoginProc(const std::string& ip, int port, bool secure);
    void SendDataProc();
    void RecvDataProc();
    void SetState(NetworkStatus state);
    bool IsOver() const { return networkState > NetworkStatus::Connected; }

    TcpSocket clientSocket;
    std::atomic<NetworkStatus> networkState = NetworkStatus::Connecting;
    mutable std::mutex mutex;
    std::condition_variable changed;
    std::deque<MsgEntity> sendMsgQueue, recvMsgQueue;  // a message leaves the first only when it is written
    std::thread receiver;
};
