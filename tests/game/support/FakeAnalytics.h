#pragma once
// An analytics service that keeps what it is told, while the object lives. An event reads "name key=value key=value",
// with the keys in sorted order; an achievement is its text.
#include <utility>
#include <vector>

#include "engine/device/Analytics.h"
#include "engine/device/Service.h"

class FakeAnalytics {
public:
    using Reports = std::vector<std::string>;
    FakeAnalytics() { Service<Analytics>::Use(std::make_unique<Server>(reports)); }
    FakeAnalytics(const FakeAnalytics&) = delete;
    ~FakeAnalytics() { Service<Analytics>::Use(nullptr); }

    Reports Take() { return std::exchange(reports, {}); }  // since the last call

private:
    struct Server : Analytics {
        explicit Server(Reports& reports) : reports(reports) {}
        void Register(const std::string&, const std::string& player) override {
            reports.push_back("register " + player);
        }
        void LogIn(const std::string&, const std::string& player) override { reports.push_back("login " + player); }
        void CreateRole(const std::string& role) override { reports.push_back("role " + role); }
        void Unlock(const std::string&, const std::string& achievement) override { reports.push_back(achievement); }
        void Send(const std::string& event, const Details& details) override {
            reports.push_back(event);
            for (const auto& [key, value] : details) reports.back() += " " + key + "=" + value;
        }
        Reports& reports;
    };
    Reports reports;
};
