#pragma once

#include "core/log/debug_tools.h"
#include "engine/scene/world.h"
#include "services/backend/backend_service.h"
#include "services/backend/login/backend_user_service_provider.h"

namespace Velmora {

// Brings a provider of another service along and has it fed by the backend: after each login that gets the
// manipulator of its content. The game waits until that has happened.
template <class TProvider, class TManipulator>
class BackendRemoteResourceProvider : public BaseBackendServiceProvider {
public:
    void OnCreated() override {
        Register();
        SceneObject& child = Application::Current().GetWorld().Create(TypeName<TProvider>(), &Object());
        provider = &child.template Add<TProvider>();
    }
    void OnPostLoginProcess(BackendUserServiceProvider& loginProvider) override {
        auto manipulator = loginProvider.Get<TManipulator>();
        if (!manipulator) throw StateError(std::string(TypeName<TManipulator>()) + " is not found");
        provider->SetManipulator(std::move(manipulator));
        SendStatusUpdate(LoadingTrackingStatus::Finished);
    }

private:
    Ref<TProvider> provider;
};

}  // namespace Velmora
