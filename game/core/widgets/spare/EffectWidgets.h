#pragma once
// Components for effects that stand inside pages, and for what is drawn above or below.
#include "engine/draw/Renderer.h"

// Raises the drawing queue of every material below its node.
class UIRenderQueue : public Component {
public:
    static void Describe(Class<UIRenderQueue>& c);
    int renderQueue = 5;
    void Started() override;
};

// Puts its node on a chosen drawing order: as a canvas, or whatever is drawn below it.
class UIDepth : public Component {
public:
    static void Describe(Class<UIDepth>& c);
    int order = 0;
    bool isUI = false;
    void Started() override;
};

// Plays the frames of a picture that holds them in rows.
class UVScoll : public Component {
public:
    static void Describe(Class<UVScoll>& c);
    Ref<Renderer> render;
    float scollSpeed = 5;  // frames a second
    int xCount = 4, yCount = 4;
    float offsetx = 0, offsety = 0;  // of the picture, in shares of its size
    Vec2 singleTexSize{0};
    void Started() override;
    void Frame() override;
};

// Moves and stretches a material's picture steadily.
class UVOffset : public Component {
public:
    static void Describe(Class<UVOffset>& c);
    float tilingXSpeed = 0, tilingYSpeed = 0, xoffsetSpeed = 0, yoffsetSpeed = 0;  // a second
    Ref<Renderer> render;
    void Started() override { render = GetNode().Get<Renderer>(); }
    void Frame() override;
};
