/*
 * Chooses the language of the game and finds texts by key. InitLanguage stores the choice in the
 * application and passes it to the providers, which load their texts. Lookups then ask the valid
 * providers in turn until one knows the key. The base provider keeps the texts it has read from
 * JSON, and the local one fetches that JSON from a text asset. The bootstrap sets this going at
 * the first loading notice, with a report to loading before and after.
 */
#include "services/localization/localization_service.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/log/debug_tools.h"
#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"
#include "engine/base/enum.h"
#include "engine/base/guard.h"
#include "engine/base/ordered_set.h"
#include "engine/base/regex.h"
#include "engine/files/preferences.h"
#include "engine/scene/field_kinds.h"
#include "services/localization/culture.h"

namespace Velmora {

namespace {

constexpr char LANGUAGE_KEY[] = "language";

struct CurrentLanguage {
    DeviceLanguage value = DeviceLanguage::English;
};

Preferences& GetPreferences() {
    return Application::Current().Get<Preferences>();
}

std::string Lowered(std::string text) {
    // The lambda takes unsigned char because tolower is undefined for negative values, which bytes
    // beyond ASCII can have.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

// Names are compared without regard to case. A saved text that names no language leaves the choice
// to the device, whose language may be an unsupported one: InitLanguage checks that.
DeviceLanguage ChooseLanguage() {
    const std::string saved = Lowered(GetPreferences().GetText(LANGUAGE_KEY));
    for (const DeviceLanguage language : EnumValues<DeviceLanguage>()) {
        if (Lowered(EnumName(language)) == saved) return language;
    }
    return Application::Current().Get<Device>().language;
}

bool IsSupported(DeviceLanguage language) {
    return SupportedCultures().contains(language);
}

}  // namespace

// --- service ---

const std::vector<DeviceLanguage>& LocalizationService::SupportedLanguages() {
    // Built at the first call and kept, so the returned reference stays valid.
    static const std::vector<DeviceLanguage> languages = [] {
        std::vector<DeviceLanguage> all;
        for (const auto& [language, culture] : SupportedCultures()) all.push_back(language);
        return all;
    }();
    return languages;
}

DeviceLanguage LocalizationService::Language() {
    return Application::Current().Get<CurrentLanguage>().value;
}

void LocalizationService::InitLanguage() {
    const DeviceLanguage chosen = ChooseLanguage();
    // CurrentCulture looks the language up with at(), which throws for one that isn't in the
    // table.
    const DeviceLanguage language = IsSupported(chosen) ? chosen : DeviceLanguage::English;
    // Stored before the providers are asked, so Language() tells the new one even if there is no
    // service or a provider fails.
    Application::Current().Get<CurrentLanguage>().value = language;
    const Ref<LocalizationService> service = Instance();
    if (!service) return;
    // A failing provider doesn't keep the others from their turn. If the first of three throws,
    // the other two still get the language, and then its error goes to the caller. Later errors
    // are dropped.
    std::exception_ptr firstError;
    for (auto& provider : service->GetAllProviders()) {
        try {
            provider.SetLanguage(language);
        } catch (...) {
            if (!firstError) firstError = std::current_exception();
        }
    }
    if (firstError) std::rethrow_exception(firstError);
}

void LocalizationService::ChangeLanguage(DeviceLanguage language, bool isAtOnce) {
    // An unsupported language is ignored without a word, and what was saved before remains.
    if (!IsSupported(language)) return;
    GetPreferences().SetText(LANGUAGE_KEY, EnumName(language));
    GetPreferences().Save();
    if (isAtOnce) InitLanguage();
}

void LocalizationService::ClearSavedLanguage() {
    GetPreferences().SetText(LANGUAGE_KEY, "");
    GetPreferences().Save();
    // Unlike ChangeLanguage with false, this switches at once, and errors of the providers reach
    // the caller.
    InitLanguage();
}

bool LocalizationService::TryGetStaticValue(const std::string& key, std::string& value) {
    // The caller has something to show even when no provider knows the key.
    value = key;
    const Ref<LocalizationService> service = ExistingInstance();
    if (!service) return false;
    for (const auto& provider : service->GetAllValidProviders()) {
        if (provider.TryGetStaticValue(key, value)) return true;
        // False with a changed value means that the key was found, but its text needs
        // GetDynamicValue. The search ends here, with the raw text left in value. This relies on
        // providers leaving the key in value when they don't know it.
        if (value != key) return false;  // the text has places to fill in
    }
    return false;
}

std::string LocalizationService::GetDynamicValue(const std::string& key,
                                                 const std::vector<std::string>& formatItems) {
    const Ref<LocalizationService> service = ExistingInstance();
    if (!service) return {};
    // Tells two failures apart: an unknown key comes back as itself, while without a valid
    // provider the result is empty.
    bool isAnyValid = false;
    for (const auto& provider : service->GetAllValidProviders()) {
        isAnyValid = true;
        const std::string text = provider.GetDynamicValue(key, formatItems);
        // A provider also answers with the key when its text can't be formatted, so the next one
        // gets a try.
        if (text != key) return text;
    }
    return isAnyValid ? key : std::string();
}

std::vector<std::string> LocalizationService::FindKeysByPrefix(std::string_view prefix) {
    const Ref<LocalizationService> service = ExistingInstance();
    if (!service) return {};
    std::vector<std::string> found;
    for (const auto& provider : service->GetAllValidProviders()) provider.FindKeysByPrefix(prefix, found);
    // Through a set, so that a key known to several providers is listed once.
    const OrderedSet<std::string> keys(found.begin(), found.end());
    return {keys.begin(), keys.end()};
}

// --- providers ---

std::string BaseLocalizationServiceProvider::GetDynamicValue(
    const std::string& key, const std::vector<std::string>& formatItems) const {
    const auto found = translations.find(key);
    if (found == translations.end()) return key;
    // Keeps its memory from call to call, and assign replaces what the last call left in it.
    thread_local std::vector<FormatArgument> arguments;  // countdowns come by every second
    arguments.assign(formatItems.begin(), formatItems.end());
    try {
        return FormatList(found->second, arguments);
    } catch (const FormatError&) {
        // A text that doesn't fit the given items is treated like an unknown key instead of
        // throwing.
        return key;
    }
}

bool BaseLocalizationServiceProvider::TryGetStaticValue(const std::string& key, std::string& value) const {
    // Finds "{0}" and "{1:N2}", but not "{}" or "{name}", as a digit has to follow the brace.
    static const Regex formatItem(R"(\{\d+[^\{\}]*\})");
    value = key;
    const auto found = translations.find(key);
    if (found == translations.end()) return false;
    value = found->second;
    return !formatItem.IsMatch(value);
}

void BaseLocalizationServiceProvider::FindKeysByPrefix(std::string_view prefix,
                                                       std::vector<std::string>& keys) const {
    for (const auto& [key, text] : translations) {
        // Only appends, so the results of several providers add up in one list.
        if (key.starts_with(prefix)) keys.push_back(key);
    }
}

OrderedMap<std::string, std::string> BaseLocalizationServiceProvider::ReadTranslations(
    const std::string& json) {
    OrderedMap<std::string, std::string> read;
    const auto file = nlohmann::json::parse(json);
    // Expects a form like {"kvps": [{"k": "yes", "v": "Oui"}]}. Without "kvps" at() throws, and
    // InitTranslationLookup catches that. If a key comes twice, the later text wins.
    for (const auto& pair : file.at("kvps")) {
        const auto text = [&](const char* name) {
            const auto found = pair.find(name);
            // A missing or null entry is read as an empty text, while a number or another type
            // throws.
            return found == pair.end() || found->is_null() ? std::string() : found->get<std::string>();
        };
        read[text("k")] = text("v");
    }
    return read;
}

bool BaseLocalizationServiceProvider::InitTranslationLookup(DeviceLanguage newLanguage,
                                                            const std::string& json) {
    try {
        // Assigned only when everything has been read: after an error the former texts stay, and
        // so does the former language.
        translations = ReadTranslations(json);
    } catch (const nlohmann::json::exception& error) {
        DebugTools::LogError("The texts in {0} can't be read: {1}", EnumName(newLanguage), error.what());
        return false;
    }
    language = newLanguage;
    return true;
}

MissingMinimumlLocalizationException::MissingMinimumlLocalizationException(DeviceLanguage language)
    : Error(Format("Minimal Localization for {0} was not found", EnumName(language))) {}

void LocalLocalizationServiceProvider::Describe(Description& provider) {
    using Self = LocalLocalizationServiceProvider;
    provider.Add<&Self::localizationFolderLocation, &Self::priorityOrder>();
}

void LocalLocalizationServiceProvider::SetLanguage(DeviceLanguage newLanguage) {
    // For example "Minimal/French".
    const std::string path = EnumName(localizationFolderLocation) + "/" + EnumName(newLanguage);
    Assets& assets = Application::Current().Get<Assets>();
    // A missing asset and an unreadable one are both logged and both end in the exception below.
    // Only success returns early.
    if (!assets.Has<TextAsset>(path)) {
        DebugTools::LogError("Could not load '{0}'", path);
    } else if (InitTranslationLookup(newLanguage, assets.Get<TextAsset>(path)->text)) {
        return;
    }
    throw MissingMinimumlLocalizationException(newLanguage);
}

// --- bootstrap ---

void LocalizationBootstrap::SetupCommunicatorCallback() {
    On<GameLoadingFirstTimeLoadingNotice>([] {
        TaskLoadingMessage::SendStatusUpdate<LocalizationService>(LoadingTrackingStatus::StartedLoading);
        // InitLanguage throws when a provider has no texts. Guard keeps that error here, so that
        // Finished is still sent: a task left at StartedLoading would hold up loading.
        Guard("choosing the language", LocalizationService::InitLanguage);
        TaskLoadingMessage::SendStatusUpdate<LocalizationService>(LoadingTrackingStatus::Finished);
    });
}

}  // namespace Velmora
