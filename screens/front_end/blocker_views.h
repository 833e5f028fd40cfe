/*
 * Declares the gameplay and ceremony blockers, each pairing an image with a ScreenBlocker that
 * decides when it catches touches. A ScreenBlocker gets its image in OnCreated and is advanced
 * once per OnUpdate, without which a release would not run its course. The ceremony blocker can
 * also have windows cut into it, through which touches still reach what lies below.
 */
#pragma once

#include "engine/ui/hit_filter.h"
#include "ui/blocking/input_windows.h"
#include "ui/blocking/screen_blocker.h"
#include "ui/views/base_view.h"

namespace Velmora {

// Two views that are always open, and hold nothing but a clear image that catches touches at times.

class GameplayBlockerView : public BaseCommunicatorView, public IGameplayBlocker {
public:
    void KeepAlive() override;
    const ScreenBlocker& GetScreenBlocker() const { return blocker; }

    // Opening the view counts as a first keep-alive, so it blocks for one countdown from the
    // start.
    void TransitionIn() override { KeepAlive(); }
    bool CanReactToAndroidBackButton() const override { return false; }
    // Relies on the image reference having been filled in through Describe by then.
    void OnCreated() override { blocker.Init(inputBlocker); }
    void OnUpdate() override { blocker.UpdateBlockerDisabling(); }

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;

    Ref<Image> inputBlocker;
    ScreenBlocker blocker;
};

// Works the image on its object. It is reached through CeremonyInputBlockerProxy.
class CeremonyInputBlocker : public Component, public HitFilter, public ICeremonyInputBlockerProxy {
public:
    void ActivateBlocker() override;
    void DeactivateBlocker() override;
    void DeactivateBlockerIfNoActiveCeremony() override;
    const ScreenBlocker& GetScreenBlocker() const { return blocker; }

    // The returned id is what RemoveInputWindow needs to close this one window and leave the
    // others open.
    InputWindowId AddInputWindow(Ref<SceneObject> target, const Vector2& offset) {
        return inputWindows.Add(target, offset, {0, 0});
    }
    void RemoveInputWindow(InputWindowId id) { inputWindows.Remove(id); }
    void RemoveAllInputWindows() { inputWindows.RemoveAll(); }
    // Inverted on purpose: a point inside a window is no hit, so the touch passes through the
    // image. With no windows open, the whole image catches.
    bool IsHit(const Vector2& screenPoint, const Ref<Camera>&) override {
        return !inputWindows.Contains(screenPoint);
    }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { RemoveAllInputWindows(); }

private:
    ScreenBlocker blocker;
    InputWindows inputWindows;
};

class CeremonyBlockerView : public BaseView {
public:
    const ScreenBlocker& GetScreenBlocker() const { return ceremonyInputBlocker->GetScreenBlocker(); }
    bool CanReactToAndroidBackButton() const override { return false; }

    static void Describe(Description& view);

private:
    Ref<CeremonyInputBlocker> ceremonyInputBlocker;
};

}  // namespace Velmora
