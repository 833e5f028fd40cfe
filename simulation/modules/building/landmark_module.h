#pragma once

#include "core/ids/consts_filter.h"
#include "schema/database/landmark_infos.h"
#include "simulation/entities/module.h"
#include "simulation/modules/info/card_interfaces.h"

namespace Velmora {

// Every building has one; it is valid for those that are landmarks.
class LandmarkModule final : public Module, public ITagsExtender {
public:
    void Join(ICompositeIdentifier& identifier) override {
        identifier.Join(landmark, IdentifierStatus::Optional);
    }

    bool IsValid() const { return landmark != nullptr; }
    const std::vector<Tag>& AdditionalTags() const override {
        return IsValid() ? ConstsFilter::LandmarkTags : ConstsFilter::Empty;
    }

private:
    TableRow<LandmarkInfos> landmark;
};

}  // namespace Velmora
