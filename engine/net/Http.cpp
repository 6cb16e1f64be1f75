/*
 * Turns a request into a shared HttpCall and hands it to the worker thread or, when a source is
 * set, to that function in a later frame. Both ways end in HttpCall::Finish, posted through
 * FrameLoop, which stores the answer and calls back. A cancelled call never gets that far, so it
 * never reads as done.
 */
#include "engine/net/Http.h"

#include "engine/base/Log.h"
#include "engine/net/HttpWorker.h"
#include "engine/scene/Scene.h"

namespace {
std::function<HttpAnswer(const HttpRequest&)>& Source() {
    static std::function<HttpAnswer(const HttpRequest&)> source;
    return source;
}

class AnswerWait : public Wait {
public:
    explicit AnswerWait(std::shared_ptr<HttpCall> call) : call(std::move(call)) {}
    bool IsOver() override { return call->IsDone(); }
    void Stopped() override { call->Cancel(); }

private:
    std::shared_ptr<HttpCall> call;
};
}  // namespace

std::string HttpCall::GetError() const {
    // Status 0 without an error means that no answer has come yet, which must not read as a
    // failure.
    if (!answer.error.empty() || answer.status == 0) return answer.error;
    return Succeeded() ? "" : Format("the server answered with status {0}", answer.status);
}

float HttpCall::GetProgress() const {
    if (done) return 1;
    const std::int64_t all = expected;
    // An unknown length leaves expected at 0; otherwise 50 of 200 bytes give 0.25.
    return all > 0 ? float(double(received) / double(all)) : 0;
}

void HttpCall::Cancel() {
    if (done || cancelled.exchange(true)) return;
    callback = {};
    // A source has no transfer to drop, and asking for the worker would start its thread.
    if (!Source()) HttpWorker::Get().Wake();
}

void HttpCall::Finish(HttpAnswer result) {
    if (cancelled) return;
    answer = std::move(result);
    done = true;
    auto told = std::exchange(callback, {});
    // owned tells a call sent without an owner from one whose owner has gone since.
    if (told && (!owned || owner)) told(*this);
}

std::shared_ptr<HttpCall> Http::Send(HttpRequest request) { return Send(std::move(request), {}, {}); }

std::shared_ptr<HttpCall> Http::Send(HttpRequest request, Ref<Object> owner,
                                     std::function<void(const HttpCall&)> callback) {
    auto call = std::make_shared<HttpCall>();
    call->request = std::move(request);
    call->owner = owner;
    call->owned = bool(owner);
    call->callback = std::move(callback);
    // The source is copied now, so a later SetSource does not change calls already sent.
    if (Source())
        FrameLoop::Post([call, source = Source()] { call->Finish(source(call->request)); });
    else
        HttpWorker::Get().Add(call);
    return call;
}

void Http::SetSource(std::function<HttpAnswer(const HttpRequest&)> source) { Source() = std::move(source); }

std::unique_ptr<Wait> Answer(std::shared_ptr<HttpCall> call) { return std::make_unique<AnswerWait>(std::move(call)); }
