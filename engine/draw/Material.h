#pragma once
// How a surface looks: a shader by its name and values for the properties that this shader has. Shared by everybody who
// holds it; whoever wants a look of his own takes a Copy.
//
// A ".material" entry is one element whose attributes are the properties: colours as #rrggbbaa, pictures by path:
//     <Material shader="Sky" _TopColor="#3d7fc9" _MainTex="textures/clouds" queue="1000"/>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Gpu.h"

struct MaterialProperty {
    enum class Kind { Float, Color, Picture };  // colours also hold plain vectors
    std::string name;  // also the uniform's: "_Color"; a picture adds NAME_ST, scale and offset
    Kind kind = Kind::Float;
    Vec4 value{0};  // of a picture: scale, offset
    std::shared_ptr<Texture> picture = nullptr;
};

// A name that materials can take for their shader, with the properties it offers and their first values.
struct ShaderLook {
    std::string name;
    std::vector<MaterialProperty> properties;
    int queue = 2000;  // smaller ones are drawn first; from 2500 on by distance, farthest first
};

class Material : public Asset {
public:
    static bool AddLook(ShaderLook look);  // by the library that draws it
    // An unknown shader is logged and becomes the plain one.
    static std::shared_ptr<Material> Make(std::string_view shader);
    // The one that everybody without a material of his own shows.
    static const std::shared_ptr<Material>& GetShared(std::string_view shader);
    static std::shared_ptr<Material> Load(Bundle& bundle, std::string_view name, std::string bytes);
    std::shared_ptr<Material> Copy() const;

    const std::string& GetShader() const { return shader; }
    void SetShader(std::string_view name);  // keeps the values of properties that both have
    int GetQueue() const { return queue; }
    void SetQueue(int value) { queue = value; }

    // Asking for a property that the shader lacks gives 0, white or null; setting one does nothing.
    bool Has(std::string_view property) const { return Find(property); }
    float GetFloat(std::string_view property) const;
    void SetFloat(std::string_view property, float value);
    Color GetColor(std::string_view property) const;
    void SetColor(std::string_view property, Color value);
    Vec4 GetVector(std::string_view property) const;
    void SetVector(std::string_view property, Vec4 value);
    std::shared_ptr<Texture> GetPicture(std::string_view property) const;
    void SetPicture(std::string_view property, std::shared_ptr<Texture> picture);
    Vec2 GetOffset(std::string_view property) const;  // of a picture, in shares of its size
    void SetOffset(std::string_view property, Vec2 value);
    Vec2 GetScale(std::string_view property) const;
    void SetScale(std::string_view property, Vec2 value);

    // Rises with every change, for those who keep something made from it.
    int GetVersion() const { return version; }
    // Sets the uniforms that bear the properties' names; pictures take texture units from `unit` on.
    void Apply(const Shader& target, int unit) const;

private:
    const MaterialProperty* Find(std::string_view property) const;
    template <class F>
    void Change(std::string_view property, F change);
    std::string shader;
    std::vector<MaterialProperty> properties;
    int queue = 2000, version = 0;
};
