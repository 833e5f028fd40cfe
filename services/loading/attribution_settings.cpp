/*
 * Describes the fields of the attribution settings and puts together the configuration in use: the
 * scene's values or the defaults, completed by the service settings.
 */
#include "services/loading/attribution_settings.h"

#include "services/settings/service_settings.h"

namespace Velmora {

void AttributionConfig::Describe(Description& config) {
// The field's own spelling becomes its key, so renaming a member renames it in the data too.
#define FIELD(name) config.Add(#name, &AttributionConfig::name)
    FIELD(logLevel);
    FIELD(sendInBackground);
    FIELD(eventBuffering);
    FIELD(launchDeferredDeeplink);
    FIELD(defaultTracker);
    FIELD(urlStrategy);
    FIELD(appSecret);
    FIELD(startDelay);
    FIELD(needsCost);
    FIELD(preinstallTracking);
    FIELD(preinstallFilePath);
    FIELD(readsAdInfo);
    FIELD(readsAdServicesInfo);
    FIELD(readsAdvertisingId);
    FIELD(coppaCompliant);
    FIELD(kidsApp);
    FIELD(linkMatching);
    FIELD(handlesAdNetworkAttribution);
#undef FIELD
}

void AttributionSettings::Describe(Description& settings) {
    settings.Include(&AttributionSettings::config);
}

AttributionConfig AttributionSettings::CurrentConfig() {
    const Ref<AttributionSettings> settings =
        Application::Current().GetWorld().FindFirst<AttributionSettings>();
    AttributionConfig config = settings ? settings->config : AttributionConfig();
    // The token isn't among the described fields; it comes from the service settings, whatever the
    // scene holds.
    config.appToken = ServiceSetting("attribution", "appToken");
    // std::tolower is undefined for negative values, hence the cast to unsigned char first.
    for (char& letter : config.urlStrategy)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return config;
}

}  // namespace Velmora
