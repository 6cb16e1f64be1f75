/*
 * Checks the account network code from raw frame bytes up to web requests. The frame tests feed
 * byte strings straight to FrameParser; the others use real local sockets or replace the web
 * through Http::SetSource. Server handlers run beside the test, so their effects are awaited with
 * Await and shared through atomics or a mutex. Web answers come with the frames instead, hence
 * RunFrames before each look at them.
 */
#include "engine/net/Http.h"
#include "game/core/framework/GameUpdateUtil.h"
#include "game/features/account/network/TcpLcClient.h"
#include "game/features/account/network/spare/HttpLite.h"
#include "game/features/account/network/spare/SocketDemo.h"
#include "game/player/account/AccountMag.h"
#include "tests/game/features/account/FakeServer.h"
#include "tests/game/support/PlayerTest.h"

namespace {
using Result = FrameParser::Result;

TEST(FramesTest, HeadersHaveTheServersOrderOfFields) {
    // Outgoing headers are four big-endian words: length, second member, third member, id. The
    // length leaves out its own four bytes, so an empty body gives 12 and "ab" gives 14.
    EXPECT_EQ(ToHex(MsgEntity{302, 99, 420022, ""}.getMsgData()),
              "0000000C"
              "00000063"
              "000668B6"
              "0000012E");
    EXPECT_EQ(ToHex(MsgEntity{100, 99, -1, "ab"}.getMsgData()),
              "0000000E"
              "00000063"
              "FFFFFFFF"
              "00000064"
              "6162");
    // Incoming frames have another order: id (CD is 205), 815, -2, and last a length that counts
    // the body alone, here 1.
    std::vector<MsgEntity> read;
    FrameParser().RecvResponse(*FromHex("000000CD"
                                        "0000032F"
                                        "FFFFFFFE"
                                        "00000001"
                                        "78"),
                               read);
    EXPECT_EQ(read, (std::vector<MsgEntity>{{205, 815, -2, "x"}}));
}

TEST(FramesTest, AStreamMayBeSplitAtAnyTwoBytes) {
    const std::vector<MsgEntity> sent = {
        {100, 1, 2, "first"}, {200, 0, 0, ""}, {300, 0, -1, std::string(20, '\0')}, {1, 0, 0, ""}};
    std::string stream;
    for (const MsgEntity& message : sent) stream += ServerFrame(message);
    // Equal cuts give an empty chunk. The stream has 89 bytes, four headers of 16 and 25 bytes of
    // bodies, which makes 4095 splits, many of them inside a header.
    for (std::size_t first = 0; first <= stream.size(); ++first)
        for (std::size_t second = first; second <= stream.size(); ++second) {
            FrameParser parser;
            std::vector<MsgEntity> read;
            for (const std::string& chunk :
                 {stream.substr(0, first), stream.substr(first, second - first), stream.substr(second)})
                parser.RecvResponse(chunk, read);
            ASSERT_EQ(read, sent) << first << " " << second;
        }
}

TEST(FramesTest, ANegativeLengthDropsItsChunkAndAHugeOneEndsTheStream) {
    const std::string good = ServerFrame({100, 0, 0, "x"}), head = good.substr(0, 12);
    FrameParser parser;
    std::vector<MsgEntity> read;
    // The good frame behind the negative length is lost with its chunk, but the parser still reads
    // the next one. Hence one message at the end, not two.
    EXPECT_EQ(parser.RecvResponse(head + *FromHex("FFFFFFFF") + good, read), Result::Dropped);
    // 0x04000001 is 64 MiB and one byte. The frame before it in the same chunk is still handed
    // over.
    EXPECT_EQ(parser.RecvResponse(good + head + *FromHex("04000001"), read), Result::TooLong);
    EXPECT_EQ(read.size(), 1u);
}

class NetworkTest : public PlayerTest {
protected:
    NetworkTest() {
        Node::Create("Updates")->Add<GameUpdateUtil>();
        scope.Listen(NetworkLite::linkBroken, [this] { heard.push_back(NetworkLite::linkBroken); });
    }
    ~NetworkTest() override {
        // Link and web source would outlast the test, and a source may hold references to locals
        // of its body.
        NetworkLite::CloseNetwork();
        Http::SetSource({});
    }
    static bool IsIdle() { return NetworkLite::CurrentSocState() == 0; }
    Scope scope;
    std::vector<int> heard;
};

TEST_F(NetworkTest, OnlyKnownAnswersReachTheBusAndTheEndOfTheLinkComesLast) {
    const int saveRequest = int(GameMsgID::E_CSAccount);
    // saveRequest and 202 have listeners yet must stay unheard. A linkBroken that arrives as a
    // frame must not pass for the real end; it would be heard before 2022.
    const TestServer server([&](auto& link) {
        for (int id : {300, saveRequest, 202, NetworkLite::linkBroken, 2022}) link.Write(ServerFrame({id, 0, 0, ""}));
    });
    for (int id : {300, saveRequest, 202, 2022}) scope.Listen(id, [this, id] { heard.push_back(id); });
    NetworkLite::LaunchNetwork("127.0.0.1", server.GetPort());
    ASSERT_TRUE(Await(IsIdle));
    EXPECT_EQ(heard, (std::vector{300, 2022, NetworkLite::linkBroken}));
}

TEST_F(NetworkTest, AFailedLoginIsSilent) {
    // The temporary server is gone after this statement, which leaves a port where nobody listens.
    const int closedPort = TestServer([](auto&) {}).GetPort();
    for (const char* address : {"127.0.0.1", "localhost"}) {
        NetworkLite::LaunchNetwork(address, closedPort);
        ASSERT_TRUE(Await(IsIdle));
    }
    EXPECT_TRUE(heard.empty());
}

TEST_F(NetworkTest, WhatIsQueuedWhileItConnectsIsSentInOrder) {
    FakeServer server;
    server.Launch();
    // Nothing waits for the connection here, so messages pile up first. The loop number travels in
    // the third field and proves the order below.
    for (int i = 0; i < 1025; ++i) NetworkLite::SendNetworkMsg(Command::CMD_Chapter100, Pb::LoginCS(), i);
    ASSERT_TRUE(Await([&] { return server->requests.size() == 1025; }));
    for (int i = 0; i < 1025; ++i) ASSERT_EQ(server->requests[std::size_t(i)], (MsgEntity{302, 99, i, ""}));
}

TEST_F(NetworkTest, ClosingWakesAHandshakeAndAWriteThatTheServerLeavesWaiting) {
    std::atomic<bool> over = false;
    std::atomic<int> links = 0;
    const TestServer deaf([&](auto&) {
        ++links;
        // Holds the link without reading or answering: the secure client hangs in its handshake,
        // the plain one in its write of 16 MiB.
        over.wait(false);
    });
    for (bool secure : {true, false}) {
        auto client = std::make_unique<TcpLcClient>("127.0.0.1", deaf.GetPort(), secure);
        client->WriteSendMsgQueue({1000, 0, 0, std::string(16 << 20, 'x')});
        // Leaving the test early here would strand the handlers, which wait until over is set at
        // the end.
        EXPECT_TRUE(Await([&] { return links == (secure ? 1 : 2); }));
        EXPECT_FALSE(client->WaitUntilSent(0.02));
        const auto before = std::chrono::steady_clock::now();
        client.reset();
        EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(3));
    }
    // The store precedes the notification because wait returns only when the value has changed.
    over = true;
    over.notify_all();
}

