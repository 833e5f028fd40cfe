#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"

namespace Velmora {

class Template;
class UiRect;
struct Sprite;

// Lets a coin or a gem fly to its counter, above the view that the start lies in. Ends when it has arrived, or
// when its flight was cut short.
Routine FlyReward(std::shared_ptr<Template> prop, Sprite sprite, Ref<UiRect> start, Ref<UiRect> target);

}  // namespace Velmora
