#pragma once
// A page's surface. Canvases are drawn by sorting order, then in the order of the nodes; inside one, later nodes lie on
// top. A canvas below another follows its place in the tree unless it sorts for itself.
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Canvas : public Component {
public:
    static void Describe(Class<Canvas>& c);
    Canvas();
    ~Canvas() override;

    int sortingOrder = 0;
    // Of no effect on a page's outermost canvas, which always sorts for itself.
    bool ownSorting = false;
    bool IsRoot() const;

    // Pixels for each page unit, and points of the screen seen in the world of the pages, whose middle is the origin.
    static float GetScale();
    static Vec3 ToWorld(Vec2 screen);
    static Vec2 ToScreen(Vec3 world);

    void Enabled() override;
    void Disabled() override;
    void ParentChanged() override { Fill(); }

private:
    friend class PageDrawing;
    void Fill();  // an outermost canvas covers the screen
    std::unique_ptr<class CanvasContent> content;
};

// Fades everything below its node.
class CanvasGroup : public Component {
public:
    static void Describe(Class<CanvasGroup>& c);
    float alpha = 1;
    bool takesHits = true;  // off, nothing below takes the pointer
};

// Cuts off everything below its node at the edges of its rectangle.
class ClipArea : public Component {
public:
    static void Describe(Class<ClipArea>& c);
};
