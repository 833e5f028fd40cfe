/*
 * Keeps a lot's card and cover in step with the lot's lock state. Property updates decide whether
 * the card shows and store what it says, while a poll in OnUpdate follows the zoom and whatever
 * covers the card. Both paths end in RefreshInvitation, which applies the stored flags to the
 * widgets and then redraws the lock picture and the cover. While shown, the card is registered
 * under a location id made from the lot's id.
 */
#include "screens/cards/visual_scene_property_card.h"

#include "core/ids/consts_filter.h"
#include "engine/graphics/material.h"
#include "engine/rendering/camera.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/pointer_events.h"
#include "messages/locations.h"
#include "screens/cards/card_look.h"
#include "screens/cards/widgets/visibility_groups.h"
#include "screens/hud/avoids_hud.h"
#include "services/input/input_layer.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/libraries/sprite_library.h"
#include "ui/views/view_manager.h"
#include "world/city/world_property.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {

namespace {

constexpr std::string_view SHADER_COVER_PATTERN = "Pattern Intensity", SHADER_COVER_SHINE_VFX = "_ShineVFX",
                           SHADER_COVER_COLOR = "_Color";

// The first group in the table that matches the lot's id wins, and a lot in no group gets a white
// banner.
Color GroupColorOf(const UniqueId& lot) {
    for (const auto& [group, color] : ConstsFilter::PropertyColors) {
        if (lot.Is(group)) return color;
    }
    return White;
}

}  // namespace

void VisualScenePropertyCard::OnCreated() {
    // The card has to stand somewhere below a VisualProperty, since the result is used without a
    // check.
    parentProperty = Object().GetAbove<VisualProperty>();
    parentProperty->onPropertyUpdated.Add(this, &VisualScenePropertyCard::OnPropertyUpdated);
}

// The state is stored first, because the refreshes below and the poll in OnUpdate read it from the
// field.
void VisualScenePropertyCard::OnPropertyUpdated(const PropertyUpdatedData& data) {
    propertyState = data.propertyLockState;
    const bool isShown =
        propertyState != PropertyLockState::None && propertyState != PropertyLockState::Owned;
    const UniqueId lot = parentProperty->GetUniqueId();
    cardObject->SetActive(isShown);
    cardObject->Get<AvoidsHud>()->SetMustBeSeen(propertyState == PropertyLockState::Unlockable);
    parentProperty->SetCoverMode(isShown);
    // The tag goes on a copy, so the plain lot id still serves the colour lookup below. A hidden
    // card gives up its location through the empty id.
    SetLocation(isShown ? UniqueId(lot).AddTag(Tags::WorldCard) : UniqueId::Empty);
    // A hidden card keeps its old texts, which the next update that shows it replaces.
    if (!isShown) return;

    cardTitleText->LocalizeKey(data.cardNameKey);
    banner->SetColor(GroupColorOf(lot));
    // The counter goes first: it sets costsCards and isFree, which RefreshInvitation reads.
    RefreshCounter(data);
    RefreshInvitation();
}

// Polls on every sixth frame, which is ten times a second at 60 frames per second, as the screen
// hit test need not run each frame.
void VisualScenePropertyCard::OnUpdate() {
    constexpr int Frames = 6;
    const Clock& clock = Application::Current().GetClock();
    if (!cardObject->IsActiveSelf() || clock.FrameCount() % Frames != 0) return;
    RefreshWords();
    if (propertyState != PropertyLockState::Unlockable) return;
    // Blocks between two steps of a lesson are too short to be shown.
    constexpr double Patience = 0.3;
    // Each poll that agrees with the shown state restarts the wait, so only a lasting difference
    // counts. If they last agreed at 10.0 seconds, a poll at 10.2 changes nothing, and one at 10.4
    // that still differs flips the flag.
    if (TakesTaps() == takesTaps) {
        secondsOfChange = clock.Time();
    } else if (clock.Time() - secondsOfChange > Patience) {
        takesTaps = !takesTaps;
        RefreshInvitation();
    }
}

// Where they would be specks, only the picture stays.
void VisualScenePropertyCard::RefreshWords() {
    // The gap between the two limits stops the words from flickering while the zoom hovers near
    // one of them. At a height of 45, a card with words keeps them (45 > 43) and one without stays
    // without (45 is not > 46).
    constexpr float Legible = 46, Illegible = 43;  // heights of the sign, in pixels
    const float height = cardObject->Get<AvoidsHud>()->Place().size.y;
    // A height of 0 leaves the words as they are.
    if (height == 0 || hasWords == (height > (hasWords ? Illegible : Legible))) return;
    hasWords = !hasWords;
    RefreshInvitation();
}

// Tests the point on the screen where the lock image stands. The card counts as tappable if
// nothing is hit there, or if the hit object belongs to something with FloatsOverCity.
bool VisualScenePropertyCard::TakesTaps() const {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return true;
    // A tap would call the building in the hand.
    if (ViewManager::Instance().IsViewAdded(View::BuildingEditView)) return false;
    const Vector2 place(camera->WorldToScreen(lockImage->GetTransform().Position()));
    const Ref<SceneObject> above = Application::Current().Get<PointerEvents>().TopHitAt(place).object;
    return !above || above->GetAbove<FloatsOverCity>();
}

