/*
 * Holds what is told of a placement: a message for a building's move between plots, filled and
 * sent by its static Broadcast, and an analytics event that is complete once constructed.
 */
#pragma once

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_event.h"

namespace Velmora {

// A building went from one plot to another.
class MoveToActionMessage : public GameActionMessage {
public:
    static void Broadcast(MessageCommunicator& communicator, const UniqueId& building, const UniqueId& source,
                          const UniqueId& destination);

private:
    void BuildEvaluationParameters() override;
};

struct AnalyticsBuildingPlaced : AnalyticsEvent {
    // The strings come by value and are moved into the parameters, so temporaries needn't be
    // copied.
    AnalyticsBuildingPlaced(std::string card, std::string cardType, int stars, std::string property)
        : AnalyticsEvent("buildingPlaced", {{"cardID", std::move(card)},
                                            {"cardType", std::move(cardType)},
                                            {"cardStarRating", stars},
                                            {"propertyID", std::move(property)}}) {}
};

}  // namespace Velmora
