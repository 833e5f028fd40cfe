/*
 * Declares the parts from which the property views build their display: the choice between figures
 * and lock, the lock text of services and stations, the buff banner and the collapsed panel with
 * its tooltips. They keep no copy of the simulation data, so a view has to configure them again
 * whenever it shows another property.
 */
#pragma once

#include <vector>

#include "engine/ui/control.h"
#include "screens/selection/property_tooltips.h"
#include "screens/states/selection_view_data.h"

namespace Velmora {

class CanvasGroup;
class UnlockabilityModule;
struct BuffUISettings;

// Shows a lot's figures, or why it has none yet.
class PropertySelectionStateHandler : public Component {
public:
    void SetFindMeLockState(const GameEntity& property);
    static void Describe(Description& handler);

private:
    Ref<SceneObject> findLockStateParent, findMeState, lockedState, lockFindHiddenSubgroup;
    Ref<LocalizedText> lockReason;
};

// Explains the lock of a property that is shown without PropertySelectionStateHandler, with the
// same wording.
class UtilitiesSelectionViewUnlock : public Component {
public:
    void Initialize(const UnlockabilityModule& unlock);
    static void Describe(Description& unlock);

private:
    Ref<LocalizedText> lockReason;
};

class BuffRentProductionBanner : public Component {
public:
    void Display(float boost);  // 0.25 shows +25
    void Hide();
    static void Describe(Description& banner);

private:
    Ref<CanvasGroup> canvasGroup;
    Ref<LocalizedText> valueLabel;
};

// The six figures of a lot, each on a button that opens its tab.
class PropertySelectionCollapsedPanel : public Component {
public:
    // The order matters: the position of a button is the number of the tab that it opens, starting
    // at 0.
    std::vector<Ref<Button>> buttons;

    void ConfigurePanel(const PropertySelectionViewData& data, const BuffUISettings& buffUISettings);
    void HideAllTooltips() { tooltips->HideAllTooltips(); }
    static void Describe(Description& panel);

private:
    // Decides about the rent text and the banner together, so that both tell of the same buff.
    void SetRentPerHour(const SimulationProperty& lot, const BuffUISettings& buffUISettings);
    void FillTooltips(const SimulationProperty& lot);

    Ref<LocalizedText> propertyWealthText, propertyRentPerHourText, propertyRentLimitText, productionTimeText;
    Ref<LocalizedText> propertyPopulationText, propertyTileOccupiedText, propertyMaxTileText;
    Ref<BuffRentProductionBanner> rentRentProductionBanner;
    Ref<PropertySelectionTooltips> tooltips;
};

}  // namespace Velmora
