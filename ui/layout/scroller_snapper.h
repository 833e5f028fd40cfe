#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class UiRect;

// Beside a ScrollView: moves its content so that one entry stands in the middle. The content is anchored to
// the left edge, or to the upper one.
class ScrollerSnapper : public Component {
public:
    void SnapTo(const UiRect& target);
    void ResetPosition();
};

}  // namespace Velmora
