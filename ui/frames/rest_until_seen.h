#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// On a button that costs money, with a CanvasGroup. It takes no touch until its window has been there for a moment: a tap
// that was meant for what lay there before mustn't buy.
class RestUntilSeen : public Component {
public:
    static constexpr double Seconds = 0.5;

    void OnEnabled() override { Refresh(); }
    void OnLateUpdate() override { Refresh(); }  // a window that comes in this frame counts already
    static void Describe(Description&) {}

private:
    void Refresh() const;
};

}  // namespace Velmora
