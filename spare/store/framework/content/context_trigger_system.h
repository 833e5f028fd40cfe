#pragma once

#include <map>

#include "spare/store/framework/saves/save_component.h"
#include "spare/store/framework/service_hub.h"

namespace Velmora {

struct ContextTriggerData {
    int id = 0;
    int triggerCondition = 0;
    int triggerValue = 0;
    std::vector<int> secondaryConditions;
};

// Counts something, and says when it is enough. It saves its count itself, with SetContextTriggerValue.
class IContextTrigger {
public:
    virtual ~IContextTrigger() = default;
    virtual bool ReadyToTrigger() const = 0;
    virtual int CurrentValue() const = 0;
    virtual const ContextTriggerData& StaticData() const = 0;
    int TriggerValue() const { return StaticData().triggerValue; }
    virtual void Initialize() {}
    virtual void InitializeValue(int value) = 0;
    virtual void Dispose() {}

    std::function<void(IContextTrigger&)> onContextTriggerReadyToTrigger;
};

class IContextTriggerListener {
public:
    virtual ~IContextTriggerListener() = default;
    virtual void Attach(IContextTrigger& trigger) = 0;
    virtual void Detach(IContextTrigger& trigger) = 0;
};

using ContextTriggerFactory = std::function<std::shared_ptr<IContextTrigger>(int triggerId)>;

struct ContextTriggerSystemSaveData {
    OrderedMap<int, int> contextTriggerValues;
    DateTime lastUpdated;  // not in the file
    void AfterDecode() {}

    static void Describe(Description& data);
};

class ContextTriggerSystemSaveComponent : public BaseTemplateSaveComponent<ContextTriggerSystemSaveData> {
public:
    static constexpr std::string_view CONTEXT_TRIGGER_SAVEFILE_NAME = "ContextTriggers.gd";
    ContextTriggerSystemSaveComponent();

    const OrderedMap<int, int>& GetSaveData() { return SaveData().contextTriggerValues; }
    void SetContextTriggerValue(int triggerId, int value);
    void RemoveContextTrigger(int triggerId);
};

// Keeps one trigger for each id, from its first listener or its saved value until its last listener detaches.
class ContextTriggerSystem : public IFrameworkService {
public:
    // One of the parameters is the ContextTriggerFactory.
    void Initialize(const ServiceParameters& parameters) override;
    void Dispose() override;

    void AttachToContextTrigger(IContextTriggerListener& listener, int triggerId);
    void DetachFromContextTrigger(IContextTriggerListener& listener, int triggerId);

private:
    std::shared_ptr<IContextTrigger> FindOrCreate(int triggerId);

    std::map<int, std::shared_ptr<IContextTrigger>> contextTriggerInstances;
    std::map<int, std::vector<const IContextTriggerListener*>> contextTriggerBindings;
    ContextTriggerFactory contextTriggerFactory;
};

}  // namespace Velmora
