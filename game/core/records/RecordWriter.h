#pragma once
// Writes record files on a thread of its own, so that no frame waits for the disk. Everything happens in the order in
// which it was asked for. A file is written beside the old one first: after a crash one of the two is there, whole.
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "game/core/records/Disk.h"

struct RecordFile {
    std::string record;
    std::filesystem::path file, cacheCopy;
    std::string bytes;
    bool keepOld = false;  // what lies there is damaged: it is moved aside instead of being replaced
};

class RecordWriter {
public:
    using Done = std::function<void(bool worked)>;  // called on the thread
    explicit RecordWriter(Disk& disk);
    ~RecordWriter();  // writes what is queued

    // The newest bytes of a file win: what still waits is replaced and not reported.
    void Write(RecordFile file, Done done);
    void Run(std::function<bool()> work, Done done);
    void Finish();  // returns once nothing is queued or under way

private:
    struct Step {
        RecordFile file;
        std::function<bool()> work;  // instead of a file
        Done done;
        bool worked = false;
    };
    void Loop();
    void Carry(std::deque<Step>& steps);
    void Replace(std::deque<Step>::iterator begin, std::deque<Step>::iterator end);

    Disk& disk;
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Step> queued;
    bool busy = false, closing = false;
    std::thread thread;
};
