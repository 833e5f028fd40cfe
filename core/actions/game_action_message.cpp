#include "core/actions/game_action_message.h"

namespace Velmora {

UniqueId GameActionMessage::Item(int index) const {
    const std::size_t place = static_cast<std::size_t>(index + 1);
    return place < ids.size() ? ids[place] : UniqueId();
}

const EvaluationParameters& GameActionMessage::GetEvaluationParameters() const {
    // Only a cache is filled, and no message on the bus is really constant.
    if (evaluationParameters.TargetVerb().IsEmpty())
        const_cast<GameActionMessage*>(this)->BuildEvaluationParameters();
    return evaluationParameters;
}

void GameActionMessage::BuildEvaluationParameters() {
    evaluationParameters = EvaluationParameters(Verb(), Goal(), TargetValue(), Context());
}

}  // namespace Velmora
