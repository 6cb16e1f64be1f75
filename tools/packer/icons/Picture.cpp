/*
 * Draws SVG into a vector of pixels with librsvg, and turns such vectors into PNG bytes with
 * cairo. Both ways lay a cairo surface over the vector's own memory, so the vector must keep its
 * size and outlive the surface.
 */
#include "tools/packer/icons/Picture.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <memory>

namespace {
// The release function is part of the type, so these pointers free what they hold on each way out.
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
            // Cairo may hold drawing back until the flush, and the caller reads the pixels without
            // cairo.
            cairo_surface_flush(surface.get());
            return picture;
        }
    }
    // The message belongs to error and is copied before that is freed. The empty pixels returned
    // tell the caller of the failure.
    why = error ? error->message : "no drawing";
    if (error) g_error_free(error);
    return {};
}

std::string ToPng(const Drawn& picture) {
    // The surface wants memory that it may write to, and the picture is const.
    Drawn copy = picture;
    std::string png;
    auto append = [](void* out, const unsigned char* data, unsigned size) {
        static_cast<std::string*>(out)->append(reinterpret_cast<const char*>(data), size);
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_surface_write_to_png_stream(SurfaceOver(copy).get(), append, &png);
    return png;
}
