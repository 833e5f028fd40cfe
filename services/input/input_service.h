#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "core/services/service_communicator_behaviour.h"
#include "engine/input/input.h"
#include "services/input/input_receiver.h"

namespace Velmora {

class InputServiceProvider;

enum class TouchState { Inactive, Active };

// Turns fingers into one report a frame and hands it to the receivers of one layer: the one that won the
// gesture when it began. Outlives restarts of the game.
class InputService : public ServiceCommunicatorBehaviour<InputService, InputServiceProvider> {
    using Base = ServiceCommunicatorBehaviour<InputService, InputServiceProvider>;

public:
    static constexpr UpdateOrder Order = UpdateOrder::Input;
    static constexpr int MAX_RAYCAST_ALL = 32;

    struct LayerEntry {
        const Type* type;
        std::unique_ptr<InputLayer> layer;
        std::vector<Ref<InputReceiverBase>> receivers;

        bool HasActiveReceiver() const;
    };

    // Of this frame. The cursor's ray is only cast while there is a finger.
    static const InputRaycastHits& RaycastHits();
    static void RefreshRaycast(RaycastInfo& info, const Vector2& screenPoint, LayerMask layers = EveryLayer);

    // For a layer without receivers; the others come with their first one. Layers stay for good.
    template <class TLayer>
    void RegisterLayer() {
        if (!FindLayer(TypeOf<TLayer>())) AddLayer(TypeOf<TLayer>(), std::make_unique<TLayer>());
    }
    using Base::Register;
    using Base::Unregister;
    void Register(InputReceiverBase& receiver);
    void Unregister(const InputReceiverBase& receiver);

    const std::vector<std::unique_ptr<LayerEntry>>& Layers() const {
        return layers;
    }  // lowest priority first
    const LayerEntry* ActiveLayer() const { return activeLayer; }
    const InputReport& Report() const { return inputReport; }
    const std::vector<Touch>& RawTouches() const { return rawTouches; }

    void OnUpdate() override;

private:
    void OnAwake() override;
    void SetupCommunicatorCallback() override;
    void OnRestartNotice(const GameLoadingRestartNotice&) override { ClearReceiverLayers(); }
    void DestroyServicesObject() override {}

    void ProcessInput();
    void GatherTouches();
    void BeginGesture();
    void ContinueGesture();
    void EndGesture();
    void BuildInputReport(TouchStatus status);
    std::optional<Vector2> TryRaycastPosition(InputRaycast input) const;
    void RefreshRaycast(InputRaycast input);
    void SelectInputLayer();
    void SelectActiveLayerBelow();
    void UpdateReceivers();
    void ClearReceiverLayers();

    LayerEntry* FindLayer(const Type& type) const;
    LayerEntry& AddLayer(const Type& type, std::unique_ptr<InputLayer> layer);

    std::vector<std::unique_ptr<LayerEntry>> layers;
    LayerEntry* activeLayer = nullptr;
    std::vector<Ref<InputReceiverBase>> updatingReceivers;  // receivers come and go while they are fed

    std::vector<Touch> rawTouches;
    std::array<Vector2, 2> cursors{};
    TouchType currentTouchType = TouchType::NoTouch;
    TouchState currentTouchState = TouchState::Inactive;
    InputRaycastHits inputRaycastHits;
    InputReport inputReport;
    InputReport savedInputReport;  // of the beginning, for a layer that the gesture is handed down to
    bool isUITouchDisabled = false;
};

class InputServiceProvider : public ProviderFor<InputService, InputServiceProvider> {
public:
    virtual void GatherInput(std::vector<Touch>& touches) = 0;
};

}  // namespace Velmora
