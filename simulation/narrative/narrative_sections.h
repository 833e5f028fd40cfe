#pragma once

#include <deque>
#include <memory>
#include <span>

#include "engine/base/ref.h"
#include "messages/entities.h"
#include "messages/narrative.h"

namespace Velmora {

class NarrativeMissionServiceProvider;
class NarrativeProgress;

// A section has been completed. The narrative service moves the player's place on.
struct ProgressToNextNarrative : DirectMessage {
    EnumNarrative narrativeType = EnumNarrative::All;
};

// What the sections of one story share.
struct NarrativeTreeState {
    std::shared_ptr<NarrativeProgress> progress;
    // What has to be completed next, once the completion at hand has gone through the tree.
    std::deque<UniqueId> synchronousQueue;
};

// A story, a chapter or an episode. Its children wait in a queue whose head is the current one.
class BaseNarrativeSection : public std::enable_shared_from_this<BaseNarrativeSection> {
public:
    BaseNarrativeSection(GameEntityPtr entity, BaseNarrativeSection* parent, NarrativeTreeState& tree)
        : entity(std::move(entity)), narrativeParent(parent), tree(tree) {}
    virtual ~BaseNarrativeSection() = default;

    // Picks its children from the story's entities, has them do the same, and starts the current one.
    void CreateChildren(std::span<const GameEntityPtr> entities);
    // Completes the section with that id, if it is this one or a current one below.
    void CompletionCheck(const UniqueId& completedId);
    // Appends the sections, from this one upwards, that end together with that child.
    void CheckParentCompletion(const UniqueId& childId, std::vector<UniqueId>& completed) const;
    bool IsLastChild(const UniqueId& childId) const;

    const GameEntityPtr& Entity() const { return entity; }
    bool HasChild() const { return !childQueue.empty(); }
    BaseNarrativeSection* CurrentChildNarrative() const {
        return HasChild() ? childQueue.front().get() : nullptr;
    }

protected:
    // nullptr for an entity that is no child of this section, or one that is over.
    virtual std::shared_ptr<BaseNarrativeSection> CreateChild(const GameEntityPtr& candidate) {
        return nullptr;
    }
    virtual void Start() {}
    virtual void Stop() {}
    virtual void OnComplete();
    static void SendCompletionStep(EnumNarrative level);

    const GameEntityPtr entity;
    BaseNarrativeSection* const narrativeParent;
    NarrativeTreeState& tree;

private:
    void DequeueChild();

    std::deque<std::shared_ptr<BaseNarrativeSection>> childQueue;
};

class Narrative final : public BaseNarrativeSection {
public:
    using BaseNarrativeSection::BaseNarrativeSection;

private:
    std::shared_ptr<BaseNarrativeSection> CreateChild(const GameEntityPtr& candidate) override;
};

class ChapterNarrativeSection final : public BaseNarrativeSection {
public:
    using BaseNarrativeSection::BaseNarrativeSection;

private:
    std::shared_ptr<BaseNarrativeSection> CreateChild(const GameEntityPtr& candidate) override;
};

class EpisodeNarrativeSection final : public BaseNarrativeSection {
public:
    using BaseNarrativeSection::BaseNarrativeSection;

    void OnMissionComplete(const UniqueId& missionId);  // those of other groups don't count
    const Ref<NarrativeMissionServiceProvider>& Missions() const { return narrativeMissionProvider; }

private:
    void Start() override;
    void Stop() override;
    void OnComplete() override;

    Ref<NarrativeMissionServiceProvider> narrativeMissionProvider;
};

}  // namespace Velmora
