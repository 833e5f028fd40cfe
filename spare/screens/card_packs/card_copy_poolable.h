/*
 * Joins Component and IPoolable in one type, without behaviour of its own.
 */
#pragma once

#include "core/pool/pool.h"
#include "engine/scene/component.h"

namespace Velmora {

class CardPackOpeningCardCopyPoolable : public Component, public IPoolable {};

}  // namespace Velmora
