#pragma once

namespace Velmora {

// Something in the city that shows when the player has selected it.
class ISelectable {
public:
    virtual ~ISelectable() = default;
    virtual void Select(bool isSelecting) = 0;
    virtual void ActivateSelectAnimation() = 0;
};

}  // namespace Velmora
