/*
 * Decides whether content is available, from a condition per content and a saved list of what was
 * unlocked before. RegisterContent gets the condition from the factory, which must be set first,
 * and listens to it. When a condition's value makes its content available, Unlock saves that and
 * announces it on the relay. From then on the saved entry answers, even if the value falls again.
 */
#include "spare/store/framework/content/content_availability_manager.h"

#include "spare/store/framework/content/content_availability_save.h"

namespace Velmora {

BaseContentUnlockCondition::BaseContentUnlockCondition(LockableContent content, int defaultCurrentValue)
    : lockableContent(std::move(content)),
      data{lockableContent->ContentUnlockCondition(), lockableContent->UnlockValue()},
      currentValue(defaultCurrentValue) {}

void BaseContentUnlockCondition::SetCurrentValue(int value) {
    // Asked before the value changes, and of the manager, so saved unlocks count too. If a
    // condition needs 5, going from 4 to 5 reports the content; falling to 3 and returning to 5
    // doesn't, as the content was saved as unlocked.
    const bool wasAvailable = ContentAvailabilityManager::Instance().IsContentAvailable(*lockableContent);
    currentValue = value;
    if (!wasAvailable && IsContentAvailable()) OnContentUnlocked(LockableContent(lockableContent));
}

void ContentAvailabilityManager::SetSaveComponent(ContentAvailabilitySaveComponent& component) {
    contentAvailabilitySaveComponent = &component;
}

void ContentAvailabilityManager::RegisterContent(const LockableContent& content) {
    if (!unlockConditionFactory) {
        throw StateError(
            "[ContentAvailabilityManager] No ConditionFactory defined : call "
            "\"Initialize(UnlockConditionFactory factory)\". Cannot Register Content.");
    }
    const std::shared_ptr<BaseContentUnlockCondition> condition = unlockConditionFactory(content);
    if (condition)
        condition->OnContentUnlocked.Add([this](const LockableContent& unlocked) { Unlock(unlocked); });
    // Content is matched by pointer, so registering the same object again replaces its condition
    // and keeps its place in the list.
    const auto earlier = std::ranges::find(contentUnlockConditions, content, &Registration::content);
    if (earlier == contentUnlockConditions.end())
        return contentUnlockConditions.push_back({content, condition});
    const auto replaced = std::exchange(earlier->condition, condition);
    // If the factory returned the same condition again, it is still in use and must not be
    // disposed of.
    if (replaced && replaced != condition) replaced->Dispose();
}

const ContentAvailabilityManager::Registration* ContentAvailabilityManager::Find(
    const ILockableContent& content) const {
    for (const Registration& registration : contentUnlockConditions) {
        if (registration.content.get() == &content) return &registration;
    }
    return nullptr;
}

bool ContentAvailabilityManager::IsContentAvailable(const ILockableContent& content) const {
    const Registration* registration = Find(content);
    if (debugBypassLock || !registration) return true;
    if (SaveComponent() && SaveComponent()->IsContentUnlocked(content)) return true;
    // Registered content without a condition stays locked unless the save says otherwise.
    return registration->condition && registration->condition->IsContentAvailable();
}

int ContentAvailabilityManager::GetContentUnlockValue(const ILockableContent& content) const {
    const Registration* registration = Find(content);
    // Registered content without a condition gives -1 as well.
    return registration && registration->condition ? registration->condition->UnlockValue() : -1;
}

std::map<int, ContentAvailabilityManager::Contents> ContentAvailabilityManager::GetLockedContentForType(
    std::type_index conditionType) const {
    std::map<int, Contents> byValue;
    for (const auto& [content, held] : contentUnlockConditions) {
        const BaseContentUnlockCondition* condition = held.get();
        // Only the exact class matches, not classes derived from it. Whether the content is still
        // locked isn't checked.
        if (condition && conditionType == typeid(*condition))
            byValue[condition->UnlockValue()].push_back(content);
    }
    return byValue;
}

void ContentAvailabilityManager::Unlock(const LockableContent& content) {
    // Saved before the message goes out, so listeners that ask for the content already find it
    // available.
    SaveComponent()->UnlockContent(*content);
    MessageRelay::Dispatch(ContentUnlockEvent::ContentUnlocked, {content});
}

void ContentAvailabilityManager::DestroySingleton() {
    for (const auto& [content, condition] : contentUnlockConditions) {
        if (!condition) continue;
        // The handler holds a pointer to this manager, and an override of Dispose need not clear
        // the event.
        condition->OnContentUnlocked.Clear();
        condition->Dispose();
    }
    BaseSingleton::DestroySingleton();
}

}  // namespace Velmora
