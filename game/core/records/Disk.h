#pragma once
// The steps by which save files change. A test takes their place: it stops the program between any two of them, fills
// the disk or forbids a folder.
#include <filesystem>
#include <string_view>

class Disk {
public:
    using Path = std::filesystem::path;
    virtual ~Disk() = default;
    virtual bool Write(const Path& file, std::string_view bytes);  // and flush
    virtual bool Move(const Path& from, const Path& to);           // a file takes the place of another
    virtual bool MakeFolder(const Path& folder);
    virtual void Remove(const Path& path);  // a folder with everything in it
    virtual void Flush(const Path& folder);
};
