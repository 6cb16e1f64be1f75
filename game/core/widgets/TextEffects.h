#pragma once
// Texts with small pictures in them, and effects that spread the characters of the text on the same node.
#include "engine/ui/Text.h"

// Shows a picture for each tag of the asset "datas/comm/emoji", as in "[smile]".
class EmojiText : public Text {
public:
    static void Describe(Class<EmojiText>& c);

protected:
    const TextPictures* GetPictures() const override;
};

// Spreads the characters of each line from where the text is aligned, and moves the lines apart. Off in English.
class ETextSpacing : public MeshEffect {
public:
    static void Describe(Class<ETextSpacing>& c);
    float Spacing = 1, LineSpacing = 0;
    void ModifyShape(Shape2D& shape) override;
};

// Moves every character a little further than the one before.
class TextSpacing : public MeshEffect {
public:
    static void Describe(Class<TextSpacing>& c);
    float textSpacing = 0;
    void ModifyShape(Shape2D& shape) override;
};

// A text that takes the largest size at which all of it fits.
class ShrinkText : public Text {
public:
    static void Describe(Class<ShrinkText>& c);
    int GetVisibleLines() const { return GetLineCount(); }
};
