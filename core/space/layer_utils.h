/*
 * Gives each layer a constant, so that other code needs no strings for them. Masks are built from
 * the numbers or from other masks, so what a mask uses has to be declared above it. Numbers go to
 * SetLayer and index the hits of a RaycastInfo, while masks go into the layer of a RaycastSetup;
 * one can't stand in for the other.
 */
#pragma once

#include "engine/scene/layers.h"

// The layers of the game's colliders, by number and as masks of one or several.
namespace Velmora::LayerUtils {

inline constexpr int LAYER_GRID = LayerNumber("Grid");
inline constexpr int LAYER_GRID_FAILSAFE = LayerNumber("GridFailSafe");
inline constexpr int LAYER_GRID_DETECTION = LayerNumber("GridDetection");
inline constexpr int LAYER_BUILDING = LayerNumber("Building");
inline constexpr int LAYER_BUILDING_GHOST = LayerNumber("BuildingGhost");
inline constexpr int LAYER_CURRENCY = LayerNumber("Currency");
// No mask here is built from this layer, nor from the two UI layers.
inline constexpr int LAYER_DOOBER = LayerNumber("Doober");
inline constexpr int LAYER_PROPERTY = LayerNumber("Property");
inline constexpr int LAYER_PROPERTYCARD = LayerNumber("PropertyCard");
inline constexpr int LAYER_TOOLTIPS = LayerNumber("Tooltips");
inline constexpr int LAYER_UI = LayerNumber("UI");
inline constexpr int LAYER_UI_LOADING_OVERLAY = LayerNumber("UILoadingOverlay");
inline constexpr int LAYER_WORLD_MAP_GLOBE = LayerNumber("WorldMapGlobe");
inline constexpr int LAYER_WORLD_MAP_LANDMARK = LayerNumber("WorldMapLandmark");
inline constexpr int LAYER_LANDMASS = LayerNumber("Landmass");

inline constexpr LayerMask MASK_GRID = LayerBit(LAYER_GRID);
inline constexpr LayerMask MASK_GRID_FAILSAFE = LayerBit(LAYER_GRID_FAILSAFE);
inline constexpr LayerMask MASK_GRID_DETECTION = LayerBit(LAYER_GRID_DETECTION);
inline constexpr LayerMask MASK_BUILDING = LayerBit(LAYER_BUILDING);
inline constexpr LayerMask MASK_BUILDING_GHOST = LayerBit(LAYER_BUILDING_GHOST);
inline constexpr LayerMask MASK_CURRENCY = LayerBit(LAYER_CURRENCY);
inline constexpr LayerMask MASK_PROPERTYCARD = LayerBit(LAYER_PROPERTYCARD);
inline constexpr LayerMask MASK_TOOLTIPS = LayerBit(LAYER_TOOLTIPS);
inline constexpr LayerMask MASK_WORLD_MAP_GLOBE = LayerBit(LAYER_WORLD_MAP_GLOBE);
// Named differently from its layer: this is the bit of LAYER_WORLD_MAP_LANDMARK.
inline constexpr LayerMask MASK_WORLD_MAP_CITY = LayerBit(LAYER_WORLD_MAP_LANDMARK);
inline constexpr LayerMask MASK_LANDMASS = LayerBit(LAYER_LANDMASS);
inline constexpr LayerMask MASK_PROPERTY = LayerBit(LAYER_PROPERTY);

// Matches a collider on any one of the three grid layers.
inline constexpr LayerMask MASK_GRID_ALL = MASK_GRID | MASK_GRID_FAILSAFE | MASK_GRID_DETECTION;
inline constexpr LayerMask MASK_BUILDING_ALL = MASK_BUILDING | MASK_BUILDING_GHOST;
// Narrower than EveryLayer: Doober, UI and UILoadingOverlay are left out, so a ray cast with this
// mask ignores their colliders. A new mask counts here only once it is added to the list.
inline constexpr LayerMask MASK_ALL = MASK_GRID_ALL | MASK_BUILDING_ALL | MASK_CURRENCY | MASK_PROPERTYCARD |
                                      MASK_TOOLTIPS | MASK_WORLD_MAP_GLOBE | MASK_WORLD_MAP_CITY |
                                      MASK_LANDMASS | MASK_PROPERTY;

}  // namespace Velmora::LayerUtils
