#pragma once

#include "engine/scene/bound_event.h"
#include "messages/player_action.h"

namespace Velmora {

// A button of the HUD that leads somewhere. It is absent as long as its feature is locked.
//
//   - FeatureTile: { feature: Feature_Vuruvodir, opens: LeaderboardView }
//
// The HUD decides when it may be pressed. A tile without `opens` and `pressed` is only shown and hidden.
class FeatureTile : public Component {
public:
    const UniqueId& Feature() const { return feature; }  // empty for a tile that is always there
    void SetUnlocked(bool isUnlocked) { Object().SetActive(isUnlocked); }
    bool LeadsSomewhere() const { return !opens.empty() || !pressed.calls.empty(); }
    void Press() const;

    static void Describe(Description& tile);

private:
    UniqueId feature;
    std::string opens;     // the view of a screen that a feature has registered with AddScreen
    BoundEvent<> pressed;  // for everything else
    PlayerAction firstInteraction = PlayerAction::None;
};

}  // namespace Velmora
