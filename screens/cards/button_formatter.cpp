/*
 * Shows a button's texts and price and routes its clicks. A click passes through the cooldown,
 * which calls the active or the inactive listeners by the button's state at that moment. The text
 * setters first choose a mode, which shows and hides the parts, and then fill the parts they use.
 * The parts are optional, so a template needs just the texts that its setters fill.
 */
#include "screens/cards/button_formatter.h"

#include "engine/ui/field_kinds.h"
#include "engine/ui/sprites.h"
#include "messages/currency.h"
#include "simulation/entities/reward_kind.h"
#include "ui/text/buff_ui_settings.h"

namespace Velmora {

namespace {

void SetShown(const Ref<LocalizedText>& text, bool isShown) {
    if (text) text->Object().SetActive(isShown);
}

}  // namespace

void ButtonFormatter::Describe(Description& formatter) {
    using Self = ButtonFormatter;
    formatter.AddOptional<&Self::singleLineText, &Self::secondLineText, &Self::currencyText, &Self::costText,
                          &Self::currencySymbol>();
}

void ButtonFormatter::OnCreated() {
    GetButton().clicked.Add(this, [this] { clickActionCooldown.ExecuteIfAllowed(); });
}

void ButtonFormatter::AttachListener(std::function<void()> onActive, std::function<void()> onInactive) {
    // SetInactive reads this flag, so attach the listeners before deactivating the button. The
    // latest call decides, even if an earlier one gave a second action.
    buttonClickableWhenInactive = static_cast<bool>(onInactive);
    onActiveClick.Add(this, std::move(onActive));
    if (onInactive) onInactiveClick.Add(this, std::move(onInactive));
}

void ButtonFormatter::RemoveAllListeners() {
    onActiveClick.Clear();
    onInactiveClick.Clear();
    buttonClickableWhenInactive = false;
}

void ButtonFormatter::SetInactive(bool isInactive) {
    buttonInactive = isInactive;
    // With a second action the button turns grey but can still be clicked.
    GetButton().SetInteractable(!isInactive || buttonClickableWhenInactive);
    Object().GetRect()->SetGrey(isInactive);
}

void ButtonFormatter::SetMode(Mode mode) {
    // singleLineText is also the first of the two lines. Nothing and Combined hide every part.
    SetShown(singleLineText, mode == Mode::SingleLine || mode == Mode::MultiLine);
    SetShown(secondLineText, mode == Mode::MultiLine);
    SetShown(currencyText, mode == Mode::Currency);
    SetShown(costText, mode == Mode::Currency);
    if (currencySymbol) currencySymbol->Object().SetActive(mode == Mode::Currency);
}

void ButtonFormatter::SetSingleLineText(const std::string& key) {
    SetMode(Mode::SingleLine);
    singleLineText->LocalizeKey(key);
}

void ButtonFormatter::SetMultiLineText(const std::string& firstKey, const std::string& secondKey) {
    SetMode(Mode::MultiLine);
    singleLineText->LocalizeKey(firstKey);
    secondLineText->LocalizeKey(secondKey);
}

void ButtonFormatter::SetCostText(const std::string& key) {
    SetMode(Mode::Currency);
    currencyText->LocalizeKey(key);
}

void ButtonFormatter::SetCostText(const std::string& key, const Velmora::Currency& cost) {
    // Without a currencyText the key isn't shown: Combined hides all parts, and the next line
    // brings back only the cost.
    currencyText ? SetCostText(key) : SetMode(Mode::Combined);
    SetShown(costText, true);
    costText->Localize({std::to_string(cost.amount)});
}

void ButtonFormatter::SetCostText(const BuffUISettings& settings, const Price& price) {
    SetMode(Mode::Currency);
    // Comes after SetMode, which has just shown the symbol. A final cost of 0 hides it again and
    // empties the text.
    if (currencySymbol) currencySymbol->Object().SetActive(price.finalCost != 0);
    costText->Localize(
        {price.finalCost != 0 ? settings.FormattedDiscountString(price.initialCost, price.finalCost) : ""});
}

void ButtonFormatter::SetCostText(const std::string& key, const BuffUISettings& settings,
                                  const Price& price) {
    SetCostText(key);
    // Sets the same mode again, so the key's text stays visible beside the price.
    SetCostText(settings, price);
}

void ButtonFormatter::SetCurrencySymbol(CurrencyType::Enum currency) {
    currencySymbol->SetSprite(FindSprite(RewardKindOf(currency).picture));
}

}  // namespace Velmora
