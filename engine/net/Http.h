#pragma once
// Requests to web servers. They run off the main thread; answers arrive on it.
//
//     auto call = Http::Send({.url = address});
//     co_await Answer(call);
//     if (call->Succeeded()) Read(call->GetBody());
//
// Or with a callback, skipped when its owner is gone by then:
//     Http::Send({.url = address, .form = {{"name", name}}}, this, [this](const HttpCall& call) { … });
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

struct HttpRequest {
    std::string url = {};                                        // http or https
    std::optional<std::string> body = {};                        // posted when present, even an empty one
    std::vector<std::pair<std::string, std::string>> form = {};  // posted as form fields
    std::vector<std::string> headers = {};                       // "Name: value"
    double timeout = 15;                                         // seconds for the whole exchange, 0 for no limit
    std::int64_t maxBytes = 64 << 20;                            // a longer answer fails
};

struct HttpAnswer {
    int status = 0;  // 0 when there was no answer
    std::string body = {};
    std::string error = {};  // why there was no answer
};

class HttpCall {
public:
    bool IsDone() const { return done; }
    bool Succeeded() const { return answer.status >= 200 && answer.status < 300; }
    int GetStatus() const { return answer.status; }
    const std::string& GetBody() const { return answer.body; }
    // Why it did not succeed: the failure of the connection, or the status that the server gave.
    std::string GetError() const;
    float GetProgress() const;  // 0 to 1 as far as the server tells the length
    void Cancel();              // nothing is called back any more

private:
    friend class Http;
    friend class HttpWorker;
    void Finish(HttpAnswer result);

    HttpRequest request;
    HttpAnswer answer;
    bool done = false;
    Ref<Object> owner;
    bool owned = false;
    std::function<void(const HttpCall&)> callback;
    std::atomic<bool> cancelled = false;
    std::atomic<std::int64_t> received = 0, expected = 0;
};

class Http {
public:
    static std::shared_ptr<HttpCall> Send(HttpRequest request);
    static std::shared_ptr<HttpCall> Send(HttpRequest request, Ref<Object> owner,
                                          std::function<void(const HttpCall&)> callback);

    // Answers every request in place of the network, in the next frame: for tests. Null gives back the network.
    static void SetSource(std::function<HttpAnswer(const HttpRequest&)> source);
};

// Waits until the call is done; ending the routine cancels it.
std::unique_ptr<Wait> Answer(std::shared_ptr<HttpCall> call);
