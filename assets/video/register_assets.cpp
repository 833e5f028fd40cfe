/*
 * Ties the two kinds of video records to the endings of their files.
 */
#include "assets/video/video_data.h"
#include "engine/assets/records.h"

namespace Velmora {

void RegisterAssetsVideoAssets(Assets& assets) {
    AddRecordKind<VideoClip>(assets, ".video.yaml");
    AddRecordKind<VideoSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
