#pragma once
// A server on the loopback address for the time of a test. Each connection gets a thread that runs the handler.
#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

struct ssl_st;
struct ssl_ctx_st;

class TestServer {
public:
    class Connection {
    public:
        std::string Read();  // what has come, waiting for at least one byte; empty at the end
        void Write(std::string_view bytes);
        // A whole web request: its head, and the body that the head announces.
        std::string ReadRequest();
        void Answer(int status, std::string_view body, std::string_view headers = "");

    private:
        friend class TestServer;
        int file = -1;
        ssl_st* session = nullptr;
    };
    using Handler = std::function<void(Connection&)>;

    explicit TestServer(Handler handler, bool secure = false);
    ~TestServer();  // ends the connections and waits for their threads
    int GetPort() const { return port; }
    std::string GetAddress() const { return (secure ? "https" : "http") + ("://127.0.0.1:" + std::to_string(port)); }
    const std::string& GetCertificate() const { return certificate; }  // a file to trust it by

private:
    void Accept();
    void Serve(int file);
    void MakeCertificate();

    Handler handler;
    bool secure;
    int listener = -1, port = 0;
    std::string certificate;
    ssl_ctx_st* context = nullptr;
    std::mutex mutex;
    std::vector<int> open;
    std::vector<std::thread> threads;
    std::thread accepting;
};
