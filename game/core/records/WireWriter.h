#pragma once
// Writes twins as the bytes of their messages, without message objects in between. It goes from the last field to the
// first, so that the length of a nested record is known when its turn comes and nothing is measured beforehand.
#include <bit>
#include <cstring>
#include <memory>
#include <string>

#include "twins/SGUtils.h"

class WireWriter {
public:
    template <class T>
    static std::string Encode(const T& twin) {
        WireWriter writer;
        SGUtils::Write(twin, writer);
        return std::string(writer.next, writer.end);
    }

    // A field; what equals its default leaves no trace, except that of a nested record.
    template <class T>
    void Put(std::uint32_t number, const T& value) {
        if (!(value == T())) PutElement(number, value);
    }
    template <class T>
    void Put(std::uint32_t number, const Rec<T>& nested) {
        PutElement(number, nested);
    }
    template <class T>
    void Put(std::uint32_t number, const List<T>& list) {
        for (auto element = list.rbegin(); element != list.rend(); ++element) PutElement(number, *element);
    }

private:
    enum Kind { Whole = 0, Fixed64 = 1, Bytes = 2, Fixed32 = 5 };
    template <class T>
    void PutElement(std::uint32_t number, const T& value) {
        if constexpr (std::is_integral_v<T>) {
            PutWhole(std::is_signed_v<T> ? std::uint64_t(std::int64_t(value)) : std::uint64_t(value));
            PutWhole(number << 3 | Whole);
        } else {
            static_assert(std::endian::native == std::endian::little);
            std::memcpy(Reserve(sizeof value), &value, sizeof value);
            PutWhole(number << 3 | (sizeof value == 8 ? Fixed64 : Fixed32));
        }
    }
    void PutElement(std::uint32_t number, const std::string& text) {
        std::memcpy(Reserve(text.size()), text.data(), text.size());
        PutWhole(text.size());
        PutWhole(number << 3 | Bytes);
    }
    template <class T>
    void PutElement(std::uint32_t number, const Rec<T>& nested) {
        const std::size_t before = Written();
        if (nested) SGUtils::Write(*nested, *this);
        PutWhole(Written() - before);
        PutWhole(number << 3 | Bytes);
    }
    void PutWhole(std::uint64_t value) {
        if (value < 0x80) {
            *Reserve(1) = char(value);
            return;
        }
        char* to = Reserve(std::size_t(std::bit_width(value) + 6) / 7);
        for (; value >= 0x80; value >>= 7) *to++ = char(value | 0x80);
        *to = char(value);
    }

    std::size_t Written() const { return std::size_t(end - next); }
    char* Reserve(std::size_t count) {
        if (std::size_t(next - buffer.get()) < count) Grow(count);
        return next -= count;
    }
    void Grow(std::size_t count) {
        const std::size_t written = Written(), size = 2 * written + count + 1024;
        auto larger = std::make_unique_for_overwrite<char[]>(size);
        if (written > 0) std::memcpy(larger.get() + size - written, next, written);
        buffer = std::move(larger);
        end = buffer.get() + size;
        next = end - written;
    }

    std::unique_ptr<char[]> buffer;
    char *next = nullptr, *end = nullptr;  // what is written lies between them
};
