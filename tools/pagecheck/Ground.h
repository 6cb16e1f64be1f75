#pragma once
// The colours that sprites have in their middle, read from their atlas without drawing: what texts lie on.
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/draw/Picture.h"
#include "engine/ui/Image.h"

class Grounds {
public:
    // The image's mean colour, or nothing where it is mostly see-through.
    std::optional<Color> GetColor(const Image& image);

private:
    std::map<const Sprite*, std::optional<Color>> known;
};

// How well one colour can be told from another: 1 not at all, 21 black on white.
float GetContrast(Color a, Color b);
