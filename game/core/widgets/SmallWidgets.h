#pragma once
// Small components that page and effect templates carry.
#include "engine/base/Rec.h"
#include "engine/ui/Text.h"

// Turns its node, as waiting signs do.
class UIRotate : public Component {
public:
    static void Describe(Class<UIRotate>& c);
    float rotate_speed = 5;  // a hundred degrees a second each
    void Frame() override;
};

// Shows how many frames a second are drawn, in the text on its node.
class ShowFPS : public Component {
public:
    static void Describe(Class<ShowFPS>& c);
    float updateInterval = 0.5f;
    void Created() override;
    void Frame() override;

private:
    double lastInterval = 0;
    int frames = 0;
    float fps = 0;
};

// Spreads its children in steps along x; run by hand on a template.
class Table : public Component {
public:
    static void Describe(Class<Table>& c);
    List<Ref<Node>> childs;
    int width = 1;
    float offset = 0.1f;
    void Set();
    void Started() override;
};

// Writes the places of its children to the log; run by hand on a template.
class PrintChildrenLocation : public Component {
public:
    static void Describe(Class<PrintChildrenLocation>& c);
    void Print();
};
