#pragma once

#include <cstdint>
#include <memory>

namespace Velmora {

// Where real time comes from. The window uses the machine's clock; headless runs and tests move a
// ManualTime by hand, so that they repeat exactly.
class TimeSource {
public:
    virtual ~TimeSource() = default;
    virtual double RealSeconds() = 0;        // since some fixed moment; goes on while the device sleeps
    virtual std::int64_t UtcTicks() = 0;     // 100 ns steps since the year 1
    virtual void Advance(double seconds) {}  // called with each frame's length before it begins
    // Such a run repeats exactly, so it doesn't depend on how fast other threads are.
    virtual bool IsMovedByHand() const { return false; }
};

class MachineTime : public TimeSource {
public:
    double RealSeconds() override;
    std::int64_t UtcTicks() override;
};

class ManualTime : public TimeSource {
public:
    double realSeconds = 0;
    std::int64_t utcTicks = 638'000'000'000'000'000;  // a day in 2022

    double RealSeconds() override { return realSeconds; }
    std::int64_t UtcTicks() override { return utcTicks; }
    void Advance(double seconds) override;  // moves both
    bool IsMovedByHand() const override { return true; }
};

// The times of the running frame. Seconds are doubles: floats would lose the milliseconds after some hours.
class Clock {
public:
    explicit Clock(std::unique_ptr<TimeSource> source);

    // Scaled: stands still while the scale is 0. For countdowns, movement, animation.
    double DeltaTime() const { return deltaTime; }
    double Time() const { return time; }
    // Unscaled: one value per frame, unaffected by the scale.
    double UnscaledDeltaTime() const { return unscaledDeltaTime; }
    double UnscaledTime() const { return unscaledTime; }
    // Read at the call, also within one frame; counts from the application's start.
    double RealTime() const { return source->RealSeconds() - startSeconds; }
    // The same as it was when the frame began. Unlike the times above it misses nothing: after a stall or a
    // sleep a frame is cut short for them.
    double FrameRealTime() const { return frameRealTime; }
    std::int64_t UtcTicks() const { return source->UtcTicks(); }
    std::int64_t FrameCount() const { return frameCount; }

    double Scale() const { return scale; }
    void SetScale(double newScale) { scale = newScale; }

    TimeSource& Source() { return *source; }
    void BeginFrame(double seconds);

private:
    std::unique_ptr<TimeSource> source;
    double startSeconds;
    double scale = 1;
    double deltaTime = 0, unscaledDeltaTime = 0;
    double time = 0, unscaledTime = 0;
    double frameRealTime = 0;
    std::int64_t frameCount = 0;
};

}  // namespace Velmora
