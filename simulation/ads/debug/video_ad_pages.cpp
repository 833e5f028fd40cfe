/*
 * Draws two debug pages: one lists the provider's ad entities with their cooldown timers, the
 * other runs a fake ad. PlayFakeAd stores a callback and a start time, and OnGUI then draws the
 * panel on each call until the time is up, which runs the callback, or until X is pressed, which
 * reports an unsuccessful end to the provider.
 */
#include "simulation/ads/debug/video_ad_pages.h"

#include "core/time/debug/time_service_menu_page.h"
#include "engine/gui/gui.h"
#include "engine/maths/random.h"

namespace Velmora {
namespace {

constexpr float CLOSE_BUTTON_DIMENSION = 50;

Clock& GameClock() {
    return Application::Current().GetClock();
}

float BoxSide(const Vector2& screen) {
    return std::max(screen.x, screen.y) * 0.04f;
}

}  // namespace

void VideoAdMenuPage::Draw(VideoAdService& service, DebugMenuContext& context) {
    VideoAdServiceProvider* provider = service.GetFirstValidProvider();
    if (!provider) return context.AddError("There is no provider");
    if (context.AddButton("Play Debug Ad")) {
        provider->PlayDebugVideoAd(UniqueId::Create<Tags::Ad, Tags::DebugMenu>());
    }
    const auto entities = context.AddCategory("Entities");
    if (!entities) return;
    for (const auto& [ad, entity] : provider->AdvertisementEntities()) {
        const auto row = context.DoHorizontal();
        const auto timer = provider->GetCooldownTimer(ad);
        {
            // Reset is enabled only while a cooldown is still running. The timer is the provider's
            // own shared object, so shortening it to 1 second here makes the ad available a second
            // later.
            const auto disabled = context.DoDisable(!timer || timer->TimeReached());
            if (context.AddButton(Format("{0}_RESET", ad), "Reset", true) && timer)
                timer->SetCountdownDuration(1);
        }
        if (timer)
            CountdownTimerDebugExtensions::DrawDebug(*timer, context, ad.RawValue());
        else
            context.AddLabel(Format("{0}: -NONE-", ad));
    }
}

void VideoAdProviderMenuPage::Draw(VideoAdServiceProvider& provider, DebugMenuContext& context) {
    {
        const auto row = context.DoHorizontal();
        context.AddLabel(Format("Fake ad duration: {0}s", adDuration));
        for (const float seconds : {1.0f, 5.0f, 10.0f}) {
            if (context.AddButton(Format("Set to {0}", seconds))) adDuration = seconds;
        }
    }
    if (context.AddButton("Play fake ad")) {
        // The ad outlasts this call, so the callback holds a Ref and checks it when the time is
        // up.
        PlayFakeAd([provider = Ref(&provider)] {
            if (provider) provider->OnPlayVideoAdSuccess();
        });
    }
}

void VideoAdProviderMenuPage::PlayFakeAd(std::function<void()> success) {
    // A call during a running fake ad replaces its callback and starts the time again.
    onSuccess = std::move(success);
    startTime = GameClock().RealTime();
    boxOffset = {0, 0};
    // 6.283 is about one full turn in radians, so the box may set off in any direction.
    const float angle = Random().Range(0.0f, 6.283f);  // not the shared numbers, which decide the game
    direction = {std::cos(angle), std::sin(angle)};
}

void VideoAdProviderMenuPage::OnGUI(DebugMenuContext& context) {
    if (!startTime) return;
    // An ad started at 100 with a duration of 10 has 6 seconds left at 104. The duration is read
    // on each call, so a change on the page also moves the end of a running ad.
    const double secondsLeft = *startTime + adDuration - GameClock().RealTime();
    if (secondsLeft < 0) {
        // The start time and the callback are both cleared before the callback runs, so it could
        // start another fake ad without that being wiped here.
        startTime.reset();
        if (const auto success = std::exchange(onSuccess, nullptr)) success();
        return;
    }
    Gui& gui = context.GetGui();
    const Vector2 screen = gui.ScreenSize();
    const Rect panel{screen / 4.0f, screen / 2.0f};
    // Moving in the Draw pass alone keeps other passes from advancing the box as well.
    if (gui.Pass() == GuiPass::Draw) MoveBox(panel, screen);

    // A copy is changed, so the menu's own label style stays as it is.
    GuiStyle label = *context.Style().labels[1];
    label.normal.textColor = Black;
    gui.Fill(panel, White);
    gui.Label(panel, Format("THIS AN AD PLAYING FOR THIS TIME: {0:0.00}s", secondsLeft), label);
    gui.Fill({screen / 2.0f + boxOffset, Vector2(BoxSide(screen))}, {0.25f, 0.25f, 1, 1});

    GuiStyle close = *context.Style().button;
    close.fontSize = CLOSE_BUTTON_DIMENSION;
    close.padding = {};
    close.alignment = Alignment::MiddleCenter;
    if (gui.Button({panel.position + Vector2(20), Vector2(CLOSE_BUTTON_DIMENSION)}, "X", close)) {
        startTime.reset();
        if (const auto provider = Owner()) provider->OnPlayVideoAdNotSucceeded();
    }
}

// The offset is that of the box's top left corner, hence the side is added at the far edges. On a
// 1200 by 800 screen the box covers 200 units a second; the panel reaches 300 to each side of the
// middle and the box is 48 wide, so it turns back past -300 and 252.
void VideoAdProviderMenuPage::MoveBox(const Rect& panel, const Vector2& screen) {
    const float velocity = std::max(screen.x, screen.y) / 6;
    boxOffset += direction * velocity * static_cast<float>(GameClock().UnscaledDeltaTime());
    for (const int axis : {0, 1}) {
        const float reach = panel.size[axis] / 2;
        // Setting the sign, rather than flipping it, keeps a box that is still outside on the next
        // frame heading inwards.
        if (boxOffset[axis] < -reach) direction[axis] = std::abs(direction[axis]);
        if (boxOffset[axis] + BoxSide(screen) > reach) direction[axis] = -std::abs(direction[axis]);
    }
}

}  // namespace Velmora
