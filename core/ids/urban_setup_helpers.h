#pragma once

#include "core/ids/identifiable.h"
#include "engine/base/error.h"
#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Ties the layers of a city together: city, neighbourhoods and properties find the one above and those below.
class UrbanSetupHelpers {
public:
    // The parent stays empty when there is none above.
    template <class Parent>
    static void InitContent(const Component& instance, Ref<Parent>& parent) {
        parent = instance.Object().GetAbove<Parent>();
    }

    // Adds to the children that are known already. The same id twice is an error.
    template <class Child>
    static void InitContent(const Component& instance, OrderedMap<UniqueId, Ref<Child>>& children) {
        for (const Ref<Child>& child : instance.Object().GetAllBelow<Child>(Include::Inactive)) {
            const UniqueId id = child->GetUniqueId();
            if (!children.try_emplace(id, child).second)
                throw KeyError("Two parts of a city have the id " + id.RawValue());
        }
    }

    template <class Parent, class Child>
    static void InitContent(const Component& instance, Ref<Parent>& parent,
                            OrderedMap<UniqueId, Ref<Child>>& children) {
        InitContent(instance, parent);
        InitContent(instance, children);
    }
};

}  // namespace Velmora
