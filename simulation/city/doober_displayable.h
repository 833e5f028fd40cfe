#pragma once

#include <cstdint>

#include "core/ids/identifiable.h"

namespace Velmora {

// What the pickup over a property shows, and does when it is tapped.
class IDooberDisplayable : public IIdentifiable {
public:
    virtual std::uint64_t RentCurrentlyCollectable() const = 0;
    virtual std::uint64_t MaxRentCollectable() const = 0;
    virtual float RentGenerationRate() const = 0;  // per hour
    virtual bool IsRentCollectable() const = 0;    // enough to show the pickup
    virtual bool IsMaxRentCapacity() const = 0;
    virtual void CollectMoney() = 0;
};

}  // namespace Velmora
