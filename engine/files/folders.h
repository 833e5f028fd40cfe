#pragma once

#include "engine/files/files.h"

namespace Velmora {

// Where the program keeps its files. Set at the start, before anybody asks; tests name a temporary folder.
// Part of the application: Application::Current().Get<Folders>().
struct Folders {
    Path persistentData = ".";  // what outlives the program: saves, caches, preferences
    Path content = "content";   // what comes with it
};

}  // namespace Velmora
