#pragma once

#include "assets/resources/resource_dependent_service.h"
#include "assets/visuals/visual_resource_messages.h"
#include "core/services/provider_communicator_behaviour.h"
#include "messages/device_settings.h"

namespace Velmora {

class VisualResourceService;

// Gives components the asset that belongs to their id: buildings their model, cards their picture. Each asset
// is loaded when the first component asks for it, and unloaded after the last copy has gone. Whoever has no
// asset of its own gets the default one.
//
//   #include "assets/visuals/visual_resource_service.h"
//
//   struct TokenResourceHasChanged : SceneObjectResourcesHaveChanged {};
//
//   class TokenResourceServiceProvider : public SceneObjectResourceServiceProvider<TokenResourceHasChanged> {
//       std::vector<std::string> ResourceKeywords() const override { return {"Tokens/"}; }
//       void Init() override { AddSupportedAssignable("Tokens", "DefaultToken"); }
//   };
class VisualResourceServiceProvider
    : public ResourceDependentServiceProvider<VisualResourceService, VisualResourceServiceProvider,
                                              ProviderCommunicatorBehaviour> {
    using Base = ResourceDependentServiceProvider;

public:
    static constexpr double UNLOAD_WAIT_DURATION = 10;  // seconds

    int Priority() const override { return 0; }

    // --- for the service ---
    void OnVisualResourceMessage(const VisualResourceDirectMessage& message);
    void SetSegmentedSettings(std::shared_ptr<const ISegmentedSettings> newSettings) {
        settings = std::move(newSettings);
    }
    // While it is locked, loading waits for what is asked for.
    void LockLoading();
    void UnlockLoading();
    void PausePendingRequests() { isPendingRequestsHandled = false; }
    void ResumePendingRequests() { isPendingRequestsHandled = true; }
    void ClearPending();  // whoever waits gets nothing

    void AfterCreated() override;
    void BeforeUpdate() override;
    void AfterDestroyed() override;

protected:
    // Names the kinds of components that it serves, by calls of AddSupportedAssignable.
    virtual void Init() = 0;
    // The asset lies in the folder, under the component's id. A component chooses the kind by its assignment
    // index.
    void AddSupportedAssignable(std::string_view folder, std::string_view defaultResource);

    virtual bool SupportsDelayedUnload() const { return false; }
    // The id by which the asset for a component goes.
    virtual UniqueId AdjustResourceId(const UniqueId& id) const { return id; }
    virtual void AssignReference(IAssignableVisualResource& instance,
                                 const std::shared_ptr<ResourceReference>& reference) {
        instance.Assign(reference);
    }
    virtual void OnRequestDropped() {}  // one who asked gets nothing
    virtual void OnLoadingStatusChanged(LoadingTrackingStatus status);

    void Store(const std::shared_ptr<ResourceReference>& reference);
    // From now on what isn't stored doesn't exist.
    void FinishStoring();
    void OnLoadCompleted(const std::shared_ptr<ResourceReference>& reference);
    void OnUnloadAvailable(const std::shared_ptr<ResourceReference>& reference);

    const std::shared_ptr<const ISegmentedSettings>& Settings() const { return settings; }

private:
    using Reference = std::shared_ptr<ResourceReference>;
    using Folder = OrderedMap<UniqueId, Reference>;

    struct Waiting {
        Ref<IAssignableVisualResource> instance;
        UniqueId id;  // what it asked for; it may have changed since
        bool operator==(const Waiting&) const = default;
    };
    struct UnloadableStatus {
        Reference reference;
        double waitTimer;
    };
    struct SupportedAssignable {
        std::string keyword;
        UniqueId defaultResource;
        std::vector<Ref<IAssignableVisualResource>> pendingInit;
        OrderedMap<Reference, std::vector<Waiting>> pendingLoad;
        std::vector<Reference> loaded;
        std::vector<UnloadableStatus> pendingUnload;
    };

    Reference FindResource(const SupportedAssignable& kind, const UniqueId& id) const;
    void RefreshPendingInstances(SupportedAssignable& kind);
    void AddToLoad(SupportedAssignable& kind, const Reference& reference, const Waiting& waiting);
    void GiveDefault(SupportedAssignable& kind, const Reference& failed, const std::vector<Waiting>& waiting);
    bool Serve(const Waiting& waiting, const Reference& reference);
    void AddToUnload(SupportedAssignable& kind, const Reference& reference);
    static void ClearUnloadableStatus(SupportedAssignable& kind, const Reference& reference);
    void RefreshUnloadables(SupportedAssignable& kind);
    void SetLoadingStatus(LoadingTrackingStatus status);
    void ReportMissing(const Waiting& waiting);

    OrderedMap<std::string, Folder> resources;
    std::vector<SupportedAssignable> supportedAssignables;
    LoadingTrackingStatus loadingStatus = LoadingTrackingStatus::Finished;
    bool loadingIsLocked = false;
    bool forceDefaultResource = false;  // developers' switch: what was loaded fits every id
    bool isPendingRequestsHandled = true;
    std::shared_ptr<const ISegmentedSettings> settings;
};

// The provider for one kind of asset; TResponse is its own answer from the resource service.
template <class TReference, class TResponse>
class TypedVisualResourceServiceProvider : public VisualResourceServiceProvider {
public:
    std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() override {
        auto request = Message::Create<RequestCallbackOn<TResponse>>();
        request->Init(ResourceKeywords());
        return request;
    }

    void OnResourceChanged(VisualResourceService&,
                           const std::shared_ptr<ResourcesHaveChangedResponse>& response) override {
        const auto accepted = std::dynamic_pointer_cast<TResponse>(response);
        if (!accepted) return;
        for (const std::shared_ptr<TReference>& reference : accepted->references) {
            reference->SetLoadCompleted(this, [this](const auto& done) { OnLoadCompleted(done); });
            reference->SetUnloadAvailable(this, [this](const auto& unused) { OnUnloadAvailable(unused); });
            Store(reference);
        }
        FinishStoring();
    }
};

// For templates of scene objects, and for libraries and other data.
template <class TResponse>
using SceneObjectResourceServiceProvider =
    TypedVisualResourceServiceProvider<SceneObjectResourceReference, TResponse>;
template <class T, class TResponse>
using ScriptableObjectResourceServiceProvider =
    TypedVisualResourceServiceProvider<ScriptableObjectResourceReference<T>, TResponse>;

}  // namespace Velmora
