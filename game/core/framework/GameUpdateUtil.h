#pragma once
// Lets plain objects be called each frame, after it, or each fixed step, with its length in seconds. Lives through
// scene changes and keeps the connection to the message server.
#include "engine/base/Signal.h"
#include "game/core/framework/Singleton.h"

class GameUpdateUtil : public TUSingleton<GameUpdateUtil> {
public:
    static void Describe(Class<GameUpdateUtil>& c);
    using TimeCallback = std::function<void(float seconds)>;
    void RegisterUpdate(Ref<Object> owner, TimeCallback callback) { m_updateCallback.Add(owner, std::move(callback)); }
    void RegisterLateUpdate(Ref<Object> owner, TimeCallback callback) {
        m_lateCallback.Add(owner, std::move(callback));
    }
    void RegisterFixedUpdate(Ref<Object> owner, TimeCallback callback) {
        m_fixedCallback.Add(owner, std::move(callback));
    }
    void UnregisterUpdate(Ref<Object> owner) { m_updateCallback.Remove(owner); }
    void UnregisterFixedUpdate(Ref<Object> owner) { m_fixedCallback.Remove(owner); }

    void Created() override;
    void Frame() override { m_updateCallback.Raise(float(Clock::Delta())); }
    void LateFrame() override { m_lateCallback.Raise(float(Clock::Delta())); }
    void FixedStep() override { m_fixedCallback.Raise(float(Clock::fixedStep)); }
    void Destroyed() override;

private:
    Signal<float> m_updateCallback, m_lateCallback, m_fixedCallback;
};
