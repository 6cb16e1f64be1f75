/*
 * Packs small PNG pictures into shared textures and hands out places that return their room when
 * they end. Add reads only the size, finds room with Take and puts the PNG in the sheet's waiting
 * list; Bind later unpacks what waits, once the GPU is on. Take and GiveBack cut and join free
 * spans on horizontal shelves, measured from the upper left corner. All their sizes are padded
 * ones, multiples of the grain, so both sides must use Padded alike.
 */
#include "engine/draw/SpriteSheet.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace {
constexpr int side = 1024;  // of a shared sheet; a picture of more than half of it gets its own

// Smaller levels mix neighbouring pixels, so every picture lies on whole pixels of the smallest level and is surrounded
// by copies of its edge.
constexpr int edge = 2, grain = 1 << Texture::smallestLevel;
// Rounds up after adding the edge on both sides: with a grain of 4, a size of 10 becomes (10 + 4 +
// 3) / 4 * 4 = 16.
int Padded(int size) { return (size + 2 * edge + grain - 1) / grain * grain; }

// Weak, so that the list keeps no sheet alive; a sheet ends with its last place.
std::vector<std::weak_ptr<SpriteSheet>>& Shared() {
    static std::vector<std::weak_ptr<SpriteSheet>> sheets;
    return sheets;
}

// Each pixel is the mean of four.
std::vector<std::uint8_t> Halve(const std::vector<std::uint8_t>& pixels, int width, int height) {
    std::vector<std::uint8_t> half(pixels.size() / 4);
    const std::size_t row = std::size_t(width) * 4;
    std::uint8_t* out = half.data();
    for (int y = 0; y + 1 < height; y += 2)
        for (int x = 0; x + 1 < width; x += 2)
            for (int c = 0; c < 4; ++c) {
                // One further row lies `row` bytes on, one further pixel 4 bytes. The 2 rounds to
                // nearest: 10, 11, 11, 11 give 45 / 4 = 11 instead of 10.
                const std::uint8_t* in = &pixels[std::size_t(y) * row + std::size_t(x) * 4 + std::size_t(c)];
                *out++ = std::uint8_t((in[0] + in[4] + in[row] + in[row + 4] + 2) / 4);
            }
    return half;
}
}  // namespace

SpriteSheet::Place::~Place() {
    // A place whose PNG could not be read has no sheet. Otherwise the member still holds the sheet
    // during this call and lets go of it afterwards.
    if (sheet) sheet->GiveBack(*this);
}

Area SpriteSheet::Place::GetArea() const { return {float(x + edge), float(y + edge), float(width), float(height)}; }

SpriteSheet::SpriteSheet(int width, int height)
    : Texture(width, height, Format::Rgba, {.mips = true}), shelves{{0, height, {{0, width}}}} {}

std::unique_ptr<SpriteSheet::Place> SpriteSheet::Add(std::string png) {
    std::unique_ptr<Place> place(new Place);
    if (!Picture::ReadSize(png, place->width, place->height)) return nullptr;
    const int width = Padded(place->width), height = Padded(place->height);
    if (std::max(width, height) > side / 2) {
        // A sheet of exactly the padded size, never put in the shared list, so no other picture
        // can join it.
        place->sheet.reset(new SpriteSheet(width, height));
        place->sheet->Take(*place);
    } else {
        // Expired sheets go first, because the loop below uses what lock() returns without asking
        // whether it is null.
        std::erase_if(Shared(), [](auto& sheet) { return sheet.expired(); });
        for (const auto& known : Shared())
            if (std::shared_ptr<SpriteSheet> sheet = known.lock(); sheet->Take(*place)) {
                place->sheet = std::move(sheet);
                break;
            }
        if (!place->sheet) {
            place->sheet.reset(new SpriteSheet(side, side));
            place->sheet->Take(*place);
            Shared().push_back(place->sheet);
        }
    }
    // The list keeps a bare pointer to the place. It holds because the place lives on the heap,
    // and GiveBack strikes it from the list before it ends.
    place->sheet->waiting.push_back({place.get(), std::move(png)});
    return place;
}

// Free spans that touch are always joined, so an unused shelf has exactly one span of full width.
bool SpriteSheet::IsEmpty(const Shelf& shelf) const {
    return shelf.free.size() == 1 && shelf.free[0].width == GetWidth();
}

