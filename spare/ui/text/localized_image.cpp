/*
 * Picks a sprite for the current language from a list of language and sprite pairs, with a default
 * where the language has none. The choice is made in OnCreated, which first reports a list with
 * gaps and then shows a sprite all the same.
 */
#include "spare/ui/text/localized_image.h"

#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void LocalizedSpriteCollectionData::Describe(Description& data) {
    using Self = LocalizedSpriteCollectionData;
    data.Add<&Self::language, &Self::sprite>();
}

const LocalizedSpriteCollectionData* LocalizedSpriteCollection::Find(DeviceLanguage language) const {
    // The first entry wins if a language is listed twice. The pointer goes into the vector and
    // holds only until that changes.
    const auto found =
        std::ranges::find(localizedSprites, language, &LocalizedSpriteCollectionData::language);
    return found == localizedSprites.end() ? nullptr : &*found;
}

Sprite LocalizedSpriteCollection::GetSprite() const {
    const auto* found = Find(LocalizationService::Language());
    return found ? found->sprite : defaultSprite;
}

bool LocalizedSpriteCollection::IsCurrentLanguageAvailable() const {
    return Find(LocalizationService::Language()) != nullptr;
}

bool LocalizedSpriteCollection::IsEverySupportedLanguagesAvailable() const {
    // The default sprite doesn't count as an entry here, so a supported language that falls back
    // on it makes this false.
    return std::ranges::all_of(LocalizationService::SupportedLanguages(),
                               [this](DeviceLanguage language) { return Find(language) != nullptr; });
}

void LocalizedSpriteCollection::Describe(Description& collection) {
    using Self = LocalizedSpriteCollection;
    collection.Add<&Self::localizedSprites, &Self::defaultSprite>();
}

void LocalizedImage::OnCreated() {
    if (!spriteCollection.IsEverySupportedLanguagesAvailable()) {
        DebugTools::LogError(
            "Not every supported languages are define in the LocalizedSpriteCollection of {0}", Name());
    }
    image->SetSprite(spriteCollection.GetSprite());
}

void LocalizedImage::Describe(Description& localized) {
    using Self = LocalizedImage;
    localized.Add<&Self::image, &Self::spriteCollection>();
}

}  // namespace Velmora
