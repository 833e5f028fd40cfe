/*
 * Declares the widget that counts population and rent up or down, and the component that registers
 * a landing place for flying wealth. The metrics widget needs InitializeCityMetrics with a city
 * before TryUpdatingMetrics has any effect.
 */
#pragma once

#include "core/messaging/auto_disable_behaviour.h"
#include "services/audio/audio_service.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class LocalizedText;
class SimulationCity;
class UiRect;

// The city's population and its rent per hour.
class CityMetricsHudWidget : public AutoDisableBehaviour {
public:
    void InitializeCityMetrics(Ref<SimulationCity> simulationCity);
    void TryUpdatingMetrics();
    void ShowTexts() { SetTextsActive(true); }
    void HideTexts() { SetTextsActive(false); }

    void OnLoaded() override;
    void OnDisabled() override;
    static void Describe(Description& widget);

private:
    void SetTextsActive(bool active);

    Ref<LocalizedText> populationText, rentPerHourText;
    Ref<SceneObject> rentPerHourVFX;  // shown anew at each rise
    std::string cityMetricLoop = "Evt_CountUp";

    // Empty until InitializeCityMetrics is given a city.
    Ref<SimulationCity> city;
    TweeningULong population, rentPerHour;
    // Valid from the first rise in rent until OnDisabled, which keeps the sound from being posted
    // twice.
    AudioEventReference cityMetricLoopEvent;
};

// Where flying wealth lands.
class PlayerWidget : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;
    static void Describe(Description& widget);

private:
    Ref<UiRect> playerWidgetAnchor;
};

}  // namespace Velmora
