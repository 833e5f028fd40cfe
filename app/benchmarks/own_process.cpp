/*
 * Runs a function in a forked child and brings its numbers back through a temporary file, together
 * with the child's peak of memory as the kernel counted it. The clock helpers read the processor
 * time of the calling thread or process.
 */
#include "app/benchmarks/own_process.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <stdexcept>

namespace Velmora {

namespace {

double SecondsOf(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

}  // namespace

ProcessResult InOwnProcess(const std::function<std::vector<double>()>& work) {
    const std::unique_ptr<std::FILE, decltype(&std::fclose)> file(std::tmpfile(), &std::fclose);
    // Empties the buffers first, or the child would inherit them and write their text a second
    // time.
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) {
        try {
            const std::vector<double> figures = work();
            std::fwrite(figures.data(), sizeof(double), figures.size(), file.get());
            std::fflush(nullptr);
            // _exit skips the exit handlers inherited from the parent and flushes nothing, hence
            // the flush before it.
            _exit(0);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            _exit(1);
        }
    }
    int status = 0;
    rusage usage;
    if (child < 0 || wait4(child, &status, 0, &usage) < 0 || status != 0)
        throw std::runtime_error("The measured run failed");
    ProcessResult result{.peakMegabytes = static_cast<double>(usage.ru_maxrss) / 1024};
    // Parent and child share one file offset, which the child's writing has moved to the end.
    std::rewind(file.get());
    for (double figure; std::fread(&figure, sizeof figure, 1, file.get()) == 1;)
        result.figures.push_back(figure);
    return result;
}

double ThreadSeconds() {
    return SecondsOf(CLOCK_THREAD_CPUTIME_ID);
}

double ProcessSeconds() {
    return SecondsOf(CLOCK_PROCESS_CPUTIME_ID);
}

}  // namespace Velmora
