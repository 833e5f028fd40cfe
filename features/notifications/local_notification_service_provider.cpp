/*
 * Turns game events and times into reminders on the device. ScheduleNotification either plans a
 * reminder at once or sends a request, whose answer leads back here through the handlers or, for
 * city problems, through the service. Both ways end in Schedule, which updates activeNotifications
 * and the device together and has the badges renumbered. While the game runs, OnUpdate takes out
 * what is about to come due.
 */
#include "features/notifications/local_notification_service_provider.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/time/countdown_timer.h"
#include "core/time/time_service.h"
#include "engine/device/device_notifications.h"
#include "messages/building_placement.h"
#include "messages/city_problems.h"
#include "messages/live_events.h"
#include "messages/local_notifications.h"
#include "messages/navigation.h"
#include "messages/world.h"
#include "services/localization/localization_service.h"
#include "simulation/city/simulation_property.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

using namespace NotificationId;

namespace {

constexpr const char* CHANNEL_ID = "game_channel0";

DateTime Now() {
    return TimeService::CurrentTime();
}

// Also true for times already past, since the difference is then negative. At 12:00:00, a delivery
// at 12:00:59 is impending and one at 12:01:00 is not.
bool IsImpending(DateTime deliveryTime) {
    return deliveryTime - Now() < TimeSpan::FromMinutes(1);
}

// Races overlap: those that are over stay in front of the running one for as long as their rewards wait.
std::optional<LiveEvent> FirstRaceIn(EventPhases phase, const IVuruvodirController& races) {
    LiveEvent event;
    for (bool isActive = races.TryGetFirstActiveEvent(event); isActive;) {
        if (event.GetPhase(TimeService::UtcNowTime()) == phase) return event;
        // The next call writes its result into event, so the race to continue from has to be a
        // separate copy.
        const LiveEvent passed = event;
        isActive = races.TryGetActiveEventAfter(passed, event);
    }
    return std::nullopt;
}

}  // namespace

void GameNotification::SendToDevice() const {
    DeviceNotifications::Current().Schedule(id, {.channel = CHANNEL_ID,
                                                 .title = title,
                                                 .text = body,
                                                 .largeIcon = "icon_0",
                                                 .smallIcon = "icon_1",
                                                 .deliveryTime = deliveryTime});
}

void LocalNotificationServiceProvider::SetupCommunicatorCallback() {
    On<ShopFreePackTimerResponseMessage>([this](const ShopFreePackTimerResponseMessage& pack) {
        // The remaining time becomes a clock time: with 90 minutes left at 10:00, the reminder is
        // set for 11:30. A missing or stopped timer plans nothing and leaves an earlier reminder
        // as it was.
        if (pack.timer && pack.timer->IsRunning())
            Schedule(FREE_PACK_AVAILABLE, "NOTIFICATION_FREEPACK", Now() + pack.timer->TimeRemaining());
    });
    On(&LocalNotificationServiceProvider::OnFreePackStatus);
    On<StoreFreePackResting>([this](const StoreFreePackResting& pack) {
        // Remembered as a clock time, so that RescheduleAllNotifications can plan this reminder
        // again after clearing everything, without a new message from the store.
        storeFreePackTime = Now() + pack.timeRemaining;
        ScheduleNotification(FREE_PACK_AVAILABLE);
    });
    On(&LocalNotificationServiceProvider::OnCity);
    On(&LocalNotificationServiceProvider::OnRentRace);
    // Another property can change when the last one is full, so the city is asked again and OnCity
    // works out the new time.
    On<PropertyWasPurchased>([this] { ScheduleNotification(ALL_PROPERTIES_FULL); });
    On<BuildingPlacementExitToMenu>([this] { ScheduleNotification(ALL_PROPERTIES_FULL); });
    // Once the first race has been claimed on its screen, the real ones answer in its place.
    OnAny<VuruvodirPhaseStatusBroadcast, CloseLeaderboardView>(
        [this] { ScheduleNotification(NOTIFICATION_VURUVODIR_START); });
}

void LocalNotificationServiceProvider::OnCreated() {
    // SendToDevice names the same channel id, so the two must stay equal.
    DeviceNotifications::Current().RegisterChannel({CHANNEL_ID, "Default Game Channel", "Notifications"});
}

