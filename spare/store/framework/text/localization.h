#pragma once

#include <functional>

#include "engine/base/ordered_map.h"
#include "engine/routine/routine.h"
#include "spare/store/framework/database/registered_component.h"
#include "spare/store/framework/singleton.h"

namespace Velmora {

enum class LocalizationEvent { LanguageChanged };  // on the message relay

// One language: a JSON object of keys and texts.
class LocalizationDatabaseComponent : public RegisteredComponent<> {
public:
    using RegisteredComponent::RegisteredComponent;
    const OrderedMap<std::string, std::string>& TypedData() const { return data; }

private:
    void Read(const TextNode& file, FieldContext& context) override;
    OrderedMap<std::string, std::string> data;
};

// The framework's own texts, such as those of storage errors. The store's screens use the game's localization.
class Localization : public BaseSingleton<Localization> {
public:
    enum class Language {
        English,
        French,
        PortugueseBR,
        German,
        Spanish,
        Dutch,
        Russian,
        Italian,
        Count,
        None
    };
    static constexpr std::string_view LANGUAGE_FILE_NAME_PREFIX = "L10N_";
    static constexpr std::string_view PLAYERPREF_USER_LANGUAGE_KEY = "PlayerLanguage";

    Localization();

    static std::string GetLanguageCode(Language language);       // "L10N_fr"
    static Language GetLanguage(std::string_view languageCode);  // English for what is unknown

    Language CurrentLanguage() const { return currentLanguage; }
    bool IsLoadingLanguage() const { return isLoadingLanguage; }
    void LoadLanguageData();  // of the player's choice, or of the device's language
    // The texts change at once; the change is announced in the next frame.
    Routine ChangeLanguage(Language language);
    void ChangeLanguageAskedByPlayer(Language language);
    std::function<void()> onLanguageChanged;

    // Empty for a missing key.
    std::string GetLocalizedString(std::string_view stringId);
    template <class First, class... Rest>
    std::string GetLocalizedString(std::string_view stringId, const First& first, const Rest&... rest) {
        const std::string text = GetLocalizedString(stringId);
        return text.find_first_not_of(" \t\r\n") == std::string::npos ? "" : Format(text, first, rest...);
    }
    bool ContainsString(std::string_view stringId) const { return localizedValues.contains(stringId); }

    void DestroySingleton() override;

private:
    void OnInitialize() override;
    Language StartLanguage() const;
    const OrderedMap<std::string, std::string>& TableOf(Language language) const;

    Language currentLanguage = Language::None;
    bool isLoadingLanguage = false;
    OrderedMap<std::string, std::string> localizedValues;
    OrderedMap<std::string, std::shared_ptr<LocalizationDatabaseComponent>> localizationComponentMap;
};

}  // namespace Velmora
