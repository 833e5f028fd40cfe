/*
 * A MoveTo message is sent as a flat row of ids, the verb first, then building, source and
 * destination. BuildEvaluationParameters reads by position, so the order in Broadcast must stay.
 */
#include "world/placement/placement_reports.h"

#include "core/ids/consts_filter.h"

namespace Velmora {

void MoveToActionMessage::Broadcast(MessageCommunicator& communicator, const UniqueId& building,
                                    const UniqueId& source, const UniqueId& destination) {
    MoveToActionMessage action;
    for (const UniqueId& id : {ConstsFilter::MoveTo, building, source, destination}) action.Add(id);
    communicator.Broadcast(std::move(action));
}

void MoveToActionMessage::BuildEvaluationParameters() {
    evaluationParameters = EvaluationParameters(Verb(), Goal(), TargetValue());
    evaluationParameters.AddGoal(Item(1), Item(2)).BuildConditionAddress();
}

}  // namespace Velmora
