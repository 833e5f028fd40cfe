#pragma once

#include <memory>
#include <vector>

#include "simulation/entities/game_entity.h"

namespace Velmora {

class ConditionSet;
struct ConditionInfo;
struct ConditionSatisfactionTypeInfo;
struct TutorialLayoutInfos;
struct TutorialSequenceInfos;
struct TutorialStepInfos;
class EvaluationParameters;

namespace TutorialTemplates {
UniqueId Tutorial();
UniqueId Steps();
UniqueId Layout();
}  // namespace TutorialTemplates

// A tutorial that the player asks for. It never counts as completed.
bool IsOnDemand(const UniqueId& id);

// When a tutorial begins, and in which city.
class TutorialModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    const UniqueId& Context() const { return context; }
    bool HasUniqueId(const UniqueId& id) const { return Owner().ContentId().Match(id).IsEqual(); }
    bool TrySatisfyCondition(const EvaluationParameters& parameters);  // whether it is satisfied afterwards
    void ResetConditionSet();

private:
    TableRows<ConditionInfo> conditionInfos;
    TableRow<ConditionSatisfactionTypeInfo> conditionSatisfactionTypeInfo;
    std::shared_ptr<ConditionSet> conditionSet;
    UniqueId context;
};

struct TutorialStepInfoContainer {
    TableRow<TutorialStepInfos> tutorialStepInfo;
    std::shared_ptr<ConditionSet> exitCondition;  // may be none
};

// The steps of one sequence.
class TutorialStepModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    const std::vector<TutorialStepInfoContainer>& TutorialSteps() const { return tutorialSteps; }
    void ResetModule();  // new exit conditions

private:
    TableRows<TutorialStepInfos> tutorialStepInfoData;
    TableRows<ConditionInfo> conditionInfos;
    TableRows<ConditionSatisfactionTypeInfo> conditionSatisfactionTypeInfos;
    std::vector<TutorialStepInfoContainer> tutorialSteps;
};

// The sequences of a tutorial, in the order of play.
class TutorialSequenceModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    const TableRows<TutorialSequenceInfos>& TutorialSequenceInfoData() const {
        return tutorialSequenceInfoData;
    }
    std::vector<UniqueId> GetUniqueIds() const;
    int FindTutorialSequenceIndex(const UniqueId& sequenceId) const;  // -1 without one

    void StoreModules(std::vector<GameEntityPtr> entities) { sequenceEntities = std::move(entities); }
    TutorialStepModule* FindStepModule(const UniqueId& sequenceId) const;

private:
    TableRows<TutorialSequenceInfos> tutorialSequenceInfoData;
    std::vector<GameEntityPtr> sequenceEntities;
};

// Where a popup stands and which buttons it has.
class TutorialLayoutModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    const TableRows<TutorialLayoutInfos>& TutorialLayoutInfoData() const { return tutorialLayoutInfoData; }

private:
    TableRows<TutorialLayoutInfos> tutorialLayoutInfoData;
};

}  // namespace Velmora
