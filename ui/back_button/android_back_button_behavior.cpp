/*
 * Turns the back key into at most one action per press. Messages, view events and ad events keep a
 * few flags up to date; OnUpdate notices the moment the key goes down, and
 * OnAndroidBackButtonPressed weighs the flags. The press is then dropped, becomes a request to
 * close the game, or goes to the first view from the top that can react.
 */
#include "ui/back_button/android_back_button_behavior.h"

#include "core/loading/loading_messages.h"
#include "engine/app/application.h"
#include "engine/device/rewarded_ads.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "messages/tutorial_control.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr int BufferFrames = 5;

// The others are its loading screens.
bool IsMinigameView(const ViewManager& manager, ViewId id) {
    return id == View::MinigameRewardHudView || id == View::MinigamePlayAgainPopupView ||
           id == View::MinigameOutOfTimePopupView || manager.GetViewLayerId(id) == Layer::Loading;
}

// A lost game offers more time, and through that the store. The game's own buttons are hidden meanwhile.
bool LiesOverLostMinigame(ViewId id) {
    return id == View::NotEnoughCurrencyPopup || id == View::GameStoreOffersView;
}

// A lesson that waits unseen leaves the screen to the player.
bool IsLessonSeen() {
    const Ref<BaseView> lessons = ViewManager::Instance().GetView(View::Tutorial);
    return lessons && lessons->CanReactToAndroidBackButton();
}

// Dialogs first, the latest of them first.
std::vector<ViewId> ViewsFromTheTop(const ViewManager& manager) {
    std::vector<ViewId> views = manager.ActiveViews();
    // A negative layer counts as the highest. Views A, B and C on layers 1, -1 and 1 are sorted to
    // A, C, B, and the reversal gives B, C, A: within a layer the later entry comes first, which
    // needs the sort to be stable.
    std::ranges::stable_sort(views, {}, [&](ViewId id) {
        const int layer = manager.GetViewLayerId(id);
        return layer < 0 ? std::numeric_limits<int>::max() : layer;
    });
    std::ranges::reverse(views);
    return views;
}

}  // namespace

void AndroidBackButtonBehavior::SetupCommunicatorCallback() {
    On<TutorialStarted>([this] { isTutorialRunning = true; });
    OnAny<TutorialSkipped, DisableTutorialUX, GameLoadingRestartNotice>(
        [this] { isTutorialRunning = false; });
    On<GameLoadingLoadMinigameFinishedNotice>([this] { isMinigameLoaded = true; });
    OnAny<GameLoadingUnloadMinigameNotice, GameLoadingReloadAllScenesNotice>(
        [this] { isMinigameLoaded = false; });
    On<GameLoadingFinishedNotice>([this] {
        isAdShown = false;
        Send(GetCeremonyQueueRequest{});
    });
    // Until the first response arrives there is no queue, and IsCelebrating answers false.
    On<GetCeremonyQueueResponse>([this](const auto& response) { ceremonyQueue = response.ceremonyQueue; });
}

void AndroidBackButtonBehavior::OnCreated() {
    Application::Current().GetWorld().Keep(Object());
    const auto startBuffering = [this](ViewId) {
        // A change in frame 100 bars presses up to frame 104; frame 105 is the first to let one
        // through.
        bufferingUntilFrame = Application::Current().GetClock().FrameCount() + BufferFrames;
    };
    ViewManager::Instance().onViewOpened.Add(this, startBuffering);
    ViewManager::Instance().onViewClosed.Add(this, startBuffering);

    RewardedAds& ads = RewardedAds::Current();
    ads.opened.Add(this, [this] { isAdShown = true; });
    ads.closed.Add(this, [this] { isAdShown = false; });
    ads.showFailed.Add(this, [this](int, const std::string&) { isAdShown = false; });
}

void AndroidBackButtonBehavior::OnUpdate() {
    const bool isHeld = Application::Current().Get<Input>().IsBackHeld();
    // The exchange stores the new state at each update, held or not, so a key held down counts
    // once and must be let go before it counts again.
    if (!std::exchange(isBackButtonPressed, isHeld) && isHeld) OnAndroidBackButtonPressed();
}

bool AndroidBackButtonBehavior::IsPlayerFree() {
    const auto key = Application::Current().GetWorld().FindFirst<AndroidBackButtonBehavior>();
    return !key || (!key->IsCelebrating() && !(key->isTutorialRunning && IsLessonSeen()));
}

void AndroidBackButtonBehavior::OnAndroidBackButtonPressed() {
    if (isAdShown || Application::Current().GetClock().FrameCount() < bufferingUntilFrame) return;
    const bool isCelebrating = IsCelebrating();
    // A lesson on the screen comes before the views, but a running celebration comes before the
    // lesson.
    if (isTutorialRunning && !isCelebrating && IsLessonSeen()) return UIMessageUtils::SendCloseAppRequest();

    const ViewManager& manager = ViewManager::Instance();
    const bool isInMinigame =
        isMinigameLoaded && std::ranges::none_of(manager.ActiveViews(), LiesOverLostMinigame);
    for (const ViewId id : ViewsFromTheTop(manager)) {
        // The loop goes from the top, so mini-game views above this one have already been asked.
        if (isInMinigame && !IsMinigameView(manager, id)) return;  // the press is the mini-game's
        BaseView& view = *manager.GetView(id);
        // The first view that can react ends the search, whatever lies below it.
        if (view.CanReactToAndroidBackButton())
            return view.OnAndroidBackButtonPressed(isTutorialRunning && isCelebrating);
    }
}

}  // namespace Velmora
