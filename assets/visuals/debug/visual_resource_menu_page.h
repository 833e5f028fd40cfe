/*
 * Draws a debug page from the live state of the visual resource providers. Draw opens a category
 * for each provider, and DrawProvider fills it with the switch for the default resource, the
 * available ids by folder and, through DrawKind, the pending loads, loaded references and pending
 * unloads of each kind. It reads the providers' own members through accessors, and the switch is
 * the one thing it changes.
 */
#pragma once

#include "assets/visuals/visual_resource_service.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/private_member.h"

namespace Velmora {

// The last argument must match the member's name in the provider, so renaming it there means
// changing it here.
PRIVATE_MEMBER(VisualsOf, VisualResourceServiceProvider, resources)
PRIVATE_MEMBER(ForceDefaultResource, VisualResourceServiceProvider, forceDefaultResource)
PRIVATE_MEMBER(AssignablesOf, VisualResourceServiceProvider, supportedAssignables)

// What each provider of visuals could load, is loading and holds.
class VisualResourceMenuPage : public DebugMenuPageOf<VisualResourceService> {
public:
    VisualResourceMenuPage() : DebugMenuPageOf("Visual Resources") {}

    void Draw(VisualResourceService& service, DebugMenuContext& context) override {
        for (auto& provider : service.GetAllProviders()) {
            if (const auto category = context.AddCategory(TypeNameOf(provider)))
                DrawProvider(provider, context);
        }
    }

    // Also for the page of a single provider.
    static void DrawProvider(VisualResourceServiceProvider& provider, DebugMenuContext& context) {
        // The instance id in front, as in "12.force", keeps entries with the same title apart when
        // several providers are drawn.
        const auto key = [&](std::string_view title) {
            return Format("{0}.{1}", provider.InstanceId(), title);
        };
        // A reference into the provider, so the toggle below takes effect there and not on a copy.
        bool& isForced = ForceDefaultResource(provider);
        if (context.AddButton(key("force"),
                              (isForced ? "[ON]" : "[OFF]") + std::string(" Toggle Force Default Resource")))
            isForced = !isForced;
        if (const auto available = context.AddCategory(key("available"), "Available resources")) {
            for (const auto& [folder, resources] : VisualsOf(provider)) {
                const auto category = context.AddCategory(key(folder), folder);
                // A category that isn't open gives a false value, and its ids are not listed.
                if (!category) continue;
                for (const auto& [id, reference] : resources) context.AddLabel(id.ToString());
            }
        }
        for (const auto& kind : AssignablesOf(provider)) {
            const auto category = context.AddCategory(key("Show " + kind.keyword), "Show " + kind.keyword);
            if (category) DrawKind(kind, key(kind.keyword), context);
        }
    }

private:
    static void DrawKind(const auto& kind, const std::string& key, DebugMenuContext& context) {
        // The key already carries the instance id and the keyword, so the lists of two kinds open
        // independently.
        if (const auto loading = context.AddCategory(key + "pendingLoad", "Show pendingLoad")) {
            for (const auto& [reference, waiting] : kind.pendingLoad) {
                // Requests for the same asset share one entry, and the last number tells how many
                // users wait for it.
                context.AddLabel(Format("[{0:F2}] {1}: callers: {2}", reference->Loader().PercentComplete(),
                                        reference->Loader().FileName(), waiting.size()));
            }
        }
        if (const auto loaded = context.AddCategory(key + "loaded", "Show loaded")) {
            for (const auto& reference : kind.loaded) {
                const ResourceLoader& loader = reference->Loader();
                context.AddLabel(Format("[{0} / {1}] {2} [{3}]", reference->InstanceCount(),
                                        loader.RefCount(), loader.FileName(), loader.Location()));
            }
        }
        if (const auto unloading = context.AddCategory(key + "pendingUnload", "Show pendingUnload")) {
            for (const auto& [reference, waitTimer] : kind.pendingUnload)
                context.AddLabel(Format("[{0:F2}] {1}", waitTimer, reference->Loader().Location()));
        }
    }
};

}  // namespace Velmora
