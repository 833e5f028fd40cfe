#pragma once

namespace Velmora {

// An element of the interface that can light up while a tutorial points at it.
class ITutorialHighlight {
public:
    virtual void Highlight() = 0;
    virtual void RemoveHighlight() = 0;

protected:
    ~ITutorialHighlight() = default;
};

}  // namespace Velmora
