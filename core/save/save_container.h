#pragma once

#include <cstddef>
#include <memory>
#include <vector>

namespace Velmora {

class AppSave;
using AppSaveList = std::vector<std::shared_ptr<AppSave>>;

// What the save service is busy with.
enum class OperationType { None, Saving, Loading };

// A message that carries save records: to store them, or to have them filled.
struct ISaveContainer {
    virtual ~ISaveContainer() = default;
    virtual const AppSaveList& AppSaves() const = 0;
};

struct ILoadContainer : ISaveContainer {
    // Puts the record that was filled in place of the one asked for.
    virtual void RefreshSave(std::size_t index, std::shared_ptr<AppSave> save) = 0;
};

}  // namespace Velmora
