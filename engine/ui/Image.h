#pragma once
// Pictures on a page: sprites from an atlas, and whole textures.
#include <memory>

#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"

class Image : public Graphic {
public:
    static void Describe(Class<Image>& c);
    enum class Fill { None, Right, Left, Up, Down, Clockwise, CounterClockwise };  // where to it grows: None is Right

    const std::shared_ptr<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(std::shared_ptr<Sprite> value);  // null shows the plain colour
    float GetFill() const { return fill; }
    void SetFill(float share);  // 0 to 1 of the picture
    Fill GetFillKind() const { return fillKind; }
    void SetFillKind(Fill value);
    // Stretched pictures keep the borders of their sprite; off, all of it is stretched.
    bool IsSliced() const { return sliced; }
    void SetSliced(bool on);
    bool KeepsAspect() const { return keepsAspect; }
    void SetKeepsAspect(bool on);
    void SetNativeSize();
    // In grey tones. Opaque black on a sprite gives the same look.
    bool IsGrey() const { return grey; }
    void SetGrey(bool on);
    const std::shared_ptr<Material>& GetMaterial() const { return material; }
    void SetMaterial(std::shared_ptr<Material> value);
    std::shared_ptr<Material> GetLook() const override { return material; }

    LayoutSize GetLayoutSize(int axis) const override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;

protected:
    void Build(Shape2D& shape) override;

private:
    template <class T>
    void Change(T& field, T value);
    Area GetDrawnArea() const;
    void AddSlices(Shape2D& shape, const Area& area, Tint tint) const;
    void CutFill(Shape2D& shape, const Area& area) const;
    std::shared_ptr<Sprite> sprite;
    std::shared_ptr<Material> material;
    float fill = 1;
    Fill fillKind = Fill::None;
    bool sliced = true, keepsAspect = false, grey = false;
};

class RawImage : public Graphic {
public:
    static void Describe(Class<RawImage>& c);
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    void SetTexture(std::shared_ptr<Texture> value);
    // The part that is shown; beyond 0 to 1 it repeats or ends as the texture says.
    Area GetUv() const { return uv; }
    void SetUv(Area value);
    void SetNativeSize();
    void CopyFrom(const Component& original, const CopyMap& copies) override;

protected:
    void Build(Shape2D& shape) override;

private:
    std::shared_ptr<Texture> texture;
    Area uv{0, 0, 1, 1};
};
