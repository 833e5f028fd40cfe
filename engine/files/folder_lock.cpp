/*
 * Takes an exclusive flock on the folder itself, so no extra lock file is needed. The constructor
 * asks without blocking until patience has run out, and closing the descriptor gives the lock up.
 */
#include "engine/files/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>
#include <thread>

namespace Velmora {

FolderLock::FolderLock(const Path& folder, double patience)
    : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (descriptor < 0) throw FileError(FileProblem::Other, folder.string() + ": " + std::strerror(errno));
    // On a file system without locks it is better to play than to refuse.
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(patience);
    // Tests the time last, so even a patience of 0 makes one attempt.
    do {
        if (flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(patience > 0 ? 20 : 0));
    } while (std::chrono::steady_clock::now() < end);
    // The destructor doesn't run for an object whose constructor throws.
    close(descriptor);
    throw FolderInUse(FileProblem::Denied,
                      "Another program is using the folder " + folder.string() + ". Close it first.");
}

FolderLock::~FolderLock() {
    close(descriptor);
}

}  // namespace Velmora
