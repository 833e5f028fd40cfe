/*
 * Fills and runs two popups: one for a city of the world map, one for a landmark that is still
 * locked. Each wires its buttons in OnCreated and gets its content through SetViewData. The city's
 * popup keeps a copy of its data, because the pictures come in by a callback and Go needs the ids
 * at the time of the tap. It ends by sending messages, while the other closes through BaseView.
 * During a tutorial the back button of either asks to close the app instead.
 */
#include "screens/hud/landmark_popups.h"

#include "core/text/upper_case.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "messages/city.h"
#include "messages/game_session.h"
#include "messages/world_map.h"
#include "screens/cards/menu_card.h"
#include "screens/dialogs/progress_bar.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/missions/mission_modules.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void OpenWorldMapLandmarkView::Describe(Description& view) {
    using Self = OpenWorldMapLandmarkView;
    view.Add<&Self::progressBar, &Self::cityHeader, &Self::cityIcon, &Self::cityLevelStarIcon,
             &Self::lockPanel, &Self::unlockPanel, &Self::cityName, &Self::cityLevelText, &Self::txtWealth,
             &Self::txtRentPerHour, &Self::goButton, &Self::closeButton>();
}

void OpenWorldMapLandmarkView::OnCreated() {
    goButton->clicked.Add(this, &OpenWorldMapLandmarkView::Go);
    closeButton->clicked.Add(this, &OpenWorldMapLandmarkView::Leave);
}

void OpenWorldMapLandmarkView::SetViewData(const std::shared_ptr<WorldMapLandmarkData>& data) {
    if (!data) return;
    worldMapLandmarkData = *data;
    // Stays null both without a mission entity and with one that lacks the module; the steps below
    // treat the two alike.
    auto* mission = data->missionEntity ? data->missionEntity->GetModule<MissionObjectiveModule>() : nullptr;
    // A city counts as locked only if a mission can unlock it. One that isn't available and has no
    // mission shows the unlocked panel, but no star.
    const bool isLocked = mission && !data->isCityAvailable;
    lockPanel->SetActive(isLocked);
    unlockPanel->SetActive(!isLocked);
    if (mission) progressBar->Initialize(&mission->GetConditionSet(), *mission);

    // Without metrics the defaults fill the texts, so that no figures of an earlier city remain.
    const CityMetricsData metrics = data->cityMetrics ? *data->cityMetrics : CityMetricsData();
    // The key is made from the id in capitals: London gives LONDON_TRAVELAVAILABLE_NAME.
    cityName->LocalizeKey(ToUpperAscii(data->cityId.RawValue()) + "_TRAVELAVAILABLE_NAME");
    txtWealth->Localize({std::to_string(metrics.wealth)});
    txtRentPerHour->Localize({std::to_string(static_cast<std::int64_t>(metrics.hourlyCurrencyProduction))});
    cityLevelText->Localize({metrics.LevelText()});
    cityLevelStarIcon->SetActive(data->isCityAvailable);
    ShowPictures();
}

void OpenWorldMapLandmarkView::ShowPictures() {
    auto& library = Object().Add<FeatureUnlockAssetLibraryInstance>();
    // Set before SetUniqueId below names the library, so that the callback is in place when the
    // assets are assigned.
    library.onAssetAssigned = [this, &library] {
        const auto pictures =
            library.GetLibraryElement(UniqueId(worldMapLandmarkData.cityId).AddTag(Tags::CityInfo));
        cityHeader->SetSprite(pictures.featureBanner);
        cityIcon->SetSprite(pictures.featureSprite);
        // Enabled after the sprites are set, so an image that was off appears with its picture.
        cityHeader->SetEnabled(true);
        cityIcon->SetEnabled(true);
    };
    library.SetUniqueId(UniqueId(FeatureUnlockAssetLibraryConsts::City));
}

void OpenWorldMapLandmarkView::Go() {
    if (!IsOpen()) return;
    // Only another city needs a new session and closes this popup by Leave. For the city that is
    // being played, leaving the map is enough.
    if (!worldMapLandmarkData.cityId.Match(worldMapLandmarkData.currentSessionId).IsEqual()) {
        Broadcast(ChangeGameSession{.newSessionId = worldMapLandmarkData.cityId.RawValue()});
        Leave();
    }
    Send(WorldMapViewExit{});
}

void OpenWorldMapLandmarkView::Leave() {
    Send(OpenWorldMapLandmarkViewExit{});
    Send(LandmarkClosed{});
}

void OpenWorldMapLandmarkView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    isTutorialRunning ? UIMessageUtils::SendCloseAppRequest() : BaseView::OnAndroidBackButtonPressed(false);
}

void LockedLandmarkPopupView::Describe(Description& view) {
    using Self = LockedLandmarkPopupView;
    view.Add<&Self::title, &Self::content, &Self::card, &Self::closeButton>();
}

void LockedLandmarkPopupView::OnCreated() {
    closeButton->clicked.Add(this, &BaseView::Close);
}

void LockedLandmarkPopupView::SetViewData(const PreplacedBuildingPopupViewData& data) {
    // Both entities are used unchecked, so whoever opens the popup has to set them, each with an
    // InfoModule.
    title->LocalizeKey(data.cardEntity->Require<InfoModule>().Name());
    // The lot's name is translated first, because it goes into the message as a finished text and
    // not as a key.
    const std::string lot =
        LocalizationService::GetDynamicValue(data.propertyEntity->Require<InfoModule>().Name());
    content->LocalizeKeyWithParameters(LOCKED_LANDMARK_CONTENT_MESSAGE, {lot});
    card->Initialize(data.cardEntity, CardContext::LockedLandmark);
}

void LockedLandmarkPopupView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    isTutorialRunning ? UIMessageUtils::SendCloseAppRequest() : Close();
}

}  // namespace Velmora
