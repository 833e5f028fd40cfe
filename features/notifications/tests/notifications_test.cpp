/*
 * Plays one game through planning, absence and the player's switch, and compares the provider's
 * entries with the device's list. The parts build on one another, so their order matters: the last
 * count relies on the list having been emptied before.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/time/time_service.h"
#include "engine/device/device_notifications.h"
#include "features/notifications/local_notification_service_provider.h"
#include "messages/city_problems.h"
#include "messages/local_notifications.h"

namespace Velmora {
namespace {

using namespace NotificationId;

TEST(Notifications, RemindersAreNumberedByTimeWithdrawnWhenDueAndObeyTheSwitch) {
    PlayedGame game;
    // Looked up anew at each call, because a pointer kept across Restart could refer to an object
    // that is gone.
    const auto provider = [] { return NotificationService::Instance()->GetFirstValidProvider(); };
    const auto device = []() -> auto& {
        return static_cast<LocalNotifications&>(DeviceNotifications::Current()).scheduled;
    };
    game.Step(10);
    // Takes away what loading may have planned, so that the badges below depend on known times:
    // next midnight is 1, three days 2 and seven days 3.
    for (const std::int32_t id : {FREE_PACK_AVAILABLE, STILLYARD_AVAILABLE, CITY_PROBLEM_ONGOING,
                                  NOTIFICATION_VURUVODIR_START, NOTIFICATION_VURUVODIR_END})
        provider()->UnScheduleNotificationWithID(id);
    provider()->ScheduleNotification(DAILY_BONUS);
    const auto& active = provider()->ActiveNotifications();
    EXPECT_EQ(active.at(NO_LOGIN_7_DAYS).badge, 3);
    EXPECT_EQ(active.at(NO_LOGIN_3_DAYS).badge, 2);
    EXPECT_EQ(active.at(DAILY_BONUS).badge, 1);
    EXPECT_EQ(device()[DAILY_BONUS].deliveryTime, TimeService::CurrentTime().Date().AddDays(1));
    EXPECT_EQ(device()[DAILY_BONUS].text, "Your reward of the day is here!");
    EXPECT_FALSE(device().contains(ALL_PROPERTIES_FULL)) << "nothing earns rent yet";

    // Two minutes lie beyond the one-minute limit in Schedule, so this reminder is accepted. The
    // time away then brings it within the limit, and OnUpdate withdraws it.
    game.Send(CityProblemNotificationDelayResponse{.delay = TimeSpan::FromMinutes(2)});
    game.Step(3);
    EXPECT_TRUE(device().contains(CITY_PROBLEM_ONGOING));
    game.Away(70);
    game.Step(20);
    EXPECT_FALSE(device().contains(CITY_PROBLEM_ONGOING)) << "the player is here";

    game.Send(DeactivateNotifications{});
    game.Step(3);
    EXPECT_TRUE(device().empty());
    game.Restart();
    // Goes to the provider directly, past the service, to show that Schedule asks the switch
    // itself and that the switch outlasts a restart.
    provider()->ScheduleNotification(DAILY_BONUS);
    game.Step(10);
    EXPECT_TRUE(device().empty());

    game.Send(ActivateNotifications{});
    game.Send(UpdateLocalNotificationMessage{.notificationId = STILLYARD_AVAILABLE});
    game.Step(3);
    // Activating alone plans nothing, so the one requested reminder is all there is.
    EXPECT_EQ(device().size(), 1u);
}

}  // namespace
}  // namespace Velmora
