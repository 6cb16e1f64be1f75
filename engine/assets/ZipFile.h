#pragma once
// A zip file mapped into memory and indexed by name. Reading is safe from every thread; the mapping lives as long as
// somebody holds the object, and a file that is replaced on the disk stays readable here.
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class ZipFile {
public:
    // Null when the file is missing or no zip file; `why` then says what is wrong.
    static std::unique_ptr<ZipFile> Open(const std::filesystem::path& path, std::string& why);
    ~ZipFile();
    ZipFile(const ZipFile&) = delete;
    ZipFile& operator=(const ZipFile&) = delete;

    struct Entry {
        std::uint32_t method, crc, packedSize, size, headerAt;
    };
    const std::map<std::string, Entry, std::less<>>& GetEntries() const { return entries; }
    // The content, its size and checksum tested. Nothing when it is damaged.
    std::optional<std::string> Read(const Entry& entry) const;

private:
    ZipFile(const char* data, std::size_t size) : data(data), size(size) {}
    bool ReadIndex();
    bool ReadIndexEntry(std::size_t& at);
    std::uint32_t Number(std::size_t at, int bytes) const;
    std::optional<std::string> Inflate(std::string_view packed, std::uint32_t fullSize) const;

    const char* data;
    std::size_t size;
    std::map<std::string, Entry, std::less<>> entries;
};
