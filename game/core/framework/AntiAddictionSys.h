#pragma once
// Lets a new player in through the platform's check of his age.
#include <functional>

#include "game/core/framework/Singleton.h"

class AntiAddictionSys : public TUSingleton<AntiAddictionSys> {
public:
    static void Describe(Class<AntiAddictionSys>& c);
    // `mayPlay` is called once the player is known to be old enough, and never for a minor.
    void StartAnti(std::function<void(bool)> mayPlay);
    void ReqAnti();
    void Logout();

private:
    void Answered(int code);
    std::function<void(bool)> m_mayPlay;
};