void LocalNotificationServiceProvider::OnUpdate() {
    // The check runs on every fifteenth update. That is often enough, because reminders are
    // withdrawn a whole minute before they are due.
    if (++framesSinceCheck < 15) return;
    framesSinceCheck = 0;
    // Each entry leaves the device and the map in the same pass, so the two keep agreeing. The
    // badges are renumbered only if something was removed.
    const auto withdrawn = std::erase_if(activeNotifications, [](const auto& entry) {
        if (!IsImpending(entry.second.deliveryTime)) return false;
        DeviceNotifications::Current().Cancel(entry.first);
        return true;
    });
    if (withdrawn) RenumberBadges();
}

void LocalNotificationServiceProvider::RescheduleAllNotifications() {
    // Everything is cleared first, so the no-login reminders count from this moment again: each
    // call moves them on to 3, 7 and 28 days from now.
    CancelAll();
    Schedule(NO_LOGIN_3_DAYS, "NOTIFICATION_3DAYSNOLOGIN", Now().AddDays(3));
    Schedule(NO_LOGIN_7_DAYS, "NOTIFICATION_7DAYSNOLOGIN", Now().AddDays(7));
    Schedule(NO_LOGIN_28_DAYS, "NOTIFICATION_28DAYSNOLOGIN", Now().AddDays(28));
    // NOTIFICATION_VURUVODIR_END needs no entry, as the answer requested for the start reminder
    // serves both. City problems are asked for by the message below.
    for (const std::int32_t id : {DAILY_BONUS, FREE_PACK_AVAILABLE, ALL_PROPERTIES_FULL, STILLYARD_AVAILABLE,
                                  NOTIFICATION_VURUVODIR_START})
        ScheduleNotification(id);
    Send(RefreshCityProblemDeviceNotificationSchedule{});
}

void LocalNotificationServiceProvider::ScheduleNotification(std::int32_t id) {
    // The start of the next day: at 15:00 this is nine hours ahead. At 23:59:30 it is only 30
    // seconds ahead, and Schedule drops the reminder as impending.
    const DateTime midnight = Now().Date().AddDays(1);
    switch (id) {
        case DAILY_BONUS:
            Schedule(id, "NOTIFICATION_DAILYLOGIN", midnight);
            break;
        case STILLYARD_AVAILABLE:
            Schedule(id, "NOTIFICATION_STILLYARD", midnight);
            break;
        case FREE_PACK_AVAILABLE:
            // An empty optional compares as less than any time, so the value is read only when
            // there is one. The request that follows may replace this entry, since the answer uses
            // the same id.
            if (storeFreePackTime > Now()) Schedule(id, "NOTIFICATION_FREEPACK", *storeFreePackTime);
            Send(ShopFreePackTimerRequestMessage{.itemId = ConstsFilter::ShopFreeTimedItem_FreePack});
            break;
        case ALL_PROPERTIES_FULL:
            // Answered in OnCity.
            Send(MainWorldCityRequest{});
            break;
        case CITY_PROBLEM_ONGOING:
            // The answer goes to NotificationService, which calls
            // ScheduleCityProblemNotificationAjustedTime with the delay.
            Send(CityProblemNotificationDelayRequest{});
            break;
        case NOTIFICATION_VURUVODIR_START:
        case NOTIFICATION_VURUVODIR_END:
            Send(GetEventGameplayControllerRequest{.controllerType = &TypeOf<IVuruvodirController>()});
            break;
        // These depend on the moment of the whole rescheduling and are planned in
        // RescheduleAllNotifications alone.
        case NO_LOGIN_3_DAYS:
        case NO_LOGIN_7_DAYS:
        case NO_LOGIN_28_DAYS:
            DebugTools::LogError("{0} should not be updated by an external system.", id);
            break;
        default:
            DebugTools::LogError("{0} is not a supported Local Notification Id", id);
    }
}

// Whole days of the delay don't count.
void LocalNotificationServiceProvider::ScheduleCityProblemNotificationAjustedTime(TimeSpan delay) {
    const DateTime now = Now();
    // Seconds of the delay don't count either: at 10:20:30, a delay of 2 hours, 15 minutes and 40
    // seconds gives 12:35:30.
    const TimeSpan time(now.Hour() + delay.Hours(), now.Minute() + delay.Minutes(), now.Second());
    Schedule(CITY_PROBLEM_ONGOING, "NOTIFICATION_CITYPROBLEM", now.Date() + time);
}

