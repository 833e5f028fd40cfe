#pragma once

#include "core/time/time_service.h"

namespace Velmora {

// The backend's clock. Without an answer the game goes on by the time that it had.
class BackendTimeServiceProvider : public BaseTimeServiceProvider {
public:
    int Priority() const override { return static_cast<int>(TimeServiceProviderPriority::Server); }
    void GetCurrentTime(const Answer& answer) override;

private:
    int lastQuestion = 0;  // an answer to an older one would turn the clock back
};

}  // namespace Velmora
