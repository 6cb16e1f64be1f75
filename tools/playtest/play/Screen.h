#pragma once
// What the player sees now and where a finger can reach it. A widget is named as on its page: "CloseBtn",
// "Parent/Child" where a name is not enough, "Cell#3" for the third shown one of that name in its parent. It is looked
// for on all that is open, the topmost page first.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

// Something that takes a finger and lies open to it.
struct Target {
    enum class Kind { Press, Type, Drag };
    Ref<Node> node;
    Kind kind;
};

class Screen {
public:
    static Node* Find(std::string_view widget);        // one that is shown, or null
    static std::string NameOf(Node& widget);           // the shortest that finds it
    static int OrdinalOf(const Node& widget);          // the number behind "#"; 0 for the only one of its name
    static std::string TextOf(const Node& widget);     // its own text or the first below
    static std::string CaptionOf(const Node& widget);  // all texts below, in one line and without tags

    // A point of the screen where a finger meets the widget: its middle, or a free place when that is covered, as with
    // the ground behind a window.
    static std::optional<Vec2> Reach(const Node& widget);
    static std::string WhyNotReached(std::string_view widget);  // "is covered by UIBag/Shade"
    static std::vector<Target> GetTargets();                    // of the topmost page first

    static bool TakesPress(const Node& widget);

    static std::vector<Node*> GetPages();           // those that are shown
    static std::string PathOf(const Node& widget);  // from its page down
    static Node* PageOf(const Node& widget);        // the node of its outermost canvas
    static int OrderOf(const Node& widget);
    static Node* GetBlocker();  // the topmost picture that takes every finger from all behind it; null without one
};
