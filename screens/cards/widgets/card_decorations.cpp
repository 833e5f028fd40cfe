/*
 * Small parts of a card: its banner, its background and its icon. The icon needs both a type and a
 * loaded sprite library, which may come in either order, so it stores each and sets the sprite
 * once both are there.
 */
#include "screens/cards/widgets/card_decorations.h"

#include "engine/ui/field_kinds.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {

void CardBannerComponent::Describe(Description& banner) {
    using Self = CardBannerComponent;
    banner.Add<&Self::bannerImg, &Self::cardNameText, &Self::propertyCardNameColor>();
}

void CardBackgroundComponent::Show(bool isShown) {
    // Without an image on the same object, this does nothing.
    if (const auto image = Object().Get<Image>()) image->SetEnabled(isShown);
}

void CardIcon::OnCreated() {
    SpriteLibraryInstanceExtensions::LoadSpriteLibrary(*this, UniqueId(SpriteLibraryConsts::BuildingType),
                                                       [this](SpriteLibraryInstance& library) {
                                                           iconSpriteLibrary = &library;
                                                           // Applies a type that was set before the library
                                                           // came; if there was none, the empty id returns at
                                                           // once.
                                                           SetCardIconByType(cardUniqueId);
                                                       });
}

void CardIcon::SetCardIconByType(const UniqueId& type) {
    // An empty type keeps the earlier icon.
    if (type.IsEmpty()) return;
    cardUniqueId = type;
    if (iconSpriteLibrary && iconSpriteLibrary->IsLibraryAvailable())
        cardIconImg->SetSprite(iconSpriteLibrary->GetLibraryElement(type));
}

void CardIcon::Describe(Description& icon) {
    icon.Add<&CardIcon::cardIconImg>();
}

}  // namespace Velmora
