#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <thread>

namespace Velmora {

// Work for a thread beside the main one, such as writing files: one job after the other, in the order of the
// calls. A job works on copies, or on what nobody changes any more.
//
//   std::future<std::string> text = Application::Current().GetJobs().Run([path] { return ReadFile(path); });
//   ...
//   if (IsDone(text)) Show(text.get());  // in a later frame; throws what the job threw
//
// Whoever loses interest lets go of the future; the job is finished all the same, also when the program ends.
class Jobs {
public:
    ~Jobs();

    template <class Work>
    auto Run(Work work) {
        using Task = std::packaged_task<std::invoke_result_t<Work&>()>;
        const auto task = std::make_shared<Task>(std::move(work));
        Add([task] { (*task)(); });
        return task->get_future();
    }

    void WaitForAll();

private:
    void Add(std::function<void()> job);
    void Work();

    std::mutex lock;
    std::condition_variable changed;
    std::deque<std::function<void()>> jobs;  // the first one is being worked on
    bool isEnding = false;
    std::thread thread;  // from the first job on
};

template <class Result>
bool IsDone(const std::future<Result>& job) {
    return job.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace Velmora
