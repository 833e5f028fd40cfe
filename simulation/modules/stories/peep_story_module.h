/*
 * Gives an entity access to the dialogue rows of its story.
 */
#pragma once

#include "schema/database/peep_stories/peep_story_dialogue_data.h"
#include "simulation/entities/module.h"

namespace Velmora {

// A talk between citizens.
class PeepStoryModule final : public Module {
public:
    // The rows are joined as optional, so code that plays a story should be ready for an empty
    // list.
    void Join(ICompositeIdentifier& identifier) override {
        identifier.Join(rows, IdentifierStatus::Optional);
    }

    // In playing order.
    const TableRows<PeepStoryDialogueData>& GetPeepStoryDialogueData() const { return rows; }

private:
    TableRows<PeepStoryDialogueData> rows;
};

}  // namespace Velmora
