#pragma once
// The shaders of the world, by the names that materials use.
#include "engine/draw/Gpu.h"

class WorldShaders {
public:
    enum class Use { Figure, FigureShadow, Effect };
    // Made at the first use.
    static const Shader& Get(std::string_view look, Use use);
    // Makes those of a look now, where anything is drawn.
    static void Prepare(std::string_view look);
};
