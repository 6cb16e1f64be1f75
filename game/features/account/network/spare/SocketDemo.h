#pragma once
// A pair for developers to try sockets with: a client that sends one save record, and a server that echoes whatever
// comes to all its clients. Only scripts create them; their addresses are the settings "demo.…".
#include <atomic>
#include <optional>
#include <thread>

#include "engine/net/TcpSocket.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace SocketDemo {

enum class E_MessageID : int {
    GameCfgCS = 1,
    AccountCS = 2,
    BagItemCS = 3,
    RoleCS = 4,
    TaskCS = 5,
    RefreshEnrollCS = 7
};

// On the wire: the message id, the sizes of `id`, `passport` and `data` as big-endian 32-bit numbers, then those three.
// So a frame begins with a zero byte, which no text does.
struct Packet {
    int protrol = 0;
    std::string id, passport, data;

    std::string Write() const;
    // Takes the first frame off the bytes. Nothing while it is incomplete; bytes that cannot become one are dropped.
    static std::optional<Packet> Take(std::string& bytes);
};

class Client : public Component {
public:
    static void Describe(Class<Client>& c);
    Ref<InputField> _input;
    Ref<Button> _button;

    void ConnectToServer();  // waits for it
    void BtnSend();
    void SendData(int msgId);
    void PreSend(int id, const std::string& data);
    void Send(const std::string& message) { SendToServer(message); }
    void SendToServer(const std::string& data);

    void Created() override;
    void Destroyed() override;

private:
    void ReceiveMessage();
    std::unique_ptr<TcpSocket> socketClient;
    std::thread receiver;
};

class SocketServer : public Component {
public:
    static void Describe(Class<SocketServer>& c);
    int GetPort() const { return port; }  // the one it listens on; 0 when it could not

    void Created() override { StartSocket(); }
    void Destroyed() override;

private:
    void StartSocket();
    void Serve();  // one thread for all clients, so nobody shares their list
    int listener = -1, port = 0;
    std::atomic<bool> closing = false;
    std::thread thread;
};

}  // namespace SocketDemo
