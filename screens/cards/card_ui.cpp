/*
 * Puts the kept CardLook onto the widgets of a card. Show() replaces the look and Draw() sets the
 * parts from it, hiding as well as showing, so that a reused card keeps nothing of its former
 * look. Colours and the city icon come from libraries that may not be available yet. The steps
 * that need them then leave early, and the callbacks set in OnCreated() run them again once an
 * asset is assigned.
 */
#include "screens/cards/card_ui.h"

#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/color_ramp_image.h"
#include "ui/libraries/color_ramp_library.h"
#include "ui/libraries/feature_unlock_asset_library.h"

namespace Velmora {

void CardUI::OnCreated() {
    colorLibraryInstance = &Object().GetOrAdd<ColorLibraryInstance>();
    // The callback is set before the id, so that an asset assigned during SetUniqueId() isn't
    // missed.
    colorLibraryInstance->onAssetAssigned = [this] { ApplyColors(); };
    colorLibraryInstance->SetUniqueId(UniqueId(ColorLibraryConsts::PropertyCardBanner));

    colorRampLibraryInstance = &Object().GetOrAdd<ColorRampLibraryInstance>();
    colorRampLibraryInstance->onAssetAssigned = [this] { ApplyColors(); };
    colorRampLibraryInstance->SetUniqueId(UniqueId(ColorRampLibraryConsts::PropertyCardBackground));

    featureUnlockAssetLibraryInstance = &Object().GetOrAdd<FeatureUnlockAssetLibraryInstance>();
    featureUnlockAssetLibraryInstance->onAssetAssigned = [this] { ShowCityIcon(); };
    // This library gets no id here: ShowCityIcon() sets it when a card first needs the icon, so
    // building cards don't ask for it.
    ShowCityIcon();
}

void CardUI::Show(CardLook newLook) {
    look = std::move(newLook);
    Draw();
}

void CardUI::Draw() {
    ShowPictures();
    ShowBand();
    ApplyColors();
    cardBannerComponent->SetCardNameText(look.nameKey);
    if (look.IsProperty()) cardBannerComponent->ApplyPropertyCardSettings();
    starGroup->ShowTier(look.stars);
    cardStatusComponent->Show(look);
    cardStatComponent->Show(look);

    const bool isUpgrade = look.state == CardVisualState::Upgrade;
    cardGlowVfx->SetActive(isUpgrade);
    chevronVfx->SetActive(isUpgrade);
    cardFrameImg->SetColor(isUpgrade ? upgradeCardTint : White);
    newBannerVisual->SetActive(look.Has(CardFeature::NewBanner, look.isNew));
    locatorButton->Object().SetActive(look.showsLocator);
    for (const auto& part : greyedParts) part->SetGrey(look.IsGrey());
}

void CardUI::Clear() {
    // The look is emptied along with the visuals, or the next Draw() would bring the picture back.
    // The other parts stay as they are.
    look.picture = UniqueId::Empty;
    cardVisualInstance->SetUniqueId(UniqueId::Empty);
    propertyVisualInstance->SetUniqueId(UniqueId::Empty);
}

void CardUI::ShowPictures() {
    const bool isToken = look.IsToken(), isProperty = look.IsProperty();
    const bool hasVisual = look.Has(CardFeature::Visual, true);
    const auto show = [&](UiVisualInstance& visual, bool isShown) {
        visual.Object().SetActive(isShown);
        // A hidden visual gets the empty id too, so it doesn't hold on to a former card's picture.
        visual.SetUniqueId(isShown ? look.picture : UniqueId::Empty);
    };
    show(*cardVisualInstance, hasVisual && !isProperty);
    // A property token shows neither picture, while a building token keeps its own.
    show(*propertyVisualInstance, hasVisual && isProperty && !isToken);

    cardFrameImg->SetEnabled(!isToken);
    upgradeTokenBackground->SetActive(isToken);
    cardBackgroundComponent->Object().SetActive(!isProperty);
    cardBackgroundComponent->Show(!isToken);
    propertyRoof->SetActive(isProperty);
    propertyCardBg->Object().SetActive(HasPropertyImage());
    // Tests HasPropertyImage() as the line above does, so the ground and the arms come and go
    // together.
    ShowCityIcon();
    cardIcon->Show(look.Has(CardFeature::Icon, !isProperty));
    cardIcon->SetCardIconByType(look.icon);
}

void CardUI::ShowBand() {
    // The last branch below also sets a text for cards that are neither Locked nor FindMe; their
    // band is switched off here.
    cardStateBanner->SetActive(look.IsUnavailable());
    const bool lacksDeed = look.state == CardVisualState::FindMe && look.IsProperty();  // no pack has any
    if (lacksDeed || (look.state == CardVisualState::Locked && !look.lockReason.mission.IsEmpty()))
        cardStatusText->LocalizeKey(OPENS_WITH_MISSION_LOC_KEY);  // its name would be too small to read
    else if (look.state == CardVisualState::Locked)
        cardStatusText->LocalizeKeyWithParameters(look.lockReason.key, look.lockReason.Items());
    else
        cardStatusText->LocalizeKey(FIND_ME_IN_GACHA_LOC_KEY);
    // A token of a building gets neither of these two texts.
    upgradePropertyText->SetActive(look.IsToken() && look.body == CardLook::Body::Lot);
    upgradeRailroadUtilityPropertyText->SetActive(look.IsToken() && look.body == CardLook::Body::Service);
}

void CardUI::ApplyColors() {
    // Without an id the colours that were applied last stay.
    if (look.colors.IsEmpty()) return;
    // The null checks let a look be drawn before OnCreated() has added the libraries; the colours
    // follow with the callback.
    if (look.IsProperty() && colorLibraryInstance && colorLibraryInstance->IsLibraryAvailable())
        cardBannerComponent->SetBannerColor(colorLibraryInstance->GetLibraryElement(look.colors));
    if (!colorRampLibraryInstance || !colorRampLibraryInstance->IsLibraryAvailable()) return;
    // Both images get the same ramp, so a card keeps its colours when it turns into a token.
    const auto ramp = colorRampLibraryInstance->GetLibraryElement(look.colors);
    backgroundColorRampImage->ApplyColorRampTexture(ramp);
    upgradeTokenColorRampImage->ApplyColorRampTexture(ramp);
}

bool CardUI::HasPropertyImage() const {
    // The usual answer is yes for a property that isn't a token, but a forced entry overrules it
    // either way.
    return look.Has(CardFeature::PropertyImage, look.IsProperty() && !look.IsToken());
}

void CardUI::ShowCityIcon() {
    if (!HasPropertyImage()) return propertyCardIcon->SetEnabled(false);
    if (!featureUnlockAssetLibraryInstance) return;
    // The first need sets the id and leaves. The library's callback then calls this method again,
    // and that call finds the id set and goes on to the sprite.
    if (featureUnlockAssetLibraryInstance->GetUniqueId().IsEmpty())
        return featureUnlockAssetLibraryInstance->SetUniqueId(
            UniqueId(FeatureUnlockAssetLibraryConsts::City));
    if (!featureUnlockAssetLibraryInstance->IsLibraryAvailable()) return;
    // The library is keyed by city, so the id is reduced to its city name tag and marked with
    // CityInfo.
    const UniqueId city = UniqueId::Filter(Tags::CityName, look.id).AddTag(Tags::CityInfo);
    propertyCardIcon->SetSprite(featureUnlockAssetLibraryInstance->GetLibraryElement(city).featureSprite);
    propertyCardIcon->SetEnabled(true);
}

void CardUI::SetLocatorOnClick(std::function<void()> action) {
    // Removing the former handler first makes a new action replace the old one. Otherwise a reused
    // card would run both with one click.
    locatorButton->clicked.RemoveAll(this);
    locatorButton->clicked.Add(this, [this, action = std::move(action)] {
        // An empty action is allowed: the click then just plays its sound.
        if (action) action();
        AudioService::Post(locatorPressed);
    });
}

void CardUI::Describe(Description& card) {
    using Self = CardUI;
    card.Add<&Self::cardFrameImg, &Self::upgradeCardTint, &Self::cardVisualInstance,
             &Self::propertyVisualInstance, &Self::starGroup, &Self::cardBackgroundComponent,
             &Self::backgroundColorRampImage, &Self::upgradeTokenColorRampImage, &Self::cardStatusComponent,
             &Self::cardStatComponent, &Self::cardBannerComponent, &Self::cardIcon, &Self::locatorButton,
             &Self::propertyRoof, &Self::propertyCardIcon, &Self::propertyCardBg, &Self::cardStateBanner,
             &Self::newBannerVisual, &Self::cardStatusText, &Self::upgradeTokenBackground,
             &Self::upgradePropertyText, &Self::upgradeRailroadUtilityPropertyText, &Self::cardGlowVfx,
             &Self::chevronVfx, &Self::greyedParts, &Self::locatorPressed>();
}

}  // namespace Velmora
