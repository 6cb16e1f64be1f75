#pragma once
// Small pictures lie side by side in shared textures for as long as somebody holds them: what a screen shows is drawn
// in few calls and takes the memory of what is shown.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Gpu.h"

class SpriteSheet : public Texture {
public:
    // A picture's place, given back at its end. The sheet stays while one of its places does.
    class Place {
    public:
        ~Place();
        Place(const Place&) = delete;
        const std::shared_ptr<SpriteSheet>& GetSheet() const { return sheet; }
        Area GetArea() const;  // in pixels from the sheet's upper left corner, without the edge around it

    private:
        friend class SpriteSheet;
        Place() = default;
        std::shared_ptr<SpriteSheet> sheet;
        int x = 0, y = 0, width = 0, height = 0;
    };

    // The picture is unpacked when something of its sheet is drawn next. Null when this is no PNG.
    static std::unique_ptr<Place> Add(std::string png);

    void Bind(int unit) override;

private:
    struct Span {
        int x = 0, width = 0;
    };
    struct Shelf {
        int y = 0, height = 0;
        std::vector<Span> free;  // from left to right, none touches the next
    };
    struct Waiting {
        const Place* place;
        std::string png;
    };
    SpriteSheet(int width, int height);
    bool IsEmpty(const Shelf& shelf) const;
    bool Take(Place& place);
    void GiveBack(const Place& place);
    void Unpack(const Place& place, const Picture& picture);

    std::vector<Shelf> shelves;  // from top to bottom, without gaps
    std::vector<Waiting> waiting;
};
