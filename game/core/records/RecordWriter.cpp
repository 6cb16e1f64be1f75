#include "game/core/records/RecordWriter.h"

#include "engine/base/Log.h"

RecordWriter::RecordWriter(Disk& disk) : disk(disk), thread([this] { Loop(); }) {}

RecordWriter::~RecordWriter() {
    {
        std::lock_guard lock(mutex);
        closing = true;
    }
    changed.notify_all();
    thread.join();
}

void RecordWriter::Write(RecordFile file, Done done) {
    std::lock_guard lock(mutex);
    // Work that is queued sees the files as they were when it was asked for, so only what follows it is replaced.
    auto work = std::find_if(queued.rbegin(), queued.rend(), [](const Step& step) { return bool(step.work); });
    auto older = std::find_if(work.base(), queued.end(), [&](const Step& step) { return step.file.file == file.file; });
    if (older != queued.end()) {
        file.keepOld |= older->file.keepOld;
        queued.erase(older);
    }
    queued.push_back({std::move(file), {}, std::move(done)});
    changed.notify_all();
}

void RecordWriter::Run(std::function<bool()> work, Done done) {
    std::lock_guard lock(mutex);
    queued.push_back({{}, std::move(work), std::move(done)});
    changed.notify_all();
}

void RecordWriter::Finish() {
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return queued.empty() && !busy; });
}

void RecordWriter::Loop() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return closing || !queued.empty(); });
        if (queued.empty()) return;
        std::deque<Step> steps;
        steps.swap(queued);
        busy = true;
        lock.unlock();
        Carry(steps);
        for (const Step& step : steps)
            if (step.done) step.done(step.worked);
        lock.lock();
        busy = false;
        changed.notify_all();
    }
}

void RecordWriter::Carry(std::deque<Step>& steps) {
    for (auto step = steps.begin(); step != steps.end();) {
        auto next = std::find_if(step, steps.end(), [](const Step& other) { return bool(other.work); });
        if (next != step) {
            Replace(step, next);
        } else {
            Guard("save thread", [&] { step->worked = step->work(); });
            ++next;
        }
        step = next;
    }
}

// All are written before the first takes its place: records that one action changed change together, or nearly so.
void RecordWriter::Replace(std::deque<Step>::iterator begin, std::deque<Step>::iterator end) {
    for (auto step = begin; step != end; ++step) {
        const RecordFile& file = step->file;
        step->worked = disk.Write(file.cacheCopy, file.bytes) ||
                       (disk.MakeFolder(file.cacheCopy.parent_path()) && disk.Write(file.cacheCopy, file.bytes));
        if (!step->worked) disk.Remove(file.cacheCopy);  // a part of it would only fill the disk
    }
    for (auto step = begin; step != end; ++step) {
        const RecordFile& file = step->file;
        if (!step->worked) continue;
        std::filesystem::path aside = file.file;
        if (file.keepOld) disk.Move(file.file, aside += ".damaged");
        step->worked = disk.Move(file.cacheCopy, file.file) ||
                       (disk.MakeFolder(file.file.parent_path()) && disk.Move(file.cacheCopy, file.file));
    }
    disk.Flush(begin->file.file.parent_path());
    for (auto step = begin; step != end; ++step)
        if (!step->worked) Log::Error("文件拷贝失败:{0} Error code={1}", step->file.record, -2);
}
