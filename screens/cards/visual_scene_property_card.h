#pragma once

#include "core/ids/unique_id.h"
#include "engine/ui/image.h"
#include "simulation/city/property_lock_state.h"

namespace Velmora {

class CardCounterControlGroup;
class LocalizedText;
class SpriteLibraryInstance;
class VisualProperty;
struct PropertyUpdatedData;

// The card that stands on a lot until it is owned, with the cover below it. Both shine once the lot can be had,
// unless a lesson, a window or the placing of a building would take the tap.
class VisualScenePropertyCard : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { SetLocation(UniqueId::Empty); }
    static void Describe(Description& card);

private:
    void OnPropertyUpdated(const PropertyUpdatedData& data);
    void RefreshCounter(const PropertyUpdatedData& data);
    void RefreshLockImage();
    void SetLockSprite(const Sprite& sprite);
    void RefreshCover();
    void RefreshInvitation();
    void RefreshWords();
    bool TakesTaps() const;
    void SetLocation(const UniqueId& id);

    Ref<SceneObject> cardObject, unlockableMark;
    Ref<LocalizedText> cardTitleText, hintText, levelText;
    std::string claimKey = "CARD_LOT_CLAIM";
    std::string buyKey = "CARD_LOT_BUY";
    Ref<Image> lockImage, largeLockImage, banner;  // the large one where nothing stands below it
    Sprite lockedSprite;
    float lockedScale = 1, unlockedScale = 1;
    Ref<CardCounterControlGroup> cardCounterGroup;

    Ref<VisualProperty> parentProperty;
    Ref<SpriteLibraryInstance> spriteLibrary;
    PropertyLockState propertyState = PropertyLockState::None;
    UniqueId locationId;
    bool isFree = false, costsCards = false, takesTaps = true, hasWords = true;
    double secondsOfChange = 0;
};

}  // namespace Velmora
