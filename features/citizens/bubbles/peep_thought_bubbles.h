/*
 * Ties each wish to one bubble by its PeepThoughtKey. The handler creates, finds and removes the
 * bubbles, while a bubble holds the wish's data, its icon and whether it is satisfied in the very
 * message that a tap sends.
 */
#pragma once

#include "engine/base/ordered_map.h"
#include "features/citizens/bubbles/base_bubble_visual.h"
#include "features/citizens/wishes/peep_thought_messages.h"
#include "messages/feature_views.h"
#include "screens/doobers/doober_view.h"

namespace Velmora {

class Image;
class SpriteLibraryInstance;
class Template;

// Opens the dialogue of its wish.
class PeepThoughtBubbleVisual final : public BaseBubbleVisual {
public:
    void Init(const std::shared_ptr<BasePeepThoughtData>& data, const SpriteLibraryInstance& spriteLibrary);
    void MarkAsSatisfied();
    // Data and Key follow the pointer that Init stores, so neither may be called before Init.
    const BasePeepThoughtData& Data() const { return *open.data; }
    const PeepThoughtKey& Key() const { return open.data->key; }
    bool IsSatisfied() const { return open.isSatisfied; }

    static void Describe(Description& bubble);

private:
    void OnClick() override;

    Ref<Image> peepThoughtImage;
    Ref<SceneObject> customersSign;  // a shop has the need, and wants those who ask for it
    // Switched on together by MarkAsSatisfied.
    std::vector<Ref<SceneObject>> satisfiedLook;
    OpenPeepThoughtDialogue open;
};

// One bubble for each wish. Its messages wait until the icons are loaded.
class PeepThoughts final : public AbstractDooberHandler {
public:
    // Leaves out the bubbles that are fading out, since Remove takes them from the list first.
    const std::vector<Ref<PeepThoughtBubbleVisual>>& Bubbles() const { return bubbles; }
    void DestroyAllDoobers() override;

    void OnCreated() override;
    void BeforeUpdate() override;
    static void Describe(Description& handler);

private:
    struct PeepThoughtSpriteLibrary {
        // Thoughts of peepThoughtType take their icons from the library libraryId.
        UniqueId peepThoughtType, libraryId;

        static void Describe(Description& library);
    };

    void SetupCommunicatorCallback() override;
    void Show(const ShowPeepThoughtBubble& show);
    void Satisfy(const SatisfyPeepThought& satisfy);
    void Remove(const RemovePeepThoughtBubble& remove);
    Ref<PeepThoughtBubbleVisual> Find(const PeepThoughtKey& key) const;

    std::vector<PeepThoughtSpriteLibrary> peepThoughtLibraries;
    std::shared_ptr<Template> peepThoughtBubbleVisualBlueprint;
    Ref<SceneObject> visualParent;  // also of those that fade out

    // Keyed by thought type and filled as the libraries arrive. Its size tells BeforeUpdate when
    // to let messages through.
    OrderedMap<UniqueId, Ref<SpriteLibraryInstance>> spriteLibraryDict;
    std::vector<Ref<PeepThoughtBubbleVisual>> bubbles;
};

}  // namespace Velmora
