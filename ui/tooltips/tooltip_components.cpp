/*
 * Runs a button that opens and closes a bubble, with variants that add two texts and rows of
 * icons. Opening takes a way round through the service: enabling asks for a handle, Assign
 * registers the tooltip there, a click sends a message, and the handle calls Show or Hide back.
 * That way the handle knows which bubble is open and can close it before the next. Initialize and
 * Show of a variant build on those of its base class.
 */
#include "ui/tooltips/tooltip_components.h"

#include "core/scene/transform_extensions.h"
#include "engine/animation/animator.h"
#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {

void BaseTooltipComponent::OnEnabled() {
    // The service answers by calling Assign. OnDisabled takes the tooltip out of the handle, so it
    // has to ask anew at every enabling.
    Bus().Send(GetTooltipsHandleMessage{.tooltip = this});
    toggleTooltipButton->clicked.Add(this, &BaseTooltipComponent::ToggleVisibility);
    toggleTooltipButton->clicked.Add(this, &BaseTooltipComponent::PlayButtonAnimation);
}

void BaseTooltipComponent::OnDisabled() {
    if (toggleTooltipButton) toggleTooltipButton->clicked.RemoveAll(this);
    if (tooltipsHandle) tooltipsHandle->Unregister(*this);
}

void BaseTooltipComponent::InitializeUniqueId() {
    uniqueId = UniqueId(Name());
}

void BaseTooltipComponent::Assign(const Ref<ITooltipsHandler>& handler) {
    if (!IsActiveAndEnabled()) return;  // it asks again when it comes back
    // The handle uses the id as its key, and this call can come before OnStart has set it.
    if (uniqueId.IsEmpty()) InitializeUniqueId();
    tooltipsHandle = handler;
    if (handler) handler->Register(*this);
}

void BaseTooltipComponent::Show() {
    tooltipBubble->SetActive(true);
    AudioService::Post(popin);
}

void BaseTooltipComponent::Hide() {
    Application& application = Application::Current();
    // The touch that closes the bubble may be on the tooltip's own button and will then end in a
    // click. Its event is remembered here so that ToggleVisibility can tell that click from a new
    // one.
    for (const Touch& touch : application.Get<Input>().Touches()) {
        PointerEvent* event = application.Get<PointerEvents>().Find(touch.finger);
        if (event && toggleTooltipButton && event->clickTarget.TryGet() == &toggleTooltipButton->Object())
            closingTouch = event->Keep();
    }
    if (tooltipBubble) tooltipBubble->SetActive(false);
    AudioService::Post(popout);
}

void BaseTooltipComponent::ToggleVisibility() {
    // The exchange forgets the touch at once, so it swallows one click at most. If the touch ended
    // without a click, its event has expired and the next tap opens the bubble as usual.
    if (!std::exchange(closingTouch, {}).expired()) return;
    if (tooltipBubble->IsActiveSelf())
        Bus().Send(HideTooltipMessage{});
    else
        SendShowTooltipMessage();
}

void BaseTooltipComponent::SendShowTooltipMessage() {
    Bus().Send(ShowTooltipMessage{.uniqueId = uniqueId});
}

void BaseTooltipComponent::PlayButtonAnimation() {
    if (const auto animator = toggleTooltipButton->Object().Get<Animator>())
        animator->SetTrigger(BUTTON_CLICK_TRIGGER);
}

void BaseTooltipComponent::Describe(Description& tooltip) {
    using Self = BaseTooltipComponent;
    tooltip.Add<&Self::toggleTooltipButton, &Self::tooltipBubble, &Self::popin, &Self::popout>();
}

void TwoTextsTooltipComponent::Initialize() {
    BaseTooltipComponent::Initialize();
    textField1->LocalizeKey(textField1LocId);
    textField2->LocalizeKey(textField2LocId);
}

void TwoTextsTooltipComponent::Show() {
    // The bubble has to be active first, so that its layout can still run before it is switched
    // off in the next frame.
    BaseTooltipComponent::Show();
    if (layoutGroup) DisableNextFrame(*layoutGroup);
    if (contentSizeFitter) DisableNextFrame(*contentSizeFitter);
}

void TwoTextsTooltipComponent::Describe(Description& tooltip) {
    using Self = TwoTextsTooltipComponent;
    BaseTooltipComponent::Describe(tooltip);
    tooltip.Add<&Self::textField1, &Self::textField2, &Self::textField1LocId, &Self::textField2LocId>();
    // Show checks both for null, so a bubble without a layout of its own can leave them out.
    tooltip.AddOptional<&Self::layoutGroup, &Self::contentSizeFitter>();
}

void IconDescriptionPairData::Describe(Description& data) {
    using Self = IconDescriptionPairData;
    data.Add<&Self::spriteUniqueId, &Self::textLocId>();
}

void IconDescriptionPair::Initialize(const Sprite& icon, const std::string& key,
                                     LocalizedText::FormatItems items) {
    image->SetSprite(icon);
    localizedText->LocalizeKeyWithParameters(key, std::move(items));
}

void IconDescriptionPair::OnStart() {
    if (layoutGroup) DisableNextFrame(*layoutGroup);
}

void IconDescriptionPair::Describe(Description& pair) {
    using Self = IconDescriptionPair;
    pair.AddOptional<&Self::layoutGroup>();
    pair.Add<&Self::image, &Self::localizedText>();
}

void DetailedTooltipComponent::Initialize() {
    TwoTextsTooltipComponent::Initialize();
    // The rows are made when the library is handed over, which may be after the bubble was first
    // shown.
    SpriteLibraryInstanceExtensions::LoadNewSpriteLibrary(
        *this, UniqueId(SpriteLibraryConsts::TooltipsIcons),
        [this](SpriteLibraryInstance& icons) { InitializeImagesAndTexts(icons); });
}

void DetailedTooltipComponent::InitializeImagesAndTexts(SpriteLibraryInstance& icons) {
    for (const IconDescriptionPairData& row : imagesWithLoclizedTextData) {
        rowTemplate->Instantiate(&parentLayoutGroup->Object())
            .Get<IconDescriptionPair>()
            ->Initialize(icons.GetLibraryElement(UniqueId(row.spriteUniqueId)), row.textLocId);
    }
    // From here on Show may freeze the layouts. Set any earlier, it could freeze them before the
    // rows have been arranged.
    hasRows = true;
}

void DetailedTooltipComponent::SendShowTooltipMessage() {
    // Closes the burger menu before the request to open goes out.
    Bus().Broadcast(CloseBurgerMenu{});
    TwoTextsTooltipComponent::SendShowTooltipMessage();
}

void DetailedTooltipComponent::Show() {
    // Calling the base class directly passes over the freezing in TwoTextsTooltipComponent too. A
    // later opening that finds the rows does it.
    if (!hasRows) return BaseTooltipComponent::Show();  // the layout has yet to take them in
    TwoTextsTooltipComponent::Show();
    DisableNextFrame(*parentLayoutGroup);
}

void DetailedTooltipComponent::Describe(Description& tooltip) {
    using Self = DetailedTooltipComponent;
    TwoTextsTooltipComponent::Describe(tooltip);
    tooltip.Add<&Self::rowTemplate, &Self::parentLayoutGroup, &Self::imagesWithLoclizedTextData>();
}

}  // namespace Velmora
