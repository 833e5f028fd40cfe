#pragma once

#include <memory>

namespace Velmora {

class BenchMark;

// A member of whatever a restart may take away in the middle of its moment. Left running, the
// benchmark would be reported at the end of the next such moment, with all the play between them in its duration.
class OwnedBenchMark {
public:
    OwnedBenchMark() = default;
    OwnedBenchMark(const OwnedBenchMark&) = delete;
    OwnedBenchMark& operator=(const OwnedBenchMark&) = delete;
    ~OwnedBenchMark();

    void Start(std::shared_ptr<BenchMark> newBenchMark);  // only the first call counts
    void Stop() const;

private:
    std::shared_ptr<BenchMark> benchMark;
};

}  // namespace Velmora
