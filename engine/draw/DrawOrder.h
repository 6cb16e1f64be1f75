#pragma once
// What a frame is made of, in drawing order: cameras below the pages, the pages, cameras above them. Models, effects
// and other things that are no widgets may also stand inside a page, between its widgets.
#include <functional>

#include "engine/base/Math.h"

class DrawOrder {
public:
    static constexpr int Worlds = 0, Pages = 100, Above = 200;
    // Called in each frame that is drawn, the smallest order first, with the screen as the current target.
    static bool Add(int order, std::function<void()> draw);
    // Called before, also in frames that are not drawn.
    static bool Prepare(std::function<void()> work);
    // Everything, from clearing to showing. Part of each frame.
    static void DrawFrame();
    static void SetBackground(Color color);

    // What a page covers, in its own units, its middle at the world's origin: 750 x 1334, and more height on taller
    // screens, more width on wider ones. An orthographic camera of this size that looks along z sees pages as they are
    // drawn.
    static Vec2 GetPageSize();
    static float GetPageScale();  // pixels for each unit
};

// How a page sees what stands in it: its nodes' world places are in page units.
struct PageView {
    Mat4 view{1}, projection{1};
    float alpha = 1;  // of the groups above it
};

// Base of a component that draws itself between the widgets of the page it stands in. The page finds it by its place
// among the nodes, calls it after the widgets before it, and has cleared the depth. World cameras leave it out.
class DrawnInPage {
public:
    virtual ~DrawnInPage() = default;
    virtual void DrawInPage(const PageView& view) = 0;
    // Other than 0, it is drawn among the canvases by this order and no longer by its place.
    virtual int GetSortingOrder() const { return 0; }
    bool IsInPage() const { return inPage; }

private:
    friend class PageDrawing;
    bool inPage = false;
};
