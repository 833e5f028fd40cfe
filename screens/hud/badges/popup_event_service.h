#pragma once

#include "core/actions/game_action_message.h"
#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

class LocalizedText;
class PopupEventService;

// A badge on a button. It asks its feature how things stand, and follows that feature's messages. Each has a
// communicator of its own, so that two badges can listen to the same message.
class PopupEventServiceProvider
    : public ProviderFor<PopupEventService, PopupEventServiceProvider, ProviderCommunicatorBehaviour> {
public:
    int Priority() const override { return 1000; }

    virtual void Init() {}  // when it has registered: subscribes, and asks for the first time
    virtual void OnMissionObjectiveComplete(const GameActionMessage& action) {}  // gets every game action
};

// Starts the badges, and passes game actions on to them.
class PopupEventService : public ServiceCommunicatorBehaviour<PopupEventService, PopupEventServiceProvider> {
private:
    void SetupCommunicatorCallback() override { On(&PopupEventService::OnMissionObjectiveComplete); }
    void OnRegister(PopupEventServiceProvider& provider) override { provider.Init(); }
    void OnMissionObjectiveComplete(const GameActionMessage& action);
};

// A badge whose button a tutorial can light up.
class HighlightablePopupEventServiceProvider : public PopupEventServiceProvider, public ITutorialHighlight {
public:
    void Highlight() override;
    void RemoveHighlight() override;

    void OnDisabled() override { RemoveHighlight(); }
    static void Describe(Description& provider);

private:
    Ref<SceneObject> highlightGo;
};

// The badge of a button that is folded into the burger menu. The menu registers it and hands it its messages,
// since its own object is hidden most of the time.
class NotificationIconHandler : public PopupEventServiceProvider {
public:
    static constexpr const char* ONE = "1";

    std::function<void()> onValueChanged;

    bool IsAvailable() const { return isAvailable; }  // the feature has something to collect or to play
    void SetAvailable(bool value);

    void Initialize();
    void Clean() override;
    virtual void UpdateNotification() {}  // asks the feature again
    using MessageOwner::ProcessMessages;

    void AfterCreated() override {}
    static void Describe(Description& handler);

private:
    Ref<SceneObject> notificationIcon;
    Ref<LocalizedText> notificationCount;
    bool isAvailable = false;
};

}  // namespace Velmora
