/*
 * Gives building cards and property cards a singleton pool each, with the pool's own type passed
 * to its base.
 */
#pragma once

#include "screens/cards/blueprint_pool.h"
#include "screens/cards/build_menu_card.h"
#include "screens/cards/property_card.h"

namespace Velmora {

class BuildMenuCardPool : public SingletonBlueprintPool<BuildMenuCard, BuildMenuCardPool> {};
class PropertyCardPool : public SingletonBlueprintPool<PropertyCard, PropertyCardPool> {};

}  // namespace Velmora
