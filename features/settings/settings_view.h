#pragma once

#include "assets/build_info/build_info.h"
#include "messages/view_data.h"
#include "ui/text/app_informations.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class SettingsFollowTab;
class SettingsGameplayTab;
class SettingsGeneralTab;
class SettingsLanguageTab;

// "(Bundled)" while the game plays with the content that it came with, otherwise the version of the backend's.
std::string BackendVersionText(const std::optional<Version>& resources, const Version& application);

// Four tabs. It keeps nothing itself: each setting belongs to its service.
class SettingsView : public BaseCommunicatorView, public IViewDataReceiver<SettingsViewData> {
public:
    void SetViewData(const SettingsViewData& data) override { visitedFrom = data.visitedFrom; }
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    void OnCreated() override;
    static void Describe(Description& view);

protected:
    void SetupCommunicatorCallback() override;

private:
    void Exit();

    AppInformations appInfos;
    Ref<LocalizedText> backendVersionText;
    Ref<Button> closeButton;
    Ref<SceneObject> followTabToggle;
    Ref<SettingsGeneralTab> generalTab;
    Ref<SettingsLanguageTab> languageTab;
    Ref<SettingsGameplayTab> gameplayTab;
    Ref<SettingsFollowTab> followTab;
    UxStateTrigger visitedFrom = UxStateTrigger::Settings;
};

}  // namespace Velmora
