#pragma once
// Settings that the makers change after release. Answers arrive on the main thread.
#include <functional>
#include <map>
#include <span>
#include <string>

struct RemoteValue {
    enum Kind { Int = 1, Long = 2, Float = 3, Bool = 4, Text = 5 };
    Kind kind = Text;
    std::string text;
};

class RemoteConfiguration {
public:
    static constexpr const char* name = "remote";
    using Values = std::map<std::string, RemoteValue, std::less<>>;
    virtual ~RemoteConfiguration() = default;
    virtual bool Start() { return false; }
    virtual void SignIn(const std::string& user, std::function<void(bool good)> told);
    // Keys that the service does not know are left out.
    virtual void Fetch(std::span<const std::string> keys, std::function<void(bool good, Values)> told);
};
