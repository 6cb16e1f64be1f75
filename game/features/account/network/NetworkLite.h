#pragma once
// The game's side of the connection to the backup and rank server. Each frame, also while game time stands still, it
// fires what has arrived on the game bus under the message's id. Main thread only.
//
//     NetworkLite::Listen(scope, CommandListener::Ranks, [this](const MsgEntity& answer) { … });
//     if (NetworkLite::RequireLink()) NetworkLite::SendNetworkMsg(Command::CMD_Chapter100, Pb::LoginCS(), mapId);
//
// Scripts write and read the bodies with their module pb:
//
//     NetworkLite.Listen(300, owner, function(answer) ranks = pb.decode("Pb.RankCS", answer.MsgBody) end)
//     NetworkLite.SendNetworkMsgLua(300, pb.encode("Pb.LoginCS", {}), 99)
#include <functional>

#include "game/core/framework/Scope.h"
#include "game/features/account/network/Command.h"
#include "game/features/account/network/MsgEntity.h"

class Protocol {
public:
    // A field that was set is written even at its default, so senders set only what they mean.
    template <class T>
    static std::string ProtoBufSerialize(const T& record) {
        return record.SerializeAsString();
    }
    template <class T>
    static T ProtoBufDeserialize(const std::string& bytes) {  // an empty record for what cannot be read
        T record;
        if (!record.ParseFromString(bytes)) record.Clear();
        return record;
    }
};

class NetworkLite {
public:
    static void Describe(Class<NetworkLite>& c);
    static constexpr int linkBroken = 9999;       // on the game bus, once, after the last message that came
    static constexpr double NetworkTimeOut = 35;  // seconds that a backup or download waits for an answer
    static constexpr int usualTimeStamp = 99;
    static constexpr int noLinkText = 804500;

    static void LaunchNetwork(const std::string& ip, int port);
    static void CloseNetwork();
    static int CurrentSocState();  // TcpLcClient::NetworkStatus; 0 again once a failure was handled
    static bool IsConnected();
    static bool RequireLink();  // the same, and tells the player when not

    // Without a connection the message is dropped.
    static void SendNetworkMsg(MsgEntity message);
    template <class T>
    static void SendNetworkMsg(Command id, const T& body, int reserved = 0) {
        SendNetworkMsg({int(id), usualTimeStamp, reserved, Protocol::ProtoBufSerialize(body)});
    }
    static void WaitUntilSent(double seconds);  // stops the game: only for the last message of a run

    // To all answers that the catalogue gives to this listener.
    static void Listen(Scope& scope, CommandListener listener, const std::function<void(const MsgEntity&)>& callback);
    static void Deliver(MsgEntity message);  // as the pump does with each one

private:
    static void Init();  // with GameUpdateUtil, which runs the next two each frame from the first launch on
    static void NetWorkLoop();
    static void TcpLcCheck();
};
