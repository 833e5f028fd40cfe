/*
 * Brings colour libraries from the folder "ColorLibrary" to the objects that need them. An
 * instance is given a library's id and asks the provider for it by message; once the library is
 * assigned, lookups through the instance go straight to GetColorForUniqueId.
 */
#pragma once

#include "assets/visuals/asset_library_instance.h"
#include "ui/libraries/folder_resource_provider.h"

namespace Velmora {

namespace ColorLibraryConsts {
// Ids to set on an instance, each a file name without its suffix: City stands for
// "ColorLibrary/City_ColorReferenceLibrary.colors.yaml".
inline constexpr std::string_view PropertyCardBanner = "PropertyCardBanner_ColorReferenceLibrary",
                                  BuildingSelection = "BuildingSelection_ColorReferenceLibrary",
                                  City = "City_ColorReferenceLibrary";
}

struct ColorReference {
    UniqueId uniqueId;
    Color color;

    static void Describe(Description& reference);
};

// "ColorLibrary/<id>.colors.yaml"
struct ColorReferenceLibrary {
    Color defaultColor;
    std::vector<ColorReference> colorReferences;

    Color GetColorForUniqueId(const UniqueId& id) const;
    static void Describe(Description& library);
};

struct ColorLibraryResourceHasChanged : ScriptableResourcesHaveChanged<ColorReferenceLibrary> {};

class ColorLibraryResourceServiceProvider
    : public DataFolderProvider<ColorReferenceLibrary, ColorLibraryResourceHasChanged> {
public:
    // The folder name also gives the keyword "ColorLibrary/", and the second name is the default
    // registered with it in Init.
    ColorLibraryResourceServiceProvider()
        : FolderResourceProvider({{"ColorLibrary", "DefaultColorReferenceLibrary"}}) {}
};

struct ColorLibraryInstanceHasUpdated : VisualResourceDirectMessageFor<ColorLibraryResourceServiceProvider> {
};

// Ask for elements only once onAssetAssigned has been called.
class ColorLibraryInstance
    : public ScriptableLibraryInstance<ColorReferenceLibrary, Color, ColorLibraryInstanceHasUpdated> {
public:
    Color GetLibraryElement(const UniqueId& id) const override {
        return library.value().Resource()->GetColorForUniqueId(id);
    }
};

}  // namespace Velmora
