/*
 * Four small components that share no state. UIRotate and ShowFPS work by themselves in every
 * Frame, while Table and PrintChildrenLocation wait for a call of their described methods.
 * Table::Set moves the nodes that Started put in its list.
 */
#include "game/core/widgets/SmallWidgets.h"

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Scene.h"

DESCRIBED(UIRotate);
DESCRIBED(ShowFPS);
DESCRIBED(Table);
DESCRIBED(PrintChildrenLocation);

void UIRotate::Describe(Class<UIRotate>& c) { c.base<Component>().field("rotate_speed", &UIRotate::rotate_speed); }

void UIRotate::Frame() {
    // At the default speed of 5 a frame of 0.02 seconds turns by 5 * 100 * 0.02 = 10 degrees.
    const float angle = rotate_speed * 100 * float(Clock::Delta()) * toRadians;
    // The rotation is built on last frame's result, so it is normalized to keep rounding errors
    // from adding up.
    GetNode().SetLocalRotation(glm::normalize(GetNode().GetLocalRotation() * glm::angleAxis(angle, Vec3(0, 0, 1))));
}

void ShowFPS::Describe(Class<ShowFPS>& c) { c.base<Component>().field("updateInterval", &ShowFPS::updateInterval); }

void ShowFPS::Created() {
    lastInterval = Clock::Real();
    GetNode().GetOrAdd<Text>()->SetFontSize(18);
}

void ShowFPS::Frame() {
    frames += FrameLoop::IsWorthDrawing();
    const double now = Clock::Real();
    if (now <= lastInterval + updateInterval) return;
    // Divides by the time that really passed, not by updateInterval: 30 frames in 0.6 seconds give
    // 50.
    fps = float(frames / (now - lastInterval));
    frames = 0;
    lastInterval = now;
    if (auto* text = GetNode().Get<Text>()) text->SetText(Format("<color=\"white\">FPS:{0:0.00}</color>", fps));
}

void Table::Describe(Class<Table>& c) {
    c.base<Component>().field("width", &Table::width).field("offset", &Table::offset).method("Set", &Table::Set);
}

void Table::Started() {
    childs.clear();
    for (Node* child : GetNode().GetChildren()) childs.Add(child);
}

void Table::Set() {
    for (int i = 0; i < childs.Count(); ++i) {
        const Ref<Node>& child = childs[std::size_t(i)];
        // Whole-number division makes the steps: with width 3 and offset 0.1, children 0 to 2 move
        // by 0.1 and children 3 to 5 by 0.2. The step is added to the present place, so a second
        // call moves them again.
        const float way = offset * float(1 + i / std::max(width, 1));
        if (child) child->SetLocalPosition(child->GetLocalPosition() + Vec3(way, 0, 0));
    }
}

void PrintChildrenLocation::Describe(Class<PrintChildrenLocation>& c) {
    c.base<Component>().method("Print", &PrintChildrenLocation::Print);
}

void PrintChildrenLocation::Print() {
    std::string lines;
    for (const Node* child : GetNode().GetChildren())
        lines += Format("{0};{1}\n", child->GetLocalPosition().x, child->GetLocalPosition().y);
    Log::Info("{0}", lines);
}
