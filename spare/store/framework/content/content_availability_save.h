/*
 * Describes the saved form of unlocked content and the component that reads and changes it.
 * Content is identified by its class and id rather than by its object, so entries can be matched
 * again after a restart.
 */
#pragma once

#include "spare/store/framework/content/lockable_content.h"
#include "spare/store/framework/saves/save_component.h"

namespace Velmora {

struct ContentAvailabilitySaveData : BaseSaveData {
    struct SaveDataStruct {
        std::string type;  // the content's class
        std::string id;
        bool isUnlocked = false;

        static void Describe(Description& entry);
    };
    // Holds no entry for content that was never unlocked; a missing entry means locked.
    std::vector<SaveDataStruct> contentUnlockedStatusList;

    static void Describe(Description& data);
};

class ContentAvailabilitySaveComponent : public BaseTemplateSaveComponent<ContentAvailabilitySaveData> {
public:
    ContentAvailabilitySaveComponent()
        : BaseTemplateSaveComponent("ContentAvailability.gd", "ContentAvailability") {}

    bool IsContentUnlocked(const ILockableContent& content) const;
    void UnlockContent(const ILockableContent& content);
    void LoadFromService(std::function<void()> callback) override;  // throws: it has only its file
};

}  // namespace Velmora
