#pragma once
// A connection to a server for worker threads: every call but Close may wait. Close may come from any thread and
// wakes those that wait; one thread may send while another receives.
#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>

class TcpSocket {
public:
    TcpSocket();
    ~TcpSocket();
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    // Looking up a host name cannot be woken; a numeric address needs none. Secure checks the server's certificate.
    bool Connect(const std::string& host, int port, double timeout = 10, bool secure = false);
    bool Send(std::string_view bytes);
    // Waits for at least one byte and answers how many came; 0 when the other side has ended the connection,
    // nothing after an error, a time-out or Close.
    std::optional<std::size_t> Receive(std::span<char> buffer, double timeout = 0);
    void Close();

    bool IsConnected() const { return connected && !closed; }
    // Of the call that failed last on this thread's side.
    std::string GetError() const;

private:
    struct Secure;
    bool ConnectTo(const struct addrinfo& address, double timeout);
    bool StartSecure(const std::string& host, double timeout);
    // Until the connection can be read or written; false after the time-out or Close.
    bool WaitFor(short events, double timeout);
    long Read(std::span<char> buffer, short& wanted);
    long Write(std::string_view bytes, short& wanted);
    bool Fail(std::string reason);

    int file = -1, waker = -1;
    std::atomic<bool> connected = false, closed = false;
    std::unique_ptr<Secure> secure;
    mutable std::mutex mutex;
    std::string error;
};
