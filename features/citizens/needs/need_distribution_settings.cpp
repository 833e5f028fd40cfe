#include "features/citizens/needs/need_distribution_settings.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void NeedDistributionSettings::Describe(Description& settings) {
    settings.Add("multiNeedDelay", &NeedDistributionSettings::multiNeedDelay);
    settings.Add("floatingNeedAliveTime", &NeedDistributionSettings::floatingNeedAliveTime);
    settings.Add("translationDuration", &NeedDistributionSettings::translationDuration);
    settings.Add("needIconStartTimeOffset", &NeedDistributionSettings::needIconStartTimeOffset);
    settings.Add("buildingRemovedStartTimeOffset", &NeedDistributionSettings::buildingRemovedStartTimeOffset);
    settings.Add("buildingSelectedTimeOffset", &NeedDistributionSettings::buildingSelectedTimeOffset);
    settings.Add("trailStartTimeOffset", &NeedDistributionSettings::trailStartTimeOffset);
    settings.Add("startTimeNormalized", &NeedDistributionSettings::startTimeNormalized);
    settings.Add("highlightDuration", &NeedDistributionSettings::highlightDuration);
}

}  // namespace Velmora
