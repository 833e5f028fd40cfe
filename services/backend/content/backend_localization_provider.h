/*
 * Offers the backend's translations as a localization provider that is valid just while it has
 * texts for the wanted language. A second class ties it to the login, which supplies the
 * manipulator that the downloads need.
 */
#pragma once

#include "services/backend/content/backend_content.h"
#include "services/backend/content/backend_remote_provider.h"
#include "services/backend/data/resource_manipulator.h"
#include "services/localization/localization_service.h"

namespace Velmora {

// Texts that the backend replaces. Until they are here, those that came with the game serve.
class BackendLocalizationProvider : public BaseLocalizationServiceProvider {
public:
    int Priority() const override { return 0; }
    void SetLanguage(DeviceLanguage newLanguage) override;
    void SetManipulator(std::shared_ptr<LocalizationManipulator> manipulator);
    BackendContent& Content() { return backendContent; }

    void OnCreated() override;
    void OnUpdate() override;

private:
    // After a change of language hasTexts can still stem from the former one, so the languages are
    // compared too.
    bool IsProviderValid() const override { return hasTexts && language == wantedLanguage; }
    std::string LanguageKey() const;
    void LoadLanguage();
    void TakeTexts();
    static void Report(LoadingTrackingStatus status);

    // The parsed result is thrown away; the call is there for its exception, by which
    // BackendContent rejects a piece.
    BackendContent backendContent{"LocalLocalization.protopak",
                                  [](const std::string& json) { ReadTranslations(json); }};
    DeviceLanguage wantedLanguage = DeviceLanguage::English;
    bool isLoading = false;
    // Set from SetManipulator until TakeTexts has reported the end.
    bool isLoadingReported = false;
    bool hasTexts = false;
};

class BackendRemoteLocalizationProvider
    : public BackendRemoteResourceProvider<BackendLocalizationProvider, LocalizationManipulator> {};

}  // namespace Velmora
