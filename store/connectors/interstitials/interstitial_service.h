#pragma once

#include <deque>

#include "core/services/service_communicator_behaviour.h"
#include "screens/ceremonies/base_ceremony.h"

namespace Velmora {

class InterstitialService;
class IPlayerProxy;
struct InterstitialStaticData;
struct KillSwitchStatusesBroadcast;

// Shows some offers of the store, one after the other.
class InterstitialCeremony : public BaseCeremony {
public:
    explicit InterstitialCeremony(std::vector<int> ids)
        : BaseCeremony(CeremonyType::Interstitial), interstitialIds(std::move(ids)) {}

    const std::vector<int> interstitialIds;

private:
    void OnStartCeremony() override;
};

// Decides which offers come uninvited: those that are available and whose cooldown is over, a few at a time. They wait
// for a quiet moment: the player has come back to the city from another screen, and doesn't touch anything. So does a
// promotion that has just opened; it goes first. Several come one after the other, each in a moment of its own.
class InterstitialServiceProvider : public ProviderFor<InterstitialService, InterstitialServiceProvider> {
public:
    int Priority() const override { return 0; }
    static UniqueId ProviderId();

    void AwaitQuietMoment();
    void RestartCalm() { calmSeconds = 0; }
    void TryTriggerInterstitial();
    void QueueInterstitial(int uid);
    void TriggerQueuedInterstitials();
    void AwaitQuietMomentFor(std::function<std::shared_ptr<ICeremony>()> promotion) {
        promotions.push_back(std::move(promotion));
    }
    void ForgetPromotions() { promotions.clear(); }
    void OnPromotionStarted(const ICeremony& promotion);

    void OnUpdate() override;

    std::shared_ptr<IPlayerProxy> playerProxy;
    int maxConsecutiveInterstitialCount = 0;
    bool isLessonRunning = false;
    double secondsOfCalm = 90;     // after loading, celebrations, lessons and goals
    double secondsOfIdleness = 3;  // in the city
    double hoursOfRest = 12;       // after any of them was shown
    double minutesOfRest = 15;     // between a promotion and other offers

private:
    void OnSoftRestart() override { ForgetPromotions(); }
    void OfferSomething();
    bool TryShowPromotion();
    bool HasRested() const;
    bool IsDue(const InterstitialStaticData& interstitial) const;

    std::vector<int> interstitialQueue;
    std::deque<std::function<std::shared_ptr<ICeremony>()>> promotions;
    std::weak_ptr<ICeremony> announced;
    std::optional<DateTime> lastOffer;
    bool isTriggerPending = false;
    bool wasInCity = false;
    bool isAtLeisure = false;  // has come back from another screen, and begun nothing since
    double calmSeconds = 0, idleSeconds = 0;
};

// Asks its provider after loading and at each level, once the backend has switched the feature on.
class InterstitialService
    : public ServiceCommunicatorBehaviour<InterstitialService, InterstitialServiceProvider> {
public:
    InterstitialServiceProvider& Provider() { return *GetFirstValidProvider(); }

private:
    void SetupCommunicatorCallback() override;
    void OnKillSwitches(const KillSwitchStatusesBroadcast& statuses);
    void RequestPlayer();
};

}  // namespace Velmora
