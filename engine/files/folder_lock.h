#pragma once

#include "engine/files/files.h"

namespace Velmora {

struct FolderInUse : FileError {
    using FileError::FileError;
};

// Keeps other programs that ask for the same lock out of a folder. The system releases it when the process
// ends, however that happens.
class FolderLock {
public:
    // Throws FolderInUse when somebody else has the lock and keeps it for so many seconds.
    explicit FolderLock(const Path& folder, double patience = 0);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int descriptor;
};

}  // namespace Velmora
