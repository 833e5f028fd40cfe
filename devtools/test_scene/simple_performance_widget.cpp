/*
 * Samples the frame rate while the display is shown and writes it to labels with the memory use,
 * at most once per UPDATE_INTERVAL. OnUpdate looks at the key, gathers the frame and then
 * refreshes when due. Refresh empties the samples, so each reading covers only the frames since
 * the last one.
 */
#include "devtools/test_scene/simple_performance_widget.h"

#include <fstream>

#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/ui/label.h"

namespace Velmora {

namespace {

// One line of the system's account of this process; 0 where there is none.
std::int64_t MemoryKilobytes(std::string_view heading) {
    std::ifstream account("/proc/self/smaps_rollup");
    std::int64_t kilobytes = 0;
    for (std::string word; account >> word;) {
        // The number is the word after its heading. If it can't be read, the stream fails, which
        // also ends the loop, and the result is 0.
        if (word == heading && account >> kilobytes) break;
    }
    return kilobytes;
}

std::string Megabytes(std::int64_t kilobytes) {
    // Whole megabytes, rounded down: 2047 kilobytes show as 1mb.
    return Format("{0}mb", kilobytes / 1024);
}

}  // namespace

void SimplePerformanceWidget::Describe(Description& widget) {
    using Self = SimplePerformanceWidget;
    widget.Add<&Self::rootObject, &Self::minFpsAmount, &Self::maxFpsAmount, &Self::avgFpsAmount,
               &Self::memoryAllocatedAmount, &Self::memoryReservedAmount>();
}

void SimplePerformanceWidget::ToggleDisplay() {
    rootObject->SetActive(!rootObject->IsActiveSelf());
}

void SimplePerformanceWidget::ToggleDisplayOnKeyPress() {
    if (std::ranges::count(Application::Current().Get<Input>().Keys(), 'p', &KeyPress::key) > 0)
        ToggleDisplay();
}

void SimplePerformanceWidget::ToggleDisplayOnDeviceRotation(DeviceOrientation orientation) {
    // Portrait changes nothing, LandscapeRight shows the display and LandscapeLeft hides it.
    if (orientation != DeviceOrientation::Portrait)
        rootObject->SetActive(orientation == DeviceOrientation::LandscapeRight);
}

void SimplePerformanceWidget::OnUpdate() {
    // Before the check for a hidden display, or the key could never bring it back.
    ToggleDisplayOnKeyPress();
    if (!rootObject->IsActiveSelf()) return;
    GatherFrameData();
    // Without a counted frame, Refresh would divide by zero and show the samples' extreme starting
    // values.
    if (samples.ticksSinceLastRefresh > 0 && Application::Current().GetClock().RealTime() >= nextUpdate)
        Refresh();
}

void SimplePerformanceWidget::GatherFrameData() {
    const double seconds = Application::Current().GetClock().UnscaledDeltaTime();
    if (seconds <= 0) return;
    const auto fps = static_cast<float>(1 / seconds);
    samples.lowestFps = std::min(samples.lowestFps, fps);
    samples.maxFps = std::max(samples.maxFps, fps);
    samples.cumulativeFps += fps;
    ++samples.ticksSinceLastRefresh;
}

void SimplePerformanceWidget::Refresh() {
    minFpsAmount->SetText(Format("{0:N2}", samples.lowestFps));
    maxFpsAmount->SetText(Format("{0:N2}", samples.maxFps));
    // The mean of the frames' rates, not frames over time: frames of 0.01 and 0.1 seconds give
    // (100 + 10) / 2 = 55.
    avgFpsAmount->SetText(Format("{0:N2}", samples.cumulativeFps / samples.ticksSinceLastRefresh));

    const std::int64_t reserved = MemoryKilobytes("Rss:");
    const DevicePlatform platform = Application::Current().Get<Device>().platform;
    memoryAllocatedAmount->SetText(Megabytes(platform == DevicePlatform::IPhone    ? 0
                                             : platform == DevicePlatform::Android ? MemoryKilobytes("Pss:")
                                                                                   : reserved));
    memoryReservedAmount->SetText(Megabytes(reserved));

    // Puts the lowest rate back to the largest float and the highest to the smallest, so the next
    // frame replaces both.
    samples = {};
    nextUpdate = Application::Current().GetClock().RealTime() + UPDATE_INTERVAL;
}

}  // namespace Velmora
