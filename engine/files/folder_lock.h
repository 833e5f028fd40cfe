#pragma once

#include "engine/files/files.h"

namespace Velmora {

// Keeps other programs that ask for the same lock out of a folder. The system releases it when the process
// ends, however that happens.
class FolderLock {
public:
    // Throws a FileError when somebody else has the lock.
    explicit FolderLock(const Path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int descriptor;
};

}  // namespace Velmora
