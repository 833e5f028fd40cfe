#pragma once

#include "engine/files/files.h"

namespace Velmora {

// A new, empty folder that nobody else has, deleted with this object. For tests, and for runs that are to
// leave nothing behind.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    operator const Path&() const { return path; }
    Path operator/(const Path& below) const { return path / below; }

private:
    Path path;
};

}  // namespace Velmora
