/*
 * Keeps one component per type in a map that owns them, keyed by type id. A derived class creates
 * its components in InitializeDatabaseComponents, which Initialize calls, and only then has
 * LoadResourceData something to fill.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/base/type.h"
#include "store/database/database_component.h"

namespace Velmora {

// A group of database components, each found by its type.
class BaseDatabase {
public:
    virtual ~BaseDatabase() = default;

    void Initialize();  // once, until the components are cleared
    virtual void ClearDatabaseComponents();
    virtual void LoadResourceData();
    virtual void ProcessLoadedData() {}

    std::vector<BaseDatabaseComponent*> Components() const;
    // nullptr when there is none.
    template <class T>
    T* GetDatabaseComponent() const {
        // Finds the exact type only: asking for a base class of a stored component gives nullptr.
        const auto found = databaseComponents.find(TypeOf<T>().Id());
        return found != databaseComponents.end() ? static_cast<T*>(found->second.get()) : nullptr;
    }

protected:
    virtual void InitializeDatabaseComponents() = 0;

    template <class T>
    T& CreateDatabaseComponent() {
        if (GetDatabaseComponent<T>())
            throw KeyError("There is a " + std::string(TypeName<T>()) + " already");
        // The key comes from the same T as the object, which is what makes the static_cast in
        // GetDatabaseComponent valid.
        databaseComponents.emplace(TypeOf<T>().Id(), std::make_shared<T>());
        return *GetDatabaseComponent<T>();
    }

private:
    bool initialized = false;
    OrderedMap<std::uint32_t, std::shared_ptr<BaseDatabaseComponent>> databaseComponents;
};

}  // namespace Velmora
