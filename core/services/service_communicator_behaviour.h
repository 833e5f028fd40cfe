#pragma once

#include "core/loading/loading_messages.h"
#include "core/messaging/communicator_behaviour.h"
#include "core/messaging/message_service.h"
#include "core/save/save_messages.h"

namespace Velmora {

// Base of most services: one that talks on the bus, has its providers' records saved and loaded, and steps
// down when the game restarts.
//
//   class RentService : public ServiceCommunicatorBehaviour<RentService, RentServiceProvider> {
//       void SetupCommunicatorCallback() override {
//           On(&RentService::OnCollectRent);
//           SaveOnMandatorySave();
//           LoadOn<GameLoadingGameplayNotice>(&RentService::OnRecordsLoaded);
//       }
//   };
//
// It handles its messages, and saves and loads for marked providers, before each OnUpdate.
template <class TService, class TProvider>
class ServiceCommunicatorBehaviour : public WithCommunicator<ServiceSingletonBehaviour<TService, TProvider>> {
    using Base = WithCommunicator<ServiceSingletonBehaviour<TService, TProvider>>;

public:
    static constexpr UpdateOrder Order = UpdateOrder::Services;

    void BeforeCreated() override {
        this->On(&ServiceCommunicatorBehaviour::OnRestartNotice);
        this->On(&ServiceCommunicatorBehaviour::OnDestroyServicesNotice);
        Base::BeforeCreated();
    }

    void BeforeUpdate() override {
        Base::BeforeUpdate();
        if (this->IsDestroyed()) return;
        bool needsSaving = false;
        for (auto& provider : this->GetAllValidProviders()) {
            if (!provider.NeedsSaving()) continue;
            provider.SetNeedsSaving(false);
            needsSaving = true;
        }
        if (needsSaving) BuildAndSendSaves();
        for (auto& provider : this->GetAllValidProviders()) {
            if (!provider.NeedsLoading()) continue;
            provider.SetNeedsLoading(false);
            SendRequestForLoading(&provider);
            break;
        }
    }

    // Of one provider, or of all valid ones. An error in one doesn't keep the others' progress from being saved.
    void BuildAndSendSaves(TProvider* only = nullptr) {
        SaveDataMessage message;
        const auto collect = [&saves = message.appSaves](TProvider& provider) {
            const std::size_t before = saves.size();
            if (!Guard("collecting records", [&] { provider.RetrieveSaveData(saves); }, TypeName<TService>()))
                saves.resize(before);
        };
        if (only)
            collect(*only);
        else
            for (auto& provider : this->GetAllValidProviders()) collect(provider);
        if (!message.appSaves.empty()) this->Send(std::move(message));
    }
    // Returns whether there was anything to ask for.
    bool SendRequestForLoading(TProvider* only = nullptr) {
        LoadDataRequest request;
        if (only)
            only->RetrieveLoadableData(request.appSaves);
        else
            for (auto& provider : this->GetAllValidProviders())
                provider.RetrieveLoadableData(request.appSaves);
        if (request.appSaves.empty()) return false;
        TaskLoadingMessage::SendStatusUpdate<TService, LoadDataRequest>(
            LoadingTrackingStatus::StartedLoading);
        this->Send(std::move(request));
        return true;
    }

    void ChangeComponentProvidersActiveState(bool enabled) {
        for (auto& provider : this->GetAllProviders())
            if (auto* component = dynamic_cast<Component*>(&provider)) component->SetEnabled(enabled);
    }

protected:
    void SetupCommunicatorCallback() override = 0;
    virtual void Clean() {}

    // The records of all providers go into every mandatory save.
    void SaveOnMandatorySave() {
        this->template On<MandatorySaveMessage>([this] { BuildAndSendSaves(); });
    }
    // At the notice the providers' records are loaded and handed to the handler; loading waits for that.
    template <class Notice, class Owner>
    void LoadOn(void (Owner::*handler)(const LoadDataResponse&)) {
        this->template On<Notice>([this] { SendRequestForLoading(); });
        OnLoadResponse(handler);
    }
    // The second half of LoadOn, for a service that calls SendRequestForLoading itself. The loading task ends
    // whatever the handler does.
    template <class Owner>
    void OnLoadResponse(void (Owner::*handler)(const LoadDataResponse&)) {
        this->template On<LoadDataResponse>([this, handler](const LoadDataResponse& response) {
            Guard(
                "loading records", [&] { (static_cast<Owner*>(this)->*handler)(response); },
                TypeName<TService>());
            TaskLoadingMessage::SendStatusUpdate<TService, LoadDataRequest>(LoadingTrackingStatus::Finished);
        });
    }

    virtual void OnRestartNotice(const GameLoadingRestartNotice&) { this->Providers().SoftRestartAll(); }
    virtual void OnDestroyServicesNotice(const GameLoadingDestroyServicesNotice&) { DestroyServicesObject(); }
    virtual void DestroyServicesObject() { this->Object().Destroy(); }
};

}  // namespace Velmora
