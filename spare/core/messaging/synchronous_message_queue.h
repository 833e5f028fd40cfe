#pragma once

#include <memory>

namespace Velmora {

// Takes messages that are to be sent synchronously, but not before the work at hand is done.
template <class TMessage>
class ISynchronousMessageQueue {
public:
    virtual ~ISynchronousMessageQueue() = default;
    virtual void Enqueue(std::shared_ptr<TMessage> message) = 0;
};

}  // namespace Velmora
