/*
 * Draws a debug page that lists the condition sets of each bucket and lets them be satisfied by
 * hand. At the top, a form for each access type takes one id or applies to everything; below, each
 * bucket shows its sets through a ProviderEntryDrawer, and the dispatcher shows its context ids.
 * Form and list buttons both end in DebugMakeSatisfied, so the same messages and saving follow as
 * for conditions met in play.
 */
#include "simulation/access/debug/content_availability_debug_menu_page.h"

#include "core/debug/debug_menu_context.h"
#include "core/debug/unique_id_entry_drawer.h"
#include "services/localization/localization_service.h"
#include "simulation/access/content_access_bucket_service_provider.h"
#include "simulation/access/content_access_dispatcher_service_provider.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

using Bucket = ContentAccessBucketServiceProvider;

// Describes a set by its first condition alone, leaving out an empty goal and a value of 0 or
// less. A verb with no goal and a value of 3 reads as verb / 3, and a set without conditions shows
// empty brackets.
std::string EntryText(const ConditionPair& pair) {
    std::string waitsFor, name;
    if (const auto& conditions = pair.conditionSet->Conditions(); !conditions.empty()) {
        const Condition& first = *conditions.front();
        waitsFor = first.TargetVerb().RawValue();
        if (!first.TargetGoal().IsEmpty()) waitsFor += Format(" / {0}", first.TargetGoal());
        if (first.TargetValue() > 0) waitsFor += Format(" / {0}", first.TargetValue());
    }
    // Without an InfoModule, or with an empty name in it, the quotes at the end stay empty.
    if (const auto* info = pair.gameEntity->GetModule<InfoModule>(); info && !info->Name().empty())
        LocalizationService::TryGetStaticValue(info->Name(), name);
    return Format("{0}: <{1}> \"{2}\"", pair.contentId, waitsFor, name);
}

// Without an id, everything.
void MakeSatisfied(ContentAvailabilityService& service, Tag accessType, const UniqueId& id = {}) {
    for (auto& provider : service.GetAllValidProviders()) {
        // The dispatcher is among the providers too, but holds no sets.
        auto* bucket = dynamic_cast<Bucket*>(&provider);
        if (!bucket) continue;
        for (const auto& access : bucket->ConditionBucket()) {
            if (access.type != accessType) continue;
            for (const ConditionPair& pair : access.storage.Pairs()) {
                // Satisfied sets need no check here, since DebugMakeSatisfied returns early for
                // them and doesn't announce them again.
                if (id.IsEmpty() || pair.contentId == id)
                    bucket->DebugMakeSatisfied(accessType, pair.contentId);
            }
        }
    }
}

void DrawManipulation(ContentAvailabilityService& service, DebugMenuContext& context, Tag accessType,
                      const std::string& title, std::string_view oneButton, std::string_view allButton) {
    context.AddLabel(title);
    const UniqueId id(context.AddInput(title + " Input"));
    // The check for an empty input matters: MakeSatisfied takes an empty id to mean everything, so
    // this button would otherwise do the work of the second one.
    if (context.AddButton(oneButton) && !id.IsEmpty()) MakeSatisfied(service, accessType, id);
    context.AddLabel(title + " (ALL)");
    if (context.AddButton(allButton)) MakeSatisfied(service, accessType);
}

void DrawDispatcher(const ContentAccessDispatcherServiceProvider& dispatcher, DebugMenuContext& context) {
    const auto content = context.AddCategory("Dispatcher content");
    if (!content) return;
    if (const auto open = context.AddCategory("autoloadedProviders")) {
        for (const UniqueId& id : dispatcher.AutoloadedProviders()) context.AddLabel(Format("- {0}", id));
    }
    if (const auto open = context.AddCategory("createdProviders")) {
        for (const UniqueId& id : dispatcher.CreatedProviders()) context.AddLabel(Format("- {0}", id));
    }
}

}  // namespace

