#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/video_ads/video_ad_save.h"

namespace Velmora {

// When each ad's cooldown ends, in seconds since 1970.
class VideoAdAppSave : public ProtocolAppSave<VideoAdSave> {};

}  // namespace Velmora
