/*
 * An interface for reporting player events such as a login, a new role or an unlocked achievement.
 * Each report method has an empty body, so an implementation overrides just those it needs, and a
 * plain Analytics object swallows all reports.
 */
#pragma once
// Reports of what players do. Nothing in the game relies on their arrival.
#include <map>
#include <string>

class Analytics {
public:
    static constexpr const char* name = "analytics";
    using Details = std::map<std::string, std::string>;
    virtual ~Analytics() = default;
    virtual void Start(const std::string& key, const std::string& channel) {}
    virtual void Register(const std::string& device, const std::string& player) {}
    virtual void LogIn(const std::string& device, const std::string& player) {}
    virtual void CreateRole(const std::string& role) {}
    virtual void Unlock(const std::string& player, const std::string& achievement) {}
    virtual void Send(const std::string& event, const Details& details) {}
};
