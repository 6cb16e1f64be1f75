/*
 * Keeps the looks that shaders offer and fills materials from them. Make, GetShared and Load go
 * through SetShader, which copies a look's properties into the material; the property setters then
 * change only entries already in that list, so a shader has to be chosen first. Apply hands the
 * values to a shader's uniforms. SetShader and each property setter that finds its entry raise the
 * version.
 */
#include "engine/draw/Material.h"

#include <map>
#include <pugixml.hpp>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"

static const bool materialKnown = AssetKind::Register<Material>(".material", &Material::Load);

// Built on the first call, so AddLook works even from a static initialiser in another file. The
// plain look must stay first, because SetShader falls back on the first entry.
static std::vector<ShaderLook>& Looks() {
    static std::vector<ShaderLook> looks = {
        {"Plain", {{"_Color", MaterialProperty::Kind::Color, Vec4(1)}, {"_MainTex", MaterialProperty::Kind::Picture}}}};
    return looks;
}

// SetShader takes the first look of a name, so a second one under the same name is never chosen.
bool Material::AddLook(ShaderLook look) {
    Looks().push_back(std::move(look));
    return true;
}

std::shared_ptr<Material> Material::Make(std::string_view shader) {
    auto material = std::make_shared<Material>();
    material->SetShader(shader);
    return material;
}

// Makes a material on the first request for a name and keeps it. An unknown name gets its own
// entry with the plain look, so its error is logged once. The reference stays valid: a map does
// not move its entries, and none is erased.
const std::shared_ptr<Material>& Material::GetShared(std::string_view shader) {
    static std::map<std::string, std::shared_ptr<Material>, std::less<>> shared;
    auto found = shared.find(shader);
    if (found == shared.end()) found = shared.emplace(shader, Make(shader)).first;
    return found->second;
}

// Pictures are shared with the original, values are not. The version starts again at 0.
std::shared_ptr<Material> Material::Copy() const {
    auto copy = std::make_shared<Material>();
    copy->shader = shader;
    copy->properties = properties;
    copy->queue = queue;
    return copy;
}

void Material::SetShader(std::string_view name) {
    const std::vector<ShaderLook>& looks = Looks();
    auto look = std::find_if(looks.begin(), looks.end(), [&](const ShaderLook& entry) { return entry.name == name; });
    if (look == looks.end()) {
        Log::Error("there is no shader {0}", name);
        look = looks.begin();
    }
    // The old values are set aside because the list restarts from the look's first values; one
    // returns only where both name and kind match.
    std::vector<MaterialProperty> before = std::move(properties);
    properties = look->properties;
    for (MaterialProperty& property : properties) {
        // Four zeros count as no scale given and become scale 1, offset 0. This runs before the
        // old values return, so a kept picture's scale wins.
        if (property.kind == MaterialProperty::Kind::Picture && property.value == Vec4(0))
            property.value = {1, 1, 0, 0};
        for (const MaterialProperty& old : before)
            if (old.name == property.name && old.kind == property.kind) property = old;
    }
    shader = look->name;
    queue = look->queue;
    ++version;
}

const MaterialProperty* Material::Find(std::string_view property) const {
    for (const MaterialProperty& entry : properties)
        if (entry.name == property) return &entry;
    return nullptr;
}

// A missing name changes nothing and leaves the version alone. The kind is not checked here.
template <class F>
void Material::Change(std::string_view property, F change) {
    for (MaterialProperty& entry : properties) {
        if (entry.name != property) continue;
        change(entry);
        ++version;
    }
}

Vec4 Material::GetVector(std::string_view property) const {
    const MaterialProperty* found = Find(property);
    return found ? found->value : Vec4(0);
}
float Material::GetFloat(std::string_view property) const { return GetVector(property).x; }
Color Material::GetColor(std::string_view property) const {
    const MaterialProperty* found = Find(property);
    return found ? Color{found->value.x, found->value.y, found->value.z, found->value.w} : Color();
}
std::shared_ptr<Texture> Material::GetPicture(std::string_view property) const {
    const MaterialProperty* found = Find(property);
    return found ? found->picture : nullptr;
}
Vec2 Material::GetScale(std::string_view property) const {
    const Vec4 value = GetVector(property);
    return {value.x, value.y};
}
Vec2 Material::GetOffset(std::string_view property) const {
    const Vec4 value = GetVector(property);
    return {value.z, value.w};
}

void Material::SetVector(std::string_view property, Vec4 value) {
    Change(property, [&](MaterialProperty& entry) { entry.value = value; });
}
void Material::SetFloat(std::string_view property, float value) { SetVector(property, Vec4(value, 0, 0, 0)); }
void Material::SetColor(std::string_view property, Color value) {
    SetVector(property, {value.r, value.g, value.b, value.a});
}
void Material::SetPicture(std::string_view property, std::shared_ptr<Texture> picture) {
    Change(property, [&](MaterialProperty& entry) { entry.picture = picture; });
}
// Scale lies in x and y, offset in z and w, so either setter leaves the other's half alone.
void Material::SetScale(std::string_view property, Vec2 value) {
    Change(property, [&](MaterialProperty& entry) { entry.value.x = value.x, entry.value.y = value.y; });
}
void Material::SetOffset(std::string_view property, Vec2 value) {
    Change(property, [&](MaterialProperty& entry) { entry.value.z = value.x, entry.value.w = value.y; });
}

// A picture takes a unit even when white stands in for it, so the numbering does not depend on
// which are set: from unit 3 on, two pictures take 3 and 4.
void Material::Apply(const Shader& target, int unit) const {
    for (const MaterialProperty& property : properties) {
        const int uniform = target.Find(property.name);
        if (property.kind == MaterialProperty::Kind::Float) target.Set(uniform, property.value.x);
        if (property.kind == MaterialProperty::Kind::Color) target.Set(uniform, property.value);
        if (property.kind != MaterialProperty::Kind::Picture) continue;
        target.Set(property.name + "_ST", property.value);
        (property.picture ? property.picture : Texture::White())->Bind(unit);
        target.Set(uniform, unit++);
    }
}

std::shared_ptr<Material> Material::Load(Bundle&, std::string_view name, std::string bytes) {
    pugi::xml_document document;
    const pugi::xml_node element = document.load_string(bytes.c_str()) ? document.first_child() : pugi::xml_node();
    if (!element) {
        Log::Error("the material {0} cannot be read", name);
        return nullptr;
    }
    // The shader is set before the loop, wherever its attribute stands, because the other
    // attributes are checked against its properties.
    auto material = Make(element.attribute("shader").as_string("Plain"));
    for (const pugi::xml_attribute attribute : element.attributes()) {
        const std::string_view key = attribute.name(), text = attribute.value();
        const MaterialProperty* property = material->Find(key);
        Color color;
        // Comes after Make, so it replaces the look's queue. An attribute that is unknown or no
        // colour is logged, and the others still count.
        if (key == "queue")
            material->queue = attribute.as_int();
        else if (key == "shader")
            continue;
        else if (!property)
            Log::Error("{0}: the shader {1} has no {2}", name, material->shader, key);
        else if (property->kind == MaterialProperty::Kind::Picture)
            material->SetPicture(key, Assets::Load<Texture>(text));
        else if (property->kind == MaterialProperty::Kind::Float)
            material->SetFloat(key, attribute.as_float());
        else if (ReadColor(text, color))
            material->SetColor(key, color);
        else
            Log::Error("{0}: {1} is no colour", name, text);
    }
    return material;
}
