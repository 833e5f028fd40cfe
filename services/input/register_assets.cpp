/*
 * Registers InputSettings as a record kind, tied to the suffix ".settings.yaml".
 */
#include "engine/assets/records.h"
#include "services/input/input_report.h"

namespace Velmora {

void RegisterServicesInputAssets(Assets& assets) {
    AddRecordKind<InputSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
