#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace Velmora {

class BuildMenuDragController;
class GameEntity;
class IPlayerProxy;
class ScrollView;
class UiRect;

// Distances are vertical ones, in units of the canvas.
struct DragSettings {
    float dragMinDistanceThreshold = 50;  // beyond it the card leaves its slot
    float dragMaxDistanceThreshold =
        500;            // beyond it the card becomes a building, and wherever it leaves the menu
    float damping = 5;  // how fast it follows the finger

    static void Describe(Description& settings);
};

// On a building card: passes sideways drags on to the strip, and lifts the card's face when it is pulled up.
// It is disabled in menus without a drag controller, so that drags reach the list around it.
class CardDragHandler : public Component, public DragHandler {
public:
    void Initialize(Ref<BuildMenuDragController> dragController, Ref<ScrollView> strip);
    void Release();  // before the card leaves its slot; ends a drag that goes on
    bool IsCurrent() const;
    void ResetHandler();  // the face returns, and the menu hears no more of this finger

    void OnTouched(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnUpdate() override;

private:
    Ref<BuildMenuDragController> controller;
    Ref<ScrollView> scrollRect;
    std::shared_ptr<PointerEvent> drag;
    Ref<UiRect> liftedFace;
    Ref<SceneObject> faceHome;
};

// On a menu of cards: lets one be dragged at a time, and hands it to the menu once it is far enough out.
class BuildMenuDragController : public Component {
public:
    std::function<void(const std::shared_ptr<GameEntity>&)> onCardPulledOut;

    // If not, it tells the player why. The shop hears of `menuName` when coins are short.
    bool CanCardBeDraggedOut(const GameEntity& card, const IPlayerProxy& player, const char* menuName) const;

    const DragSettings& GetDragSettings() const { return dragSettings; }
    const Ref<CardDragHandler>& CurrentDragHandler() const { return currentDragHandler; }

    Vector2 FingerPosition(const PointerEvent& event) const;  // in the menu's rectangle
    float PullOf(const PointerEvent& event) const;

    void OnBeginDragHandler(CardDragHandler& handler, const PointerEvent& event);
    void OnDragHandler(const PointerEvent& event);  // of a lifted card
    void ResetControllerChanges();

    static void Describe(Description& controller);

private:
    DragSettings dragSettings;
    Ref<UiRect> menu;
    std::string maxInstancesReachedKey = "BUILDMENU_ALREADY_BUILT", cannotDropCard = "Evt_Refuse";
    Ref<CardDragHandler> currentDragHandler;
    Vector2 startDragLocalPosition{0, 0};
};

}  // namespace Velmora
