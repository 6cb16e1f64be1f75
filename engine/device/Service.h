#pragma once
// Services that a phone or a partner brings: advertisements, remote settings and the like. Each is a small class whose
// plain form answers "not available". The setting "service.NAME" chooses who serves; empty leaves the plain form.
//
//     Service<Analytics>::Get().Send("shop opened", {{"level", "12"}});
//     static const bool known = Service<Analytics>::Add<LogAnalytics>("log");
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/device/Settings.h"

template <class T>
class Service {
public:
    static T& Get() {
        if (!Current()) Current() = Make(Settings::Text(std::string("service.") + T::name));
        return *Current();
    }
    // Another one from now on, for tests; null chooses by the settings again.
    static void Use(std::unique_ptr<T> own) { Current() = std::move(own); }

    template <class Kind>
    static bool Add(std::string_view kind) {
        return Makers().emplace(kind, [] { return std::unique_ptr<T>(std::make_unique<Kind>()); }).second;
    }

private:
    using Maker = std::function<std::unique_ptr<T>()>;
    static std::unique_ptr<T>& Current() {
        static std::unique_ptr<T> current;
        return current;
    }
    static std::map<std::string, Maker, std::less<>>& Makers() {
        static std::map<std::string, Maker, std::less<>> makers;
        return makers;
    }
    static std::unique_ptr<T> Make(const std::string& kind) {
        if (auto found = Makers().find(kind); found != Makers().end()) return found->second();
        if (!kind.empty()) Log::Error("there is no {0} service of the kind {1}", T::name, kind);
        return std::make_unique<T>();
    }
};
