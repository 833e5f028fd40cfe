#pragma once

#include <vector>

#include "core/ids/tag.h"

namespace Velmora {

// A module that knows the highest level of its card.
class ILevelInfo {
public:
    virtual ~ILevelInfo() = default;
    virtual int MaxLevel() const = 0;
};

// A module that adds tags to the extended id of its card.
class ITagsExtender {
public:
    virtual ~ITagsExtender() = default;
    virtual const std::vector<Tag>& AdditionalTags() const = 0;
};

}  // namespace Velmora
