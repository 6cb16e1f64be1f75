/*
 * Runs the transfers of all calls on one thread through a curl multi handle. Add queues a call
 * under the mutex and wakes the thread; each round then takes the queue, drops what was cancelled,
 * lets curl move data and posts finished answers to the main thread. The transfers belong to the
 * thread until it is joined, so the mutex guards only the queue and the ending flag. While a call
 * runs, the threads share its atomics: cancelled one way, the byte counts the other.
 */
#include "engine/net/HttpWorker.h"

#include <curl/curl.h>

#include <algorithm>

#include "engine/net/Certificates.h"
#include "engine/scene/Scene.h"

// One running request with what belongs to it inside the library.
struct HttpTransfer {
    std::shared_ptr<HttpCall> call;
    // Lies inside the call, which the member above keeps alive.
    const HttpRequest& request;
    CURL* easy = curl_easy_init();
    curl_slist* headers = nullptr;
    std::string form, body;
    bool tooLong = false;
    // Curl writes here during the transfer, so the buffer has to last as long as the handle.
    char reason[CURL_ERROR_SIZE] = "";

    HttpTransfer(std::shared_ptr<HttpCall> call, const HttpRequest& request)
        : call(std::move(call)), request(request) {}
    ~HttpTransfer() {
        // The handle goes first, since it refers to the headers until then.
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }
    void Prepare();
    void PrepareBody();
    std::string Encode(const std::string& text) const;
    HttpAnswer Result(CURLcode code);
};

namespace {
std::size_t Receive(char* bytes, std::size_t size, std::size_t count, void* user) {
    auto& transfer = *static_cast<HttpTransfer*>(user);
    // With maxBytes 10 and 8 bytes held, 2 more fit and 3 set tooLong. Taking fewer bytes than
    // offered makes curl give up the transfer.
    transfer.tooLong = std::int64_t(transfer.body.size() + size * count) > transfer.request.maxBytes;
    if (transfer.tooLong) return 0;
    transfer.body.append(bytes, size * count);
    return size * count;
}
}  // namespace

void HttpTransfer::Prepare() {
    // FinishDone gets only the handle back from curl and finds the transfer through this.
    curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
    // Curl shares the process with other threads, so it must not use signals for its time-outs.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, reason);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Receive);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
    if (const std::string file = Certificates::GetFile(); !file.empty())
        curl_easy_setopt(easy, CURLOPT_CAINFO, file.c_str());
    for (const std::string& header : request.headers) headers = curl_slist_append(headers, header.c_str());
    PrepareBody();
    // Handed over last, because PrepareBody may add to the list and the first header added changes
    // its head from null.
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
}

void HttpTransfer::PrepareBody() {
    // With neither, the request stays a GET.
    if (!request.body && request.form.empty()) return;
    // The fields a = 1 and b = "x y" become a=1&b=x%20y. A body, if present, is sent instead of
    // them.
    for (const auto& [name, value] : request.form)
        form += (form.empty() ? "" : "&") + Encode(name) + "=" + Encode(value);
    const std::string& sent = request.body ? *request.body : form;
    curl_easy_setopt(easy, CURLOPT_POST, 1L);
    // The size is told, so the body may hold zero bytes. Curl keeps only the pointer; form and the
    // request both last as long as the transfer.
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(sent.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, sent.data());
    headers = curl_slist_append(headers, "Expect:");  // some servers never answer the question whether to go on
}

std::string HttpTransfer::Encode(const std::string& text) const {
    char* encoded = curl_easy_escape(easy, text.data(), int(text.size()));
    std::string result = encoded ? encoded : "";
    // The text is curl's own memory and has to go back through curl; null is allowed.
    curl_free(encoded);
    return result;
}

