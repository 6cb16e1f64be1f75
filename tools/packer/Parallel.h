#pragma once
// Runs a call for each number from 0 on, on all cores; returns when all are done.
#include <atomic>
#include <thread>
#include <vector>

template <class F>
void ForAll(std::size_t count, const F& call) {
    std::atomic<std::size_t> next = 0;
    auto work = [&] {
        for (std::size_t i; (i = next++) < count;) call(i);
    };
    std::vector<std::jthread> workers;
    for (std::size_t i = 1; i < std::min<std::size_t>(count, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back(work);
    work();
}
