#pragma once

#include <span>

#include "engine/ui/image.h"
#include "messages/missions.h"

namespace Velmora {

class SpriteLibraryInstance;

// Several sprite libraries, asked one after the other.
class LibraryHandler : public Tracked {
public:
    void Init(SceneObject& root, std::function<void()> onAllLoaded);
    void Load(std::span<const std::string_view> libraryNames);
    bool AreLibrariesAvailable() const { return !libraries.empty() && pendingLibraries.empty(); }
    Sprite GetLibraryElement(const UniqueId& id) const;  // the first library's default when none knows the id

private:
    Ref<SceneObject> root;
    std::function<void()> onAllLoaded;
    std::vector<Ref<SpriteLibraryInstance>> libraries, pendingLibraries;
};

}  // namespace Velmora