TEST_F(NetworkTest, WebRequestsAreAnsweredOnceUnlessRepeatedOrCancelled) {
    struct Asker : Object {
        std::vector<std::string> got;
    } asker;
    const HttpLite::HttpDoneCallback note{
        &asker, [](Object& owner, const HttpLite::Reply& reply, HttpState state) {
            // Notes the reply, or "-" for none, and the state number: "get3" for a success, "-2"
            // for the 404.
            static_cast<Asker&>(owner).got.push_back(reply.value_or("-") + ToText(int(state)));
        }};
    Http::SetSource([](const HttpRequest& request) {
        return HttpAnswer{request.url == "http://bad" ? 404 : 200, request.body ? "post" : "get"};
    });
    HttpLite::Init();
    // The repeated address is still pending when it is asked for again, so it adds no answer.
    for (const char* url : {"http://a", "http://a", "http://bad", "http://cancelled"}) HttpLite::HttpRequest(url, note);
    HttpLite::HttpRequest("http://b", note, "");
    HttpLite::CancelHttpRequest("http://cancelled", note);
    RunFrames(5);
    EXPECT_EQ(asker.got, (std::vector<std::string>{"get3", "-2", "post3"}));
    EXPECT_EQ(HttpLite::Count(), 0);

    HttpLite::HttpRequest("http://c", note);
    HttpLite::CancelHttpRequest(note);
    HttpLite::HttpRequest("http://bad", note);
    HttpLite::ClearHttpRequest();  // no step has seen this one yet
    RunFrames(5);
    EXPECT_EQ(asker.got, (std::vector<std::string>{"get3", "-2", "post3", "-2"}));
}

TEST_F(NetworkTest, APostedRecordLeavesItsReplyOrWhatWentWrong) {
    Settings::Set("weblite.address", "http://records");
    int status = 200;
    Http::SetSource([&](const HttpRequest& request) {
        return HttpAnswer{status,
                          request.url + " " + Protocol::ProtoBufDeserialize<Pb::LoginCS>(*request.body).nickname()};
    });
    WebLite& web = *Node::Create("Web")->Add<WebLite>();
    Pb::LoginCS record;
    record.set_nickname("lin");
    web.SendWebReq(record);
    RunFrames(3);
    EXPECT_EQ(web.m_info, "http://records lin");
    status = 503;
    web.SendWebReq(record);
    RunFrames(3);
    EXPECT_NE(web.m_info.find("503"), std::string::npos) << web.m_info;
}

TEST_F(NetworkTest, TheDemoEchoesARecordAndNeverLogsThePassValue) {
    std::mutex mutex;
    std::string logged;
    const int listener = Log::AddListener([&](const LogLine& line) {
        const std::lock_guard lock(mutex);
        logged += line.text + "\n";
    });
    Settings::Set("demo.listen", "127.0.0.1");
    Settings::Set("demo.address", "127.0.0.1");
    Settings::Set("demo.passport", "pass77");
    // Port 0 lets the system pick a free one. The server is added first because the client needs
    // the port it really got.
    Settings::Set("demo.port", "0");
    Node& demo = *Node::Create("Demo");
    Settings::Set("demo.port", ToText(demo.Add<SocketDemo::SocketServer>()->GetPort()));
    Net().accountCS->player_name = std::string(3000, 'n');  // more than one read
    demo.Add<SocketDemo::Client>()->SendData(int(SocketDemo::E_MessageID::AccountCS));
    const std::string expected = AccountMag::Instance()->PlayerID() + "-" + Net().accountCS->player_name;
    EXPECT_TRUE(Await([&] {
        const std::lock_guard lock(mutex);
        return logged.find(expected) != logged.npos;
    }));
    // The listener goes after the loop is cleared, so lines logged on the way out are searched
    // too.
    FrameLoop::Clear();
    Log::RemoveListener(listener);
    EXPECT_EQ(logged.find("pass77"), logged.npos);
}
}  // namespace
