/*
 * Serves libraries of ramp textures from the folder "ColorRampLibrary" to instances that name them
 * by id. The provider supplies the library, the instance passes lookups on to it, and the texture
 * that comes back can go to a ColorRampImage through ApplyColorRampTexture.
 */
#pragma once

#include "assets/visuals/asset_library_instance.h"
#include "ui/libraries/color_ramp_image.h"
#include "ui/libraries/folder_resource_provider.h"

namespace Velmora {

namespace ColorRampLibraryConsts {
// An id to set on an instance; the file is
// "ColorRampLibrary/PropertyCardBackground_ColorRampLibrary.ramps.yaml".
inline constexpr std::string_view PropertyCardBackground = "PropertyCardBackground_ColorRampLibrary";
}

struct ColorRampElement {
    UniqueId uniqueId;
    // Written as one colour in the data; FieldKind<ColorRamp> makes the 32 texels from it on
    // reading.
    ColorRamp colorRampTexture;

    static void Describe(Description& element);
};

// "ColorRampLibrary/<id>.ramps.yaml"
struct ColorRampLibrary {
    ColorRamp defaultColorRamp;
    std::vector<ColorRampElement> colorRampElements;

    std::shared_ptr<Texture> GetColorRampTextureForUniqueId(const UniqueId& id) const;
    static void Describe(Description& library);
};

struct ColorRampLibraryResourceHasChanged : ScriptableResourcesHaveChanged<ColorRampLibrary> {};

class ColorRampLibraryResourceServiceProvider
    : public DataFolderProvider<ColorRampLibrary, ColorRampLibraryResourceHasChanged> {
public:
    ColorRampLibraryResourceServiceProvider()
        : FolderResourceProvider({{"ColorRampLibrary", "DefaultColorRampLibrary"}}) {}
};

struct ColorRampLibraryInstanceHasUpdated
    : VisualResourceDirectMessageFor<ColorRampLibraryResourceServiceProvider> {};

// Ask for elements only once onAssetAssigned has been called.
class ColorRampLibraryInstance : public ScriptableLibraryInstance<ColorRampLibrary, std::shared_ptr<Texture>,
                                                                  ColorRampLibraryInstanceHasUpdated> {
public:
    // The caller shares ownership of the texture, so it can outlive the library.
    std::shared_ptr<Texture> GetLibraryElement(const UniqueId& id) const override {
        return library.value().Resource()->GetColorRampTextureForUniqueId(id);
    }
};

}  // namespace Velmora
