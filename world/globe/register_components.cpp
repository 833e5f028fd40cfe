/*
 * Registers the component types of the globe, its landmarks, their bubbles and the sorter with the
 * engine.
 */
#include "engine/scene/component_type.h"
#include "world/globe/world_map.h"
#include "world/globe/world_map_landmark.h"

namespace Velmora {

void RegisterWorldGlobeComponents() {
    RegisterComponents<WorldMap, WorldMapGlobe, WorldMapLandmark, WorldMapLandmarkBubble,
                       WorldMapLandmarkSorter>();
}

}  // namespace Velmora
