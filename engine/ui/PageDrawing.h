#pragma once
// Draws all canvases and finds what lies under the pointer. Each canvas keeps a flat list of what it shows, made anew
// when its tree changes, and finished triangles, made anew when anything in the list changed or moved.
#include <memory>
#include <optional>
#include <vector>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Painter.h"
#include "engine/ui/Canvas.h"

class Graphic;
class Rect;

class CanvasContent {
public:
    explicit CanvasContent(Canvas& canvas) : canvas(canvas) {}
    ~CanvasContent();

    bool Update();  // answers whether it may look different now
    void UpdateUnseen();
    void Repaint() { painted = false; }  // at the next Update
    int GetCovered() const;              // by a Backdrop: pixels from the screen's lower edge on
    void Draw();
    // From the topmost on; answers false when `take` has enough.
    void FindHits(Vec2 screen, std::vector<Node*>& hits);
    const std::vector<DrawnInPage*>& GetSorted() const { return sorted; }
    void DrawInPage(DrawnInPage& insert) const;

private:
    struct Group {
        const CanvasGroup* source;
        int outer;  // -1 for none
        float alpha;
        bool takesHits;
    };
    struct Clip {
        const Rect* rect;
        int outer;
        Area area;  // pixels
    };
    struct Element {
        Node* node;
        Graphic* graphic;  // null for what is only pressed, or stands in the page by itself
        DrawnInPage* insert;
        int group, clip;
        int part;  // of the painter, behind an insert
        std::uint32_t place = 0, shape = 0;
        bool shown = false, isBackdrop = false;
    };
    // Whether the lists still hold what there is to show.
    bool IsCurrent() const;
    std::vector<Ref<Component>> FindAround() const;
    void Collect();
    void CollectAbove(int& group, int& clip);
    void CollectNode(Node& node, int group, int clip);
    void AddComponents(Node& node, int group, int clip);
    int AddGroup(const CanvasGroup& source, int outer);
    int AddClip(const Rect& rect, int outer);
    bool UpdateSurroundings();
    bool UpdateElement(Element& element);
    void Paint();
    std::optional<Area> GetClip(int clip) const;
    float GetAlpha(int group) const { return group < 0 ? 1 : groups[std::size_t(group)].alpha; }

    Canvas& canvas;
    std::uint32_t tree = 0;
    bool collected = false;
    bool painted = false;  // since the elements were collected, which a hit test may do between two pictures
    std::vector<Element> elements;
    std::vector<Group> groups;
    std::vector<Clip> clips;
    std::vector<DrawnInPage*> sorted;                      // drawn among the canvases
    std::vector<Ref<Component>> around;                    // groups and clips above, innermost first
    std::vector<std::pair<const Canvas*, bool>> canvases;  // below, and whether they are drawn by themselves
    Painter painter;
};

class PageDrawing {
public:
    static void Add(Canvas& canvas);
    static void Remove(Canvas& canvas);
    static void Update();  // layout and triangles
    static void Draw();
    static std::vector<Node*> FindHits(Vec2 screen);

private:
    friend class CanvasContent;
    static std::vector<Canvas*> GetOrdered();
    static bool UpdateContents(bool redrawAll);
    static void SetInPage(DrawnInPage& insert, bool on) { insert.inPage = on; }
};
