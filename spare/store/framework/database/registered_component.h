#pragma once

#include <functional>

#include "spare/store/framework/callbacks.h"
#include "spare/store/framework/database/database_loader.h"
#include "store/database/database_component.h"

namespace Velmora {

struct BackendError;

// A table that the DatabaseLoader gives its file. It is known to the loader for as long as it lives.
template <class Table = BaseDatabaseComponent>
class RegisteredComponent : public Table {
public:
    explicit RegisteredComponent(std::string_view filename) : Table(filename) {
        DatabaseLoader::RegisterDatabaseComponent(*this);
    }
};

// One that fetches its data itself: LoadFromService starts that, and ends with OnServiceLoaded or
// OnServiceLoadFailure.
class ServiceDatabaseComponent : public BaseDatabaseComponent {
public:
    explicit ServiceDatabaseComponent(std::string_view filename);
    virtual void LoadFromService(std::function<void()> callback) { loadComplete.Add(std::move(callback)); }

    PendingCallbacks<> loadComplete;

protected:
    void OnServiceLoaded();
    void OnServiceLoadFailure(const BackendError& error);
};

}  // namespace Velmora
