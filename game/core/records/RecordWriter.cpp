/*
 * Passes sets of files from the calling thread to a writing thread through a queue. Add gathers
 * files without a lock, Commit queues them as one set, and Run queues a function in the same
 * order. Loop takes one step at a time and Carry performs it. Files that the disk refused stay in
 * `unwritten` and join the next set; until they are written, queued functions fail.
 */
#include "game/core/records/RecordWriter.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace {
void Merge(std::vector<RecordFile>& set, RecordFile newer) {
    const auto older = std::ranges::find(set, newer.file, &RecordFile::file);
    if (older == set.end()) return set.push_back(std::move(newer));
    // The older bytes never reached the disk, so the damaged file may still lie there and must
    // still be moved aside.
    newer.keepOld |= older->keepOld;
    *older = std::move(newer);
}
}  // namespace

// The thread is the last member, so everything Loop uses is built before it starts.
RecordWriter::RecordWriter(Disk& disk) : disk(disk), thread([this] { Loop(); }) {}

RecordWriter::~RecordWriter() {
    {
        std::lock_guard lock(mutex);
        closing = true;
    }
    changed.notify_all();
    // Loop empties the queue before it ends, so this waits for the disk. Files added but not
    // committed are dropped.
    thread.join();
}

void RecordWriter::Add(RecordFile file, Done done) {
    Merge(added.files, std::move(file));
    added.done.push_back(std::move(done));
}

void RecordWriter::Commit() {
    if (added.files.empty()) return;
    std::lock_guard lock(mutex);
    // Work that is queued sees the files as they were when it was asked for, so only a set behind it is joined.
    if (queued.empty() || queued.back().work) queued.emplace_back();
    for (RecordFile& file : added.files) Merge(queued.back().files, std::move(file));
    std::ranges::move(added.done, std::back_inserter(queued.back().done));
    added = {};
    changed.notify_all();
}

void RecordWriter::Run(std::function<bool()> work, Done done) {
    std::lock_guard lock(mutex);
    queued.push_back({{}, std::move(work), {std::move(done)}});
    changed.notify_all();
}

void RecordWriter::Finish() {
    std::unique_lock lock(mutex);
    // `busy` covers the step that has left the queue but is still being carried out. A Done must
    // not call this, because its own step would keep it waiting forever.
    changed.wait(lock, [this] { return queued.empty() && !busy; });
}

void RecordWriter::Loop() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return closing || !queued.empty(); });
        if (queued.empty()) return;
        Step step = std::move(queued.front());
        queued.pop_front();
        busy = true;
        // The disk is used without the lock, so Commit and Run need not wait for it, and a Done
        // may call Run.
        lock.unlock();
        Carry(step);
        lock.lock();
        busy = false;
        changed.notify_all();
    }
}

void RecordWriter::Carry(Step& step) {
    bool worked = false;
    if (step.work) {
        if (unwritten.empty()) Guard("save thread", [&] { worked = step.work(); });
    } else {
        // Newer bytes replace refused ones of the same file; the other refused files are written
        // along with them.
        for (RecordFile& file : step.files) Merge(unwritten, std::move(file));
        worked = RecordSet::Write(disk, unwritten);
        Report(worked);
        if (worked) unwritten.clear();
    }
    // A Done is called once, with the result of this attempt. If a refused set succeeds later, its
    // callers are not told.
    for (const Done& done : step.done)
        if (done) done(worked);
}

// A full disk refuses every save, for hours maybe. The log tells when that begins, and when it is over.
void RecordWriter::Report(bool worked) {
    // Three refusals and then a success give one error, at the first, and one notice with the
    // number 3.
    if (!worked && refusals++ == 0) {
        std::string records;
        for (const RecordFile& file : unwritten) records += (records.empty() ? "" : ",") + file.record;
        Log::Error("文件拷贝失败:{0} Error code={1}", records, -2);
    }
    if (worked && refusals > 0)
        Log::Info("the disk takes the save again, after {0} refusals", std::exchange(refusals, 0));
}
