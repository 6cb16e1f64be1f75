/*
 * Keeps a list of running web requests and hands their results to callbacks on the fixed step,
 * while WebLite awaits its posts on its own. HttpRequest adds an entry, httpCheck takes finished
 * ones out and calls back, and the cancelling functions stop and remove the entries that match a
 * test. WebLite sends directly, so its posts are not in that list and ClearThread does not reach
 * them.
 */
#include "game/features/account/network/spare/HttpLite.h"

#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "game/core/framework/DebugX.h"
#include "game/core/framework/GameUpdateUtil.h"

DESCRIBED(WebLite);

namespace {
struct HttpInterface {
    std::string URL;
    HttpLite::HttpDoneCallback callback;
    std::shared_ptr<HttpCall> call;
    bool active = false;  // a step has seen it
};
std::vector<HttpInterface> m_https;

template <class Test>
void Cancel(Test test) {
    for (const HttpInterface& request : m_https)
        if (test(request)) request.call->Cancel();
    std::erase_if(m_https, test);
}
}  // namespace

void HttpLite::Init() {
    const Ref<GameUpdateUtil> updates = GameUpdateUtil::Instance();
    updates->RegisterFixedUpdate(updates, [](float) { httpCheck(); });
}

void HttpLite::HttpRequest(const std::string& url, HttpDoneCallback callback, std::optional<std::string> postData) {
    // A finished entry leaves the list before its callback runs, so the callback may ask for the
    // same address again without being taken for a duplicate.
    for (const HttpInterface& request : m_https)
        if (request.URL == url && request.callback == callback) return;
    m_https.push_back({url, callback, Http::Send({.url = url, .body = std::move(postData)})});
}

void HttpLite::CancelHttpRequest(const HttpDoneCallback& callback) {
    Cancel([&](const HttpInterface& request) { return request.callback == callback; });
}
void HttpLite::CancelHttpRequest(const std::string& url, const HttpDoneCallback& callback) {
    Cancel([&](const HttpInterface& request) { return request.URL == url && request.callback == callback; });
}
void HttpLite::ClearHttpRequest() {
    Cancel([](const HttpInterface& request) { return request.active; });
}
void HttpLite::ClearThread() {
    Cancel([](const HttpInterface&) { return true; });
}
int HttpLite::Count() { return int(m_https.size()); }

// A callback may make or cancel requests, so each finished one is looked for anew.
void HttpLite::httpCheck() {
    // Requests made by a callback further down stay inactive, so they wait for the next step even
    // when they are done at once, and the loop below comes to an end.
    for (HttpInterface& request : m_https) request.active = true;
    const auto isDone = [](const HttpInterface& request) { return request.active && request.call->IsDone(); };
    while (true) {
        const auto found = std::ranges::find_if(m_https, isDone);
        if (found == m_https.end()) return;
        // Copied out and erased before the call, because the callback may grow or shrink the list
        // and leave the iterator dangling.
        const HttpInterface done = *found;
        m_https.erase(found);
        if (!done.callback.owner) continue;
        if (done.call->Succeeded())
            done.callback.function(*done.callback.owner, done.call->GetBody(), HttpState::Finished);
        else
            done.callback.function(*done.callback.owner, {}, HttpState::Error);
    }
}

void WebLite::Describe(Class<WebLite>& c) {
    c.base<Component>().field("m_info", &WebLite::m_info);
    c.function(
        "IPostData", +[](Ref<WebLite> self, std::string bytes) { self->IPostData(std::move(bytes)); });
}

Routine WebLite::IPostData(std::string bytes) {
    const auto call = Http::Send({.url = Settings::Text("weblite.address"), .body = std::move(bytes)});
    co_await Answer(call);
    // With two posts under way, the one answered last sets the text, whichever was sent first.
    m_info = call->Succeeded() ? call->GetBody() : call->GetError();
    DebugX::Log("web reply: status {0}, {1} bytes", call->GetStatus(), call->GetBody().size());
}
