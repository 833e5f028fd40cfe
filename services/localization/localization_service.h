#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "engine/device/device.h"

namespace Velmora {

class BaseLocalizationServiceProvider;

// What the game says, in the player's language. Texts go by keys and may have places to fill in, "{0} coins":
//
//   LocalizationService::GetDynamicValue("COINS_LEFT", {"12"});
//
// A text that is missing, or whose places don't fit, shows as its key.
class LocalizationService
    : public ServiceSingletonBehaviour<LocalizationService, BaseLocalizationServiceProvider> {
public:
    // Takes the language that the player chose, or that of the device, or English.
    static void InitLanguage();
    // From the next start of the game on, or at once. What is on the screen already stays as it is.
    static void ChangeLanguage(DeviceLanguage language, bool isAtOnce);
    static void ClearSavedLanguage();
    static DeviceLanguage Language();
    static const std::vector<DeviceLanguage>& SupportedLanguages();

    // The text as it stands; false when it is missing or has places to fill in.
    static bool TryGetStaticValue(const std::string& key, std::string& value);
    static std::string GetDynamicValue(const std::string& key,
                                       const std::vector<std::string>& formatItems = {});
    // In the order of the texts.
    static std::vector<std::string> FindKeysByPrefix(std::string_view prefix);
};

// Has the texts of one language at a time.
class BaseLocalizationServiceProvider
    : public ProviderFor<LocalizationService, BaseLocalizationServiceProvider> {
public:
    DeviceLanguage Language() const { return language; }
    virtual void SetLanguage(DeviceLanguage newLanguage) = 0;

    std::string GetStaticValue(const std::string& key) const { return GetDynamicValue(key, {}); }
    std::string GetDynamicValue(const std::string& key, const std::vector<std::string>& formatItems) const;
    bool TryGetStaticValue(const std::string& key, std::string& value) const;
    void FindKeysByPrefix(std::string_view prefix, std::vector<std::string>& keys) const;

protected:
    // Of a language file, {"kvps": [{"k": key, "v": text}]}. Throws when it can't be read.
    static OrderedMap<std::string, std::string> ReadTranslations(const std::string& json);
    // A file that can't be read changes nothing.
    bool InitTranslationLookup(DeviceLanguage newLanguage, const std::string& json);

    DeviceLanguage language = DeviceLanguage::Unknown;

private:
    OrderedMap<std::string, std::string> translations;
};

struct MissingMinimumlLocalizationException : Error {
    explicit MissingMinimumlLocalizationException(DeviceLanguage language);
};

// Texts that come with the game. Minimal is what it says before everything else is loaded.
enum class LocalizationFolderLocation { Nothing, Full, Minimal };

class LocalLocalizationServiceProvider : public BaseLocalizationServiceProvider {
public:
    static void Describe(Description& provider);
    int Priority() const override { return priorityOrder; }
    void SetLanguage(DeviceLanguage newLanguage) override;

    LocalizationFolderLocation localizationFolderLocation = LocalizationFolderLocation::Nothing;
    int priorityOrder = 2;

private:
    bool IsProviderValid() const override {
        return localizationFolderLocation != LocalizationFolderLocation::Nothing &&
               language != DeviceLanguage::Unknown;
    }
};

// Gives all providers their language when the game loads.
class LocalizationBootstrap : public CommunicatorBehaviour {
private:
    void SetupCommunicatorCallback() override;
};

}  // namespace Velmora
