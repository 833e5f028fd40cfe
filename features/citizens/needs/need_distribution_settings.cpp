/*
 * Lists the timing fields for the description, through which the asset's values can replace the
 * defaults in the header; a new field has to be added here too.
 */
#include "features/citizens/needs/need_distribution_settings.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void NeedDistributionSettings::Describe(Description& settings) {
    using Self = NeedDistributionSettings;
    settings.Add<&Self::multiNeedDelay, &Self::floatingNeedAliveTime, &Self::translationDuration,
                 &Self::needIconStartTimeOffset, &Self::buildingRemovedStartTimeOffset,
                 &Self::buildingSelectedTimeOffset, &Self::trailStartTimeOffset, &Self::startTimeNormalized,
                 &Self::highlightDuration>();
}

}  // namespace Velmora
