/*
 * Runs the HTTP client and the TCP socket against small servers on this machine, plain and secure.
 * HTTP calls are sent first and finish only while the frame loop is run, so the tests wait by
 * running frames until a condition holds. The socket blocks instead, so tests that need two
 * directions at once put one of them on a second thread. The answer source and the trusted
 * certificate are set for the whole process, and a test that sets one sets it again before it
 * ends.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <future>

#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/net/Certificates.h"
#include "engine/net/Http.h"
#include "engine/net/TcpSocket.h"
#include "engine/scene/Scene.h"
#include "tests/engine/net/TestServer.h"

using namespace std::chrono_literals;

namespace {
// Runs a frame before each look at the condition, because calls are completed by the frame loop
// and sleeping alone would wait in vain. The limit counts rounds of at least a millisecond, so the
// real time may be longer.
bool WaitUntil(const std::function<bool()>& condition, int milliseconds = 5000) {
    for (int i = 0; i < milliseconds; ++i, std::this_thread::sleep_for(1ms)) {
        FrameLoop::Run(0);
        if (condition()) return true;
    }
    return false;
}
bool WaitFor(const std::shared_ptr<HttpCall>& call) {
    return WaitUntil([&] { return call->IsDone(); });
}

// Answers one request by its path, the second word of the request's first line. Echoing the
// request lets a test see what was really sent.
void Web(TestServer::Connection& connection) {
    const std::string request = connection.ReadRequest();
    const std::string path(Split(request, ' ')[1]);
    if (path == "/echo")
        connection.Answer(200, request);
    else if (path == "/moved")
        connection.Answer(302, "", "Location: /echo\r\n");
    else if (path == "/file")
        connection.Answer(302, "", "Location: file:///etc/hostname\r\n");
    else if (path == "/long")
        connection.Answer(200, std::string(100'000, 'x'));
    else if (path == "/slow")
        connection.Read();  // until the caller gives up
    else
        connection.Answer(404, "no such page");
}
}  // namespace

TEST(Http, SendsWhatWasAskedAndReadsTheAnswer) {
    TestServer server(Web);
    // The echo shows the request made after the redirect, so the header must have been carried
    // along.
    auto get = Http::Send({.url = server.GetAddress() + "/moved", .headers = {"X-Mark: 7"}});
    // The & and = inside the value have to be escaped, or the server would read them as further
    // fields.
    auto form = Http::Send({.url = server.GetAddress() + "/echo", .form = {{"name", "a&b=c"}, {"x", "2"}}});
    // A body that is present but empty still makes the request a POST.
    auto empty = Http::Send({.url = server.GetAddress() + "/echo", .body = ""});
    ASSERT_TRUE(WaitFor(get) && WaitFor(form) && WaitFor(empty));
    EXPECT_TRUE(get->Succeeded());
    EXPECT_TRUE(StartsWith(get->GetBody(), "GET /echo "));
    EXPECT_NE(get->GetBody().find("X-Mark: 7"), std::string::npos);
    EXPECT_TRUE(EndsWith(form->GetBody(), "\r\n\r\nname=a%26b%3Dc&x=2")) << form->GetBody();
    EXPECT_TRUE(StartsWith(empty->GetBody(), "POST /echo ")) << empty->GetError();
}

TEST(Http, FailuresAreNamed) {
    TestServer server(Web);
    // The server lives only inside the block below, so its port is known but nobody listens on it
    // any more.
    int closedPort = 0;
    { closedPort = TestServer(Web).GetPort(); }
    // One request for each way to fail: status 404, a redirect to a local file, a timeout, an
    // answer one byte over its limit of 99'999, a closed port, and a local file asked for
    // directly.
    const HttpRequest requests[] = {
        {.url = server.GetAddress() + "/absent"},
        {.url = server.GetAddress() + "/file"},
        {.url = server.GetAddress() + "/slow", .timeout = 0.05},
        {.url = server.GetAddress() + "/long", .maxBytes = 99'999},
        {.url = "http://127.0.0.1:" + std::to_string(closedPort)},
        {.url = "file:///etc/hostname"},
    };
    for (const HttpRequest& request : requests) {
        auto call = Http::Send(request);
        ASSERT_TRUE(WaitFor(call)) << request.url;
        EXPECT_FALSE(call->Succeeded()) << request.url;
        EXPECT_NE(call->GetError(), "") << request.url;
    }
}

// Three calls share one counter: one loses its owner, one is cancelled and one is left alone. Only
// the last may count.
TEST(Http, CallsBackOnlyWhoIsStillThere) {
    TestServer server(Web);
    auto owner = std::make_unique<Object>();
    Object other;
    int calls = 0;
    const auto count = [&](const HttpCall&) { ++calls; };
    const HttpRequest request{.url = server.GetAddress() + "/echo"};
    auto gone = Http::Send(request, owner.get(), count);
    auto cancelled = Http::Send({.url = server.GetAddress() + "/slow"}, &other, count);
    auto kept = Http::Send(request, &other, count);
    // No frame has run since the calls were sent, so the owner is gone before an answer can be
    // delivered. The call itself still completes; only its callback is left out.
    owner.reset();
    cancelled->Cancel();
    ASSERT_TRUE(WaitFor(gone) && WaitFor(kept));
    EXPECT_EQ(calls, 1);
    // A cancelled call does not become done, so waiting for it would run into the time limit.
    EXPECT_FALSE(cancelled->IsDone());
}

TEST(Http, ATestCanAnswerInPlaceOfTheNetwork) {
    Http::SetSource([](const HttpRequest& request) { return HttpAnswer{200, "answer to " + request.url}; });
    auto call = Http::Send({.url = "https://example.org"});
    // Even an answer given on the spot arrives with the next frame, so a caller can rely on the
    // same order as with a real network.
    EXPECT_FALSE(call->IsDone());
    FrameLoop::Run(0);
    EXPECT_EQ(call->GetBody(), "answer to https://example.org");
    // The source is shared by all calls, and later tests need the network again.
    Http::SetSource({});
}

namespace {
class Asker : public Component {
public:
    std::string got;
    std::shared_ptr<HttpCall> call;
    // The address is taken by value, since the routine outlives the call that started it; a
    // reference to the caller's temporary string would dangle after the first wait.
    Routine Ask(std::string url) {
        // Kept in a member so that the test can watch the call after the component is gone.
        call = Http::Send({.url = url});
        co_await Answer(call);
        got = call->GetBody();
    }
};
}  // namespace

TEST(Http, RoutinesWaitForTheAnswer) {
    TestServer server(Web);
    auto* asker = Node::Create("asker")->Add<Asker>();
    asker->Ask(server.GetAddress() + "/echo");
    EXPECT_TRUE(WaitUntil([&] { return !asker->got.empty(); }));
    asker->Ask(server.GetAddress() + "/slow");
    const auto call = asker->call;
    asker->GetNode().Destroy();  // ends the routine, and the request with it
    // Waiting in vain is the expected result here, so the limit is cut to 100 rounds.
    EXPECT_FALSE(WaitUntil([&] { return call->IsDone(); }, 100));
    FrameLoop::Clear();
}

TEST(Http, SecureServersMustBeTrusted) {
    TestServer server(Web, true);
    auto strange = Http::Send({.url = server.GetAddress() + "/echo"});
    ASSERT_TRUE(WaitFor(strange));
    // Status 0 means that no HTTP answer was read at all: the connection failed before the server
    // could send one.
    EXPECT_EQ(strange->GetStatus(), 0);
    Certificates::Trust(server.GetCertificate());
    auto known = Http::Send({.url = server.GetAddress() + "/echo"});
    ASSERT_TRUE(WaitFor(known));
    EXPECT_TRUE(known->Succeeded()) << known->GetError();
    Certificates::Trust("");
}

TEST(TcpSocket, CarriesBytesBothWaysPlainAndSecure) {
    for (bool secure : {false, true}) {
        TestServer server(
            [](TestServer::Connection& connection) {
                // Echoes until the caller closes or a piece ends with a dot. The text sent has its
                // single dot at the very end, so the echo stops after the last byte.
                for (std::string bytes; !(bytes = connection.Read()).empty();) {
                    connection.Write(bytes);
                    if (bytes.back() == '.') break;
                }
            },
            secure);
        Certificates::Trust(server.GetCertificate());
        TcpSocket socket;
        ASSERT_TRUE(socket.Connect("127.0.0.1", server.GetPort(), 5, secure)) << socket.GetError();
        const std::string sent = std::string(300'000, 'a') + ".";
        // Sending and receiving meet in one connection: the echo would block a sender that nobody reads.
        auto sending = std::async(std::launch::async, [&] { return socket.Send(sent); });
        std::string received;
        char buffer[4096];
        // No value means a failure or five seconds without data, while a count of zero is the
        // regular end of the connection; both end the loop.
        while (auto count = socket.Receive(buffer, 5)) {
            if (*count == 0) break;
            received.append(buffer, *count);
        }
        EXPECT_TRUE(sending.get());
        // Compared inside EXPECT_TRUE so that a failure prints the length and not 300'000 letters.
        EXPECT_TRUE(received == sent) << received.size() << socket.GetError();
        Certificates::Trust("");
    }
}

TEST(TcpSocket, RefusesStrangersAndClosedPorts) {
    TestServer server([](TestServer::Connection& connection) { connection.Read(); }, true);
    TcpSocket strange, refused;
    EXPECT_FALSE(strange.Connect("127.0.0.1", server.GetPort(), 5, true));
    // The reason must name the certificate, as a failure of any other kind would also make Connect
    // return false.
    EXPECT_NE(strange.GetError().find("self-signed"), std::string::npos) << strange.GetError();
    EXPECT_FALSE(strange.IsConnected());
    int closedPort = 0;
    { closedPort = TestServer(Web).GetPort(); }
    EXPECT_FALSE(refused.Connect("127.0.0.1", closedPort, 5));
    EXPECT_NE(refused.GetError(), "");
}

TEST(TcpSocket, CloseWakesWhoWaits) {
    TestServer server([](TestServer::Connection& connection) { connection.Read(); });
    TcpSocket socket;
    ASSERT_TRUE(socket.Connect("127.0.0.1", server.GetPort()));
    auto receiving = std::async(std::launch::async, [&] {
        char buffer[16];
        return socket.Receive(buffer).has_value();
    });
    // Still waiting after 20 milliseconds shows that Receive really blocks, so that the close
    // below has something to wake.
    EXPECT_EQ(receiving.wait_for(20ms), std::future_status::timeout);
    socket.Close();
    // Five seconds is far more than a wake-up takes; the limit is there to report a receiver that
    // stays asleep.
    ASSERT_EQ(receiving.wait_for(5s), std::future_status::ready);
    EXPECT_FALSE(socket.Send("x"));
}
