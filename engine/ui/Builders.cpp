// Elements of page templates. Every node knows its place:
//     size="300 60"        at="0 -20" from its anchor to its pivot
//     anchor="top right"   where it hangs: top, bottom, left, right; "wide" and "tall" stretch it with the parent, and
//                          size then says by how much it is larger. The pivot follows unless pivot="x y" is given.
//     fill="0"             covers the parent but for a margin; four numbers are left, bottom, right, top. With a width
//                          beside it, it is that wide, in the middle; 0 is as wide as the parent
// The rest of an element's attributes are the described fields of its widget.
#include "engine/assets/Assets.h"
#include "engine/draw/Material.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

namespace {
using Element = Template::Element;

template <int count>
std::optional<std::array<float, count>> Take(const Element& element, std::string_view name) {
    const auto text = element.Take(name);
    std::array<float, count> numbers{};
    if (!text) return std::nullopt;
    if (ReadNumbers(*text, numbers.data(), count)) return numbers;
    if (ReadNumbers(*text, numbers.data(), 1)) {
        numbers.fill(numbers[0]);
        return numbers;
    }
    element.Complain(Format("{0}=\"{1}\" does not fit", name, *text));
    return std::nullopt;
}

void ReadAnchor(Rect& rect, const Element& element, std::string_view words) {
    Vec2 min(0.5f), max(0.5f);
    std::size_t at = 0;
    while (at < words.size()) {
        const std::size_t end = std::min(words.find(' ', at), words.size());
        const std::string_view word = words.substr(at, end - at);
        at = end + 1;
        if (word == "left")
            min.x = max.x = 0;
        else if (word == "right")
            min.x = max.x = 1;
        else if (word == "bottom")
            min.y = max.y = 0;
        else if (word == "top")
            min.y = max.y = 1;
        else if (word == "wide")
            min.x = 0, max.x = 1;
        else if (word == "tall")
            min.y = 0, max.y = 1;
        else
            element.Complain(Format("anchor=\"{0}\": {1} is no side", words, word));
    }
    rect.SetAnchors(min, max);
    rect.SetPivot((min + max) / 2.f);
}

// Nodes of a page have a rectangle; others are left to their place in the world.
void PlaceNode(Node& node, const Element& element) {
    const auto fill = Take<4>(element, "fill");
    const auto size = Take<2>(element, "size");
    const auto anchor = element.Take("anchor");
    const auto pivot = Take<2>(element, "pivot");
    const bool inPage = node.GetParent() && node.GetParent()->GetRect();
    if (!fill && !size && !anchor && !pivot && !inPage) return;
    Rect& rect = *node.Add<Rect>();
    if (anchor) ReadAnchor(rect, element, *anchor);
    if (pivot) rect.SetPivot({(*pivot)[0], (*pivot)[1]});
    if (size) rect.SetSizeDelta({(*size)[0], (*size)[1]});
    if (fill) {
        auto [left, bottom, right, top] = *fill;
        float middle = 0;
        if (const auto width = Take<1>(element, "width"); width && (*width)[0] > 0) {
            middle = 0.5f;
            left = right = -(*width)[0] / 2;
        }
        rect.SetAnchors({middle, 0}, {1 - middle, 1});
        rect.SetOffsetMin({left, bottom});
        rect.SetOffsetMax({-right, -top});
    }
    const auto at = element.Take("at");
    Vec3 position(0);
    if (!at) return;
    if (!ReadNumbers(*at, &position.x, 2) && !ReadNumbers(*at, &position.x, 3))
        return element.Complain(Format("at=\"{0}\" does not fit", *at));
    rect.SetAnchoredPosition(rect.GetAnchoredPosition() + Vec2(position));
    node.SetLocalPosition(Vec3(Vec2(node.GetLocalPosition()), position.z));
}

template <class T>
void Build(Node& node, const Element& element) {
    element.Fill(*node.Add<T>());
}

template <>
void Build<Image>(Node& node, const Element& element) {
    auto* image = node.Add<Image>();
    if (const auto path = element.Take("sprite")) image->SetSprite(Assets::Load<Sprite>(*path));
    // A material's path, or the name of a look.
    if (const auto name = element.Take("material"))
        image->SetMaterial(name->find('/') == name->npos ? Material::Make(*name) : Assets::Load<Material>(*name));
    element.Fill(*image);
}

template <>
void Build<RawImage>(Node& node, const Element& element) {
    auto* image = node.Add<RawImage>();
    if (const auto path = element.Take("texture")) image->SetTexture(Assets::Load<Texture>(*path));
    element.Fill(*image);
}

// A widget with a picture of its own where one is asked for.
template <class T>
void BuildWithImage(Node& node, const Element& element) {
    if (element.Has("sprite") || element.Has("color")) Build<Image>(node, element);
    Build<T>(node, element);
}

[[maybe_unused]] const bool known[] = {Template::SetPlacer(PlaceNode),
                                       Template::AddBuilder("Image", Build<Image>),
                                       Template::AddBuilder("RawImage", Build<RawImage>),
                                       Template::AddBuilder("Text", Build<Text>),
                                       Template::AddBuilder("Button", BuildWithImage<Button>),
                                       Template::AddBuilder("Toggle", BuildWithImage<Toggle>),
                                       Template::AddBuilder("Slider", BuildWithImage<Slider>),
                                       Template::AddBuilder("InputField", BuildWithImage<InputField>),
                                       Template::AddBuilder("ScrollView", BuildWithImage<ScrollView>)};
}  // namespace
