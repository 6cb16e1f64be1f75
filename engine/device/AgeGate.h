#pragma once
// The platform's check of a player's age and play time, with its own screens.
#include <functional>
#include <string>

class AgeGate {
public:
    static constexpr const char* name = "agegate";
    virtual ~AgeGate() = default;
    // `told` hears every later result on the main thread, as the platform numbers them.
    virtual void Prepare(const std::string& client, std::function<void(int code, std::string text)> told) {}
    virtual void Start(const std::string& player) {}
    virtual void EnterGame() {}
    virtual void Exit() {}
    virtual int GetAge() { return 0; }  // the lower end of the player's age range
};
