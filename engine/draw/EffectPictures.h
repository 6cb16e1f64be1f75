#pragma once
// The small white pictures that particles, trails and lines are made of. Worked out when the first effect is drawn; all
// lie in one texture, so that different effects share a draw call.
#include <memory>
#include <string_view>

#include "engine/draw/Material.h"

class EffectPictures {
public:
    // glow dot spark star smoke ring shock slash streak leaf flake shard rune crack forks beam arrow plus swirl
    static const std::shared_ptr<Texture>& GetTexture();
    // The look "Effect" with this texture, or another one; shared by all who ask. On the floor it is drawn with the
    // marks.
    static std::shared_ptr<Material> GetMaterial(const std::shared_ptr<Texture>& texture = nullptr,
                                                 bool onFloor = false);
    static Area Find(std::string_view name);  // its place in the texture; a glow when there is none of that name
    // What is not empty of the picture at that place, in shares of its size. All of it when the material shows another
    // texture or moves this one.
    static Area FindShown(const Material& material, const Area& uv);
};
