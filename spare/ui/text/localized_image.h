/*
 * Ties sprites to device languages, with a default sprite beside them, and declares the component
 * that holds such a collection together with the image it is for.
 */
#pragma once

#include <vector>

#include "engine/device/device.h"
#include "engine/ui/image.h"

namespace Velmora {

struct LocalizedSpriteCollectionData {
    // An entry whose language is never set counts as English.
    DeviceLanguage language = DeviceLanguage::English;
    Sprite sprite;

    static void Describe(Description& data);
};

struct LocalizedSpriteCollection {
    std::vector<LocalizedSpriteCollectionData> localizedSprites;
    Sprite defaultSprite;

    Sprite GetSprite() const;
    bool IsCurrentLanguageAvailable() const;
    bool IsEverySupportedLanguagesAvailable() const;

    static void Describe(Description& collection);

private:
    const LocalizedSpriteCollectionData* Find(DeviceLanguage language) const;
};

// Gives an image the picture of the player's language, once.
class LocalizedImage : public Component {
public:
    Ref<Image> image;
    LocalizedSpriteCollection spriteCollection;

    void OnCreated() override;
    static void Describe(Description& localized);
};

}  // namespace Velmora
