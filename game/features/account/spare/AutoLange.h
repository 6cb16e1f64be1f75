#pragma once
// Two small components for scenes and scripts: a text that is told its number, and a follower.
#include "engine/draw/Font.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

class ETextSpacing;

// Shows a numbered text in the font and letter spacing of the language. Unlike "#number" on a page, it does not follow
// a later change of the language.
class AutoLange : public Component {
public:
    static void Describe(Class<AutoLange>& c);
    Ref<ETextSpacing> spaceScript;
    FontRole simpleType = FontRole::Simplified, taiwType = FontRole::Traditional, engType = FontRole::English;
    int id = 0;

    void SetContent(int pageText);  // shown in the next frame

private:
    Routine Refresh();
};

// Takes the place and the turn of another node in each frame.
class ObjSubstitute : public Component {
public:
    static void Describe(Class<ObjSubstitute>& c);
    Ref<Node> obj;
    void Frame() override;
};