void LocalNotificationServiceProvider::UnScheduleNotificationWithID(std::int32_t id) {
    // The device is asked only if the map held the id, so an unknown id does nothing.
    if (activeNotifications.erase(id)) DeviceNotifications::Current().Cancel(id);
}

void LocalNotificationServiceProvider::CancelAll() {
    DeviceNotifications::Current().CancelAll();
    activeNotifications.clear();
}

void LocalNotificationServiceProvider::OnFreePackStatus(const ShopTimedItemStatusBroadcast& status) {
    if (status.timedItemUniqueId != ConstsFilter::ShopFreeTimedItem_FreePack) return;
    // The exchange stores the new status and returns the old one, so previousPackStatus already
    // holds the new status in the test below. Repeated broadcasts of the same cooldown thus plan
    // nothing.
    const bool hasChanged =
        std::exchange(previousPackStatus, status.timedItemStatus) != status.timedItemStatus;
    if (hasChanged && previousPackStatus == ShopTimedItemStatus::OnCooldown)
        ScheduleNotification(FREE_PACK_AVAILABLE);
}

void LocalNotificationServiceProvider::OnCity(const WorldCityResponse& response) {
    if (!response.worldCity) return;
    // The longest wait counts, so the reminder comes when the last owned property is full: 600,
    // 1800 and 0 seconds give 1800. With nothing owned it stays 0, and Schedule refuses that as
    // impending.
    float seconds = 0;
    for (const auto& [id, property] : response.worldCity->GetPropertiesDictionary()) {
        if (property && property->LayerBelow() && property->IsPropertyOwned())
            seconds = std::max(seconds, property->LayerBelow()->GetSecondsUntilFull());
    }
    Schedule(ALL_PROPERTIES_FULL, "NOTIFICATION_PROPERTIESFULL", Now() + TimeSpan::FromSeconds(seconds));
}

void LocalNotificationServiceProvider::OnRentRace(const GetEventGameplayControllerResponse& response) {
    // The response can carry controllers of other events. Those, and an empty one, give null here
    // and are ignored.
    const auto* controller = dynamic_cast<const IVuruvodirController*>(response.controller.TryGet());
    if (!controller) return;
    const auto remind = [&](std::int32_t id, const char* textKey, EventPhases during, EventPhases of) {
        // Without a race in the wanted phase, a reminder that is already planned stays as it is.
        const std::optional<LiveEvent> race = FirstRaceIn(during, *controller);
        if (!race) return;
        // The old reminder is removed first, because Schedule may refuse the new time and would
        // then leave the outdated one standing.
        UnScheduleNotificationWithID(id);
        Schedule(id, textKey, race->StartOf(of).ToLocal());
    };
    using enum EventPhases;
    // A race open for registration gives the reminder for its start, and one being played gives
    // the reminder for its end. As races overlap, both can be planned from one answer.
    remind(NOTIFICATION_VURUVODIR_START, "NOTIFICATION_VURUVODIR_START", Registration, Playable);
    remind(NOTIFICATION_VURUVODIR_END, "NOTIFICATION_VURUVODIR_END", Playable, Reward);
}

// Planning an id again replaces its entry. A refused call changes nothing, so an earlier entry of
// the same id remains.
void LocalNotificationServiceProvider::Schedule(std::int32_t id, const char* textKey, DateTime deliveryTime) {
    // The switch is asked here too, because purchases and answers reach the provider without passing the service.
    if (!AreNotificationsActivated() || IsImpending(deliveryTime)) return;
    activeNotifications[id] = {
        .id = id, .body = LocalizationService::GetDynamicValue(textKey), .deliveryTime = deliveryTime};
    activeNotifications[id].SendToDevice();
    RenumberBadges();
}

// Numbers the entries from 1 in order of delivery: tomorrow, in 3 days and in 7 days become 1, 2
// and 3. Equal times, such as two reminders for midnight, keep the order of their ids, since the
// map is walked by id and the sort is stable. The pointers hold because the map isn't changed
// meanwhile.
void LocalNotificationServiceProvider::RenumberBadges() {
    std::vector<GameNotification*> byTime;
    for (auto& [id, notification] : activeNotifications) byTime.push_back(&notification);
    std::ranges::stable_sort(byTime, {},
                             [](const GameNotification* each) { return each->deliveryTime.Ticks(); });
    for (std::int32_t badge = 0; GameNotification * notification : byTime) notification->badge = ++badge;
}

}  // namespace Velmora
