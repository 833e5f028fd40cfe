#include "services/localization/culture.h"

#include "services/localization/localization_service.h"

namespace Velmora {

// Not taken from the system's locales, so that a number reads the same on every device.
const OrderedMap<DeviceLanguage, Culture>& SupportedCultures() {
    using enum DeviceLanguage;
    constexpr std::string_view HardSpace = "\u00A0";
    static const OrderedMap<DeviceLanguage, Culture> cultures = {
        {English, {"en-US", ",", "."}}, {French, {"fr-FR", HardSpace, ","}},
        {Italian, {"it-IT", ".", ","}}, {Spanish, {"es-ES", ".", ","}},
        {German, {"de-DE", ".", ","}},  {Portuguese, {"pt-PT", HardSpace, ","}}};
    return cultures;
}

const Culture& CurrentCulture() {
    return SupportedCultures().at(LocalizationService::Language());
}

}  // namespace Velmora
