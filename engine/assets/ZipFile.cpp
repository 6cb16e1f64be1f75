/*
 * Maps a zip file read-only, builds a map of its entries from the index at its end and unpacks an
 * entry on request. Open hands the object out only after ReadIndex has walked the whole index;
 * Read then goes from an entry to its local header and on to the packed bytes. Numbers from the
 * file come through Number, whose answer for a place outside makes the signature tests fail.
 */
#include "engine/assets/ZipFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include "engine/base/Strings.h"

namespace {
// Signatures and fixed lengths of the format's three kinds of headers.
constexpr std::uint32_t localMark = 0x04034b50, indexMark = 0x02014b50, endMark = 0x06054b50;
constexpr std::size_t localLength = 30, indexLength = 46, endLength = 22;
constexpr std::uint32_t stored = 0, deflated = 8;
}  // namespace

std::unique_ptr<ZipFile> ZipFile::Open(const std::filesystem::path& path, std::string& why) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) {
        why = "there is no such file";
        return nullptr;
    }
    struct stat info {};
    // A folder can be opened for reading too, so only a regular file keeps its size. An empty file
    // ends up as 0 as well, because an empty range cannot be mapped.
    std::size_t size = fstat(file, &info) == 0 && S_ISREG(info.st_mode) ? std::size_t(info.st_size) : 0;
    void* data = size ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    // The mapping stays valid without the descriptor.
    close(file);
    if (data == MAP_FAILED) {
        why = "it cannot be read";
        return nullptr;
    }
    // From here on the object owns the mapping, so returning null for a damaged index also unmaps
    // it.
    std::unique_ptr<ZipFile> zip(new ZipFile(static_cast<const char*>(data), size));
    if (zip->ReadIndex()) return zip;
    why = "its index is damaged";
    return nullptr;
}

ZipFile::~ZipFile() { munmap(const_cast<char*>(data), size); }

// Little-endian; a place outside the file reads as a number that fits nowhere.
std::uint32_t ZipFile::Number(std::size_t at, int bytes) const {
    if (at + std::size_t(bytes) > size) return 0xffffffff;
    std::uint32_t number = 0;
    // Starts at the highest byte: the bytes 34 12 give 0x12 first, then 0x1234.
    for (int i = bytes - 1; i >= 0; --i) number = number << 8 | std::uint8_t(data[at + std::size_t(i)]);
    return number;
}

bool ZipFile::ReadIndex() {
    if (size < endLength) return false;
    std::size_t end = size - endLength;  // a comment may follow
    while (Number(end, 4) != endMark)
        if (end-- == 0) return false;
    std::size_t at = Number(end + 16, 4);
    for (std::uint32_t left = Number(end + 10, 2); left > 0; --left)
        if (!ReadIndexEntry(at)) return false;
    return true;
}

bool ZipFile::ReadIndexEntry(std::size_t& at) {
    if (Number(at, 4) != indexMark) return false;
    Entry entry{Number(at + 10, 2), Number(at + 16, 4), Number(at + 20, 4), Number(at + 24, 4), Number(at + 42, 4)};
    std::size_t nameLength = Number(at + 28, 2);
    if (at + indexLength + nameLength > size) return false;
    // Of two names that differ only in case, emplace keeps the first.
    entries.emplace(Lower({data + at + indexLength, nameLength}), entry);
    at += indexLength + nameLength + Number(at + 30, 2) + Number(at + 32, 2);
    return true;
}

std::optional<std::string> ZipFile::Read(const Entry& entry) const {
    if (Number(entry.headerAt, 4) != localMark) return {};
    // The local header has its own name and extra lengths, which may differ from those in the
    // index, so they are read again.
    std::size_t start = entry.headerAt + localLength + Number(entry.headerAt + 26, 2) + Number(entry.headerAt + 28, 2);
    // The order matters: size - start would wrap around if start lay beyond the end.
    if (start > size || entry.packedSize > size - start) return {};
    std::string_view packed(data + start, entry.packedSize);
    std::optional<std::string> bytes;
    if (entry.method == stored) bytes = std::string(packed);
    if (entry.method == deflated) bytes = Inflate(packed, entry.size);
    // An unknown method has left bytes unset and ends here too.
    if (!bytes || bytes->size() != entry.size) return {};
    if (crc32_z(0, reinterpret_cast<const Bytef*>(bytes->data()), bytes->size()) != entry.crc) return {};
    return bytes;
}

std::optional<std::string> ZipFile::Inflate(std::string_view packed, std::uint32_t fullSize) const {
    constexpr std::uint64_t bestRatio = 1032;  // deflate packs no better: a larger size is a damaged one
    // Tested before the buffer is allocated: 10 packed bytes allow at most 11 * 1032 = 11352.
    if (fullSize > (packed.size() + 1) * bestRatio) return {};
    std::string bytes(fullSize, '\0');
    z_stream stream{};
    // Negative window bits select raw deflate data, without the header and checksum of zlib.
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data());
    stream.avail_out = uInt(bytes.size());
    int result = inflate(&stream, Z_FINISH);
    bool whole = result == Z_STREAM_END && stream.total_out == fullSize;
    inflateEnd(&stream);
    if (!whole) return {};
    return bytes;
}
