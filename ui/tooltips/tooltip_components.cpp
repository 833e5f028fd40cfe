#include "ui/tooltips/tooltip_components.h"

#include "core/scene/transform_extensions.h"
#include "engine/animation/animator.h"
#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {

void BaseTooltipComponent::OnEnabled() {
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
    for (const Touch& touch : application.Get<Input>().Touches()) {
        PointerEvent* event = application.Get<PointerEvents>().Find(touch.finger);
        if (event && toggleTooltipButton && event->clickTarget.TryGet() == &toggleTooltipButton->Object())
            closingTouch = event->Keep();
    }
    if (tooltipBubble) tooltipBubble->SetActive(false);
    AudioService::Post(popout);
}

void BaseTooltipComponent::ToggleVisibility() {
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
    tooltip.Add("toggleTooltipButton", &BaseTooltipComponent::toggleTooltipButton);
    tooltip.Add("tooltipBubble", &BaseTooltipComponent::tooltipBubble);
    tooltip.Add("popin", &BaseTooltipComponent::popin);
    tooltip.Add("popout", &BaseTooltipComponent::popout);
}

void TwoTextsTooltipComponent::Initialize() {
    BaseTooltipComponent::Initialize();
    textField1->LocalizeKey(textField1LocId);
    textField2->LocalizeKey(textField2LocId);
}

void TwoTextsTooltipComponent::Show() {
    BaseTooltipComponent::Show();
    if (layoutGroup) DisableNextFrame(*layoutGroup);
    if (contentSizeFitter) DisableNextFrame(*contentSizeFitter);
}

void TwoTextsTooltipComponent::Describe(Description& tooltip) {
    BaseTooltipComponent::Describe(tooltip);
    tooltip.Add("textField1", &TwoTextsTooltipComponent::textField1);
    tooltip.Add("textField2", &TwoTextsTooltipComponent::textField2);
    tooltip.Add("textField1LocId", &TwoTextsTooltipComponent::textField1LocId);
    tooltip.Add("textField2LocId", &TwoTextsTooltipComponent::textField2LocId);
    tooltip.AddOptional("layoutGroup", &TwoTextsTooltipComponent::layoutGroup);
    tooltip.AddOptional("contentSizeFitter", &TwoTextsTooltipComponent::contentSizeFitter);
}

void IconDescriptionPairData::Describe(Description& data) {
    data.Add("spriteUniqueId", &IconDescriptionPairData::spriteUniqueId);
    data.Add("textLocId", &IconDescriptionPairData::textLocId);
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
    pair.AddOptional("layoutGroup", &IconDescriptionPair::layoutGroup);
    pair.Add("image", &IconDescriptionPair::image);
    pair.Add("localizedText", &IconDescriptionPair::localizedText);
}

void DetailedTooltipComponent::Initialize() {
    TwoTextsTooltipComponent::Initialize();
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
    hasRows = true;
}

void DetailedTooltipComponent::SendShowTooltipMessage() {
    Bus().Broadcast(CloseBurgerMenu{});
    TwoTextsTooltipComponent::SendShowTooltipMessage();
}

void DetailedTooltipComponent::Show() {
    if (!hasRows) return BaseTooltipComponent::Show();  // the layout has yet to take them in
    TwoTextsTooltipComponent::Show();
    DisableNextFrame(*parentLayoutGroup);
}

void DetailedTooltipComponent::Describe(Description& tooltip) {
    TwoTextsTooltipComponent::Describe(tooltip);
    tooltip.Add("rowTemplate", &DetailedTooltipComponent::rowTemplate);
    tooltip.Add("parentLayoutGroup", &DetailedTooltipComponent::parentLayoutGroup);
    tooltip.Add("imagesWithLoclizedTextData", &DetailedTooltipComponent::imagesWithLoclizedTextData);
}

}  // namespace Velmora
