#pragma once

namespace Velmora {

// On the root of a prop that weak devices do without.
class ISegmentLimited {
public:
    virtual ~ISegmentLimited() = default;
    virtual bool CanInstantiate() const = 0;
};

}  // namespace Velmora
