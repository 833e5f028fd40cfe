#pragma once

#include <initializer_list>
#include <vector>

#include "engine/scene/component.h"
#include "services/input/input_report.h"

namespace Velmora {

// Decides at the beginning of a gesture whether it is its own. Of the layers that say so, the one with the
// highest priority gets the whole gesture for its receivers.
class InputLayer {
public:
    virtual ~InputLayer() = default;

    virtual int Priority() const = 0;
    virtual bool IsActive() const { return true; }
    virtual bool SupportsMultiInput() const { return false; }
    // Whether it is passed over while none of its receivers is active,
    virtual bool NeedActiveReceiverToLock() const { return true; }
    // and whether it then hands a running gesture down to the next layer.
    virtual bool CanUnlockIfActive() const { return true; }

    // Whether it hands a running gesture down all the same.
    virtual bool LetsGo(const InputReport& report) const { return false; }

    bool IsLocked() const { return isLocked; }
    void RefreshLayerLocking(TouchType type, const Vector2& first, const Vector2& second,
                             const InputRaycastHits& hits);

    // Whether a finger here is the layer's. Of two fingers either is enough.
    virtual bool Claims(const Vector2& position, const RaycastInfo& hits) const = 0;

private:
    bool isLocked = false;
};

// Claims a finger on a collider of one of some layers of the scene.
class ColliderInputLayer : public InputLayer {
public:
    bool Claims(const Vector2& position, const RaycastInfo& hits) const override;

protected:
    ColliderInputLayer(std::initializer_list<int> sceneLayers) : layers(sceneLayers) {}

private:
    std::vector<int> layers;
};

// On what floats over the city, and below it: a tap is its own, a drag that begins there is the city's.
class FloatsOverCity : public Component {};

// Keeps what lands on the interface away from the city.
class UIInputLayer : public InputLayer {
public:
    int Priority() const override { return 1000; }
    bool SupportsMultiInput() const override { return true; }
    bool NeedActiveReceiverToLock() const override { return false; }
    bool CanUnlockIfActive() const override { return false; }
    bool LetsGo(const InputReport& report) const override;
    bool Claims(const Vector2& position, const RaycastInfo& hits) const override;
};

// Gets what no other layer wants.
class CameraInputLayer : public InputLayer {
public:
    int Priority() const override { return -10; }
    bool SupportsMultiInput() const override { return true; }
    bool NeedActiveReceiverToLock() const override { return false; }
    bool CanUnlockIfActive() const override { return false; }
    bool Claims(const Vector2&, const RaycastInfo&) const override { return true; }
};

}  // namespace Velmora
