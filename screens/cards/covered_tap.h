#pragma once

#include "engine/base/ref.h"

namespace Velmora {

class Button;

// While a card celebrates its upgrade, a button covers the screen, and a tap speeds the celebration up. Whoever has met
// a button below the cover means that one: it is clicked when the celebration is over.
class CoveredTap {
public:
    void BeginCelebration();
    // A finger that is still down on the cover: the tap is yet to come.
    static bool IsPressed(const Button& cover);
    void Remember(const Button& cover, const Button& upgradeButton);
    void Forget() { wanted = nullptr; }
    bool HasButton() const { return static_cast<bool>(wanted); }
    void Click();

private:
    Ref<Button> wanted;
    double beginning = 0;
};

}  // namespace Velmora
