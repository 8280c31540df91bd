#include "engine/core/Worker.h"

#include <SDL_thread.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace engine::worker {

namespace {

class Workers {
public:
    Workers() {
        const unsigned cores = std::thread::hardware_concurrency();
        for (unsigned i = 0; i < std::clamp(cores, 2u, 4u) - 1; i++) {
            threads.emplace_back([this] {
                work();
                SDL_TLSCleanup(); // what SDL has noted for this thread, such as its last error
            });
        }
    }
    /// The game ends: what nobody has begun yet is left.
    ~Workers() {
        {
            const std::lock_guard guard(lock);
            ends = true;
        }
        news.notify_all();
        for (auto& thread : threads) thread.join();
    }
    void add(std::function<void()> job) {
        {
            const std::lock_guard guard(lock);
            jobs.push_back(std::move(job));
        }
        news.notify_one();
    }

private:
    void work() {
        std::unique_lock guard(lock);
        while (true) {
            news.wait(guard, [this] { return ends || !jobs.empty(); });
            if (ends) return;
            auto job = std::move(jobs.front());
            jobs.pop_front();
            guard.unlock();
            job();
            job = nullptr; // what it held goes here, too
            guard.lock();
        }
    }

    std::mutex lock;
    std::condition_variable news;
    std::deque<std::function<void()>> jobs;
    std::vector<std::thread> threads;
    bool ends = false;
};

} // namespace

void run(std::function<void()> job) {
    static Workers workers;
    workers.add(std::move(job));
}

} // namespace engine::worker
