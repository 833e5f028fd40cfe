#include "engine/files/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

namespace Velmora {

FolderLock::FolderLock(const Path& folder)
    : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (descriptor < 0) throw FileError(FileProblem::Other, folder.string() + ": " + std::strerror(errno));
    // On a file system without locks it is better to play than to refuse.
    if (flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(descriptor);
    throw FolderInUse(FileProblem::Denied,
                      "Another program is using the folder " + folder.string() + ". Close it first.");
}

FolderLock::~FolderLock() {
    close(descriptor);
}

}  // namespace Velmora
