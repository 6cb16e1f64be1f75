#pragma once
#include <atomic>

#include "game/core/records/Disk.h"

// Does what it is told until `left` steps are done. Then either the program was killed, in the middle of a write, and
// nothing happens any more; or the disk is full and refuses.
class FailingDisk : public Disk {
public:
    enum Kind { Killed, Full };
    FailingDisk(Kind kind, int left) : kind(kind), left(left) {}
    bool HasFailed() const { return left < 0; }
    void SetLeft(int steps) { left = steps; }
    int GetWrites() const { return writes; }

    bool Write(const Path& file, std::string_view bytes) override {
        ++writes;
        if (Works()) return Disk::Write(file, bytes);
        if (left == -1 || kind == Full) Disk::Write(file, bytes.substr(0, bytes.size() / 2));
        return kind == Killed;
    }
    bool Move(const Path& from, const Path& to) override { return Works() ? Disk::Move(from, to) : kind == Killed; }
    bool MakeFolder(const Path& folder) override { return Works() ? Disk::MakeFolder(folder) : kind == Killed; }
    void Remove(const Path& path) override {
        if (kind == Full || Works()) Disk::Remove(path);
    }

private:
    bool Works() { return left < 0 ? --left, false : --left >= 0; }
    Kind kind;
    std::atomic<int> left, writes = 0;
};
