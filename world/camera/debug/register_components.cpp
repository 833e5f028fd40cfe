/*
 * Adds a page on the camera service to the debug menu. Each draw walks the service's providers
 * afresh and writes a line for each, green with ON while its camera is enabled and red with OFF
 * while it isn't.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "engine/rendering/camera.h"
#include "world/camera/camera_service.h"

namespace Velmora {

namespace {

class CameraDebugPage : public DebugMenuPageOf<CameraService> {
public:
    CameraDebugPage() : DebugMenuPageOf("Camera Service") {}

    void Draw(CameraService& service, DebugMenuContext& context) override {
        const auto category = context.AddCategory("Active cameras");
        // Without a category there is nowhere to write, so the providers aren't asked.
        if (!category) return;
        for (const CameraServiceProvider& provider : service.GetAllProviders()) {
            const bool isOn = provider.GetCamera()->IsEnabled();
            const auto color = context.DoColor(isOn ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1});
            context.AddLabel(Format("[{0}] {1} / {2}", isOn ? "ON" : "OFF", provider.GetCameraUniqueId(),
                                    provider.Name()));
        }
    }
};

}  // namespace

void RegisterWorldCameraDebugComponents() {
    RegisterDebugPages<CameraDebugPage>("INPT:Input");
}

}  // namespace Velmora
