/*
 * Keeps one server connection for the whole game and joins it to the game bus. LaunchNetwork
 * replaces the client and, through Init, hooks a pump into the per-frame update. The pump first
 * hands out received messages by id and then looks whether the connection ended, so linkBroken
 * comes after the messages before it. Sending goes straight to the client's queue. All of it
 * shares m_tcpLc, which is null before a launch and after a close or a handled failure.
 */
#include "game/features/account/network/NetworkLite.h"

#include "engine/device/Settings.h"
#include "engine/net/Certificates.h"
#include "game/core/framework/DebugX.h"
#include "game/core/framework/GameUpdateUtil.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/account/network/TcpLcClient.h"

DESCRIBED(MsgEntity);
DESCRIBED(NetworkLite);

namespace {
using Status = TcpLcClient::NetworkStatus;
constexpr int connectingText = 804507;
std::unique_ptr<TcpLcClient> m_tcpLc;
std::string curIp;
int curPort = 0;
Ref<GameUpdateUtil> pumpedBy;

// Ends with its owner, or by Notify.LuaEvent.DeRegister.
void ListenForScript(int id, Ref<Object> owner, std::function<void(Rec<MsgEntity>)> callback) {
    if (!owner || !callback) return Log::Error("a script listens to message {0} without an owner or a function", id);
    if (ListenerOf(id) == CommandListener::Nobody) return Log::Error("message {0} is never delivered", id);
    Notify::Event::Register(id, owner.Get(), [callback](const NotifyNetwork* received) {
        if (received) callback(received->data);
    });
}
}  // namespace

// The game's own listeners get the same message, so scripts only read it.
void MsgEntity::Describe(Class<MsgEntity>& c) {
    c.readOnly("MsgID", &MsgEntity::MsgID)
        .readOnly("TimeStamp", &MsgEntity::TimeStamp)
        .readOnly("Reserved", &MsgEntity::Reserved)
        .readOnly("MsgBody", &MsgEntity::MsgBody);
}

void NetworkLite::Describe(Class<NetworkLite>& c) {
    c.function("LaunchNetwork", &LaunchNetwork)
        .function("CloseNetwork", &CloseNetwork)
        .function(
            "CurrentIP", +[] { return curIp; })
        .function(
            "CurrentPort", +[] { return curPort; })
        .function("CurrentSocState", &CurrentSocState)
        .function("Listen", &ListenForScript)
        .function(
            "SendNetworkMsgLua", +[](int id, const std::string& body, int time) {
                SendNetworkMsg({id, time, 0, body});
            });
}

void NetworkLite::Init() {
    const Ref<GameUpdateUtil> updates = GameUpdateUtil::Instance();
    // The exchange remembers the current instance and compares it with the former one, so a second
    // launch adds no second pump, while a new GameUpdateUtil gets its own.
    if (std::exchange(pumpedBy, updates) == updates) return;
    updates->RegisterUpdate(updates, [](float) {
        NetWorkLoop();
        TcpLcCheck();
    });
}

void NetworkLite::LaunchNetwork(const std::string& ip, int port) {
    Init();
    // Destroying the old client joins its threads and discards what it had queued both ways, so no
    // answer from the former connection reaches a listener after this.
    CloseNetwork();
    curIp = ip;
    curPort = port;
    if (const std::string file = Settings::Text("server.certificate"); !file.empty()) Certificates::Trust(file);
    m_tcpLc = std::make_unique<TcpLcClient>(ip, port, Settings::Flag("server.secure"));
}

void NetworkLite::CloseNetwork() { m_tcpLc.reset(); }
int NetworkLite::CurrentSocState() { return int(m_tcpLc ? m_tcpLc->GetState() : Status::Idle); }
bool NetworkLite::IsConnected() { return CurrentSocState() == int(Status::Connected); }

bool NetworkLite::RequireLink() {
    const bool connected = IsConnected();
    if (!connected)
        MessageTipSys::ShowMessage(CurrentSocState() == int(Status::Connecting) ? connectingText : noLinkText);
    return connected;
}

void NetworkLite::SendNetworkMsg(MsgEntity message) {
    if (!m_tcpLc) return;
    DebugX::Log("发: {0}  -  {1}", message.MsgID, message.MsgBody.size());
    m_tcpLc->WriteSendMsgQueue(std::move(message));
}

void NetworkLite::WaitUntilSent(double seconds) {
    if (m_tcpLc && !m_tcpLc->WaitUntilSent(seconds)) Log::Warning("the server did not take the last message");
}

void NetworkLite::Listen(Scope& scope, CommandListener listener,
                         const std::function<void(const MsgEntity&)>& callback) {
    for (const CommandRow& row : commands) {
        if (row.listener != listener) continue;
        scope.Listen(Notify::Id(int(row.id)), [callback](const NotifyNetwork* received) {
            if (received) callback(*received->data);
        });
    }
}

void NetworkLite::Deliver(MsgEntity message) {
    const int id = message.MsgID;
    DebugX::Log("msg id:{0} recordlen:{1}", id, message.MsgBody.size());
    if (ListenerOf(id) == CommandListener::Nobody) return;
    Notify::Event::Fire(id, NotifyNetwork(Rec<MsgEntity>::Make(std::move(message))));
}

// What arrives meanwhile waits for the next frame. A listener may close the network or launch another.
void NetworkLite::NetWorkLoop() {
    // The pointer is tested on each turn because a listener may have reset it: with 3 messages
    // waiting and the first one's listener closing the network, the other 2 go with the client.
    for (std::size_t left = m_tcpLc ? m_tcpLc->getRecvMsgQueueLen() : 0; left > 0 && m_tcpLc; --left)
        if (std::optional<MsgEntity> message = m_tcpLc->ReadRecvMsgQueue()) Deliver(std::move(*message));
}

void NetworkLite::TcpLcCheck() {
    const auto state = Status(CurrentSocState());
    // Idle, Connecting and Connected are 0 to 2, so only Error and LoginFailed get past, and then
    // the client exists. The state is read before the queue: the receiver stores its last messages
    // before it reports the end, so an empty queue here is final.
    if (state <= Status::Connected || m_tcpLc->getRecvMsgQueueLen() > 0) return;
    Log::Warning("the connection to the server {0}", state == Status::Error ? "broke" : "could not be made");
    CloseNetwork();
    // Fired after the close, so a listener may launch again at once without its new client being
    // closed here. A failed login fires no event.
    if (state == Status::Error) Notify::Event::Fire(linkBroken);
}
