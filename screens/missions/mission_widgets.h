#pragma once

#include <span>

#include "engine/ui/image.h"
#include "messages/missions.h"

namespace Velmora {

class LocalizedText;
class RewardItem;
class SpriteLibraryInstance;

// Several sprite libraries, asked one after the other.
class LibraryHandler : public Tracked {
public:
    void Init(SceneObject& root, std::function<void()> onAllLoaded);
    void Load(std::span<const std::string_view> libraryNames);
    bool AreLibrariesAvailable() const { return !libraries.empty() && pendingLibraries.empty(); }
    Sprite GetLibraryElement(const UniqueId& id) const;  // the first library's default when none knows the id

private:
    Ref<SceneObject> root;
    std::function<void()> onAllLoaded;
    std::vector<Ref<SpriteLibraryInstance>> libraries, pendingLibraries;
};

// Stands beside a button, which can be pressed once its mission waits for the claim.
class CollectButton : public Component {
public:
    std::function<void()> onClick;

    void SetStatus(MissionStatus missionStatus);  // throws unless the mission runs or waits

    void OnCreated() override;
    static void Describe(Description& button);

private:
    Ref<LocalizedText> buttonText;
    std::string collectLocKey, inProgressLocKey;
};

// Lists rewards one by one below its object.
class RewardGroup : public Component {
public:
    void SetRewards(std::vector<Reward> rewards, SpriteLibraryInstance& library);
    static void Describe(Description& group);

private:
    Ref<RewardItem> rewardItemTemplate;
};

}  // namespace Velmora
