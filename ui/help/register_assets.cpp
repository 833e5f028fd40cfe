/*
 * Ties PageContentBook to the suffix ".book.yaml" as a kind of record.
 */
#include "engine/assets/records.h"
#include "ui/help/help_popups.h"

namespace Velmora {

void RegisterUiHelpAssets(Assets& assets) {
    AddRecordKind<PageContentBook>(assets, ".book.yaml");
}

}  // namespace Velmora
