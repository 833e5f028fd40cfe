#include "assets/resources/scene_reference.h"

#include "engine/app/application.h"
#include "engine/base/error.h"

namespace Velmora {

SceneTask SceneReference::Activate() {
    const auto loaded = Loader().Resource<SceneTask>();
    if (!loaded) throw StateError("'" + Loader().Location() + "' can't be activated: it isn't loaded");
    return Application::Current().Get<Scenes>().Activate(*loaded);
}

void SceneReference::UnloadAsync() {
    ManualUnload();
    if (Loader().Status() == AsyncStatus::Loading) {
        loader->Notify(weak_from_this());
    } else {
        // Others still show it, or it never was loaded: there is nothing to wait for.
        Application::Current().Post([self = weak_from_this()] {
            if (const auto reference = self.lock())
                static_cast<SceneReference&>(*reference).OnAsyncCompleted();
        });
    }
}

}  // namespace Velmora
