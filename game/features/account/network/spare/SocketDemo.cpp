/*
 * Lets a client and an echo server exchange save records and plain text over TCP. The client wraps
 * an encoded record in a Packet, sends it from the calling thread, and logs on a receiver thread
 * what comes back, telling text from frames by the first byte. The server runs one thread that
 * polls the listening socket and its clients, and passes what it reads to all of them, the sender
 * included. Destroyed ends the blocking call on either side before it joins the thread.
 */
#include "game/features/account/network/spare/SocketDemo.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/device/Settings.h"
#include "game/features/account/network/NetworkLite.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "schema/records/account.pb.h"
#include "schema/records/settings.pb.h"

using namespace SocketDemo;

DESCRIBED(Client);
DESCRIBED(SocketServer);

namespace {
constexpr std::size_t buffer_size = 1024, headSize = 16, shortestMessage = 4;
constexpr int MaxConnect = 10;
constexpr std::pair<E_MessageID, std::string_view> records[] = {
    {E_MessageID::GameCfgCS, "GameCfgCS"}, {E_MessageID::AccountCS, "AccountDataCS"},
    {E_MessageID::BagItemCS, "BagItemCS"}, {E_MessageID::RoleCS, "RoleCS"},
    {E_MessageID::TaskCS, "TaskListCS"},   {E_MessageID::RefreshEnrollCS, "EnrollRefreshCS"}};

// Never the pass value, nor a whole record.
std::string Summary(const Packet& packet) {
    if (packet.protrol == int(E_MessageID::GameCfgCS))
        return ToText(Protocol::ProtoBufDeserialize<Pb::GameCfgCS>(packet.data).login_count());
    if (packet.protrol != int(E_MessageID::AccountCS)) return Format("{0} bytes", packet.data.size());
    const auto account = Protocol::ProtoBufDeserialize<Pb::AccountDataCS>(packet.data);
    return account.basecs().playerid() + "-" + account.player_name();
}
}  // namespace

std::string Packet::Write() const {
    std::string bytes;
    // With an id of 2 bytes, a passport of 2 and data of 5, the head holds the sizes 2, 2 and 5,
    // and the frame is 16 + 9 = 25 bytes long.
    for (std::size_t number : {std::size_t(protrol), id.size(), passport.size(), data.size()})
        AppendBigEndian(bytes, std::int32_t(number));
    return bytes + id + passport + data;
}

std::optional<Packet> Packet::Take(std::string& bytes) {
    if (bytes.size() < headSize) return {};
    Packet packet{.protrol = ReadBigEndian(bytes, 0)};
    std::size_t sizeAt = 0, at = headSize;
    for (std::string* part : {&packet.id, &packet.passport, &packet.data}) {
        // Steps through the head at 4, 8 and 12. The size is unsigned, so that a negative one
        // counts as huge and not as small.
        const auto size = std::uint32_t(ReadBigEndian(bytes, sizeAt += 4));
        if (size > FrameParser::longestBody) return bytes.clear(), std::nullopt;
        // The offset never passes the end, so the difference cannot wrap. Nothing has been erased
        // yet, so the caller can add bytes and try the same frame again.
        if (size > bytes.size() - at) return {};
        *part = bytes.substr(at, size);
        at += size;
    }
    bytes.erase(0, at);
    return packet;
}

void Client::Describe(Class<Client>& c) {
    c.base<Component>()
        .field("_input", &Client::_input)
        .field("_button", &Client::_button)
        .method("ConnectToServer", &Client::ConnectToServer)
        .method("BtnSend", &Client::BtnSend)
        .method("SendData", &Client::SendData)
        .method("PreSend", &Client::PreSend)
        .method("Send", &Client::Send)
        .method("SendToServer", &Client::SendToServer);
}

void Client::Created() {
    if (_button) _button->onClick.Add(this, [this] { BtnSend(); });
    ConnectToServer();
}

void Client::Destroyed() {
    if (!socketClient) return;
    socketClient->Close();
    receiver.join();
}

void Client::ConnectToServer() {
    if (socketClient) return;
    auto socket = std::make_unique<TcpSocket>();
    if (!socket->Connect(Settings::Text("demo.address"), Settings::Whole("demo.port")))
        return Log::Error("the demo server cannot be reached: {0}", socket->GetError());
    // Set before the thread starts, because ReceiveMessage reads through it. After a failed
    // attempt it stays null, so another call tries again.
    socketClient = std::move(socket);
    receiver = std::thread([this] { ReceiveMessage(); });
}

void Client::BtnSend() {
    if (_input) SendData(int(E_MessageID::AccountCS));
}

