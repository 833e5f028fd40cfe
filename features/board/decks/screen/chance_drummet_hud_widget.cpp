/*
 * Shows the balance of one currency and counts it up when money arrives. Show picks the counter
 * and its starting number, AddCurrency tweens that number upwards, and the update callback writes
 * the values into the shown counter's text until Hide clears it.
 */
#include "features/board/decks/screen/chance_drummet_hud_widget.h"

#include "engine/ui/ui_rect.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void ChanceDrummetHudWidget::Counter::Describe(Description& counter) {
    using Self = Counter;
    counter.Add<&Self::root, &Self::anchor, &Self::text, &Self::loopSound>();
}

void ChanceDrummetHudWidget::Describe(Description& widget) {
    using Self = ChanceDrummetHudWidget;
    widget.Add<&Self::softCurrency, &Self::hardCurrency>();
}

void ChanceDrummetHudWidget::OnCreated() {
    number.onValueUpdated.Add(this, [this](std::uint64_t value) {
        if (!shown) return;
        const std::string before = shown->text->Text();
        shown->text->Localize({std::to_string(value)});
        // The sound marks a visible change: an update that leaves the text the same, or comes
        // outside a tween, is silent.
        if (number.IsTweening() && before != shown->text->Text()) AudioService::Post(shown->loopSound);
    });
}

const UiRect& ChanceDrummetHudWidget::Show(CurrencyType::Enum type, std::uint64_t amount) {
    // Set before SetNumber, because the update callback drops values while nothing is shown.
    shown = type == CurrencyType::HardCurrency ? &hardCurrency : &softCurrency;
    shown->root->SetActive(true);
    number.SetNumber(amount);
    return *shown->anchor;
}

void ChanceDrummetHudWidget::AddCurrency(std::uint64_t amount) {
    number.TweenNumber(number.Value() + amount, 0.6f);  // lasts twice as long
    Bus().Broadcast(UpdateDisplayedCurrency{});
}

void ChanceDrummetHudWidget::Hide() {
    shown = nullptr;
    softCurrency.root->SetActive(false);
    hardCurrency.root->SetActive(false);
}

}  // namespace Velmora
