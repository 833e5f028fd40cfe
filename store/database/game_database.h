#pragma once

#include "store/database/game_store_database.h"

namespace Velmora {

// Owns the store's two databases. They are filled once in a run, so tables from the backend outlast the store's
// boots.
class GameDatabase {
public:
    static GameDatabase& Instance() { return Application::Current().Get<GameDatabase>(); }
    void CreateAndInitializeDatabases();

    // nullptr before they were created.
    template <class T>
    T* GetDatabase() const {
        for (const auto& database : databases) {
            if (auto* wanted = dynamic_cast<T*>(database.get())) return wanted;
        }
        return nullptr;
    }

private:
    std::vector<std::unique_ptr<BaseDatabase>> databases;
};

}  // namespace Velmora
