/*
 * Decides which loading view belongs to an id, by libraries read from the folder "LoadingScreens".
 * An instance asks the provider for one library and afterwards answers lookups from it; what it
 * returns is the number of a view, not the view itself.
 */
#pragma once

#include "assets/visuals/asset_library_instance.h"
#include "ui/libraries/folder_resource_provider.h"

namespace Velmora {

namespace LoadingScreenLibraryConsts {
// Ids to set on an instance: City stands for "LoadingScreens/CityLoadingScreens.loading.yaml".
inline constexpr std::string_view City = "CityLoadingScreens", Minigame = "MinigameLoadingScreens";
}

struct LoadingScreenElement {
    UniqueId uniqueId;
    std::string viewId;  // the name of a view

    static void Describe(Description& element);
};

// "LoadingScreens/<id>.loading.yaml"
struct LoadingScreenLibrary {
    // The name of a view as well, converted only when no element has the id.
    std::string defaultLoadingScreen;
    std::vector<LoadingScreenElement> loadingScreenElements;

    std::int32_t GetViewByUniqueId(const UniqueId& id) const;
    static void Describe(Description& library);
};

// A type for this library alone, so its message can be told from those of the other libraries.
struct LoadingScreenLibraryResourceHasChanged : ScriptableResourcesHaveChanged<LoadingScreenLibrary> {};

class LoadingScreenLibraryResourceServiceProvider
    : public DataFolderProvider<LoadingScreenLibrary, LoadingScreenLibraryResourceHasChanged> {
public:
    LoadingScreenLibraryResourceServiceProvider()
        : FolderResourceProvider({{"LoadingScreens", "DefaultLoadingScreens"}}) {}
};

struct LoadingScreenLibraryInstanceHasUpdated
    : VisualResourceDirectMessageFor<LoadingScreenLibraryResourceServiceProvider> {};

// Ask for elements only once onAssetAssigned has been called.
class LoadingScreenLibraryInstance
    : public ScriptableLibraryInstance<LoadingScreenLibrary, std::int32_t,
                                       LoadingScreenLibraryInstanceHasUpdated> {
public:
    std::int32_t GetLibraryElement(const UniqueId& id) const override {
        return library.value().Resource()->GetViewByUniqueId(id);
    }
};

}  // namespace Velmora
