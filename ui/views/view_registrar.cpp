/*
 * Describes the authored fields of the layer and view records, orders views for listing, and turns
 * a layer's name into its position.
 */
#include "ui/views/view_registrar.h"

#include "core/ids/unique_id.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void LayerRecord::Describe(Description& record) {
    using Self = LayerRecord;
    record.Add<&Self::layerName, &Self::isOverlay>();
}

int ViewInfo::Compare(const ViewInfo& a, const ViewInfo& b) {
    // A dialog's key lies above the layer positions, so views on layers 0 and 3 come first, while
    // two dialogs tie here and are ordered by name.
    const auto key = [](const ViewInfo& info) { return info.isDialog ? 1'073'741'823 : info.layerID; };
    if (key(a) != key(b)) return key(a) < key(b) ? -1 : 1;
    return CompareNames(a.viewID, b.viewID);
}

void ViewInfo::Describe(Description& info) {
    using Self = ViewInfo;
    // layerID isn't listed, because registration sets it.
    info.Add<&Self::viewID, &Self::layer, &Self::view, &Self::isDialog, &Self::persistent,
             &Self::unloadUnusedAssetsOnDestroy>();
}

int ViewRegistrar::FindLayer(std::string_view name) const {
    const auto found = std::ranges::find(layers, name, &LayerRecord::layerName);
    return found == layers.end() ? -1 : static_cast<int>(found - layers.begin());
}

void ViewRegistrar::Describe(Description& registrar) {
    using Self = ViewRegistrar;
    registrar.Add<&Self::layers, &Self::viewRecords>();
}

}  // namespace Velmora
