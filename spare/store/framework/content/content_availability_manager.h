#pragma once

#include <typeindex>

#include "spare/store/framework/content/lockable_content.h"
#include "spare/store/framework/message_relay.h"

namespace Velmora {

class ContentAvailabilitySaveComponent;
using LockableContent = std::shared_ptr<const ILockableContent>;

enum class ContentUnlockEvent { ContentUnlocked };  // on the message relay, with the LockableContent

struct UnlockConditionData {
    int unlockCondition = 0;
    int unlockValue = 0;
};

// Follows a value, and reports the moment at which its content becomes available.
class BaseContentUnlockCondition : public IMessageObserver {
public:
    explicit BaseContentUnlockCondition(LockableContent content, int defaultCurrentValue = 0);

    int UnlockValue() const { return data.unlockValue; }
    int CurrentValue() const { return currentValue; }
    void SetCurrentValue(int value);
    virtual bool IsContentAvailable() const = 0;  // by the value alone

    void HandleMessage(RelayMessage, const RelayData&) override {}
    virtual void Dispose() { OnContentUnlocked.Clear(); }

    const LockableContent lockableContent;
    const UnlockConditionData data;
    Event<const LockableContent&> OnContentUnlocked;

private:
    int currentValue;
};

using UnlockConditionFactory =
    std::function<std::shared_ptr<BaseContentUnlockCondition>(const LockableContent&)>;

// Content is available when its condition holds, or has held once. The T of a query is a class of conditions.
class ContentAvailabilityManager : public BaseSingleton<ContentAvailabilityManager> {
public:
    using Contents = std::vector<LockableContent>;

    // Both come before any content.
    void SetConditionFactory(UnlockConditionFactory factory) { unlockConditionFactory = std::move(factory); }
    void SetSaveComponent(ContentAvailabilitySaveComponent& component);
    Ref<ContentAvailabilitySaveComponent> SaveComponent() const { return contentAvailabilitySaveComponent; }

    bool debugBypassLock = false;
    bool debugFreeStore = false;  // kept for the application

    void RegisterContent(const LockableContent& content);
    bool IsContentAvailable(const ILockableContent& content) const;    // true for what isn't registered
    int GetContentUnlockValue(const ILockableContent& content) const;  // -1 for that

    std::map<int, Contents> GetLockedContentForType(std::type_index conditionType) const;  // by unlock value

    template <class T>
    Contents GetContentForExactCondition(int value) const {
        return GetLockedContentForType(typeid(T))[value];
    }
    // The highest unlock value that was reached; 0 without one.
    template <class T>
    int GetUnlockedValueForCondition(int gameValue) const {
        int reached = 0;
        for (const auto& [value, contents] : GetLockedContentForType(typeid(T))) {
            if (value <= gameValue) reached = std::max(reached, value);
        }
        return reached;
    }
    template <class T>
    Contents GetLastUnlockedContentForCondition(int gameValue) const {
        return GetContentForExactCondition<T>(GetUnlockedValueForCondition<T>(gameValue));
    }
    template <class T>
    Contents GetUnlockedContentForUnlockConditionValueRange(int minimum, int maximum) const {
        Contents contents;
        for (const auto& [content, condition] : contentUnlockConditions) {
            const int value = content->UnlockValue();
            if (dynamic_cast<T*>(condition.get()) && value >= minimum && value <= maximum)
                contents.push_back(content);
        }
        return contents;
    }

    void DestroySingleton() override;

private:
    struct Registration {
        LockableContent content;
        std::shared_ptr<BaseContentUnlockCondition> condition;
    };
    const Registration* Find(const ILockableContent& content) const;
    void Unlock(const LockableContent& content);

    std::vector<Registration> contentUnlockConditions;
    UnlockConditionFactory unlockConditionFactory;
    Ref<ContentAvailabilitySaveComponent> contentAvailabilitySaveComponent;
};

}  // namespace Velmora
