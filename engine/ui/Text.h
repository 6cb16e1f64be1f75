#pragma once
// A text on a page. Measures are page units; characters are drawn at the screen's own resolution.
#include <functional>
#include <optional>
#include <string>

#include "engine/draw/TextLayout.h"
#include "engine/ui/Graphic.h"

class Text : public Graphic {
public:
    static void Describe(Class<Text>& c);
    Text();
    ~Text() override;

    const std::string& GetText() const { return text; }  // as it is shown
    // "#10676" shows the text of that number, also after the language has changed.
    void SetText(std::string value);
    // What a player typed, which may look like a number of a text.
    void SetPlainText(std::string value);
    bool IsPlain() const;
    // Unset, the font follows the language.
    std::optional<FontRole> GetFont() const { return font; }
    void SetFont(std::optional<FontRole> value) { Set(font, value); }
    bool IsBold() const { return style.bold; }
    void SetBold(bool on) { Set(style.bold, on); }
    float GetFontSize() const { return style.size; }
    void SetFontSize(float value) { Set(style.size, value); }
    TextAlign GetAlign() const { return style.align; }
    void SetAlign(TextAlign value) { Set(style.align, value); }
    float GetSpacing() const { return style.spacing; }  // added between letters
    void SetSpacing(float value) { Set(style.spacing, value); }
    float GetLineSpacing() const { return style.lineSpacing; }  // share of the font's own
    void SetLineSpacing(float value) { Set(style.lineSpacing, value); }
    bool IsWrapped() const { return style.wrap; }
    void SetWrapped(bool on) { Set(style.wrap, on); }
    bool CutsLines() const { return style.cutLines; }  // that do not fit, instead of running over the edge
    void SetCutsLines(bool on) { Set(style.cutLines, on); }
    bool ReadsTags() const { return style.tags; }
    void SetReadsTags(bool on) { Set(style.tags, on); }
    // Above 0, the text shrinks down to this size until everything fits.
    float GetSmallest() const { return smallest; }
    void SetSmallest(float value) { Set(smallest, value); }
    // An outline and a shadow that falls from it.
    float GetEdge() const { return edge; }
    void SetEdge(float width) { Set(edge, width); }
    float GetDrop() const { return drop; }
    void SetDrop(float depth) { Set(drop, depth); }
    Color GetEdgeColor() const { return edgeColor; }
    void SetEdgeColor(Color value) { Set(edgeColor, value); }

    // As it stands in its rectangle now, in pixels.
    const TextLayout& GetLayout() const;
    int GetLineCount() const { return int(GetLayout().lines.size()); }
    bool IsComplete() const { return GetLayout().complete; }
    // The room it takes without being broken, and its height at a given width.
    Vec2 GetWantedSize() const;
    float GetWantedHeight(float width) const;

    // Where numbered texts come from, and the font of texts that name none. Both change every text there is.
    static void SetLookup(std::function<std::string(int id)> lookup);
    static void SetPlainFont(FontRole role);
    // Characters that most texts use: drawn ahead for each size and look that appears. Digits are always among them.
    static void SetCommonCharacters(std::string characters);
    // Draws characters of hidden texts and common ones, in the time that a frame has left.
    static void DrawAhead(double seconds);

    LayoutSize GetLayoutSize(int axis) const override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;

protected:
    void Build(Shape2D& shape) override;
    bool IsOutdated() const override;
    // Of texts that show small pictures; lives as long as the text shows them.
    virtual const TextPictures* GetPictures() const { return nullptr; }
    TextStyle GetPixelStyle() const;
    GlyphStyle GetGlyphStyle(const TextLayout::Character& character) const;
    // A quad for each character of the raw text and a last one; only what shows gets triangles.
    void AddCharacters(Shape2D& shape, const TextLayout& layout) const;

private:
    template <class T, class V>
    void Set(T& field, const V& value) {
        if (field == T(value)) return;
        field = value;
        Changed();
    }
    void Changed();
    void PrepareCharacters();
    void AddCharacter(Shape2D& shape, const TextLayout::Character& c, const GlyphStyle& glyphStyle, Tint tint) const;
    void AddPicture(Shape2D& shape, const TextLayout::Character& c) const;
    Area ToUnits(Vec2 pen, const Area& pixels) const;
    void Shrink(TextStyle& pixels, Vec2 box) const;

    std::string text;
    int number = 0;  // of a text that is looked up
    std::optional<FontRole> font;
    TextStyle style;
    float smallest = 0, edge = 0, drop = 0;
    Color edgeColor{0.08f, 0.05f, 0.04f, 0.9f};

    mutable TextLayout layout;
    mutable Vec2 box{-1};  // for which it holds, in pixels
    mutable Vec2 wanted{-1};
    mutable float heightWidth = -1, height = 0;  // the height wanted at that width
    float builtScale = 0;
    std::uint32_t builtEra = 0;
    bool prepared = false;  // its characters were asked for, or drawn
    std::size_t place = 0;  // in the list of all texts
};
