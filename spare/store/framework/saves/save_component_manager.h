#pragma once

#include "spare/store/framework/saves/save_component.h"
#include "spare/store/framework/singleton.h"

namespace Velmora {

// Holds one of each of the framework's save components. The store has none of its own, so in the game the
// manager is never made.
class SaveComponentManager : public BaseSingleton<SaveComponentManager> {
public:
    template <class T>
    T& GetSaveComponent() const {
        for (const auto& component : saveComponents) {
            if (auto* wanted = dynamic_cast<T*>(component.get())) return *wanted;
        }
        throw KeyError(Format("No saveComponent of type {0} found.", TypeName<T>()));
    }

    void DestroySingleton() override;

private:
    void OnInitialize() override;
    std::vector<std::unique_ptr<BaseSaveComponent>> saveComponents;
};

}  // namespace Velmora