void Client::SendData(int msgId) {
    // The id picks a name in the table, and the name picks the row that encodes the record; an id
    // without an entry, such as 6, sends nothing.
    for (const auto& [id, name] : records)
        for (const RecordRow& row : CNetSys::GetRecords())
            if (int(id) == msgId && row.name == name) PreSend(msgId, row.encode(Net()));
}

void Client::PreSend(int id, const std::string& data) {
    if (data.empty()) return;
    SendToServer(Packet{id, AccountMag::Instance()->PlayerID(), Settings::Text("demo.passport"), data}.Write());
}

void Client::SendToServer(const std::string& data) {
    if (data.empty()) return;
    if (!socketClient || !socketClient->Send(data)) return Log::Error("the demo client cannot send");
    Log::Info("sendLength:{0}--{0}", data.size());
}

void Client::ReceiveMessage() {
    char readBuff[buffer_size];
    std::string bytes;
    while (const std::size_t count = socketClient->Receive(readBuff).value_or(0)) {
        if (bytes.empty() && count < shortestMessage) return;
        bytes.append(readBuff, count);
        while (!bytes.empty()) {
            // Text runs up to the first zero byte, or to the end when there is none. For "hello"
            // followed by a frame, 5 bytes are logged and removed, and the frame then stands at
            // the front.
            if (const std::size_t text = std::min(bytes.find('\0'), bytes.size()); text > 0) {
                Log::Info("接收的数据为:{0}", bytes.substr(0, text));
                bytes.erase(0, text);
            }
            const std::optional<Packet> packet = Packet::Take(bytes);
            if (!packet) break;
            Log::Info("账号:{0}", packet->id);
            Log::Info("接收的数据为:{0}", Summary(*packet));
        }
    }
}

void SocketServer::Describe(Class<SocketServer>& c) { c.base<Component>().method("GetPort", &SocketServer::GetPort); }

void SocketServer::StartSocket() {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(std::uint16_t(Settings::Whole("demo.port")))};
    auto* const name = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof address;
    listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (inet_pton(AF_INET, Settings::Text("demo.listen").c_str(), &address.sin_addr) != 1 ||
        bind(listener, name, size) != 0 || listen(listener, MaxConnect) != 0)
        return Log::Error("the demo server cannot listen on \"{0}\"", Settings::Text("demo.listen"));
    // Asks for the port really bound, since a setting of 0 lets the system choose one.
    getsockname(listener, name, &size);
    port = ntohs(address.sin_port);
    Log::Info("等待客户端连接");
    thread = std::thread([this] { Serve(); });
}

void SocketServer::Destroyed() {
    if (listener < 0) return;
    // Set before the shutdown that wakes poll, so the thread finds it on its next test. The
    // descriptor is closed only after the join, as its number could otherwise be reused while the
    // thread still polls it.
    closing = true;
    shutdown(listener, SHUT_RDWR);
    if (thread.joinable()) thread.join();
    close(listener);
}

namespace {
// The -1 marks the entry for Serve to erase later; removing it here would shift the list that Echo
// and Serve are walking through.
void Drop(pollfd& client) { close(std::exchange(client.fd, -1)); }

// A client that does not take the whole of it at once would hold up the others, and is dropped.
void Echo(pollfd& from, std::span<pollfd> clients) {
    char readBuff[buffer_size];
    const ssize_t count = recv(from.fd, readBuff, sizeof readBuff, 0);
    if (count <= 0) return Drop(from);
    for (pollfd& to : clients)
        if (to.fd >= 0 && send(to.fd, readBuff, std::size_t(count), MSG_NOSIGNAL | MSG_DONTWAIT) != count) Drop(to);
}

int Accept(int listener) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    const int file = accept4(listener, reinterpret_cast<sockaddr*>(&address), &size, SOCK_CLOEXEC);
    char text[INET_ADDRSTRLEN];
    if (file >= 0) Log::Info("连接成功:{0}", inet_ntop(AF_INET, &address.sin_addr, text, sizeof text));
    return file;
}
}  // namespace

void SocketServer::Serve() {
    std::vector<pollfd> watched{{listener, POLLIN, 0}};
    while (!closing) {
        if (poll(watched.data(), watched.size(), -1) < 0) continue;
        const std::span<pollfd> clients = std::span(watched).subspan(1);
        // The descriptor is tested because the Echo of an earlier client may have dropped a later
        // one in this round.
        for (pollfd& client : clients)
            if (client.fd >= 0 && client.revents != 0) Echo(client, clients);
        // Comes after the loop, since push_back may move the array under the span. A failed accept
        // adds -1, which the next line removes.
        if (watched[0].revents != 0) watched.push_back({Accept(listener), POLLIN, 0});
        std::erase_if(watched, [](const pollfd& one) { return one.fd < 0; });
    }
    for (pollfd& client : std::span(watched).subspan(1)) Drop(client);
}