// Lists the contents of one storage, with ids as the entries. The overrides look up the pair for
// an id whenever they need it, so no pointers into the storage are kept from one draw to the next
// for single entries.
class ContentAvailabilityDebugMenuPage::ProviderEntryDrawer final : public UniqueIdEntryDrawer<UniqueId> {
public:
    void DrawStorage(DebugMenuContext& context, Bucket& owner, const Bucket::Access& shown) {
        // Both pointers have to be set before Draw, because the overrides below read them.
        bucket = &owner;
        access = &shown;
        // The ids are copied out, so the list being drawn is separate from the storage that the
        // buttons act on.
        std::vector<UniqueId> ids;
        for (const ConditionPair& pair : shown.storage.Pairs()) ids.push_back(pair.contentId);
        Draw(context, ids);
    }

private:
    UniqueId GetUniqueId(const UniqueId& entry) const override { return entry; }
    // Uses the text of the row, so verb, goal, value and name are part of it as well as the id.
    std::string GetFilter(const UniqueId& entry) const override {
        const ConditionPair* pair = access->storage.Find(entry);
        return pair ? EntryText(*pair) : "";
    }
    void DrawEntry(DebugMenuContext& context, const UniqueId& entry) override {
        const ConditionPair* pair = access->storage.Find(entry);
        if (!pair) return;
        const auto row = context.DoHorizontal();
        // Read once, before the button. A set satisfied by this click is therefore still drawn
        // grey and unmarked in this pass, and gets its [X] in the next.
        const bool isSatisfied = pair->conditionSet->result.Satisfied();
        // The state is tested first, so a satisfied entry gets no button at all.
        if (!isSatisfied &&
            context.AddButton(Format("{0}-{1}-MAKE_AVAILABLE", access->type, entry), "  ", true))
            bucket->DebugMakeSatisfied(access->type, entry);
        const auto color = context.DoColor(isSatisfied ? White : Color{0.5f, 0.5f, 0.5f, 1});
        context.AddLabel((isSatisfied ? "[X] " : " ") + EntryText(*pair));
    }

    // Only valid while drawing.
    Bucket* bucket = nullptr;
    const Bucket::Access* access = nullptr;
};

ContentAvailabilityDebugMenuPage::ContentAvailabilityDebugMenuPage()
    : DebugMenuPageOf("Content Availability") {}

// Defined here, where ProviderEntryDrawer is a complete type, as the owning pointers in
// providerEntryDrawers need that to delete their drawers.
ContentAvailabilityDebugMenuPage::~ContentAvailabilityDebugMenuPage() = default;

void ContentAvailabilityDebugMenuPage::Draw(ContentAvailabilityService& service, DebugMenuContext& context) {
    if (const auto open = context.AddCategory("Conditions manipulation")) {
        DrawManipulation(service, context, Tags::ContentAvailable, "Availability", "Make Available",
                         "Make everything available");
        DrawManipulation(service, context, Tags::ContentUnlockable, "Unlockability", "Unlock",
                         "Unlock everything");
    }
    const auto providers = context.AddCategory("Providers");
    if (!providers) return;
    for (auto& provider : service.GetAllValidProviders()) {
        // The casts pick what to draw: sets for a bucket, context ids for the dispatcher. A
        // provider of another kind would show nothing.
        if (auto* bucket = dynamic_cast<Bucket*>(&provider)) DrawBucket(*bucket, context);
        if (auto* dispatcher = dynamic_cast<ContentAccessDispatcherServiceProvider*>(&provider))
            DrawDispatcher(*dispatcher, context);
    }
}

void ContentAvailabilityDebugMenuPage::DrawBucket(Bucket& bucket, DebugMenuContext& context) {
    const auto category = context.AddCategory(bucket.ContextId().RawValue());
    if (!category) return;
    for (const Bucket::Access& access : bucket.ConditionBucket()) {
        const std::string title = Format("{0}-{1}", bucket.ContextId(), access.type);
        const auto open = context.AddCategory(title);
        if (!open) continue;
        // The title joins context and access type, so the two lists of a bucket have separate
        // drawers. Each is made when its category is first open and then reused, so whatever a
        // drawer holds lasts between draws.
        auto& drawer = providerEntryDrawers[title];
        if (!drawer) drawer = std::make_unique<ProviderEntryDrawer>();
        drawer->DrawStorage(context, bucket, access);
    }
}

}  // namespace Velmora
