/*
 * Registers the two video ad pages for the debug menu under one label.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/ads/debug/video_ad_pages.h"

namespace Velmora {

void RegisterSimulationAdsDebugComponents() {
    RegisterDebugPages<VideoAdMenuPage, VideoAdProviderMenuPage>("ECON:Economy");
}

}  // namespace Velmora
