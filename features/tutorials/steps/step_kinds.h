/*
 * Declares the concrete steps that TutorialStepFactory creates by tag. Those derived from
 * UniqueIdLocatedTutorialStep can look up a scene object first: their OnExecute calls Locate, and
 * the base class answers with OnReceiveUniqueIdLocation and then End. Those derived from
 * TutorialStep directly do without that lookup. A new class also needs a row in the factory's
 * table, or no tag creates it.
 */
#pragma once

#include "engine/maths/vector.h"
#include "features/tutorials/steps/tutorial_step.h"
#include "schema/database/currency_type.h"

namespace Velmora {

// One class for each family of step tags; docs/tutorials.md lists the tags and their operands.

// --- pointing_steps.cpp ---

class InputControlTutorialStep final : public UniqueIdLocatedTutorialStep {
    void OnExecute() override;
    // The object was found to exist just before this call, so it can be used at once. The base
    // class calls End when this returns.
    void OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) override;
};

class TutorialArrowControlStep final : public UniqueIdLocatedTutorialStep {
    void OnExecute() override;
    void OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) override;
};

class TutorialGestureControlStep final : public UniqueIdLocatedTutorialStep {
    void OnExecute() override;
    // Called only for the gestures that need the object itself; the others have ended in OnExecute
    // already.
    void OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) override;
};

class TutorialHighlightUIElementStep final : public UniqueIdLocatedTutorialStep {
    void OnExecute() override;
    void OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) override;
};

class TutorialClearControlStep final : public TutorialStep {
    void OnExecute() override;
};

// --- interface_steps.cpp ---

class TutorialUxControlStep final : public TutorialStep {
    void OnExecute() override;
    void OnReceiveResponse(const ResponseMessage& response) override;
};

class TutorialViewControlTutorialStep final : public TutorialStep {
    void OnExecute() override;
    // Responses are ignored unless a step overrides this. IsAwaited tells the answer to its own
    // request from one that an earlier step left behind.
    void OnReceiveResponse(const ResponseMessage& response) override;
    void OpenTutorialPopupView();
};

class RepositionCardControlStep final : public TutorialStep {
    void OnExecute() override;
};

// --- game_steps.cpp ---

class TutorialCameraControlStep final : public UniqueIdLocatedTutorialStep {
    void OnExecute() override;
    void OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) override;

    Vector2 targetOffset{0, 0};
};

class InventoryControlTutorialStep final : public UniqueIdLocatedTutorialStep {
    void OnExecute() override;
    void OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) override;
    void ShowMoney(const Vector3& origin);
    CurrencyType::Enum Currency() const;
    std::uint64_t Amount() const;
};

class TutorialAuctionHouseStep final : public TutorialStep {
    void OnExecute() override;
};

// Until its exit condition is met the game behaves as if no tutorial ran.
class BackgroundTutorialControlStep final : public TutorialStep {
    void OnExecute() override;
    // The base class does nothing on exit, so an override is needed only where something has to
    // happen then.
    void OnExit() override;
};

// From here on a restart doesn't bring the tutorial back.
class TutorialSaveStep final : public TutorialStep {
    void OnExecute() override;
};

// No tag stands for it.
class UnitTestTutorialStep final : public TutorialStep {
    void OnExecute() override;
};

}  // namespace Velmora
