#include "tools/packer/icons/Picture.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>
#include <numeric>

namespace {
constexpr int largestPage = 2048, edge = 1, gap = 2 * edge;

template <auto Free>
struct Freer {
    template <class T>
    void operator()(T* held) const {
        Free(held);
    }
};
using Surface = std::unique_ptr<cairo_surface_t, Freer<cairo_surface_destroy>>;
using Context = std::unique_ptr<cairo_t, Freer<cairo_destroy>>;
using Handle = std::unique_ptr<RsvgHandle, Freer<g_object_unref>>;

Surface SurfaceOver(Drawn& picture) {
    return Surface(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.pixels.data()),
                                                       CAIRO_FORMAT_ARGB32, picture.width, picture.height,
                                                       picture.width * 4));
}

void Place(const Drawn& picture, Drawn& page, int left, int top) {
    for (int y = -edge; y < picture.height + edge; ++y)
        for (int x = -edge; x < picture.width + edge; ++x) {
            int fromX = std::clamp(x, 0, picture.width - 1), fromY = std::clamp(y, 0, picture.height - 1);
            page.pixels[std::size_t((top + y) * page.width + left + x)] =
                picture.pixels[std::size_t(fromY * picture.width + fromX)];
        }
}

// Rows of pictures of falling height; the pages are only as wide as all of them together need.
int PageWidth(const std::vector<Drawn>& pictures) {
    std::size_t area = 0;
    int widest = 0;
    for (const Drawn& picture : pictures) {
        area += std::size_t(picture.width + gap) * std::size_t(picture.height + gap);
        widest = std::max(widest, picture.width + gap);
    }
    int width = 64;
    while (width < widest || (std::size_t(width) * std::size_t(width) < area && width < largestPage)) width *= 2;
    return width;
}
}  // namespace

Drawn DrawSvg(std::string_view svg, int width, int height, std::string& why) {
    GError* error = nullptr;
    Handle handle(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
    Drawn picture{width, height, std::vector<std::uint32_t>(std::size_t(width) * std::size_t(height))};
    if (handle) {
        Surface surface = SurfaceOver(picture);
        Context context(cairo_create(surface.get()));
        RsvgRectangle area{0, 0, double(width), double(height)};
        if (rsvg_handle_render_document(handle.get(), context.get(), &area, &error)) {
            cairo_surface_flush(surface.get());
            return picture;
        }
    }
    why = error ? error->message : "no drawing";
    if (error) g_error_free(error);
    return {};
}

std::string ToPng(const Drawn& picture) {
    Drawn copy = picture;
    std::string png;
    auto append = [](void* out, const unsigned char* data, unsigned size) {
        static_cast<std::string*>(out)->append(reinterpret_cast<const char*>(data), size);
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_surface_write_to_png_stream(SurfaceOver(copy).get(), append, &png);
    return png;
}

Atlas MakeAtlas(const std::vector<Drawn>& pictures) {
    Atlas atlas;
    atlas.places.resize(pictures.size());
    std::vector<std::size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) {
        return std::pair(-pictures[a].height, a) < std::pair(-pictures[b].height, b);
    });
    int width = PageWidth(pictures), x = 0, y = 0, rowHeight = 0;
    std::vector<int> heights(1);
    for (std::size_t i : order) {
        int neededWidth = pictures[i].width + gap, neededHeight = pictures[i].height + gap;
        if (x + neededWidth > width) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y > 0 && y + neededHeight > largestPage) {
            heights.push_back(0);
            x = y = rowHeight = 0;
        }
        atlas.places[i] = {int(heights.size()) - 1, x + edge, y + edge};
        x += neededWidth;
        rowHeight = std::max(rowHeight, neededHeight);
        heights.back() = y + rowHeight;
    }
    for (int height : heights)
        atlas.pages.push_back({width, height, std::vector<std::uint32_t>(std::size_t(width) * std::size_t(height))});
    for (std::size_t i = 0; i < pictures.size(); ++i)
        Place(pictures[i], atlas.pages[std::size_t(atlas.places[i].page)], atlas.places[i].x, atlas.places[i].y);
    return atlas;
}
