#pragma once

#include <memory>

namespace Velmora {

class ResourceReference;

// Takes the asset that a visual resource provider found for its id.
class IAssignableVisualResource {
public:
    virtual ~IAssignableVisualResource() = default;
    // Which of the provider's kinds of users this is.
    virtual int AssignmentIndex() const = 0;
    // The asset is loaded. It stays so for as long as a copy of it, or a handle on it, is left.
    virtual void Assign(const std::shared_ptr<ResourceReference>& reference) = 0;
};

}  // namespace Velmora
