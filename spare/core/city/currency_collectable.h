#pragma once

#include <cstdint>

namespace Velmora {

// Money that waits in the city to be collected.
class ICurrencyCollectable {
public:
    virtual ~ICurrencyCollectable() = default;
    virtual std::uint64_t MinimumAmountCollectable() const = 0;
    virtual std::uint64_t MaximumAmountCollectable() const = 0;
    virtual std::uint64_t AmountCollectable() const = 0;
};

}  // namespace Velmora
