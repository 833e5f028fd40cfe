#pragma once

#include <functional>
#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "engine/animation/tween.h"
#include "engine/ui/pointer_events.h"
#include "messages/city_levels.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

class AnimatedCallToAction;
class Button;
class ICeremonyQueue;
class IInputBlockerProxy;
class Image;
class Label;
class LocalizedText;

struct CityUISettings {
    static void Describe(Description& settings);

    UniqueId cityId;
    Ref<SceneObject> cityNameIcon;
};

// The city's level and the bar of its wealth. A gain is shown when both its figures and the flying wealth have
// arrived. A level-up's ceremony waits until the bar has run to the old level's end.
class CityLevelAndWealthWidget : public CommunicatorBehaviour,
                                 public ITutorialHighlight,
                                 public ClickHandler {
public:
    std::function<void()> onClick;

    int CityLevel() const { return cityLevel; }
    std::uint64_t CityWealth() const { return cityWealth; }  // as shown
    std::uint64_t CityWealthThreshold() const { return cityWealthThreshold; }

    void Highlight() override;
    void RemoveHighlight() override;

    void OnClick(PointerEvent& event) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override { RemoveHighlight(); }
    void OnDestroyed() override { sequence.Complete(); }
    static void Describe(Description& widget);

private:
    // What a run of the bar waits for.
    enum AnimationTrigger { Off = 0, UpdateWealth = 1, FlyingVFXDestinationReached = 2, Both = 3 };

    void SetupCommunicatorCallback() override;
    void RequestFigures();
    void OnFigures(const CityLevelAndWealthResponse& response);
    void OnWealthUpdate(const CityWealthUpdateMessage& update);
    void OnLevelUpdate(const CityLevelUpdateMessage& update);
    void OnLevelUpViewExit();
    void OnWealthLanded();

    void AddTrigger(AnimationTrigger flag);
    void ContinueBarRun();
    void OnBarRunCompleted();
    bool IsPartyOn() const;  // the ceremony of a level-up plays
    void Unblock();

    bool IsAtHighestLevel() const;
    float Fill() const;
    void ShowFigures();

    Ref<SceneObject> highlightGo;
    bool isCeremonyWidget = false;  // never asks for a gain to be played
    Ref<Button> button;
    std::string openViewAudioEvent = "Evt_Tap";
    Ref<Label> cityLevelText;
    Ref<LocalizedText> cityWealthText, cityWealthThresholdText;
    Ref<Image> cityWealthProgressBar;
    float previousCityWealthThresholdPercentage = 0.3f;  // of the bar, for the levels already passed
    std::vector<CityUISettings> cityUISettingsMap;
    Ref<SceneObject> progressBarVFXMinAnchor, progressBarVFXMaxAnchor, progressBarVFX;
    Ref<AnimatedCallToAction> partyCall;  // a tap on the full bar leads to the party
    Ref<SceneObject> partyText;           // says so, in place of the figures
    Ease gaugeFillEase = Ease::Linear;
    float fullBarFillDuration = 2;
    float minimalBarFillDuration = 1;

    Ref<IInputBlockerProxy> inputBlocker;
    Ref<ICeremonyQueue> ceremonyQueue;
    int animationTrigger = Off;
    Tween sequence;
    bool isLevelingUp = false;
    bool isFullBeforeParty = false;  // the player is in a menu, and the level-up waits for him
    double secondsCeremonyWaited = 0;
    int cityLevel = 0;
    std::uint64_t cityWealth = 0, targetCityWealth = 0;
    std::uint64_t cityWealthThreshold = 0, previousCityWealthThreshold = 0, targetCityWealthThreshold = 0;
};

}  // namespace Velmora
