/*
 * Shows population and hourly rent as whole numbers that count towards their new values, and
 * announces where flying wealth should land. InitializeCityMetrics stores the city and sets the
 * starting figures; TryUpdatingMetrics later reads the same city and starts the tweens, whose
 * value callbacks write the texts. A rise in rent also restarts an effect and starts a sound,
 * which OnDisabled stops.
 */
#include "screens/hud/top_bar_widgets.h"

#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "messages/flying_props.h"
#include "simulation/city/simulation_city.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

// Drops the fraction, so 12.9 becomes 12, and turns negative figures into 0. Converting a negative
// double straight to an unsigned type would be undefined.
std::uint64_t Whole(double figure) {
    return static_cast<std::uint64_t>(std::max(figure, 0.0));
}

}  // namespace

void CityMetricsHudWidget::Describe(Description& widget) {
    using Self = CityMetricsHudWidget;
    widget.Add<&Self::populationText, &Self::rentPerHourText, &Self::rentPerHourVFX, &Self::cityMetricLoop>();
}

void CityMetricsHudWidget::OnLoaded() {
    population.onValueUpdated.Add(
        this, [this](std::uint64_t value) { populationText->Localize({std::to_string(value)}); });
    rentPerHour.onValueUpdated.Add(
        this, [this](std::uint64_t value) { rentPerHourText->Localize({std::to_string(value)}); });
}

void CityMetricsHudWidget::OnDisabled() {
    // Emptying the reference along with stopping the sound lets the next rise post it again.
    if (cityMetricLoopEvent.IsValid()) AudioService::Stop(std::exchange(cityMetricLoopEvent, {}));
}

void CityMetricsHudWidget::InitializeCityMetrics(Ref<SimulationCity> simulationCity) {
    city = simulationCity;
    // An empty city is stored too, which makes later updates do nothing.
    if (!city) return;
    population.InitializeNumber(Whole(city->Population()));
    rentPerHour.InitializeNumber(Whole(city->HourlyCurrencyProduction()));
}

void CityMetricsHudWidget::TryUpdatingMetrics() {
    if (!city) return;
    WakeUp();
    const std::uint64_t rent = Whole(city->HourlyCurrencyProduction());
    // Compared before TweenNumber hands the new rent to the same counter. Both sides are whole
    // numbers: going from 12.2 to 12.9 is no rise, going from 12.9 to 13.0 is one.
    const bool hasRisen = rent > rentPerHour.Value();
    population.TweenNumber(Whole(city->Population()));
    rentPerHour.TweenNumber(rent);
    if (!hasRisen) return;
    // Switching off first makes an effect still active from an earlier rise start over.
    rentPerHourVFX->SetActive(false);
    rentPerHourVFX->SetActive(true);
    // Rises that follow while the reference is valid share the one sound instead of stacking more.
    if (!cityMetricLoopEvent.IsValid()) cityMetricLoopEvent = AudioService::Post(cityMetricLoop);
}

void CityMetricsHudWidget::SetTextsActive(bool active) {
    populationText->Object().SetActive(active);
    rentPerHourText->Object().SetActive(active);
}

void PlayerWidget::Describe(Description& widget) {
    widget.Add<&PlayerWidget::playerWidgetAnchor>();
}

void PlayerWidget::OnStart() {
    Bus().Send(RegisterWidgetTransform{{.type = WidgetType::Wealth, .rectTransform = playerWidgetAnchor}});
}

// Takes back what OnStart registered, with the same type and anchor, so that no anchor of a
// destroyed widget stays registered.
void PlayerWidget::OnDestroyed() {
    Bus().Send(UnregisterWidgetTransform{{.type = WidgetType::Wealth, .rectTransform = playerWidgetAnchor}});
}

}  // namespace Velmora
