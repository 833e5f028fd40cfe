/*
 * Declares ceremonies that each give the base their own type and override its start, some its
 * clean-up too. What a screen or message needs is passed to the constructor and kept in const
 * members until the ceremony gets its turn. Those that don't complete themselves stay active until
 * other code completes them.
 */
#pragma once

#include <vector>

#include "messages/feature_views.h"
#include "screens/ceremonies/base_ceremony.h"

namespace Velmora {

// Forward declarations are enough, because a shared pointer can be held, moved and destroyed
// without the full type.
class GameEntity;
class ShopCascadePromoItemModule;
class ShopTimedPromoItemModule;

// Ceremonies that do little more than open the screen of a feature.

class NarrativeOutroCeremony : public BaseCeremony {
public:
    explicit NarrativeOutroCeremony(std::vector<std::shared_ptr<GameEntity>> narrativeEntities)
        : BaseCeremony(CeremonyType::NarrativeOutro), narrativeEntities(std::move(narrativeEntities)) {}

    const std::vector<std::shared_ptr<GameEntity>> narrativeEntities;  // the finished episode first

private:
    void OnStartCeremony() override { Send(OpenNarrativeOutroCeremonyView{}); }
    void OnCleanCeremony() override;
};

// Needs no data: the view is opened at the start and closed at the clean-up by two empty
// broadcasts.
class OrvaneCeremony : public BaseCeremony {
public:
    OrvaneCeremony() : BaseCeremony(CeremonyType::Orvane) {}

private:
    void OnStartCeremony() override;
    void OnCleanCeremony() override;
};

class MissionCompleteCeremony : public BaseCeremony {
public:
    MissionCompleteCeremony() : BaseCeremony(CeremonyType::MissionComplete) {}

private:
    void OnStartCeremony() override;
};

class TimedPromoCeremony : public BaseCeremony {
public:
    explicit TimedPromoCeremony(std::shared_ptr<ShopTimedPromoItemModule> module)
        : BaseCeremony(CeremonyType::TimedPromo), shopTimedPromoItemModule(std::move(module)) {}

    // Public because the message that opens the view is sent empty; the item can be read from the
    // ceremony itself.
    const std::shared_ptr<ShopTimedPromoItemModule> shopTimedPromoItemModule;

private:
    void OnStartCeremony() override { Send(TimedPromoCeremonyViewEnter{}); }
};

// Plays once for the whole list of items, where TimedPromoCeremony holds a single one.
class CascadePromoCeremony : public BaseCeremony {
public:
    explicit CascadePromoCeremony(std::vector<std::shared_ptr<ShopCascadePromoItemModule>> modules)
        : BaseCeremony(CeremonyType::CascadePromo), shopCascadePromoItemModules(std::move(modules)) {}

    const std::vector<std::shared_ptr<ShopCascadePromoItemModule>> shopCascadePromoItemModules;

private:
    void OnStartCeremony() override { Send(CascadePromoCeremonyViewEnter{}); }
};

// Opens the problem's view again, for its reward.
class CityProblemCompleteCeremony : public BaseCeremony {
public:
    CityProblemCompleteCeremony(OpenCityProblemDirect open, const UniqueId& minigameId, int gamesWon)
        : BaseCeremony(CeremonyType::CityProblemComplete),
          open(std::move(open)),
          minigameId(minigameId),
          gamesWon(gamesWon) {}

private:
    void OnStartCeremony() override { Send(open); }
    void OnCleanCeremony() override;

    // Filled in by whoever creates the ceremony and sent as it is at the start; being const, it
    // can't change while the ceremony waits.
    const OpenCityProblemDirect open;
    // Both go out at the clean-up with the CompleteMinigame action, the id as its subject and the
    // games won as an extra argument.
    const UniqueId minigameId;
    const int gamesWon;
};

// Has no view: it gives the gifts their turn, and whoever grants them completes it.
class GiftCeremony : public BaseCeremony {
public:
    GiftCeremony() : BaseCeremony(CeremonyType::Gift) {}

private:
    // The message carries a shared pointer to this ceremony, so that the receiver can complete it
    // later. This requires that a shared_ptr already owns the object; otherwise shared_from_this
    // throws.
    void OnStartCeremony() override { Send(GiftCeremonyMessage{.ceremony = shared_from_this()}); }
};

// Completes itself when the profile closes.
class PlayerProfileCeremony : public BaseCeremony {
public:
    PlayerProfileCeremony() : BaseCeremony(CeremonyType::PlayerProfile) {}

private:
    void OnStartCeremony() override;
};

// Completes itself when the popup closes.
class UserSatisfactionCeremony : public BaseCeremony {
public:
    UserSatisfactionCeremony() : BaseCeremony(CeremonyType::UserSatisfaction) {}

private:
    void OnStartCeremony() override;
    void OnCleanCeremony() override;
};

}  // namespace Velmora
