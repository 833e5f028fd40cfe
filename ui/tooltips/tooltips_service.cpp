/*
 * Keeps the registered tooltips by id and lets one be open at a time. The service takes messages
 * and passes them to the first valid provider, whose handle shows and hides the tooltips. Each
 * change of the open one raises activeTooltipChanged, which switches the input receiver on or off,
 * and a touch that reaches the receiver closes the tooltip.
 */
#include "ui/tooltips/tooltips_service.h"

#include "core/log/debug_tools.h"

namespace Velmora {

void TooltipsHandle::Register(ITooltip& tooltip) {
    // An id that is already there keeps its first tooltip.
    registeredTooltips.try_emplace(tooltip.GetUniqueId(), &tooltip);
}

void TooltipsHandle::Unregister(ITooltip& tooltip) {
    registeredTooltips.erase(tooltip.GetUniqueId());
    // One that is being destroyed already reads as none.
    if (!currentActiveTooltip || currentActiveTooltip.TryGet() == &tooltip) HideCurrentActiveTooltip();
}

bool TooltipsHandle::IsTooltipRegistered(const ITooltip& tooltip) const {
    return registeredTooltips.contains(tooltip.GetUniqueId());
}

void TooltipsHandle::ShowTooltip(const UniqueId& id) {
    const auto found = registeredTooltips.find(id);
    if (found == registeredTooltips.end() || !found->second) {
        // The tap may have come in the very frames in which a change of screen hides the top bar and shows it again.
        return DebugTools::LogRefusal(
            "Tooltip {0} isn't registered to the TooltipsServiceProvider! Is the Tooltip disabled?", id);
    }
    const Ref<ITooltip> tooltip = found->second;
    // The old one closes before the new one is noted, as this call would otherwise close the new
    // one.
    HideCurrentActiveTooltip();
    currentActiveTooltip = tooltip;
    tooltip->Show();
    activeTooltipChanged();
}

void TooltipsHandle::HideCurrentActiveTooltip() {
    // The field is emptied before Hide runs, so a call that comes back here from Hide finds
    // nothing left to close.
    if (const Ref<ITooltip> open = std::exchange(currentActiveTooltip, nullptr)) open->Hide();
    activeTooltipChanged();
}

void TooltipsHandle::Clean() {
    registeredTooltips.clear();
    currentActiveTooltip = nullptr;
    activeTooltipChanged();
}

void TooltipsInputReceiver::ProcessInput(const InputReport& report) {
    if (report.status != TouchStatus::None) onInputReceived();
}

void TooltipsServiceProvider::OnCreated() {
    // The receiver claims every touch, so it is enabled just while a tooltip is open.
    tooltipsHandle.activeTooltipChanged.Add(
        this, [this] { tooltipsInputReceiver.SetEnabled(tooltipsHandle.HasActiveTooltip()); });
}

void TooltipsService::SetupCommunicatorCallback() {
    On(&TooltipsService::OnShowTooltip);
    On<HideTooltipMessage>(&TooltipsService::OnHideTooltip);
    On(&TooltipsService::OnGetTooltipHandle);
    On<EnableTooltipsMessage>([this] { isEnabled = true; });
    // This stops the show and hide messages. Handles are still given out, and a touch still closes
    // an open tooltip.
    On<DisableTooltipsMessage>([this] { isEnabled = false; });
}

void TooltipsService::OnShowTooltip(const ShowTooltipMessage& message) {
    if (auto* provider = GetFirstValidProvider(); provider && isEnabled)
        provider->ShowTooltip(message.uniqueId);
}

void TooltipsService::OnHideTooltip() {
    if (auto* provider = GetFirstValidProvider(); provider && isEnabled) provider->HideCurrentActiveTooltip();
}

void TooltipsService::OnGetTooltipHandle(const GetTooltipsHandleMessage& message) {
    if (auto* provider = GetFirstValidProvider(); provider && message.tooltip)
        provider->AssignHandle(*message.tooltip);
}

}  // namespace Velmora
