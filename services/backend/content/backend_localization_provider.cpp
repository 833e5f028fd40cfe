/*
 * Loads the texts of the wanted language from the backend's content and puts them into the lookup.
 * A new language or a new manipulator starts the load, and OnUpdate takes the texts once the
 * content counts as initialized, be it by a download or by the end of the wait.
 */
#include "services/backend/content/backend_localization_provider.h"

#include "engine/base/enum.h"

namespace Velmora {

void BackendLocalizationProvider::Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<LocalizationService, BackendLocalizationProvider>(status);
}

void BackendLocalizationProvider::OnCreated() {
    backendContent.Init();
}

std::string BackendLocalizationProvider::LanguageKey() const {
    return "Localization/" + EnumName(wantedLanguage);
}

void BackendLocalizationProvider::SetLanguage(DeviceLanguage newLanguage) {
    // Asking for the same language again starts nothing.
    if (std::exchange(wantedLanguage, newLanguage) != newLanguage) LoadLanguage();
}

void BackendLocalizationProvider::SetManipulator(std::shared_ptr<LocalizationManipulator> manipulator) {
    backendContent.SetManipulator(std::move(manipulator));
    // Only the first texts are waited for; a later change of language mustn't hold up a restart.
    isLoadingReported = true;
    Report(LoadingTrackingStatus::StartedLoading);
    LoadLanguage();
}

void BackendLocalizationProvider::LoadLanguage() {
    // Before the login there is no manipulator. The wanted language is remembered, and
    // SetManipulator loads it later.
    if (!backendContent.HasManipulator()) return;
    isLoading = true;
    backendContent.MarkContentForLoading(LanguageKey());
}

void BackendLocalizationProvider::OnUpdate() {
    backendContent.Update();
    if (isLoading && backendContent.IsInitialized()) TakeTexts();
}

void BackendLocalizationProvider::TakeTexts() {
    isLoading = false;
    std::string json;
    BackendVersionInfo::Current().localization = backendContent.RetrieveData(
        LanguageKey(), [&json](const ContentInfo& info) { json = info.localData; });
    // If no piece matched, json is still empty and the provider has no texts to offer.
    hasTexts = !json.empty() && InitTranslationLookup(wantedLanguage, json);
    // The exchange lets Finished go out once for each StartedLoading, and not after a mere change
    // of language.
    if (std::exchange(isLoadingReported, false)) Report(LoadingTrackingStatus::Finished);
}

}  // namespace Velmora
