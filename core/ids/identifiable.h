/*
 * An interface for objects that carry an id, which makes two of them equal when their ids are,
 * whatever their types or other contents.
 */
#pragma once

#include "core/ids/unique_id.h"

namespace Velmora {

// What carries an id.
class IIdentifiable {
public:
    virtual ~IIdentifiable() = default;
    virtual UniqueId GetUniqueId() const = 0;
    virtual void SetUniqueId(const UniqueId& id) = 0;

    friend bool operator==(const IIdentifiable& a, const IIdentifiable& b) {
        return a.GetUniqueId() == b.GetUniqueId();
    }
};

}  // namespace Velmora
