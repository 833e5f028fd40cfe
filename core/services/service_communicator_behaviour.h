#pragma once

#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"
#include "core/save/save_messages.h"

namespace Velmora {

// Base of most services: one that talks on the bus, has its providers' records saved and loaded, and steps
// down when the game restarts.
//
//   class RentService : public ServiceCommunicatorBehaviour<RentService, RentServiceProvider> {
//       void SetupCommunicatorCallback() override { On(&RentService::OnCollectRent); }
//       void OnCollectRent(const std::shared_ptr<CollectRent>& request);
//   };
template <class TService, class TProvider>
class ServiceCommunicatorBehaviour : public ServiceSingletonBehaviour<TService, TProvider>,
                                     public MessageOwner {
    using Base = ServiceSingletonBehaviour<TService, TProvider>;

public:
    static constexpr UpdateOrder Order = UpdateOrder::Services;

    std::string OwnerName() const override { return this->Name(); }
    Transform* OwnerTransform() override { return &this->GetTransform(); }

    void OnCreated() override {
        On<GameLoadingRestartNotice>([this](const auto& notice) { OnRestartNotice(notice); });
        On<GameLoadingDestroyServicesNotice>([this](const auto& notice) { OnDestroyServicesNotice(notice); });
        SetupCommunicatorCallback();
        Communicator().ApplyCallbacks();
        Base::OnCreated();
    }

    void OnUpdate() override {
        if (Communicator().HasMessage()) Communicator().ProcessAllMessages();
        if (TProvider* marked = FirstMarked(&IServiceProvider::NeedsSaving)) {
            marked->SetNeedsSaving(false);
            BuildAndSendSaves();
        }
        if (TProvider* marked = FirstMarked(&IServiceProvider::NeedsLoading)) {
            marked->SetNeedsLoading(false);
            SendRequestForLoading(marked);
        }
    }

    void OnDestroyed() override {
        CommunicatorCleanUp();
        Base::OnDestroyed();
    }

    // Of one provider, or of all valid ones.
    void BuildAndSendSaves(TProvider* only = nullptr) {
        auto message = Create<SaveDataMessage>();
        Collect(only, &IServiceProvider::RetrieveSaveData, message->appSaves);
        if (!message->appSaves.empty()) Send(message);
    }
    // Answers whether there was anything to ask for.
    bool SendRequestForLoading(TProvider* only = nullptr) {
        auto request = Create<LoadDataRequest>();
        Collect(only, &IServiceProvider::RetrieveLoadableData, request->appSaves);
        if (request->appSaves.empty()) return false;
        TaskLoadingMessage::SendStatusUpdate<TService, LoadDataRequest>(
            LoadingTrackingStatus::StartedLoading);
        Send(request);
        return true;
    }

    void ChangeComponentProvidersActiveState(bool enabled) {
        for (auto& provider : this->GetAllProviders())
            if (auto* component = dynamic_cast<Component*>(&provider)) component->SetEnabled(enabled);
    }

protected:
    virtual void SetupCommunicatorCallback() = 0;
    virtual void Clean() {}

    virtual void OnRestartNotice(const std::shared_ptr<GameLoadingRestartNotice>&) {
        std::vector<TProvider*> valid;  // plain providers leave the list meanwhile
        for (auto& provider : this->GetAllValidProviders()) valid.push_back(&provider);
        for (TProvider* provider : valid) provider->SoftRestart();
    }
    virtual void OnDestroyServicesNotice(const std::shared_ptr<GameLoadingDestroyServicesNotice>&) {
        DestroyServicesObject();
    }
    virtual void DestroyServicesObject() { this->Object().Destroy(); }

private:
    TProvider* FirstMarked(bool (IServiceProvider::*mark)() const) const {
        for (auto& provider : this->GetAllValidProviders())
            if ((provider.*mark)()) return &provider;
        return nullptr;
    }

    void Collect(TProvider* only, void (IServiceProvider::*retrieve)(AppSaveList&),
                 AppSaveList& saves) const {
        if (only) {
            (only->*retrieve)(saves);
        } else {
            for (auto& provider : this->GetAllValidProviders()) (provider.*retrieve)(saves);
        }
    }
};

}  // namespace Velmora
