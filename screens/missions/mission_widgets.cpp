/*
 * Loads several sprite libraries and searches them in the order of their names. Init has to come
 * before Load, which adds library components to root and calls onAllLoaded when the last pending
 * one reports. GetLibraryElement then asks each in turn.
 */
#include "screens/missions/mission_widgets.h"

#include "ui/libraries/sprite_library.h"

namespace Velmora {

void LibraryHandler::Init(SceneObject& object, std::function<void()> whenLoaded) {
    root = &object;
    onAllLoaded = std::move(whenLoaded);
}

void LibraryHandler::Load(std::span<const std::string_view> libraryNames) {
    for (; libraries.size() > libraryNames.size(); libraries.pop_back()) libraries.back()->SetUniqueId({});
    while (libraries.size() < libraryNames.size()) libraries.push_back(&root->Add<SpriteLibraryInstance>());
    // Filled before the loop, since a library that is already available reports inside it and
    // would otherwise announce the end too early.
    pendingLibraries = libraries;
    for (std::size_t i = 0; i < libraries.size(); ++i) {
        const Ref<SpriteLibraryInstance> library = libraries[i];
        library->onAssetAssigned = [self = Ref(this), library] {
            library->SuppressErrorLog();
            // The erase makes a repeated report, or one from a dropped library, count for nothing.
            if (self && std::erase(self->pendingLibraries, library) > 0 && self->pendingLibraries.empty())
                self->onAllLoaded();
        };
        const UniqueId id(libraryNames[i]);
        if (library->GetUniqueId() == id && library->IsLibraryAvailable())
            library->onAssetAssigned();
        else
            library->SetUniqueId(id);
    }
}

Sprite LibraryHandler::GetLibraryElement(const UniqueId& id) const {
    for (const Ref<SpriteLibraryInstance>& library : libraries) {
        const Sprite sprite = library->GetLibraryElement(id);
        // A default sprite counts as a miss, so that a later library can still answer.
        if (sprite != Sprite() && sprite != library->GetDefaultSprite()) return sprite;
    }
    return libraries.empty() ? Sprite() : libraries.front()->GetDefaultSprite();
}

}  // namespace Velmora
