#pragma once

#include "core/debug/debug_menu_page.h"
#include "simulation/ads/video_ad_service.h"

namespace Velmora {

// Plays an ad, and ends cooldowns.
class VideoAdMenuPage : public DebugMenuPageOf<VideoAdService> {
public:
    VideoAdMenuPage() : DebugMenuPageOf("Video ads") {}
    void Draw(VideoAdService& service, DebugMenuContext& context) override;
};

// Shows a fake ad without any network, which ends the provider's current one: for a network that never has a
// video ready.
class VideoAdProviderMenuPage : public DebugMenuPageOf<VideoAdServiceProvider> {
public:
    VideoAdProviderMenuPage() : DebugMenuPageOf("Video ad provider") {}
    void Draw(VideoAdServiceProvider& provider, DebugMenuContext& context) override;
    void OnGUI(DebugMenuContext& context) override;

    void PlayFakeAd(std::function<void()> success);

private:
    void MoveBox(const Rect& panel, const Vector2& screen);

    float adDuration = 10;
    std::function<void()> onSuccess;
    std::optional<double> startTime;  // while an ad runs
    Vector2 boxOffset{0, 0};          // from the middle of the screen
    Vector2 direction{1, 0};
};

}  // namespace Velmora
