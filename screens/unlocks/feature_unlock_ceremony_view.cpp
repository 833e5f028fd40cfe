/*
 * Shows one unlock and leads on from it. TransitionIn waits for the ceremony, OnCeremonyReceived
 * picks the texts and a picture or token by the kind of unlock, and Show plays the view in. A
 * picture comes through an asset library, so Show runs only when the asset is there, while a token
 * shows at once. Show sets canContinue and Continue takes it back, so a tap outside that window
 * does nothing.
 */
#include "screens/unlocks/feature_unlock_ceremony_view.h"

#include "core/ids/unique_id.h"
#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "messages/navigation.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "services/audio/audio_service.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "ui/frames/view_frame.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

namespace {

// A missing condition set counts as closed, and then the achievements button is not offered.
bool AreAchievementsOpen() {
    const ConditionSet* const gate = ContentAvailabilityService::FindConditionSet(
        Tags::ContentUnlockable, UniqueId("Feature_Achievements"));
    return gate && gate->result.Satisfied();
}

}  // namespace

void FeatureUnlockCeremonyView::Describe(Description& view) {
    using Self = FeatureUnlockCeremonyView;
    view.Add<&Self::txtFeature, &Self::txtDescription, &Self::imgUnlock, &Self::tokenVisualInstance,
             &Self::continueButton, &Self::achievementsButton, &Self::celebration, &Self::featureUnlocked,
             &Self::parisUnlocked, &Self::londonUnlocked, &Self::onCeremonyClose>();
}

void FeatureUnlockCeremonyView::OnCreated() {
    continueButton->clicked.Add(this, [this] { Continue(); });
    achievementsButton->clicked.Add(this, [this] { Continue(true); });
}

void FeatureUnlockCeremonyView::TransitionIn() {
    link.Initialize<FeatureUnlockCeremony>(Object(),
                                           [this](const auto& unlock) { OnCeremonyReceived(unlock); });
}

void FeatureUnlockCeremonyView::OnCeremonyReceived(const FeatureUnlockCeremony& unlock) {
    // The view handles a single ceremony, so it stops listening before it reads this one.
    link.UnregisterCallback();
    const UniqueId id = unlock.unlockedEntity->ContentId();
    const auto& info = unlock.unlockedEntity->Require<InfoModule>();
    txtFeature->LocalizeKey(info.Name());  // tells a golden piece from the silver one
    if (unlock.featureUnlockType == FeatureUnlockType::PlayerToken) {
        tokenVisualInstance->Object().SetActive(true);
        tokenVisualInstance->SetUniqueId(id);
        txtDescription->LocalizeKey("UNLOCK_TOKEN_TEXT");
        if (AreAchievementsOpen()) OfferAchievements();
        return Show(featureUnlocked);
    }

    txtDescription->LocalizeKey(info.Description());
    if (unlock.featureUnlockType == FeatureUnlockType::Feature)
        return ShowPicture(FeatureUnlockAssetLibraryConsts::Feature, id, featureUnlocked);
    // The unlock's id carries the travel tag, while the picture is looked up by the city's info
    // id, so the tag is swapped first.
    const UniqueId city = UniqueId::Replace(Tags::TravelAvailable, Tags::CityInfo, id);
    ShowPicture(FeatureUnlockAssetLibraryConsts::City, city,
                city.Is(Tags::Paris)    ? parisUnlocked
                : city.Is(Tags::London) ? londonUnlocked
                                        : "");
}

void FeatureUnlockCeremonyView::OfferAchievements() {
    achievementsButton->Object().SetActive(true);
    // The continue button moves to the mirror image of the achievements button and keeps its own
    // height: with that one at x = -180, this one goes to x = 180.
    UiRect& next = *continueButton->Object().GetRect();
    next.SetAnchoredPosition(
        {-achievementsButton->Object().GetRect()->AnchoredPosition().x, next.AnchoredPosition().y});
}

void FeatureUnlockCeremonyView::ShowPicture(std::string_view library, const UniqueId& id,
                                            const std::string& sound) {
    auto& pictures = Object().Add<FeatureUnlockAssetLibraryInstance>();
    // The reaction is in place before the id is set below, so an asset assigned at once isn't
    // missed. It copies id and sound because it can run after this call has returned.
    pictures.onAssetAssigned = [this, &pictures, id, sound] {
        imgUnlock->SetSprite(pictures.GetLibraryElement(id).featureSprite);
        imgUnlock->Object().SetActive(true);
        Show(sound);
    };
    pictures.SetUniqueId(UniqueId(library));
}

void FeatureUnlockCeremonyView::Show(const std::string& sound) {
    if (!sound.empty()) AudioService::Post(sound);
    canContinue = true;
    celebration->SetActive(true);
    Object().Get<ViewFrame>()->PlayIn();
}

void FeatureUnlockCeremonyView::Continue(bool toAchievements) {
    // The exchange lets only the first call through, so a double tap, or a tap followed by the
    // back button, sends one message.
    if (!std::exchange(canContinue, false)) return;
    AudioService::Post(onCeremonyClose);
    if (toAchievements)
        Bus().Send(GoToAchievementsView{});
    else
        Bus().Send(ExitFeatureUnlockCeremonyView{});
}

}  // namespace Velmora
