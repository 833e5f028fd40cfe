#pragma once

#include <memory>

#include "engine/base/ref.h"
#include "engine/base/type.h"
#include "services/input/input_layer.h"

namespace Velmora {

// Gets the reports of the gestures that its layer has won. Derive from InputReceiver, below.
class InputReceiverBase : public Tracked {
public:
    ~InputReceiverBase() override;

    // It is registered while it is enabled. A restart and a change of city disable every receiver.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    // Whether it wants gestures now. It gets the reports of its layer either way.
    virtual bool IsActive() const { return active; }

    virtual void ProcessInput(const InputReport& report) {}
    virtual void UpdateCommunicator() {}  // once a frame while it is enabled

    virtual const Type& LayerType() const = 0;
    virtual std::unique_ptr<InputLayer> GetNewLayerInstance() const = 0;

protected:
    virtual void OnEnable() {}
    virtual void OnDisable() {}

    bool active = true;

private:
    bool enabled = false;
};

//   class GlobeReceiver : public InputReceiver<GlobeInputLayer> {
//       void ProcessInput(const InputReport& report) override { Spin(report.Cursor().Delta()); }
//   };
template <class TLayer>
class InputReceiver : public InputReceiverBase {
public:
    const Type& LayerType() const final { return TypeOf<TLayer>(); }
    std::unique_ptr<InputLayer> GetNewLayerInstance() const final { return std::make_unique<TLayer>(); }
};

}  // namespace Velmora
