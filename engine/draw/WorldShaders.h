#pragma once
// The shaders of the world, by the names that materials use. Drawing in software runs both sides of every branch, so
// what not all figures need is left out of a shader rather than skipped in it.
#include "engine/draw/Gpu.h"

class WorldShaders {
public:
    enum class Use { Figure, FigureShadow, Effect };
    struct Needs {
        bool joints = false;   // some of the figures are posed
        bool picture = false;  // a figure's material has one; some quads of an effect show it
        bool glyphs = false;   // some quads of an effect are characters
        bool dots = false;     // some of the figures are see-through
        auto operator<=>(const Needs&) const = default;
    };
    // Made at the first use.
    static const Shader& Get(std::string_view look, Use use, Needs needs);
    // Makes the usual ones of a look now, where anything is drawn.
    static void Prepare(std::string_view look);
};
