/*
 * Declares the popup for a city of the world map and the one for a locked landmark. Both are views
 * that receive their content as one piece of view data, and both name their scene objects in
 * Describe.
 */
#pragma once

#include "messages/dialogs.h"
#include "messages/view_data.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"

namespace Velmora {

// Names are enough here, since the views hold these types only through Ref.
class Button;
class Image;
class LocalizedText;
class MenuCard;
class ProgressBar;

// One city of the world map: its figures, what unlocks it, and the way there.
class OpenWorldMapLandmarkView : public BaseCommunicatorView,
                                 public IViewDataReceiver<std::shared_ptr<WorldMapLandmarkData>> {
public:
    void SetViewData(const std::shared_ptr<WorldMapLandmarkData>& data) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    void OnCreated() override;
    static void Describe(Description& view);

private:
    void ShowPictures();
    void Go();
    void Leave();

    Ref<ProgressBar> progressBar;
    Ref<Image> cityHeader, cityIcon;
    // After SetViewData one of the two panels is active and the other isn't.
    Ref<SceneObject> cityLevelStarIcon, lockPanel, unlockPanel;
    Ref<LocalizedText> cityName, cityLevelText, txtWealth, txtRentPerHour;
    Ref<Button> goButton, closeButton;

    // A copy taken by SetViewData, for the picture callback and for Go, which both run later.
    WorldMapLandmarkData worldMapLandmarkData;
};

// Says which lot brings a landmark that is still locked.
class LockedLandmarkPopupView : public BaseView, public IViewDataReceiver<PreplacedBuildingPopupViewData> {
public:
    // A localization key whose text takes the lot's name as its one parameter.
    static constexpr const char* LOCKED_LANDMARK_CONTENT_MESSAGE = "LANDMARK_UNLOCK_CONDITION";

    void SetViewData(const PreplacedBuildingPopupViewData& data) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    void OnCreated() override;
    static void Describe(Description& view);

private:
    Ref<LocalizedText> title, content;
    Ref<MenuCard> card;
    Ref<Button> closeButton;
};

}  // namespace Velmora