// The order counts: RefreshLockImage reads back whether the counter and the hint are showing, and
// RefreshCover whether the mark is, so both must follow the lines that switch them.
void VisualScenePropertyCard::RefreshInvitation() {
    const bool isInviting = propertyState == PropertyLockState::Unlockable && takesTaps;
    unlockableMark->SetActive(isInviting);
    cardTitleText->SetEnabled(hasWords);
    // A price stays readable while a tap is blocked, but the text for a free lot goes, as it only
    // invites. RefreshCounter switches the hint's object, and this line only its text, so both
    // must be on for it to show.
    hintText->SetEnabled(hasWords && (isInviting || !isFree));
    cardCounterGroup->Object().SetActive(hasWords && costsCards);
    RefreshLockImage();
    RefreshCover();
}

// A lot that costs no cards has a padlock or a price, in place of "0/0".
void VisualScenePropertyCard::RefreshCounter(const PropertyUpdatedData& data) {
    costsCards = data.cardNumberMax > 0;
    const GameEntity& lot = *parentProperty->LayerBelow()->Entity();
    const auto reason = CardLockReason::Of(lot.Require<UnlockabilityModule>());
    // Only a lot that costs no cards can wait here; one that does shows its counter whatever the
    // reason.
    const bool waits = !costsCards && !reason.key.empty();
    levelText->Object().SetActive(waits && reason.cityLevel > 0);
    // A new lot keeps its sign until the camera gets there, but asks for nothing more.
    const bool isOwned = lot.Require<CardModule>().Purchased();
    hintText->Object().SetActive(!waits && !costsCards && !isOwned);
    // Cleared before the early returns, so that a free price from an earlier update can't linger.
    isFree = false;
    if (costsCards) return cardCounterGroup->SetCounterValues(data.cardNumberCurrent, data.cardNumberMax);
    // What else it waits for can't be read from afar. The lot's panel says it.
    if (waits) return levelText->SetText(std::to_string(reason.cityLevel));
    // A price of 500 takes buyKey with "500" as its parameter, and a price of 0 takes claimKey and
    // sets isFree.
    const std::uint64_t price =
        lot.Require<CardModule>().ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
    isFree = price == 0;
    hintText->LocalizeKeyWithParameters(price > 0 ? buyKey : claimKey, {ToText(price)});
}

void VisualScenePropertyCard::RefreshLockImage() {
    // The level text is not counted, so a lot that waits for a city level has the large image.
    const bool hasWordsBelow = cardCounterGroup->Object().IsActiveSelf() ||
                               (hintText->Object().IsActiveSelf() && hintText->IsEnabled());
    lockImage->Object().SetActive(hasWordsBelow);
    largeLockImage->Object().SetActive(!hasWordsBelow);

    const bool isLocked = propertyState != PropertyLockState::Unlockable;
    if (isLocked) {
        SetLockSprite(lockedSprite);
    } else if (!spriteLibrary) {
        // The library is requested only once the lot is unlockable. Its callback runs this method
        // again to reach the branch below, and until then both images keep the sprite they had.
        spriteLibrary = &SpriteLibraryInstanceExtensions::LoadSpriteLibrary(
            *this, UniqueId(SpriteLibraryConsts::CityLogo),
            [this](SpriteLibraryInstance&) { RefreshLockImage(); });
    } else if (spriteLibrary->IsLibraryAvailable()) {
        // The lot's id is narrowed to its city name tag, so lots of one city share a logo.
        SetLockSprite(spriteLibrary->GetLibraryElement(
            UniqueId::Filter(Tags::CityName, parentProperty->GetUniqueId())));
    }
    lockImage->GetTransform().SetLocalScale(Vector3(isLocked ? lockedScale : unlockedScale));
}

// Both images get the sprite, so swapping them when the words come or go needs no further lookup.
void VisualScenePropertyCard::SetLockSprite(const Sprite& sprite) {
    lockImage->SetSprite(sprite);
    largeLockImage->SetSprite(sprite);
}

void VisualScenePropertyCard::RefreshCover() {
    MaterialValues cover;
    cover.SetColor(SHADER_COVER_COLOR, parentProperty->PropertyColors().mainColor);
    cover.SetFloat(SHADER_COVER_PATTERN, 1);
    cover.SetFloat(SHADER_COVER_SHINE_VFX, unlockableMark->IsActiveSelf() ? 1 : 0);
    parentProperty->GetVisualGrid()->ApplyCoverBlock(cover);
}

void VisualScenePropertyCard::SetLocation(const UniqueId& id) {
    // Repeated updates with the same id send no messages, and neither does destroying a card that
    // is already hidden.
    if (id == locationId) return;
    if (!locationId.IsEmpty()) UnregisterUniqueIdLocationMessage::Send(locationId, &Object());
    locationId = id;
    RegisterUniqueIdLocationMessage::Send(locationId, &Object());
}

// Nothing else in this class fills these widget references, so a new one has to be added here too.
void VisualScenePropertyCard::Describe(Description& card) {
    using Self = VisualScenePropertyCard;
    card.Add<&Self::cardObject, &Self::unlockableMark, &Self::cardTitleText, &Self::hintText, &Self::claimKey,
             &Self::buyKey, &Self::lockImage, &Self::largeLockImage, &Self::levelText, &Self::banner,
             &Self::lockedSprite, &Self::lockedScale, &Self::unlockedScale, &Self::cardCounterGroup>();
}

}  // namespace Velmora
