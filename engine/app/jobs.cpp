/*
 * Runs queued jobs on one thread that the first Add starts; one condition variable tells of new
 * jobs, finished ones and the end.
 */
#include "engine/app/jobs.h"

namespace Velmora {

Jobs::~Jobs() {
    {
        std::lock_guard guard(lock);
        isEnding = true;
    }
    changed.notify_all();
    if (thread.joinable()) thread.join();
}

void Jobs::Add(std::function<void()> job) {
    std::lock_guard guard(lock);
    jobs.push_back(std::move(job));
    if (!thread.joinable()) thread = std::thread([this] { Work(); });
    changed.notify_all();
}

void Jobs::WaitForAll() {
    std::unique_lock guard(lock);
    changed.wait(guard, [this] { return jobs.empty(); });
}

void Jobs::Work() {
    std::unique_lock guard(lock);
    while (true) {
        changed.wait(guard, [this] { return isEnding || !jobs.empty(); });
        // Empty here means ending, so jobs still queued are finished first.
        if (jobs.empty()) return;
        {
            const auto job =
                std::move(jobs.front());  // goes with all it holds before the lock is taken again
            guard.unlock();
            job();
        }
        guard.lock();
        // The entry stays queued while its job runs, or WaitForAll would return too early.
        jobs.pop_front();
        changed.notify_all();
    }
}

}  // namespace Velmora
