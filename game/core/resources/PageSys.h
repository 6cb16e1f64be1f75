#pragma once
// Bases of systems that show one page. Entering fetches the page, listens, binds and draws; leaving undoes exactly
// that. A system says what its buttons do:
//
//     class SignSys : public OverlapPageSys<SignSys, UISignPageView> {
//         void AddListener() override { scope.Listen(Pb::CNetMsgID::E_UpdateMonthSign, [this] { Draw(); }); }
//         void BindFunc() override {
//             Bind({{CtrlUI->CloseBtn, ClickSound::Close, [this] { Close(); }},
//                   {CtrlUI->SignBtn, ClickSound::Button, [this] { Sign(); }}});
//         }
//         void Draw() override;
//     };
#include <functional>
#include <vector>

#include "engine/ui/Canvas.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/GameSys.h"
#include "game/core/framework/Scope.h"
#include "game/core/resources/UIManager.h"
#include "game/core/widgets/UIEventListener.h"

enum class ClickSound : std::uint32_t { None = 0, Close = 11300104, Button = 11300106 };

struct ButtonRow {
    ButtonRow(Ref<Node> button, ClickSound sound, std::function<void()> action)
        : button(button), sound(sound), action(std::move(action)) {}
    template <class T>
    ButtonRow(Ref<T> widget, ClickSound sound, std::function<void()> action)
        : ButtonRow(widget ? Ref<Node>(widget->GetNode()) : Ref<Node>(), sound, std::move(action)) {}
    Ref<Node> button;
    ClickSound sound;
    std::function<void()> action;
};

// Buttons of an open page: each press plays its sound and runs its action, until they are released.
class BoundButtons {
public:
    static constexpr double restSeconds = 0.6;

    BoundButtons() = default;
    BoundButtons(const BoundButtons&) = delete;
    ~BoundButtons() { Release(); }
    void Bind(std::vector<ButtonRow> rows);
    void Rest();  // for a window that opens by itself: for a moment, a finger that is busy elsewhere presses none
    void Release();

private:
    std::vector<Ref<Node>> bound;
    double restsUntil = 0;  // unscaled time
};

template <class Base, class View>
class WithPage : public Base {
public:
    bool HasPage() const override { return true; }
    const Ref<View>& GetView() const { return CtrlUI; }  // empty while it is left

protected:
    using Page = WithPage;  // what a system calls when it adds to a step: Page::SysEnter()
    virtual void Draw() {}  // fills the page; also called by listeners when something changed

    void SysEnter() override {
        if (!CtrlUI) CtrlUI = UIManager::Instance()->template GetUI<View>(View::pagePath);
        if (!CtrlUI) return;
        if constexpr (requires { this->order; }) TakeOrder();
        this->AddListener();
        this->BindFunc();
        Draw();
    }
    void SysLeave() override {
        scope.End();
        buttons.Release();
        if (CtrlUI) CtrlUI->UILeave();
        CtrlUI = nullptr;
        Base::SysLeave();
    }
    void Bind(std::vector<ButtonRow> rows) { buttons.Bind(std::move(rows)); }
    void Rest() { buttons.Rest(); }

    Ref<View> CtrlUI;  // while entered
    Scope scope;       // ends with the page

private:
    // An overlay stands where SetSortingOrder asked for, until it is left.
    void TakeOrder() {
        auto* canvas = CtrlUI->GetNode().template Get<Canvas>();
        if (!canvas) return;
        if (this->sortingOrder == -1) this->sortingOrder = canvas->sortingOrder;
        canvas->sortingOrder = this->order != -1 ? this->order : this->sortingOrder;
    }
    BoundButtons buttons;
};

template <class Self, class View>
using PageSys = WithPage<GameSys<Self>, View>;
template <class Self, class View>
using OverlapPageSys = WithPage<GameOverlapSys<Self>, View>;
