#pragma once

#include <string>
#include <vector>

#include "ui/views/view_ids.h"

namespace Velmora {

class Description;

struct LayerRecord {
    std::string layerName;
    bool isOverlay = false;  // the greyout may lie below its view

    static void Describe(Description& record);
};

// What is known of a view before it is opened.
struct ViewInfo {
    std::string viewID;  // its name
    std::string layer;   // by name; dialogs have none
    std::string view;    // key of its template, if that isn't "Views/" and its name
    bool isDialog = false;
    bool persistent = false;                   // hidden when it is removed, and used again
    bool unloadUnusedAssetsOnDestroy = false;  // its template isn't kept for the next time
    int layerID = -1;                          // set when it is registered

    ViewId ViewID() const { return ViewIdOf(viewID); }
    std::string ViewPath() const { return view.empty() ? "Views/" + viewID : view; }
    // By layer, then by name; dialogs come last. Less than 0, 0 or more than 0.
    static int Compare(const ViewInfo& a, const ViewInfo& b);

    static void Describe(Description& info);
};

// All layers and views of the game: content/assets/Views/Registrar.views.yaml.
struct ViewRegistrar {
    std::vector<LayerRecord> layers;  // the position is the layer's id
    std::vector<ViewInfo> viewRecords;

    int FindLayer(std::string_view name) const;  // -1 when there is none

    static void Describe(Description& registrar);
};

}  // namespace Velmora
