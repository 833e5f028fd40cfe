#pragma once

#include <cstdint>

#include "engine/base/ref.h"

namespace Velmora {

class Image;

// A countdown that is over only when both its time and its frames have passed: messages take frames, and
// transitions take time.
class BlockerDisablingProcessData {
public:
    static constexpr float BLOCKER_DISABLING_DURATION = 7 / 30.0f;  // seconds
    static constexpr int BLOCKER_DISABLING_FRAMECOUNT = 7;
    static constexpr float DEFAULT_FRAME_PER_SECONDS = 30;

    void Start() { timer = BLOCKER_DISABLING_DURATION, frameCount = BLOCKER_DISABLING_FRAMECOUNT; }
    void Start(float duration);
    void Stop() { timer = -1, frameCount = -1; }
    void Run();  // once a frame
    bool IsRunning() const { return timer >= 0 || frameCount >= 0; }
    float RemainingTime() const { return timer; }

private:
    float timer = -1;
    int frameCount = -1;
};

// Switches an image that catches all touches. It is on while any source asks for it, and a moment longer.
class ScreenBlocker {
public:
    enum class State { Disabled, Enabled };

    void Init(Ref<Image> image);  // switches it off
    void SetBlockerState(std::uint32_t sources, State state);
    // The master switch, which acts at once.
    bool Active() const { return active; }
    void SetActive(bool value);
    void UpdateBlockerDisabling();  // once a frame

    State OverallState() const { return blockingStatus ? State::Enabled : State::Disabled; }
    std::uint32_t StateValue() const { return blockingStatus; }
    bool IsBlocking() const;  // whether the image is on

private:
    void RefreshBlocker(bool force);
    void ShowImage(bool shown);

    bool active = true;
    std::uint32_t blockingStatus = 0;
    Ref<Image> blockingImage;
    BlockerDisablingProcessData disableProcessData;
};

}  // namespace Velmora
