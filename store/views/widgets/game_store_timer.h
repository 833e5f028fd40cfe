#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

namespace Velmora {

class Animator;
class IShopRequirement;
class LocalizedText;
struct LabelStyle;

// A countdown on the shop's clock, which ticks once a second while it is shown.
class GameStoreTimer : public Component {
public:
    // A timer with a callback runs this much longer, so that what it waited for has surely happened.
    static constexpr double COOLDOWN_DURATION_REFRESH_HYSTERESIS = 3;

    void Initialize(TimeSpan remaining, std::function<void()> onExpired = {});
    bool IsInitialized() const;
    bool IsTimerExpired() const { return IsInitialized() && Remaining() < TimeSpan(); }

    void OnEnabled() override;
    void OnUpdate() override;
    static void Describe(Description& timer);

private:
    TimeSpan Remaining() const;
    void Show();
    void ShowRunningOut(bool isSoon);

    Ref<LocalizedText> timeRemainingLabel;
    Ref<Animator> clockAnimator;
    std::shared_ptr<const LabelStyle> timeRunningOutMaterial;
    bool useRunningOutClockAnimation = false;
    bool useRunningOutMaterial = false;

    bool isRunningOut = false;
    bool isInitialized = false;
    std::optional<TimeSpan> timeShown;
    TimeSpan timeDuration;
    DateTime startTime;
    double lastTimeChange = 0;
    float timeRunningOutThreshold = 4;  // hours
    std::function<void()> expireCallback;
};

namespace TimerHelper {
// Shows and starts the timer. Without a requirement, or when its time is over, it hides it and returns false.
bool InitializeTimer(GameStoreTimer& timer, const std::shared_ptr<const IShopRequirement>& requirement,
                     DateTime serverTime, std::function<void()> onExpired = {});
}  // namespace TimerHelper

}  // namespace Velmora
