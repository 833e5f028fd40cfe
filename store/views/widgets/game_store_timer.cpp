/*
 * Shows how long an offer still runs, as its two largest units, and reports its end. Initialize
 * stores a start on the shop's clock and a duration; the time left is worked out from these at
 * each look, so skipped frames or a hidden timer cause no drift. OnUpdate looks about once a
 * second, refreshes the label through Show and fires the callback once. All of this needs a
 * running shop.
 */
#include "store/views/widgets/game_store_timer.h"

#include "engine/animation/animator.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/field_kinds.h"
#include "store/core/game_store.h"
#include "store/database/game_store_database.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

namespace {

double RealTime() {
    return Application::Current().GetClock().RealTime();
}

}  // namespace

void GameStoreTimer::Describe(Description& timer) {
    using Self = GameStoreTimer;
    timer.Add<&Self::timeRemainingLabel>();
    timer.AddOptional<&Self::clockAnimator>();
    timer.Add<&Self::timeRunningOutMaterial, &Self::useRunningOutClockAnimation,
              &Self::useRunningOutMaterial>();
}

void GameStoreTimer::Initialize(TimeSpan remaining, std::function<void()> onExpired) {
    const ShopModule* shop = GameStore::RunningShop();
    if (!shop) return;
    startTime = shop->GetServerTime();
    // The extra seconds are part of the time shown: ten seconds with a callback start at "0m 13s".
    timeDuration = remaining + TimeSpan::FromSeconds(onExpired ? COOLDOWN_DURATION_REFRESH_HYSTERESIS : 0);
    lastTimeChange = RealTime();
    timeRunningOutThreshold = GameStoreDatabase::Current().GetGameStoreConfig()->timerRemainingAlertInHours;
    // A restart replaces the earlier callback, even with none, so an offer that was replaced no
    // longer reports its end.
    expireCallback = std::move(onExpired);
    isInitialized = true;
    Show();
}

bool GameStoreTimer::IsInitialized() const {
    // The shop is checked each time, because Remaining uses it without a check of its own.
    return isInitialized && GameStore::RunningShop();
}

TimeSpan GameStoreTimer::Remaining() const {
    return timeDuration - (GameStore::RunningShop()->GetServerTime() - startTime);
}

void GameStoreTimer::OnEnabled() {
    // The label may be out of date after a time in hiding, and OnUpdate could leave it so for up
    // to a second.
    if (IsInitialized()) Show();
}

void GameStoreTimer::OnUpdate() {
    // The real clock only sets the pace; the time left comes from the server's.
    if (!IsInitialized() || RealTime() - lastTimeChange < 1) return;
    lastTimeChange = RealTime();
    Show();
    // The member is emptied before the call, so the callback runs once and may itself start the
    // timer again with a new one.
    if (expireCallback && Remaining() <= TimeSpan()) std::exchange(expireCallback, {})();
}

void GameStoreTimer::Show() {
    const TimeSpan left = std::max(Remaining(), TimeSpan());
    // An inactive timer leaves its look alone; OnEnabled makes up for it. The hours are
    // fractional: with a threshold of 2, 1h 30m is 1.5 and urgent, while exactly 2h isn't.
    if (Object().IsActive()) ShowRunningOut(left.TotalHours() < timeRunningOutThreshold);
    // The label is localized again only when its text would differ, which for a timer of days is
    // once an hour.
    if (timeShown && TimeFormatter::IsSameCompact(left, *timeShown)) return;
    timeShown = left;
    const auto show = [this](const char* key, int first, int second) {
        timeRemainingLabel->LocalizeKeyWithParameters(key, {std::to_string(first), std::to_string(second)});
    };
    if (left.Days() >= 1)
        show("GAMESTORE_TIMER_DAY_HOUR", left.Days(), left.Hours());
    else if (left.Hours() >= 1)
        show("GAMESTORE_TIMER_HOUR_MINUTE", left.Hours(), left.Minutes());
    else
        show("GAMESTORE_TIMER_MINUTE_SECOND", left.Minutes(), left.Seconds());
}

// The next offer may have all the time in the world again.
void GameStoreTimer::ShowRunningOut(bool isSoon) {
    if (std::exchange(isRunningOut, isSoon) == isSoon) return;
    if (useRunningOutClockAnimation && clockAnimator) clockAnimator->SetBool("canBounce", isSoon);
    // Null gives the label its own style back.
    if (useRunningOutMaterial && timeRunningOutMaterial)
        timeRemainingLabel->SetMaterial(isSoon ? timeRunningOutMaterial : nullptr);
}

bool TimerHelper::InitializeTimer(GameStoreTimer& timer, const ShopRequirementPtr& requirement,
                                  DateTime serverTime, std::function<void()> onExpired) {
    const TimeSpan remaining = requirement ? requirement->GetRemainingTime(serverTime) : TimeSpan();
    const bool isRunning = remaining > TimeSpan();
    // Starting comes before showing: when SetActive wakes a hidden timer, its OnEnabled finds the
    // new time and can set the urgent look that Show left out.
    if (isRunning) timer.Initialize(remaining, std::move(onExpired));
    timer.Object().SetActive(isRunning);
    return isRunning;
}

}  // namespace Velmora
