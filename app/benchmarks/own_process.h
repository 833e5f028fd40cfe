#pragma once

#include <functional>
#include <vector>

namespace Velmora {

struct ProcessResult {
    std::vector<double> figures;  // what the work returned
    double peakMegabytes = 0;
};

// Does the work in a child process, so that it finds no caches of earlier runs and has a peak of memory of its own.
// Throws when the work has thrown.
ProcessResult InOwnProcess(const std::function<std::vector<double>()>& work);

// Processor time so far. Unlike the clock on the wall, it leaves out what other programs take.
double ThreadSeconds();
double ProcessSeconds();

}  // namespace Velmora
