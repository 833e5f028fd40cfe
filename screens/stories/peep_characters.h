/*
 * Gives the name key of a citizen by id. Ask sends one entity request through the caller's
 * PendingAnswers and fills the map when the response comes, so NameKey returns an empty string for
 * everybody until then.
 */
#pragma once

#include "core/ids/consts_filter.h"
#include "engine/base/ordered_map.h"
#include "messages/entities.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/citizens/peep_thoughts_modules.h"
#include "simulation/modules/info/info_module.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

// The citizens who can speak in stories and hand over rewards.
class PeepCharacters {
public:
    void Ask(PendingAnswers& answers) {
        answers.Ask(RequestEntities({ConstsFilter::PeepThoughts}, TagMatchResultType::MatchPartial),
                    [this](const GameEntityByIdResponse& response) {
                        for (const GameEntityPtr& entity : response.content) {
                            // The partial match can bring other entities as well; only those with
                            // this module are kept as speakers.
                            if (entity->GetModule<PeepThoughtsCharacterModule>())
                                nameKeys[entity->ContentId()] = entity->Require<InfoModule>().Name();
                        }
                    });
    }
    // Empty for somebody unknown.
    std::string NameKey(const UniqueId& id) const { return nameKeys.contains(id) ? nameKeys.at(id) : ""; }

private:
    OrderedMap<UniqueId, std::string> nameKeys;
};

}  // namespace Velmora
