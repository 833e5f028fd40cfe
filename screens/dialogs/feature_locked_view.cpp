/*
 * Fills and runs the popup for a locked feature. SetViewData takes the title from the feature's id
 * and the description from the first unmet condition, then lets the progress bar decide whether
 * there is anything to count. ShowPictures hides the pictures and the bar until the asset library
 * delivers, and its callback shows what the delivered element allows. Closing goes through the
 * button's handler, which also sends the exit message.
 */
#include "screens/dialogs/feature_locked_view.h"

#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "messages/gameplay.h"
#include "services/localization/localization_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/libraries/feature_unlock_asset_library.h"

namespace Velmora {

namespace {

constexpr const char* DESCRIPTION_LOC_KEY = "WORLD_HUB_CITY_UNLOCK_CONDITION";

std::string FeatureKey(const UniqueId& feature) {
    const std::pair<UniqueId, const char*> keys[] = {
        {ConstsFilter::AirportFeature, "FEATURE_AIRPORT_TITLE"},
        {ConstsFilter::AuctionHouseFeature, "FEATURE_AUCTIONHOUSE_TITLE"},
        {ConstsFilter::StillyardFeature, "FEATURE_PARKING_TITLE"},
        {ConstsFilter::GameStoreFeature, "FEATURE_GAMESTORE_TITLE"},
        {ConstsFilter::OrvaneFeature, "FEATURE_ORVANE_TITLE"},
        {ConstsFilter::VenturesFeature, "FEATURE_VENTURES_TITLE"}};
    // The first filter that matches wins. An unknown feature is logged and gets a placeholder key,
    // so the popup still opens with some text.
    for (const auto& [filter, key] : keys) {
        if (feature.Is(filter)) return key;
    }
    DebugTools::LogError("Cound not find feature key for {0}", feature);
    return "BAD_SETUP_FIXME";
}

// Returns the first unmet condition that has a description; unmet ones without a description are
// passed over. The pointer leads into the condition set, which keeps ownership. Null means there
// is no set or nothing to tell.
const Condition* MissingCondition(const ConditionSet* conditions) {
    if (!conditions) return nullptr;
    for (const auto& condition : conditions->Conditions()) {
        if (!condition->IsSatisfied() && !condition->description.empty()) return &*condition;
    }
    return nullptr;
}

}  // namespace

void FeatureLockedView::Describe(Description& view) {
    using Self = FeatureLockedView;
    view.Add<&Self::imgFeatureIcon, &Self::imgFeatureBanner, &Self::progressBar, &Self::txtTitle,
             &Self::txtDescription, &Self::closeButton>();
}

void FeatureLockedView::OnCreated() {
    closeButton->clicked.Add(this, [this] {
        // Taps after the view has closed stop here, so the exit message isn't sent again.
        if (!IsOpen()) return;
        Close();
        Bus().Send(FeatureLockedViewExit{});
    });
}

void FeatureLockedView::SetViewData(const std::shared_ptr<GameEntity>& feature) {
    if (!feature) return;
    const UnlockabilityModule& unlockability = feature->Require<UnlockabilityModule>();
    const std::string key = FeatureKey(feature->ContentId());
    txtTitle->LocalizeKey(key);
    const Condition* const missing = MissingCondition(unlockability.GetConditionSet());
    // A condition to complete something brings its own full sentence as description. Others use
    // the general text with a number and the feature's name: a target value of 12 for the airport
    // passes "12" and the text of FEATURE_AIRPORT_TITLE. Without an unmet condition the number is
    // 0.
    const bool opensWithMission = missing && missing->TargetVerb().Is(Tags::Complete);
    if (opensWithMission)
        txtDescription->LocalizeKey(missing->description);
    else
        txtDescription->LocalizeKeyWithParameters(
            DESCRIPTION_LOC_KEY,
            {ToText(missing ? missing->TargetValue() : 0.0), LocalizationService::GetDynamicValue(key)});
    // Must run before the next call, whose second argument reads whether the bar has hidden
    // itself.
    progressBar->Initialize(unlockability.GetConditionSet(), unlockability);
    ShowPictures(feature->ContentId(), !opensWithMission && progressBar->Object().IsActiveSelf());
}

void FeatureLockedView::ShowPictures(const UniqueId& feature, bool hasProgress) {
    progressBar->Object().SetActive(false);
    imgFeatureIcon->SetEnabled(false);
    imgFeatureBanner->SetEnabled(false);
    auto& library = Object().Add<FeatureUnlockAssetLibraryInstance>();
    // The feature is captured by value because the callback may run after this method has
    // returned, when the reference parameter could be gone.
    library.onAssetAssigned = [this, &library, feature, hasProgress] {
        const FeatureUnlockAssetElement element = library.GetLibraryElement(feature);
        imgFeatureIcon->SetSprite(element.featureLockSprite);
        imgFeatureIcon->SetEnabled(true);
        imgFeatureBanner->SetSprite(element.featureBanner);
        // A feature without a banner has a default sprite, and its image stays off rather than
        // showing an empty one.
        imgFeatureBanner->SetEnabled(element.featureBanner != Sprite());
        progressBar->Object().SetActive(hasProgress && !element.hideProgressBar);
    };
    // Set after the callback, which is thus in place however soon the asset arrives.
    library.SetUniqueId(UniqueId(FeatureUnlockAssetLibraryConsts::Feature));
}

void FeatureLockedView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the back button asks to quit the game and leaves this view open. Otherwise
    // it acts as a tap on the close button, if that is active.
    if (isTutorialRunning)
        UIMessageUtils::SendCloseAppRequest();
    else if (closeButton->Object().IsActive())
        closeButton->Click();
}

}  // namespace Velmora
