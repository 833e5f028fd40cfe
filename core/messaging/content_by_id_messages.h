#pragma once

#include <memory>
#include <vector>

#include "core/ids/tag_match_result.h"
#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

// Which content is asked for: some ids, and how well a candidate must match them.
class IContentById {
public:
    TagMatchResult IdMatchRequirement() const { return idMatchRequirement; }
    std::vector<UniqueId>& UniqueIds() { return *uniqueIds; }
    const std::vector<UniqueId>& UniqueIds() const { return *uniqueIds; }

    void Init(TagMatchResult requirement) { idMatchRequirement = requirement; }
    void Init(TagMatchResult requirement, const UniqueId& id) {
        Init(requirement);
        uniqueIds->push_back(id);
    }
    // Takes over the other's list itself: an id added to one is seen by both.
    void CopyFrom(const IContentById& other) {
        idMatchRequirement = other.idMatchRequirement;
        uniqueIds = other.uniqueIds;
    }

private:
    TagMatchResult idMatchRequirement = TagMatchResultType::Equal;
    std::shared_ptr<std::vector<UniqueId>> uniqueIds = std::make_shared<std::vector<UniqueId>>();
};

class ContentByIdRequest : public RequestMessage, public IContentById {};

// A family of requests that travels under the id of its head, which names itself as the argument:
//   struct EntityRequest : ContentByIdRequestFor<EntityRequest> { ... };
template <class THead>
struct ContentByIdRequestFor : ContentByIdRequest {
    using Family = THead;
};

template <class TContent>
struct ContentByIdResponse : ResponseMessage {
    std::vector<TContent> content;
};

class ContentByIdDirect : public DirectMessage, public IContentById {};

}  // namespace Velmora
