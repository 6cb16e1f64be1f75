/*
 * Cuts the incoming bytes into requests and answers each from one State, which a test reads and
 * changes under the same mutex while the server runs. Serve reads and writes, Answer records the
 * request and applies the fault, and LogIn fills the answer to a login. Launch points the game
 * here and opens its link, and Await then runs the game until an answer has had its effect.
 */
#pragma once
// The backup and rank server on the loopback address: it registers names, keeps what is uploaded, and misbehaves on
// request.
#include <map>
#include <mutex>

#include "engine/device/Settings.h"
#include "game/features/account/network/NetworkLite.h"
#include "schema/net/rank.pb.h"
#include "tests/engine/net/TestServer.h"

// Four numbers and then the body. The size comes last and counts the body alone, whereas a request
// begins with its size.
inline std::string ServerFrame(const MsgEntity& message) {
    std::string frame;
    for (int number : {message.MsgID, message.TimeStamp, message.Reserved, int(message.MsgBody.size())})
        AppendBigEndian(frame, number);
    return frame + message.MsgBody;
}

class FakeServer {
public:
    static constexpr int accountId = 815;
    enum class Fault { None, Cut, Stall, Refuse, Empty, Damage };
    struct State {
        std::map<std::string, std::string> passwords;
        std::map<int, std::string> bodies;  // of the answers, by id; an upload becomes that of its download
        std::map<int, int> statuses;        // the same for what is not 0
        std::vector<MsgEntity> requests;
        bool moveAllowed = false;
        Fault fault = Fault::None;
        int faultyId = 0;
        int lastId = 0;  // after its answer the link is closed
    };

    explicit FakeServer(bool secure = false) : secure(secure), server([this](auto& link) { Serve(link); }, secure) {}
    // Closes the game's end of the link while the server still exists.
    ~FakeServer() { NetworkLite::CloseNetwork(); }

    void Configure() const {  // for the game's next start
        Settings::Set("server.address", "127.0.0.1");
        Settings::Set("server.port", ToText(server.GetPort()));
        Settings::Set("server.secure", secure ? "yes" : "no");
        Settings::Set("server.certificate", server.GetCertificate());
    }
    void Launch() const {
        Configure();
        NetworkLite::LaunchNetwork("127.0.0.1", server.GetPort());
    }
    // Locked for the length of the expression: server->fault = Fault::Cut.
    auto operator->() {
        struct Locked {
            std::unique_lock<std::mutex> lock;
            State* state;
            State* operator->() const { return state; }
        };
        return Locked{std::unique_lock(mutex), &state};
    }
    std::vector<MsgEntity> Requests(Command id) {
        // The lock covers the copying; the filtering works on the copy.
        std::vector<MsgEntity> found = (*this)->requests;
        std::erase_if(found, [id](const MsgEntity& request) { return request.MsgID != int(id); });
        return found;
    }

private:
    void Serve(TestServer::Connection& link) {
        std::string bytes;
        for (std::string more; !(more = link.Read()).empty();) {
            bytes += more;
            // One read may bring part of a request or several, so the rest stays in bytes. The
            // first number counts what follows it: a body of 5 bytes has 12 more of header, so it
            // says 17 and the whole takes 21.
            while (bytes.size() >= 16 && bytes.size() >= std::size_t(ReadBigEndian(bytes, 0)) + 4) {
                const std::size_t size = std::size_t(ReadBigEndian(bytes, 0)) + 4;
                const MsgEntity request{ReadBigEndian(bytes, 12), ReadBigEndian(bytes, 4), ReadBigEndian(bytes, 8),
                                        bytes.substr(16, size - 16)};
                bytes.erase(0, size);
                const std::optional<std::string> answer = Answer(request);
                // No answer ends the connection. An empty one, as for Stall, writes nothing and
                // keeps the link open.
                if (!answer) return;
                link.Write(*answer);
                if (request.MsgID == (*this)->lastId) return;
            }
        }
    }

    std::optional<std::string> Answer(const MsgEntity& request) {
        const std::lock_guard lock(mutex);
        const int id = request.MsgID;
        // Recorded before the fault applies, so that tests can count the requests that were cut or
        // refused.
        state.requests.push_back(request);
        // An id that was never set gives status 0 and an empty body.
        MsgEntity answer{id, accountId, state.statuses[id], state.bodies[id]};
        const Fault fault = id == state.faultyId ? state.fault : Fault::None;
        if (fault == Fault::Cut) return {};
        if (fault == Fault::Stall) return "";
        if (fault == Fault::Refuse) answer.Reserved = 1;
        if (fault == Fault::Empty) answer.MsgBody.clear();
        // Needs a body, so a record must have been uploaded before its download can be damaged.
        if (fault == Fault::Damage) answer.MsgBody.pop_back();
        // Only an upload without a fault is kept; otherwise the body from an earlier one stays.
        if (ListenerOf(id) == CommandListener::Upload && fault == Fault::None)
            state.bodies[id + 1000] = request.MsgBody;
        // Comes last and sets status and body anew, so Refuse and Empty do not show in a login.
        if (id == int(Command::CMD_Login)) LogIn(Protocol::ProtoBufDeserialize<Pb::LoginCS>(request.MsgBody), answer);
        return ServerFrame(answer);
    }

    void LogIn(const Pb::LoginCS& login, MsgEntity& answer) {
        // An unknown name is registered with the password it brings; a known one keeps its own,
        // and the two are compared.
        const bool right = state.passwords.try_emplace(login.nickname(), login.pwd()).first->second == login.pwd();
        Pb::LoginRetCS body;
        body.set_accountid(accountId);
        body.set_permission(login.nickname() == "auditor");
        body.set_needarchivebackup(state.moveAllowed);
        // A wrong password gives 1, even when a move is allowed; otherwise 2 asks for the move and
        // 0 is a plain login.
        answer.Reserved = !right ? 1 : state.moveAllowed ? 2 : 0;
        answer.MsgBody = body.SerializeAsString();
    }

    bool secure;
    std::mutex mutex;
    State state;
    // Declared last: its connections use the mutex and the state, which must exist before it
    // starts and until it has ended.
    TestServer server;
};

// Runs frames, in which hardly any of the game's time passes, while the other threads work.
template <class Condition>
bool Await(Condition holds) {
    // The limit is in real time, so a condition that never holds fails the test instead of hanging
    // it. The condition is checked before the first frame, and one that already holds runs none.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::microseconds(50));
        FrameLoop::Run(1e-5);
    }
    return true;
}
