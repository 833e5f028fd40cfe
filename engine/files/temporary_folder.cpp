/*
 * Makes a folder below the system's temporary path with mkdtemp, which replaces the six X in the
 * name itself, and deletes it in the destructor.
 */
#include "engine/files/temporary_folder.h"

#include <cstdlib>

#include "engine/base/guard.h"

namespace Velmora {

TemporaryFolder::TemporaryFolder() {
    std::string name = std::filesystem::temp_directory_path() / "velmora-XXXXXX";
    if (!mkdtemp(name.data())) throw FileError(FileProblem::Other, "'" + name + "' can't be made");
    path = name;
}

TemporaryFolder::~TemporaryFolder() {
    // DeleteFolder can throw, which a destructor must not let out.
    Guard("deleting a temporary folder", [this] { DeleteFolder(path); });
}

}  // namespace Velmora
