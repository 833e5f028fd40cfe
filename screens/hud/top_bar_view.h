#pragma once

#include "core/ids/unique_id.h"
#include "engine/maths/shapes.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class CanvasGroup;
class CityLevelAndWealthWidget;
class CityMetricsHudWidget;
class CurrencyHudWidget;
class GameEntity;
class ICeremonyQueue;
class UniqueIdentificationComponent;

// What the player has: level and wealth, population and rent, coins and gems. And the way to the settings.
class TopBarView : public BaseCommunicatorView {
public:
    CurrencyHudWidget& Currencies() const { return *currencyHudWidget; }
    CityLevelAndWealthWidget& Gauge() const { return *cityLevelAndWealthWidget; }

    bool CanReactToAndroidBackButton() const override { return false; }

    const std::vector<Rect>& Counters() const { return counters; }  // on the screen, those that are shown

    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void OnFeature(const GameEntity& feature, bool isUnlocked);
    void OpenSettings();
    void FindParts();
    void ShowCityWidgets(bool show);
    bool IsNamedBy(const UniqueId& id) const;

    Ref<CanvasGroup> mainCanvasGroup;
    Ref<Button> settingsButton;
    std::string settingsSound = "Evt_Tap";
    Ref<CityLevelAndWealthWidget> cityLevelAndWealthWidget;
    Ref<CurrencyHudWidget> currencyHudWidget;
    Ref<CityMetricsHudWidget> cityMetricsHudWidget;
    Ref<CanvasGroup> populationCanvasGroup, wealthCanvasGroup;
    Ref<UniqueIdentificationComponent> uniqueIdComponent;

    std::vector<Ref<SceneObject>> parts;  // what it measures for its counters
    std::vector<Rect> counters;
    UniqueId cityMetricsFeatureId;
    Ref<ICeremonyQueue> ceremonyQueue;
};

}  // namespace Velmora
