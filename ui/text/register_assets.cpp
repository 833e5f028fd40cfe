/*
 * Lets BuffUISettings be loaded as records from files ending in .settings.yaml.
 */
#include "engine/assets/records.h"
#include "ui/text/buff_ui_settings.h"

namespace Velmora {

void RegisterUiTextAssets(Assets& assets) {
    AddRecordKind<BuffUISettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
