/*
 * Registers the providers, the instances and ColorRampImage as components. Of the libraries only
 * SpriteReferenceLibrary is here, since it stands on an object; the others are plain records.
 */
#include "ui/libraries/color_library.h"
#include "ui/libraries/color_ramp_library.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/libraries/loading_screen_library.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {

void RegisterUiLibrariesComponents() {
    // A further library would need both its provider and its instance in this list.
    RegisterComponents<SpriteReferenceLibrary, ColorRampImage, SpriteLibraryResourceServiceProvider,
                       SpriteLibraryInstance, ColorLibraryResourceServiceProvider, ColorLibraryInstance,
                       ColorRampLibraryResourceServiceProvider, ColorRampLibraryInstance,
                       FeatureUnlockAssetLibraryResourceServiceProvider, FeatureUnlockAssetLibraryInstance,
                       LoadingScreenLibraryResourceServiceProvider, LoadingScreenLibraryInstance>();
}

}  // namespace Velmora
