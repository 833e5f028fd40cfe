/*
 * Connects the settings screen with the rest of the game. On creation it fills in the version
 * text, shows the tab of links only if there are some, and sends three requests; their answers
 * arrive in the callbacks, which pass them on to the tabs. The close button and a change of
 * language both leave through Exit, which tells where the view was opened from.
 */
#include "features/settings/settings_view.h"

#include "core/ids/consts_filter.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "features/settings/settings_tabs.h"
#include "messages/audio.h"
#include "messages/backend.h"
#include "messages/input.h"
#include "messages/navigation.h"
#include "services/backend/content/backend_content.h"
#include "ui/text/localized_text.h"

namespace Velmora {

std::string BackendVersionText(const std::optional<Version>& resources, const Version& application) {
    const bool isBundled = !resources || resources->build < 0 ||
                           (resources->major == application.major && resources->minor == application.minor &&
                            resources->build == application.revision);
    return isBundled ? "(Bundled)"
                     : Format("v{0}.{1}.{2}", resources->major, resources->minor, resources->build);
}

void SettingsView::SetupCommunicatorCallback() {
    On<BackendPlayerInfoResponse>([this](const BackendPlayerInfoResponse& player) {
        appInfos.SetInformation(player);
        generalTab->SetPlayerId(player.playerId);
    });
    On<AudioProxyResponse>(
        [this](const AudioProxyResponse& audio) { gameplayTab->SetAudioProxy(audio.audioProxy); });
    On<FeatureAvailabilityResponse>([this](const FeatureAvailabilityResponse& signIn) {
        generalTab->SetSignInFeatureAvailable(signIn.isAvailable);
    });
}

void SettingsView::OnCreated() {
    closeButton->clicked.Add(this, &SettingsView::Exit);
    languageTab->onLanguageChanged.Add(this, &SettingsView::Exit);
    followTabToggle->SetActive(followTab->HasValidLinks());
    appInfos.Init();
    backendVersionText->LocalizeWithNoNumberFormatting(
        {"Backend",
         BackendVersionText(BackendVersionInfo::Current().resources, BuildInfo::LoadedData().GetVersion())});
    Send(BackendPlayerInfoRequest{});
    Send(AudioProxyRequest{});
    Send(FeatureAvailabilityRequest{.featureName = ConstsFilter::GoogleSignIn.RawValue()});
}

void SettingsView::Exit() {
    Broadcast(CloseSettingsView{.uxStateTrigger = visitedFrom});
}

void SettingsView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // While the tutorial runs the tabs are not asked and the view stays. Otherwise an open panel
    // or the credits use up the press, and only a second one reaches the base class.
    if (isTutorialRunning)
        Send(CloseApplicationPopupRequest{});
    else if (!generalTab->HandleBackButton())
        BaseView::OnAndroidBackButtonPressed(false);
}

void SettingsView::Describe(Description& view) {
    using Self = SettingsView;
    view.Add<&Self::appInfos, &Self::backendVersionText, &Self::closeButton, &Self::followTabToggle,
             &Self::generalTab, &Self::languageTab, &Self::gameplayTab, &Self::followTab>();
}

}  // namespace Velmora
