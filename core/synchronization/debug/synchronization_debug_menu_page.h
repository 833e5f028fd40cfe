/*
 * Draws the state of the valid providers, a reload button for each provider and a field for the
 * background limit. Nothing is kept here between two draws: the values are read from the
 * providers, and a pressed button acts within the same Draw. The limit shown and set is that of
 * the first valid provider.
 */
#pragma once

#include <charconv>

#include "core/debug/debug_menu_page.h"
#include "core/synchronization/synchronization_service.h"
#include "engine/base/format.h"

namespace Velmora {

// Shows when the game would load anew after an absence, and does it at once.
class SynchronizationDebugMenuPage : public DebugMenuPageOf<SynchronizationService> {
public:
    SynchronizationDebugMenuPage() : DebugMenuPageOf("Synchronization") {}

    void Draw(SynchronizationService& service, DebugMenuContext& context) override {
        const auto category = context.AddCategory("Synchronization Service");
        if (!category) return;
        for (const auto& provider : service.GetAllValidProviders()) DrawStatus(provider, context);
        if (const auto reload = context.AddCategory("Reload")) {
            int number = 0;
            for (auto& provider : service.GetAllProviders()) {
                // The number keeps the ids of the buttons apart, as their captions are the same.
                if (context.AddButton(Format("reload{0}", number++), "Trigger Reload")) provider.ReloadTime();
            }
        }
        SynchronizationServiceProvider* provider = service.GetFirstValidProvider();
        if (!provider) return;
        // Divided as a double, since the limit is in seconds: 90 shows as 1.5. The field below
        // takes seconds, not minutes.
        context.AddLabel(Format("Reload after: {0} minute(s)\nSet:", provider->InBackgroundMaxTime() / 60.0));
        const std::string typed = context.AddInput("timeField", "86400");
        const auto time = context.AddCategory("Background time");
        if (!time || !context.AddButton("timeButton", "Set")) return;
        int seconds = 0;
        const auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), seconds);
        // The whole text has to be a number that fits an int. An empty field, "600s" or an
        // overflow leaves the limit as it is.
        if (error == std::errc() && end == typed.data() + typed.size())
            provider->SetBackgroundMaxTime(seconds);
    }

private:
    static void DrawStatus(const SynchronizationServiceProvider& provider, DebugMenuContext& context) {
        const auto status = context.AddCategory("Status");
        if (!status) return;
        context.AddLabel(Format("Is running: {0}", provider.IsRunning()));
        if (!provider.IsRunning()) context.AddLabel("Stopped by: " + provider.StoppedBy());
        context.AddLabel(Format("Game in background: {0}", provider.IsGameInBackground()));
        // The time is worked out on return; while the game is away it would still be that of the
        // absence before.
        if (!provider.IsGameInBackground())
            context.AddLabel(Format("Last amount of time spent in background: {0}", provider.ElapsedTime()));
    }
};

}  // namespace Velmora
