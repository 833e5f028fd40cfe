/*
 * A set of source bits and a master switch decide together whether the image is on. RefreshBlocker
 * either sets the image at once or, when the last bit goes, starts a countdown.
 * UpdateBlockerDisabling has to be called each frame to end it, or the image stays on.
 */
#include "ui/blocking/screen_blocker.h"

#include "engine/app/application.h"
#include "engine/ui/image.h"

namespace Velmora {

void BlockerDisablingProcessData::Start(float duration) {
    timer = duration;
    frameCount = std::max(1, static_cast<int>(duration * DEFAULT_FRAME_PER_SECONDS));
}

void BlockerDisablingProcessData::Run() {
    timer -= static_cast<float>(Application::Current().GetClock().DeltaTime());
    --frameCount;
}

void ScreenBlocker::Init(Ref<Image> image) {
    blockingImage = image;
    RefreshBlocker(true);
}

void ScreenBlocker::SetBlockerState(std::uint32_t sources, State state) {
    const std::uint32_t status =
        state == State::Enabled ? blockingStatus | sources : blockingStatus & ~sources;
    // A repeated request changes no bits, so it neither shows the image again nor restarts a
    // countdown: clearing 0b10 from 0b01 leaves 0b01.
    if (std::exchange(blockingStatus, status) != status) RefreshBlocker(false);
}

void ScreenBlocker::SetActive(bool value) {
    if (std::exchange(active, value) != value) RefreshBlocker(true);
}

void ScreenBlocker::RefreshBlocker(bool force) {
    const bool blocks = active && blockingStatus != 0;
    if (!blocks && !force) return disableProcessData.Start();
    // A block that returns during the countdown cancels it, or the image would go off under it.
    disableProcessData.Stop();
    ShowImage(blocks);
}

void ScreenBlocker::UpdateBlockerDisabling() {
    if (!disableProcessData.IsRunning()) return;
    disableProcessData.Run();
    if (!disableProcessData.IsRunning()) ShowImage(false);
}

void ScreenBlocker::ShowImage(bool shown) {
    if (blockingImage) blockingImage->SetEnabled(shown);
}

bool ScreenBlocker::IsBlocking() const {
    return blockingImage && blockingImage->IsEnabled();
}

}  // namespace Velmora
