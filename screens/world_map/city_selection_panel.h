/*
 * Declares the card of a city and the panel that holds the cards. A card carries its city's id and
 * looks after its own appearance, while the panel uses that id to direct its owner's calls to the
 * right card.
 */
#pragma once

#include "screens/world_map/world_map_panel.h"

namespace Velmora {

class Button;
class UiRect;

// The card of one city. It begins locked.
class Polaroid : public Component {
public:
    const UniqueId& City() const { return cityId; }

    void Initialize(std::function<void(const UniqueId&)> onTap);
    void Lock() { SetLocked(true); }
    void Unlock() { SetLocked(false); }
    void SetAsNew();
    void SetNotification(int count);
    void SetLockCondition(const Condition& condition);

    static void Describe(Description& card);

private:
    // Lock and Unlock both end here, which keeps the icons and the sound of a tap in step.
    void SetLocked(bool value);

    UniqueId cityId;
    Ref<UiRect> cityIcon, cityLogo;
    Ref<SceneObject> lockIcon, notificationGroup;
    Ref<LocalizedText> notificationLabel, unlockConditionLabel;
    Ref<Button> button;
    std::string locked, unlocked;  // sounds
    bool isLocked = true;
};

class WorldMapCitySelectionPanel : public WorldMapPanel {
public:
    // Called without a check, so they must be assigned before the buttons can be clicked.
    std::function<void()> ravostStatsClicked, achievementViewClicked;

    // Comes before the calls for single cities, as it locks the cards again.
    void SetOnCitySelectedCallback(const std::function<void(const UniqueId&)>& onSelected);
    void UnlockCity(const UniqueId& city, bool isCityNew);
    void LockCity(const UniqueId& city);
    void ConfigureCityUnlockMessage(const UniqueId& city, const Condition& condition);
    void SetNotification(const UniqueId& city, int count);
    void DisplayCloseButton(bool isShown);

    void OnCreated() override;
    static void Describe(Description& panel);

private:
    Polaroid* CardOf(const UniqueId& city) const;

    std::vector<Ref<Polaroid>> polaroids;
    Ref<Button> closeButton, ravostStatsButton, achievementViewButton, settingsButton;
};

}  // namespace Velmora
