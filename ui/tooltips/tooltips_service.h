#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "messages/tooltips.h"
#include "services/input/input_receiver.h"

namespace Velmora {

class ITooltipsHandler;

class ITooltip {
public:
    virtual void Assign(const Ref<ITooltipsHandler>& handler) = 0;
    virtual UniqueId GetUniqueId() const = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;

protected:
    ~ITooltip() = default;
};

// Tooltips go by their id alone: of two with the same id the first one counts.
class ITooltipsHandler {
public:
    virtual void Register(ITooltip& tooltip) = 0;
    virtual void Unregister(ITooltip& tooltip) = 0;
    virtual bool IsTooltipRegistered(const ITooltip& tooltip) const = 0;

protected:
    ~ITooltipsHandler() = default;
};

// The tooltips on the screen, and the one that is open.
class TooltipsHandle final : public Tracked, public ITooltipsHandler {
public:
    Event<> activeTooltipChanged;

    void Register(ITooltip& tooltip) override;
    void Unregister(ITooltip& tooltip) override;  // closes it if it is open
    bool IsTooltipRegistered(const ITooltip& tooltip) const override;

    void ShowTooltip(const UniqueId& id);
    void HideCurrentActiveTooltip();
    bool HasActiveTooltip() const { return static_cast<bool>(currentActiveTooltip); }
    void Clean();  // forgets all without hiding any

private:
    OrderedMap<UniqueId, Ref<ITooltip>> registeredTooltips;
    Ref<ITooltip> currentActiveTooltip;
};

// Sees a touch before all other layers, and hands it down once the tooltip is closed.
class TooltipsInputLayer : public InputLayer {
public:
    int Priority() const override { return std::numeric_limits<int>::max(); }
    bool Claims(const Vector2&, const RaycastInfo&) const override { return true; }
};

class TooltipsInputReceiver : public InputReceiver<TooltipsInputLayer> {
public:
    explicit TooltipsInputReceiver(std::function<void()> onInputReceived)
        : onInputReceived(std::move(onInputReceived)) {}
    void ProcessInput(const InputReport& report) override;

private:
    std::function<void()> onInputReceived;
};

class TooltipsService;

class TooltipsServiceProvider : public ProviderFor<TooltipsService, TooltipsServiceProvider> {
public:
    int Priority() const override { return 0; }

    void ShowTooltip(const UniqueId& id) { tooltipsHandle.ShowTooltip(id); }
    void HideCurrentActiveTooltip() { tooltipsHandle.HideCurrentActiveTooltip(); }
    void AssignHandle(ITooltip& tooltip) { tooltip.Assign(&tooltipsHandle); }
    void OnRestart() { tooltipsHandle.Clean(); }

    void OnCreated() override;
    void OnDestroyed() override { tooltipsInputReceiver.SetEnabled(false); }

private:
    TooltipsHandle tooltipsHandle;
    TooltipsInputReceiver tooltipsInputReceiver{[this] { HideCurrentActiveTooltip(); }};
};

// At most one tooltip is open in the whole game. The next touch closes it.
class TooltipsService : public ServiceCommunicatorBehaviour<TooltipsService, TooltipsServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    void OnShowTooltip(const ShowTooltipMessage& message);
    void OnHideTooltip();
    void OnGetTooltipHandle(const GetTooltipsHandleMessage& message);

    bool isEnabled = true;
};

}  // namespace Velmora
