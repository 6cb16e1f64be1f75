#pragma once
// Web requests whose answers are handed out with the fixed step, and the posting of a record.
//
//     HttpLite::HttpRequest(url, {this, [](Object& page, const HttpLite::Reply& reply, HttpState state) { … }});
#include <optional>
#include <string>

#include "game/core/framework/Singleton.h"
#include "game/features/account/network/NetworkLite.h"

enum class HttpState : int { Idle = 0, Downloading = 1, Error = 2, Finished = 3 };

class HttpLite {
public:
    using Reply = std::optional<std::string>;  // nothing after an error
    // Two are the same when owner and function are. It is skipped when its owner is gone.
    struct HttpDoneCallback {
        Ref<Object> owner;
        void (*function)(Object& owner, const Reply& reply, HttpState state);
        bool operator==(const HttpDoneCallback&) const = default;
    };

    static void Init();  // with GameUpdateUtil; nothing is called back before
    // Posts `postData` when there is one, even an empty one. Ignored while the same callback waits for the same
    // address.
    static void HttpRequest(const std::string& url, HttpDoneCallback callback,
                            std::optional<std::string> postData = {});
    static void CancelHttpRequest(const HttpDoneCallback& callback);
    static void CancelHttpRequest(const std::string& url, const HttpDoneCallback& callback);
    static void ClearHttpRequest();  // all but those made since the last step
    static void ClearThread();       // all
    static int Count();

private:
    static void httpCheck();
};

// Posts records to the setting "weblite.address", and keeps the last reply or error.
class WebLite : public TUSingleton<WebLite> {
public:
    static void Describe(Class<WebLite>& c);
    template <class T>
    void SendWebReq(const T& record) {
        IPostData(Protocol::ProtoBufSerialize(record));
    }
    Routine IPostData(std::string bytes);
    std::string m_info;
};
