/*
 * Adds two pages to the debug menu for the provider of segmented settings, one about visuals and
 * one about the backend. The visuals page is drawn from the provider's handler and from the
 * renderer, so it shows configured limits next to the values in use. It only reads and changes no
 * setting.
 */
#include "core/debug/debug_notebook.h"
#include "engine/rendering/display.h"
#include "services/backend/debug/backend_content_menu_page.h"
#include "world/settings/segmented_settings_rendering_provider.h"

namespace Velmora {

namespace {

using enum SegmentedSettingsKeys;

std::string DetailText(int level) {
    constexpr const char* Names[] = {"High", "Medium", "Low"};
    // The range is checked before the array is read: 1 gives "Medium", while 3 or -1 gives
    // "Unknown value" and the number.
    if (level < 0 || level > 2) return Format("Unknown value {0}", level);
    return Format("{0} {1} resolution buildings visible when zoomed in.", level, Names[level]);
}

class SegmentedSettingsRenderingDebugMenuPage : public DebugMenuPageOf<SegmentedSettingsRenderingProvider> {
public:
    SegmentedSettingsRenderingDebugMenuPage() : DebugMenuPageOf("Segmentation Settings") {}

    void Draw(SegmentedSettingsRenderingProvider& provider, DebugMenuContext& context) override {
        const SegmentedSettingsHandler& handler = provider.Handler();
        // The lines below read from the loaded settings, LoadedSettings() even through its
        // pointer, so until then one label has to do.
        if (!handler.LoadedSettings()) {
            context.AddLabel("Segment Settings Not Loaded yet");
            return;
        }
        const Renderer& renderer = Application::Current().Get<Display>().GetRenderer();
        context.AddLabel("Current Segment : " + handler.LoadedSettings()->segmentName);
        context.AddLabel("Graphics Device : " + renderer.deviceName);
        context.AddLabel(handler.GetProperty(ENABLE_BLOOM).ToString());
        context.AddLabel(handler.GetProperty(ENABLE_COLOR_GRADING).ToString());
        context.AddLabel("MaximumBuildingLOD: [" + DetailText(handler.MaxBuildingLod()) + "]");
        context.AddLabel(
            Format("Shadow Distance: [{0} < {1} < {2}]", handler.GetSettings<float>(SHADOW_DISTANCE_MIN),
                   renderer.settings.shadowDistance, handler.GetSettings<float>(SHADOW_DISTANCE_MAX)));
        context.AddLabel(handler.GetProperty(QUALITY_SETTING).ToString());
        // A zoom of 0 leaves the line out. The percentage is the ratio turned round, without
        // decimals: a ratio of 0.25 is shown as 75%.
        if (const float zoom = provider.CurrentZoom(); zoom != 0)
            context.AddLabel(
                Format("Current zoom: [{0}] - {1:N0}% ", zoom, (1 - provider.GetZoomRatio(zoom)) * 100));
    }
};

using BackendSegmentedServiceMenuPage = BackendExternalServiceMenuPage<SegmentedSettingsRenderingProvider>;

}  // namespace

void RegisterWorldSettingsDebugComponents() {
    RegisterDebugPages<SegmentedSettingsRenderingDebugMenuPage>("VISU:Visuals");
    RegisterDebugPages<BackendSegmentedServiceMenuPage>("BACK:Backend");
}

}  // namespace Velmora
