#pragma once
// Bases of managers that exist once: a plain object made on first access, and a component whose first one counts.
// Both are read as Manager::Instance()->Call() and take their listeners along when they go.
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/Scope.h"

// class AccountMag : public TSingleton<AccountMag> { … };
template <class T>
class TSingleton : public Object {
public:
    static T* Instance() {
        if (!m_instance) m_instance = new T;
        return m_instance;
    }
    // Ends this manager; the next access makes a fresh one.
    virtual void Clean() {
        StopListening(this);
        if (m_instance != this) return;
        Retire();
        // It may be in the middle of a call, so its memory stays until the next one is ended.
        delete std::exchange(m_ended, std::exchange(m_instance, nullptr));
    }

private:
    inline static T* m_instance = nullptr;
    inline static T* m_ended = nullptr;
};

// class UIManager : public TUSingleton<UIManager> { … };
template <class T>
class TUSingleton : public Component {
public:
    // Reads as empty before the first component is created and after it is destroyed.
    static Ref<T> Instance() { return m_instance; }
    static void QuitGame() { FrameLoop::Quit(); }

    // The first one created wins. Classes that override these hooks call them first.
    void Created() override {
        if (!m_instance) m_instance = static_cast<T*>(this);
    }
    void Destroyed() override { StopListening(this); }

private:
    inline static Ref<T> m_instance;
};
