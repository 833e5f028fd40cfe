#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/base/ref.h"
#include "messages/gameplay.h"
#include "schema/database/ceremony_type.h"

namespace Velmora {

class IInputBlockerProxy;
class RewardModule;

// A ceremony is a presentation that has the screen to itself: a pack, a new level, an unlock. They play one at a
// time. The classes are in screens/ceremonies/; docs/views.md tells how a view takes part.

enum class CeremonyStatus { Idle, Running, Complete };

class ICeremony {
public:
    virtual ~ICeremony() = default;
    virtual CeremonyType::Enum GetCeremonyType() const = 0;
    virtual CeremonyStatus GetCeremonyStatus() const = 0;
    virtual void StartCeremony() = 0;     // by the queue
    virtual void UpdateCeremony() = 0;    // by the queue, in each frame while it plays
    virtual void CleanCeremony() = 0;     // by the queue, once it is complete
    virtual void CompleteCeremony() = 0;  // by whoever shows it
    virtual void SetInputBlocker(Ref<IInputBlockerProxy> blocker) = 0;
};

// For screens that must not open over a ceremony.
class ICeremonyQueue {
public:
    virtual std::shared_ptr<ICeremony> ActiveCeremony() const = 0;
    virtual bool IsOccupied() const = 0;  // one plays or waits, or the queue isn't loaded yet
    virtual std::string PrintQueueStatus() const = 0;

protected:
    ~ICeremonyQueue() = default;
};
struct GetCeremonyQueueResponse : ResponseMessage {
    Ref<ICeremonyQueue> ceremonyQueue;  // goes with a restart
};
struct GetCeremonyQueueRequest : RequestMessageFor<GetCeremonyQueueResponse> {};

// --- to the queue ---

struct EnqueueCeremony : DirectMessage {  // dropped while a mini-game is loaded
    std::shared_ptr<ICeremony> ceremony;
};
// An offer that nobody has asked for: it waits for a quiet moment.
struct OfferWhenQuiet : DirectMessage {
    std::function<std::shared_ptr<ICeremony>()> makeCeremony;  // asked at that moment; none if it's too late
};
struct ShowCityLevelUpCeremony : BroadcastMessage {
    std::shared_ptr<ICeremony> cityLevelUpCeremony;  // a CityLevelUpCeremony
};
struct PauseCeremonyProcess : DirectMessage {};
struct ResumeCeremonyProcess : DirectMessage {};
struct CeremonyUIReady : BroadcastMessage {};  // answered by ActiveCeremonyStarted, if one plays

// --- from the queue ---

struct ActiveCeremonyStarted : BroadcastMessage {
    std::shared_ptr<ICeremony> ceremony;
};
struct CompleteActiveCeremonyBroadcast : BroadcastMessage {
    CeremonyType::Enum ceremonyType = CeremonyType::Nothing;
};
// The queue tells the city levels, which play a pending level-up or pass it on as AllCeremoniesCompleted.
struct AllCeremoniesComplete : BroadcastMessage {};
struct AllCeremoniesCompleted : BroadcastMessage {};

// --- between ceremonies and their views ---

// The city comes into view. Touches are paused for half a second.
struct CardPackOpeningFadesOut : BroadcastMessage {};
struct CloseCardPackOpeningPreload : DirectMessage {};  // PreloadCardPackOpeningCeremony is in rewards.h
struct CardPackOpeningCeremonyStarting : DirectMessage {};
struct CardRevealAutoFire : DirectMessage {};
struct GetNumCardPacksToOpenResponse : ResponseMessage {
    int numPacksToOpen = 0;
};
struct GetNumCardPacksToOpenRequest : RequestMessageFor<GetNumCardPacksToOpenResponse> {};

struct CityLevelUpViewData {
    UniqueId cityId;
    int cityLevel = 0;
    std::shared_ptr<RewardModule> rewardModule;
    std::vector<UniqueId> openBefore;  // of the rewards: what is no news to this player
};
struct OpenCityLevelUpView : GameplayMessage, CityLevelUpViewData {};
struct CityLevelUpViewExit : GameplayMessage {
    int cityLevel = 0;
};

struct UpgradeCardCeremonyStarted : BroadcastMessage {
    UniqueId cardId;
};
struct UpgradeCardCeremonyEnd : BroadcastMessage {};

struct OpenPropertyUnlockCeremonyView : DirectMessage {};
struct CutsceneViewEnter : BroadcastMessage {};
struct CutsceneViewExit : BroadcastMessage {};
struct OpenNarrativeOutroCeremonyView : DirectMessage {};
struct NarrativeOutroCeremonyViewExit : DirectMessage {};
struct OpenFeatureUnlockCeremonyView : GameplayMessage {};
struct ExitFeatureUnlockCeremonyView : DirectMessage {};
struct TimedPromoCeremonyViewEnter : DirectMessage {};
struct TimedPromoCeremonyViewExit : DirectMessage {};
struct CascadePromoCeremonyViewEnter : DirectMessage {};
struct CascadePromoCeremonyViewExit : DirectMessage {};
struct MissionCompleteCeremonyStarted : DirectMessage {};
struct UserSatisfactionClosed : BroadcastMessage {};
struct GiftCeremonyMessage : DirectMessage {
    std::shared_ptr<ICeremony> ceremony;
};

}  // namespace Velmora