// On the shelf that loses least height. An empty one is cut to the picture's.
bool SpriteSheet::Take(Place& place) {
    const int width = Padded(place.width), height = Padded(place.height);
    // A quarter of the height may be wasted. An empty shelf counts as that much, so a used one
    // that fits better wins: for a height of 40, a used shelf of 48 loses 8 and beats an empty one
    // at 10, while one of 52 loses 12 and is refused.
    const int mostLoss = height / 4;
    std::size_t best = shelves.size();
    int least = INT32_MAX;
    for (std::size_t i = 0; i < shelves.size(); ++i) {
        const Shelf& shelf = shelves[i];
        const bool fits = std::ranges::any_of(shelf.free, [&](const Span& span) { return span.width >= width; });
        const int loss = IsEmpty(shelf) ? mostLoss : shelf.height - height;
        if (!fits || shelf.height < height || loss > mostLoss || loss >= least) continue;
        best = i;
        least = loss;
    }
    if (best == shelves.size()) return false;
    if (Shelf& shelf = shelves[best]; IsEmpty(shelf) && shelf.height > height) {
        // The rest is copied before the insertion and keeps the full free width, so it is an empty
        // shelf right below and no gap arises.
        const Shelf rest{shelf.y + height, shelf.height - height, shelf.free};
        shelf.height = height;
        shelves.insert(shelves.begin() + std::ptrdiff_t(best) + 1, rest);
    }
    // Fetched anew, since the insertion may have moved all shelves.
    Shelf& shelf = shelves[best];
    const auto span = std::ranges::find_if(shelf.free, [&](const Span& free) { return free.width >= width; });
    place.x = span->x;
    place.y = shelf.y;
    span->x += width;
    span->width -= width;
    if (span->width == 0) shelf.free.erase(span);
    return true;
}

void SpriteSheet::GiveBack(const Place& place) {
    // A picture that was never drawn must not be unpacked into room that may soon belong to
    // another.
    std::erase_if(waiting, [&](const Waiting& one) { return one.place == &place; });
    // Found for certain: a shelf with a place on it is not empty, so it was neither cut nor joined
    // and its y is unchanged.
    const auto shelf = std::ranges::find(shelves, place.y, &Shelf::y);
    std::vector<Span>& free = shelf->free;
    const auto next = std::ranges::upper_bound(free, place.x, {}, &Span::x);
    auto span = free.insert(next, {place.x, Padded(place.width)});
    // First the right neighbour, then the left. With free spans 0 to 16 and 48 to 64, giving back
    // 16 to 48 makes 16 to 64 and then 0 to 64.
    if (span + 1 != free.end() && span->x + span->width == (span + 1)->x) {
        span->width += (span + 1)->width;
        free.erase(span + 1);
    }
    if (span != free.begin() && (span - 1)->x + (span - 1)->width == span->x) {
        (span - 1)->width += span->width;
        free.erase(span);
    }
    // Empty shelves that touch become one, free for any height.
    for (std::size_t i = shelves.size() - 1; i > 0; --i)
        if (IsEmpty(shelves[i - 1]) && IsEmpty(shelves[i])) {
            // Going from the bottom up, a whole run of empty shelves gathers in its topmost one,
            // whose y stays right.
            shelves[i - 1].height += shelves[i].height;
            shelves.erase(shelves.begin() + std::ptrdiff_t(i));
        }
}

void SpriteSheet::Bind(int unit) {
    // Creates the texture at first use and leaves it bound, which the writing in Unpack relies on.
    Texture::Bind(unit);
    if (waiting.empty() || !Gpu::IsOn()) return;
    for (const Waiting& one : std::exchange(waiting, {})) {
        if (const std::optional<Picture> picture = Picture::FromPng(one.png))
            Unpack(*one.place, *picture);
        else
            Log::Error("a sprite's picture is damaged");
    }
}

void SpriteSheet::Unpack(const Place& place, const Picture& picture) {
    int width = Padded(place.width), height = Padded(place.height);
    Picture padded{width, height, std::vector<std::uint8_t>(std::size_t(width) * std::size_t(height) * 4)};
    std::uint8_t* out = padded.pixels.data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, out += 4) {
            // Clamping repeats the outermost pixels over the edge and over whatever the rounding
            // to the grain added.
            const std::uint8_t* in =
                picture.At(std::clamp(x - edge, 0, picture.width - 1), std::clamp(y - edge, 0, picture.height - 1));
            std::copy_n(in, 4, out);
        }
    // Done before halving, so that the colour of transparent pixels does not bleed into the means.
    // It also turns the rows bottom up.
    std::vector<std::uint8_t> pixels = Premultiply(padded);
    // Places count from the top, texture rows from the bottom, hence the turned y.
    int x = place.x, y = GetHeight() - place.y - height;
    for (int level = 0;; ++level) {
        Write(x, y, width, height, pixels.data(), level);
        if (level == smallestLevel) return;
        pixels = Halve(pixels, width, height);
        // Divides without remainder at each level, since position and size are multiples of the
        // grain.
        x /= 2, y /= 2, width /= 2, height /= 2;
    }
}
