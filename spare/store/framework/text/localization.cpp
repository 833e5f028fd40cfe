/*
 * Keeps one table of texts per language and a merged set of the current ones, from which lookups
 * are answered. The start language is the player's saved choice, else the device's, else English.
 * Changing the language replaces the texts first and announces it a frame later, through the
 * message relay and then the callback, so whoever reacts to the news already reads the new texts.
 */
#include "spare/store/framework/text/localization.h"

#include "core/text/string_extensions.h"
#include "core/util/safe_invoke.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "spare/store/framework/database/database_loader.h"
#include "spare/store/framework/framework_routine_runner.h"
#include "spare/store/framework/json.h"
#include "spare/store/framework/message_relay.h"

namespace Velmora {

namespace {

using Language = Localization::Language;

constexpr struct {
    Language language;
    std::string_view code;
    std::string_view deviceLanguage;
} Languages[] = {
    {Language::English, "en", "English"},           {Language::French, "fr", "French"},
    {Language::PortugueseBR, "ptBR", "Portuguese"}, {Language::German, "de", "German"},
    {Language::Spanish, "es", "Spanish"},           {Language::Dutch, "nl", "Dutch"},
    {Language::Russian, "ru", "Russian"},           {Language::Italian, "it", "Italian"},
};

}  // namespace

void LocalizationDatabaseComponent::Read(const TextNode& file, FieldContext& context) {
    if (!file.HasEntries()) file.Fail("texts by their keys were expected");
    OrderedMap<std::string, std::string> texts;
    // Reads into a local table first, so a failure here leaves the present data as it was.
    FieldKind<decltype(texts)>::Read(texts, file, context);
    data = std::move(texts);
}

Localization::Localization() {
    for (const auto& entry : Languages) {
        const std::string code = GetLanguageCode(entry.language);
        localizationComponentMap[code] = std::make_shared<LocalizationDatabaseComponent>(code);
    }
}

// The first error message may be needed before any database was loaded.
void Localization::OnInitialize() {
    for (const auto& [code, component] : localizationComponentMap) {
        const std::string text = LoadResourceFile(RESOURCES_DEFAULT_DATABASE_PATH, code);
        // A component that already has its data keeps it; the built-in resource only fills the
        // gaps.
        if (!component->IsLoaded() && !text.empty()) component->LoadFromJSON(text);
    }
    LoadLanguageData();
}

std::string Localization::GetLanguageCode(Language language) {
    // Starts from the first row, so a language without a row, such as None, gets the English code.
    std::string_view code = Languages[0].code;
    for (const auto& entry : Languages) {
        if (entry.language == language) code = entry.code;
    }
    return std::string(LANGUAGE_FILE_NAME_PREFIX).append(code);
}

Language Localization::GetLanguage(std::string_view languageCode) {
    // Accepts codes with or without the prefix, since the saved preference includes it. Unknown
    // codes become English.
    std::string code = StringExtensions::ReplaceAll(std::string(languageCode), LANGUAGE_FILE_NAME_PREFIX, "");
    std::erase(code, ' ');
    for (const auto& entry : Languages) {
        if (entry.code == code) return entry.language;
    }
    return Language::English;
}

Language Localization::StartLanguage() const {
    const Preferences& preferences = Application::Current().Get<Preferences>();
    if (preferences.Has(PLAYERPREF_USER_LANGUAGE_KEY))
        return GetLanguage(preferences.GetText(PLAYERPREF_USER_LANGUAGE_KEY));
    for (const auto& entry : Languages) {
        // Compares by name, so a device set to "Portuguese" gets PortugueseBR.
        if (entry.deviceLanguage == EnumName(Application::Current().Get<Device>().language))
            return entry.language;
    }
    return Language::English;
}

const OrderedMap<std::string, std::string>& Localization::TableOf(Language language) const {
    const auto& table = localizationComponentMap.at(GetLanguageCode(language))->TypedData();
    // A language without any texts falls back to English as a whole. The check for English itself
    // ends the recursion when that table is empty too.
    return table.empty() && language != Language::English ? TableOf(Language::English) : table;
}

void Localization::LoadLanguageData() {
    // Without this, ChangeLanguage would return early if the language is the same as before, and
    // freshly loaded tables would not be taken over.
    currentLanguage = Language::None;
    FrameworkRoutineRunner::RunRoutine(ChangeLanguage(StartLanguage()));
}

Routine Localization::ChangeLanguage(Language language) {
    if (currentLanguage == language) co_return;
    isLoadingLanguage = true;
    currentLanguage = language;
    const auto& english = TableOf(Language::English);
    // A single empty text is filled from English: with "hi" empty in French and "Hello" in
    // English, "Hello" is shown.
    for (const auto& [key, text] : TableOf(language))
        localizedValues[key] = text.empty() && english.contains(key) ? english.at(key) : text;

    // The singleton may be destroyed during the frame waited for below. Its components go when
    // DestroySingleton clears the map, so a reference to the first one tells whether members may
    // still be touched.
    const Ref<Tracked> life = localizationComponentMap.begin()->second.get();
    co_await NextFrame();
    if (!life) co_return;
    MessageRelay::Dispatch(LocalizationEvent::LanguageChanged);
    // Lowered between the two announcements: relay listeners still see loading in progress, the
    // callback sees it finished.
    isLoadingLanguage = false;
    SafeInvoke(onLanguageChanged);
}

void Localization::ChangeLanguageAskedByPlayer(Language language) {
    if (language == Language::None) return;
    Preferences& preferences = Application::Current().Get<Preferences>();
    // Saved before the change runs, so StartLanguage finds the choice on the next start.
    preferences.SetText(PLAYERPREF_USER_LANGUAGE_KEY, GetLanguageCode(language));
    preferences.Save();
    FrameworkRoutineRunner::RunRoutine(ChangeLanguage(language));
}

std::string Localization::GetLocalizedString(std::string_view stringId) {
    // Only when there is something to load: each load is announced, and makes every text ask again.
    if (localizedValues.empty() && IsInitialized() && !TableOf(StartLanguage()).empty()) LoadLanguageData();
    // An unknown id gives an empty string instead of an exception.
    return ContainsString(stringId) ? localizedValues.at(stringId) : std::string();
}

void Localization::DestroySingleton() {
    onLanguageChanged = nullptr;
    localizationComponentMap.clear();
    BaseSingleton::DestroySingleton();
}

}  // namespace Velmora
