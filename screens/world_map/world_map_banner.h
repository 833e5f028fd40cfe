/*
 * Declares a banner that is driven by messages alone. It keeps the latest state they brought and
 * derives its notices from it, so that a new message can rebuild everything without asking for the
 * rest again.
 */
#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/animation/tween.h"
#include "messages/city.h"
#include "messages/world_map.h"

namespace Velmora {

class ColorLibraryInstance;
class Image;
class LocalizedText;
class SpriteLibraryInstance;
class UiRect;

// Slides in with news of the cities: one that waits for its first visit, and the one with the most rent to fetch.
class WorldMapBanner : public CommunicatorBehaviour {
public:
    // A rebuild makes one CityUnvisited for each such city, but at most one
    // PropertyCapacityFulled, which comes last.
    enum class NotificationTypes { CityUnvisited, PropertyCapacityFulled };
    struct NotificationRequest {
        NotificationTypes type;
        UniqueId city;
    };

    void OnStart() override;
    static void Describe(Description& banner);

private:
    void SetupCommunicatorCallback() override;
    void Rebuild();
    void Schedule();
    void UpdateLabel();
    Tween SlideTo(float x, Ease ease);

    Ref<UiRect> bannerGroupTransform;
    Ref<LocalizedText> cityNameLabel, notificationLabel;
    Ref<Image> notificationStroke, cityArms;
    // The x at which the banner has slid in; 0 is where it starts and returns to.
    float bannerFullyDisplayedXAxis = 100;
    float tweeningDuration = 1, notificationDelay = 1, durationPerNotification = 3;
    Ease stepInEaseMethod = Ease::Linear, stepOutEaseMethod = Ease::Linear;
    std::string cityUnvisitedKey, propertyCapacityFulledKey;
    std::string notification;  // a sound

    // Empty until the first message of its kind, which is how Rebuild knows that it has to wait.
    std::optional<CityAvailability> availability;
    std::optional<OrderedMap<UniqueId, CityMetricsData>> allCityMetrics;
    Ref<ColorLibraryInstance> colors;
    Ref<SpriteLibraryInstance> arms;
    std::vector<NotificationRequest> notificationsToDisplay;
    std::size_t currentNotificationIndex = 0;
    // Held on to so that Rebuild can stop it.
    Sequence notificationSequence;
};

}  // namespace Velmora
