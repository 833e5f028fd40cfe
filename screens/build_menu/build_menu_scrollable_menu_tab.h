#pragma once

#include <deque>

#include "engine/routine/routine.h"
#include "screens/build_menu/build_menu_card_slot.h"
#include "screens/build_menu/card_sorting.h"
#include "screens/build_menu/scrollable_menu_tab.h"

namespace Velmora {

// What the cards of houses and hotels show. `Rent` is their wealth, and `RentPerHour` what a mission for more rent wants.
enum class ResidentialDisplayState { None, Rent, Needs, RentPerHour };

// A strip of building cards. It makes one slot a frame, and only those in view are part of the moving content
// and hold a card: scrolling costs the same however long the strip is.
class BuildMenuScrollableMenuTab : public ScrollableMenuTab, public IPoolable {
public:
    static constexpr float VIEWPORT_TOLERANCE = 10;
    static constexpr int REPOSITION_DELAY_FRAMES = 3;

    struct InitParameters {
        std::vector<std::shared_ptr<GameEntity>> cardEntities;
        Vector2 cardSize{0, 0};  // of a slot
        std::shared_ptr<const IInventory> inventory;
        CardSlotContext slots;
    };

    void Initialize(InitParameters parameters);
    void Show() override;
    void Hide() override;
    void ClearContent();
    virtual void Recycle();
    void SetAsDirty() { isDirty = true; }  // it is sorted again before it is next shown

    // For tutorials: a few frames later the first card that matches moves to the front.
    virtual void SetCardAsFirstInTab(const UniqueId& buildingId);
    void SetDisplayState(ResidentialDisplayState state);
    void RefreshCurrentActiveCards();
    Ref<BuildMenuCardSlot> FindShownSlot(const UniqueId& cardId) const;  // empty when it is out of view

    // For the badges: cards that wait to be built, and spare copies of those that stand.
    int NewCardCount() const;
    int UpgradeCount() const;

    const std::vector<std::shared_ptr<GameEntity>>& Cards() const { return initParameters.cardEntities; }
    BuildingCardComparer& GetBuildingCardComparer() { return buildingCardComparer; }

    void Init(AbstractPool& pool) override;
    void OnDeallocate() override;
    void OnCreated() override;
    void OnLateUpdate() override;
    static void Describe(Description& tab);

protected:
    virtual Ref<BuildMenuCardSlot> AcquireBuildMenuCardSlot() { return BuildMenuCardSlotPool::Acquire(); }
    virtual void SetupNewlyAcquiredCardSlot(BuildMenuCardSlot& slot) {}

private:
    void SortCards();
    Routine SpawnCardSlots();
    void SpawnCardSlot(std::size_t index);
    void MoveToFront(const UniqueId& buildingId);
    void RefreshCardboundStatus();
    void ShowCardSlot(std::size_t index);
    void HideCardSlot(std::size_t index);
    void ApplyDisplayState(BuildMenuCardSlot& slot) const;
    float LeftEdgeOf(std::size_t index) const {
        return padding + index * (initParameters.cardSize.x + spacing);
    }

    CardSortingSettings cardSortingSettings;
    Ref<SceneObject> outOfView;  // inactive; the parent of the other slots
    float padding = 22, spacing = 24;

    InitParameters initParameters;
    BuildingCardComparer buildingCardComparer;
    std::vector<Ref<BuildMenuCardSlot>> cardSlots;  // one for each card, empty until it is made
    std::vector<std::size_t> activeCardSlots;
    RoutineHandle spawnCardSlotsRoutine;
    std::deque<UniqueId> repositionCardRequests;
    int repositionFrameDelayed = 0;
    ResidentialDisplayState displayState = ResidentialDisplayState::None;
    bool isDirty = false;
    Ref<AbstractPool> owner;
};

class BuildMenuScrollableMenuTabPool
    : public SingletonBlueprintPool<BuildMenuScrollableMenuTab, BuildMenuScrollableMenuTabPool> {};

}  // namespace Velmora
