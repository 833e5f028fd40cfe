/*
 * Turns table rows into what a tutorial needs at run time: start conditions, steps with their exit
 * conditions, the order of sequences and the popup layouts. Join binds the rows to a module, then
 * Initialize checks them and builds the condition sets. A sequence module knows its sequences by
 * id alone until StoreModules hands it the loaded entities; after that FindStepModule leads from
 * an id to the steps. Condition sets keep their result, so the Reset methods build new ones before
 * a tutorial or sequence is used again.
 */
#include "features/tutorials/tutorial_modules.h"

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "schema/database/availability/condition_info.h"
#include "schema/database/availability/condition_satisfaction_type_info.h"
#include "schema/database/tutorials/tutorial_layout_infos.h"
#include "schema/database/tutorials/tutorial_sequence_infos.h"
#include "schema/database/tutorials/tutorial_step_infos.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

namespace {

// Each call makes a set of its own, so progress made in an older set doesn't carry over. The list
// is moved into the set because it holds unique pointers.
std::shared_ptr<ConditionSet> MakeSet(const TableRows<ConditionInfo>& rows,
                                      ConditionSatisfactionType::Enum satisfactionType) {
    ConditionSet::ConditionList conditions;
    for (const auto& row : rows) conditions.push_back(std::make_unique<ContentAccessCondition>(*row));
    return std::make_shared<ConditionSet>(std::move(conditions), satisfactionType);
}

}  // namespace

UniqueId TutorialTemplates::Tutorial() {
    return UniqueId::Create<Tags::TEMPLATE>("TUTORIAL");
}
UniqueId TutorialTemplates::Steps() {
    return UniqueId::Create<Tags::TEMPLATE>("TUTORIAL_STEPS");
}
UniqueId TutorialTemplates::Layout() {
    return UniqueId::Create<Tags::TEMPLATE>("TUTORIAL_LAYOUTS");
}

bool IsOnDemand(const UniqueId& id) {
    return id.Is(Tags::OnDemand);
}

void TutorialModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(conditionInfos);
    identifier.Join(conditionSatisfactionTypeInfo);
}

ModuleInitResult TutorialModule::Initialize(const CompositeContent&) {
    // The first condition row alone decides the context; a different targetContext in a later row
    // has no effect on it.
    context = UniqueId(conditionInfos.front()->targetContext);
    ResetConditionSet();
    return true;
}

void TutorialModule::ResetConditionSet() {
    conditionSet = MakeSet(conditionInfos, conditionSatisfactionTypeInfo->satisfactionType);
}

// When the set doesn't take the action, its standing result is returned. A set satisfied by an
// earlier action therefore still answers true, until ResetConditionSet replaces it.
bool TutorialModule::TrySatisfyCondition(const EvaluationParameters& parameters) {
    if (conditionSet->CanTrySatisfy(parameters)) conditionSet->TrySatisfy(parameters);
    return conditionSet->result.Satisfied();
}

void TutorialStepModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(tutorialStepInfoData);
    identifier.Join(conditionInfos);
    identifier.Join(conditionSatisfactionTypeInfos);
}

ModuleInitResult TutorialStepModule::Initialize(const CompositeContent&) {
    const std::size_t steps = tutorialStepInfoData.size();
    // ResetModule takes the last satisfaction row as a fallback, computed as size - 1. With no
    // rows that would wrap around to a huge index, so the module refuses to load.
    if (conditionSatisfactionTypeInfos.empty()) return false;
    // Conditions are paired with steps by index and have no fallback, so a different count is a
    // failure.
    if (steps != conditionInfos.size())
        return ModuleInitResult::Failure(
            Format("Number of tutorialStepInfoData({0}) mismatch the number of "
                   "conditionInfos({1})\nContentId is {2}",
                   steps, conditionInfos.size(), Owner().ContentId()));
    // This mismatch is just logged, since ResetModule can fill the gap with the last row.
    if (steps != conditionSatisfactionTypeInfos.size())
        DebugTools::LogError(
            "Number of tutorialStepInfoData({0}) mismatch the number of conditionSatisfactionTypeInfos({1})\n"
            "ContentId is {2}",
            steps, conditionSatisfactionTypeInfos.size(), Owner().ContentId());
    ResetModule();
    return true;
}

void TutorialStepModule::ResetModule() {
    tutorialSteps.clear();
    for (std::size_t i = 0; i < tutorialStepInfoData.size(); ++i) {
        // With 4 steps and 2 satisfaction rows, steps 0 and 1 take rows 0 and 1, and steps 2 and 3
        // both take row 1.
        const auto& satisfaction =
            conditionSatisfactionTypeInfos[std::min(i, conditionSatisfactionTypeInfos.size() - 1)];
        // A condition row without a verb means that the step has nothing to wait for. Its exit
        // condition stays null, which TutorialSequence reads as leave to move on.
        const bool hasExit = !conditionInfos[i]->targetVerb.empty();
        tutorialSteps.push_back(
            {tutorialStepInfoData[i],
             hasExit ? MakeSet({conditionInfos[i]}, satisfaction->satisfactionType) : nullptr});
    }
}

void TutorialSequenceModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(tutorialSequenceInfoData);
}

std::vector<UniqueId> TutorialSequenceModule::GetUniqueIds() const {
    std::vector<UniqueId> ids;
    for (const auto& row : tutorialSequenceInfoData) ids.emplace_back(row->tutorialSequenceId);
    return ids;
}

// Counts table rows, including those whose entity is absent, because TutorialSequenceQueue skips
// rows by this same index. With rows A, B, C, looking for C gives 2.
int TutorialSequenceModule::FindTutorialSequenceIndex(const UniqueId& sequenceId) const {
    const std::vector<UniqueId> ids = GetUniqueIds();
    const auto found = std::ranges::find(ids, sequenceId);
    return found == ids.end() ? -1 : static_cast<int>(found - ids.begin());
}

// Returns null for an id without a stored entity, which is the case for all ids before
// StoreModules has run. Callers have to check.
TutorialStepModule* TutorialSequenceModule::FindStepModule(const UniqueId& sequenceId) const {
    const auto found = std::ranges::find(sequenceEntities, sequenceId, &GameEntity::ContentId);
    return found == sequenceEntities.end() ? nullptr : (*found)->GetModule<TutorialStepModule>();
}

void TutorialLayoutModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(tutorialLayoutInfoData);
}

}  // namespace Velmora
