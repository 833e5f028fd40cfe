/*
 * Declares the view of the waste game and the table that ties each kind of item to a bin and a
 * picture. The controller owns the rules and passes them in with InitLevel, and the board keeps
 * one display entry for each item. Clicks change the rules through the board, while finished
 * flights trigger the checks, disposals and the win.
 */
#pragma once

#include "engine/animation/tween.h"
#include "engine/graphics/texture.h"
#include "features/minigames/kit/scene_object_pool.h"
#include "features/minigames/waste/waste_sorting.h"

namespace Velmora {

class TimedGameController;

enum class WasteCategory { Trash, Recyclable, Compostable };

struct WasteManagementItem {
    WasteItemId wasteItemId = WasteItemId::Apple;
    WasteCategory wasteCategory = WasteCategory::Trash;
    Sprite sprite;

    static void Describe(Description& item);
};

enum class WasteManagementAudioEvents {
    Evt_CP_WM_Select,
    Evt_CP_WM_Deselect,
    Evt_CP_WM_Match3,
    Evt_CP_WM_WrongMatch,
    Evt_CP_WM_TrashMatch,
    Evt_CP_WM_RecyclingMatch,
    Evt_CP_WM_CompostMatch,
};

// Shows the sorting: items fly between yard, slots and bins, and their arrivals drive the rules.
class WasteBoard : public Component {
public:
    std::vector<WasteItemId> OfferedKinds() const;
    void InitLevel(WasteSorting& shown, TimedGameController& owner);
    // The index isn't checked, so it must be that of an item of the current level.
    SceneObject& ItemObject(int item) const { return *matchItems[item].object; }

    void OnCreated() override;
    static void Describe(Description& board);

private:
    struct MatchItem {
        Ref<SceneObject> object;
        WasteCategory category;
        float tilt;  // as it lies in the yard
        // Kept so that a new flight or a new level can stop this one.
        Tween flight;
    };
    struct Pose {
        Vector3 position;
        // The defaults give full size and no tilt, so a pose in a slot names only its place and
        // scale, and the item lies straight there.
        float scale = 1, tilt = 0;
    };

    void OnItemClick(int item);
    void CheckForMatches();
    void SendBack(int item);
    void SendToBin(int item, int turn);
    void OnReachedBin(int item, bool isFirst);
    Sequence Fly(int item, const Pose& pose);
    Vector3 PlaceOf(const SceneObject& object) const;
    Pose PoseInYard(int item) const;
    SceneObject& BinOf(int item) const;

    std::vector<WasteManagementItem> wasteItems;
    std::shared_ptr<Template> itemTemplate;
    Ref<SceneObject> items, gameArea, itemSlots;
    Ref<SceneObject> trashBin, recycleBin, compostBin;

    // Not owned, and null until InitLevel.
    WasteSorting* sorting = nullptr;
    Ref<TimedGameController> game;
    SceneObjectPool matchItemPool;
    std::vector<MatchItem> matchItems;  // as the rules' items
    Tween refusal;
};

}  // namespace Velmora