HttpAnswer HttpTransfer::Result(CURLcode code) {
    // Asked before the code, which would only say that writing failed.
    if (tooLong) return {.error = "the answer is longer than " + std::to_string(request.maxBytes) + " bytes"};
    if (code != CURLE_OK) return {.error = *reason ? reason : curl_easy_strerror(code)};
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    // A 404 is an answer too and keeps its body. The body is moved out, so this works once per
    // transfer.
    return {int(status), std::move(body), {}};
}

HttpWorker& HttpWorker::Get() {
    static HttpWorker worker;
    return worker;
}

HttpWorker::HttpWorker() {
    // Curl and the multi handle have to be ready before the thread starts, as Run uses them at
    // once.
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    thread = std::thread([this] { Run(); });
}

HttpWorker::~HttpWorker() {
    {
        std::lock_guard lock(mutex);
        ending = true;
    }
    Wake();
    thread.join();
    // Run has taken the handles out of the multi handle by now, so they can be freed, and the
    // multi handle after them. Calls still under way get no answer.
    transfers.clear();
    curl_multi_cleanup(multi);
}

void HttpWorker::Add(std::shared_ptr<HttpCall> call) {
    {
        std::lock_guard lock(mutex);
        added.push_back(std::move(call));
    }
    Wake();
}

// May be called from any thread. A wake that comes while the thread is busy is kept for its next
// poll, so nothing queued just before it waits is missed.
void HttpWorker::Wake() { curl_multi_wakeup(multi); }

void HttpWorker::Run() {
    for (;;) {
        {
            std::lock_guard lock(mutex);
            if (ending) break;
        }
        // New calls come before the cancelled ones are dropped, so a call cancelled while still
        // queued goes before curl sends anything for it.
        TakeNew();
        DropCancelled();
        int running = 0;
        curl_multi_perform(multi, &running);
        FinishDone();
        constexpr int minute = 60'000;  // it is woken for everything new, and the library shortens it for time-outs
        curl_multi_poll(multi, nullptr, 0, minute, nullptr);
    }
    for (auto& transfer : transfers) curl_multi_remove_handle(multi, transfer->easy);
}

// Runs on the worker's thread and feeds GetProgress through the atomics. Any result but 0 would
// end the transfer.
int HttpWorker::Progress(void* call, std::int64_t total, std::int64_t now, std::int64_t, std::int64_t) {
    static_cast<HttpCall*>(call)->expected = total;
    static_cast<HttpCall*>(call)->received = now;
    return 0;
}

void HttpWorker::TakeNew() {
    std::vector<std::shared_ptr<HttpCall>> taken;
    {
        std::lock_guard lock(mutex);
        // Swapped out so that the lock is short and Add never waits for curl.
        taken.swap(added);
    }
    for (auto& call : taken) {
        auto transfer = std::make_unique<HttpTransfer>(call, call->request);
        transfer->Prepare();
        // Progress is called only when this is switched off.
        curl_easy_setopt(transfer->easy, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(transfer->easy, CURLOPT_XFERINFODATA, call.get());
        curl_easy_setopt(transfer->easy, CURLOPT_XFERINFOFUNCTION, &HttpWorker::Progress);
        curl_multi_add_handle(multi, transfer->easy);
        transfers.push_back(std::move(transfer));
    }
}

void HttpWorker::DropCancelled() {
    std::erase_if(transfers, [&](const auto& transfer) {
        if (!transfer->call->cancelled) return false;
        // The handle has to leave the multi handle before erasing the transfer frees it.
        curl_multi_remove_handle(multi, transfer->easy);
        return true;
    });
}

void HttpWorker::FinishDone() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        HttpTransfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // The answer is made here, while the transfer still exists; the posted function holds only
        // the call and the answer. Finish then runs on the main thread, which is why done and
        // answer need no lock.
        FrameLoop::Post([call = transfer->call, answer = transfer->Result(message->data.result)]() mutable {
            call->Finish(std::move(answer));
        });
        // This makes the message invalid, so its result was read above.
        curl_multi_remove_handle(multi, transfer->easy);
        std::erase_if(transfers, [&](const auto& other) { return other.get() == transfer; });
    }
}
