#pragma once
// The steps of the guide that a page answers while it is open. The guide's hole follows the row's widget; the tap there
// runs the row's action and records the step as done. A step that is done does nothing, unless it is shown again.
//
//     GuideSteps::Offer(scope, {{4003, CtrlUI->BtnLeftCreate},   presses that button
//                               {2003, [this] { return FirstCell(); }, [this] { PutOnFirst(); }}});
#include <functional>
#include <vector>

#include "game/features/common/Widgets.h"
#include "game/features/guide/GuideSys.h"

class Scope;

class GuideSteps {
public:
    // A widget of the page, or a function that finds one that comes and goes, such as the cell of a list.
    struct Spot : std::function<Widget()> {
        using std::function<Widget()>::function;
        template <class T>
        Spot(const Ref<T>& widget) : function([found = Widget(widget)] { return found; }) {}
    };
    struct Row {
        std::uint32_t step;
        Spot spot;
        std::function<void()> action = {};  // empty: the widget is pressed
    };
    static void Offer(Scope& scope, std::vector<Row> rows);
};
