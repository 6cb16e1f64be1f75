#pragma once
// The thread behind Http: one for all transfers, started with the first and asleep while there is none.
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/Http.h"

struct HttpTransfer;

class HttpWorker {
public:
    static HttpWorker& Get();
    ~HttpWorker();
    void Add(std::shared_ptr<HttpCall> call);
    void Wake();

private:
    HttpWorker();
    void Run();
    void TakeNew();
    void DropCancelled();
    void FinishDone();
    static int Progress(void* call, std::int64_t total, std::int64_t now, std::int64_t, std::int64_t);

    void* multi;                                           // CURLM
    std::vector<std::unique_ptr<HttpTransfer>> transfers;  // of the thread alone
    std::mutex mutex;
    std::vector<std::shared_ptr<HttpCall>> added;
    bool ending = false;
    std::thread thread;
};
