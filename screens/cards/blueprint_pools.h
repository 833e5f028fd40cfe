#pragma once

#include "core/ids/unique_id.h"
#include "core/messaging/communicator_behaviour.h"
#include "engine/scene/component_type.h"
#include "screens/cards/blueprint_pool.h"

namespace Velmora {

class Template;

// Fills the pools of the interface while the first city loads, one a frame, so that no list has to make its
// elements when it opens.
class BlueprintPools : public CommunicatorBehaviour {
public:
    struct PoolInfo {
        const ComponentType* type = nullptr;
        std::string path;  // of the template
        int initialSize = 0;
        Ref<ICommonBlueprintPool> pool;
        std::shared_ptr<Template> blueprint;
    };

    // Call it where the folder registers its components. TPool is a component and an ICommonBlueprintPool.
    template <class TPool>
    static void Declare(std::string templatePath, int initialSize) {
        RegisterComponents<TPool>();
        Declare(
            {.type = &ComponentTypeOf<TPool>(), .path = std::move(templatePath), .initialSize = initialSize});
    }

    const std::vector<PoolInfo>& Pools() const { return pools; }
    int PoolInitIndex() const { return poolInitIndex; }  // the next one to fill; -1 while it waits for a city

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { CleanUp(); }

private:
    static void Declare(PoolInfo info);
    void SetupCommunicatorCallback() override;
    void TryResetInitialization();
    void CleanUp();

    UniqueId sessionContext;
    int poolInitIndex = -1;
    std::vector<PoolInfo> pools;
};

}  // namespace Velmora
