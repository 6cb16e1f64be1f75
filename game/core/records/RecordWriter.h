#pragma once
// Writes record files on a thread of its own, so that no frame waits for the disk. Everything happens in the order in
// which it was asked for, and what is committed together reaches the disk all or none (RecordSet):
//
//     writer.Add(coins, {});
//     writer.Add(stamp, {});
//     writer.Commit();
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "game/core/records/RecordSet.h"

class RecordWriter {
public:
    using Done = std::function<void(bool worked)>;  // called on the thread
    explicit RecordWriter(Disk& disk);
    ~RecordWriter();  // writes what is committed

    void Add(RecordFile file, Done done);
    // The newest bytes of a file win over those that still wait. A set that the disk refuses is written with the next
    // one, which builds on it.
    void Commit();
    // Fails without running while a set is unwritten, since the files may then be of two moments.
    void Run(std::function<bool()> work, Done done);
    void Finish();  // returns once nothing is committed or under way

private:
    struct Step {
        std::vector<RecordFile> files;
        std::function<bool()> work;  // instead of files
        std::vector<Done> done;
    };
    void Loop();
    void Carry(Step& step);
    void Report(bool worked);

    Disk& disk;
    Step added;                         // the caller's thread only
    std::vector<RecordFile> unwritten;  // the writing thread only, like the next
    int refusals = 0;                   // in a row
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Step> queued;
    bool busy = false, closing = false;
    std::thread thread;
};
