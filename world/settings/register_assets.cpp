/*
 * Tells the asset store how to load two kinds of files by their endings: settings as described
 * records, rankings as raw bytes that stay undecoded until ReadGPURankings gets them.
 */
#include "engine/assets/records.h"
#include "world/settings/gpu_rankings.h"
#include "world/settings/segmented_settings_config.h"

namespace Velmora {

void RegisterWorldSettingsAssets(Assets& assets) {
    AddRecordKind<SegmentedSettingsConfig>(assets, ".settings.yaml");
    assets.AddKind<GPURankingsFile>({".gpus.json"}, [](const std::string& path) {
        return std::make_shared<GPURankingsFile>(GPURankingsFile{ReadFile(path)});
    });
}

}  // namespace Velmora
