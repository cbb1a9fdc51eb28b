/*
 * Threads take their numbers from one shared counter until it reaches the count, so uneven work
 * spreads by itself.
 */
#include "Parallel.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

void ForEach(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::mutex guard;
    std::exception_ptr fault;
    const auto run = [&] {
        try {
            for (size_t number; (number = next++) < count;) work(number);
        } catch (...) {
            const std::lock_guard lock(guard);
            fault = std::current_exception();
            // With the counter at the end, each thread stops after the work it has in hand.
            next = count;
        }
    };
    {
        // The threads are joined where this block ends, so fault is read only after all have
        // stopped.
        std::vector<std::jthread> threads;
        for (size_t i = std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())); i > 0; --i)
            threads.emplace_back(run);
    }
    if (fault) std::rethrow_exception(fault);
}
