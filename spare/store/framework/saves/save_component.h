#pragma once

#include <optional>

#include "spare/store/framework/callbacks.h"
#include "spare/store/framework/files/file_utils.h"
#include "spare/store/framework/load_type.h"

namespace Velmora {

// The owner of one save file. It is known to the SaveSystem for as long as it lives, or until it is disposed.
class BaseSaveComponent : public Tracked {
public:
    // Throws a KeyError when the name or the type is taken.
    BaseSaveComponent(std::string saveFileName, std::string saveType, LoadType loadType = LoadType::JSON);
    virtual void Dispose();

    const std::string& SaveFileName() const { return saveFileName; }  // also its key at the backend
    const std::string& SaveType() const { return saveType; }
    LoadType GetLoadType() const { return loadType; }

    bool IsDirty() const { return isDirty; }
    bool IsBackendDirty() const { return isBackendDirty; }
    // True requests a save; what is dirty is so for the backend too.
    void SetIsDirty(bool value);
    void SetIsBackendDirty(bool value);

    virtual bool IsLoaded() const = 0;
    virtual void LoadFromService(std::function<void()> callback) { loadComplete.Add(std::move(callback)); }
    virtual void Upgrade(std::uint32_t targetVersion) {}
    virtual void CreateNewSaveObject() = 0;
    virtual void ClearLoadedSaveData() = 0;
    // Takes the data if it is newer than what it has, or when forced. False when the text is broken, or holds
    // nothing for a component that has nothing; one without data gets new data then.
    virtual bool LoadFromJSON(std::string_view jsonString, bool forceAccept) = 0;
    virtual std::string ObjectToJSON() const = 0;  // empty without data
    virtual void UpdateSaveData() = 0;             // stamps it with the time

protected:
    void InvokeLoadComplete() { loadComplete.CallAndClear(); }
    // Nothing for an empty text and for "null". Throws a TextError.
    std::optional<TextNode> Parse(std::string_view jsonString) const;
    void ReportUnreadable(const Error& error) const;
    static void ReportUpdatedBeforeLoaded(std::string_view dataType);
    static DateTime CurrentTime();

private:
    std::string saveFileName;
    std::string saveType;
    LoadType loadType;
    bool isDirty = false;
    bool isBackendDirty = false;
    PendingCallbacks<> loadComplete;
};

struct BaseSaveData {
    DateTime lastUpdated;
    void AfterDecode() {}  // a record that has its own hides this one

    static void Describe(Description& data) { data.Add("LastUpdated", &BaseSaveData::lastUpdated); }
};

// T is a record with a Describe function, `lastUpdated` and AfterDecode.
template <class T>
class BaseTemplateSaveComponent : public BaseSaveComponent {
public:
    using BaseSaveComponent::BaseSaveComponent;

    bool IsLoaded() const override { return saveData.has_value(); }
    void CreateNewSaveObject() override { saveData.emplace(); }
    void ClearLoadedSaveData() override { saveData.reset(); }
    std::string ObjectToJSON() const override { return saveData ? FileUtils::ObjectToJSON(*saveData) : ""; }

    void UpdateSaveData() override {
        if (!saveData) return ReportUpdatedBeforeLoaded(TypeName<T>());
        saveData->lastUpdated = CurrentTime();
    }

    bool LoadFromJSON(std::string_view jsonString, bool forceAccept) override {
        bool isReadable = true;
        try {
            if (const std::optional<TextNode> text = Parse(jsonString)) Accept(*text, forceAccept);
        } catch (const Error& error) {
            ReportUnreadable(error);
            isReadable = false;
        }
        if (saveData) return isReadable;
        CreateNewSaveObject();
        return false;
    }

protected:
    T& SaveData() {
        if (!saveData) CreateNewSaveObject();
        return *saveData;
    }

    std::optional<T> saveData;

private:
    void Accept(const TextNode& text, bool forceAccept) {
        T loaded;
        FieldContext context{.isJson = true};
        FieldKind<T>::Read(loaded, text, context);
        // Data that was never stamped is starting data, which any saved record beats.
        const bool isNewer = !saveData || saveData->lastUpdated == DateTime::Min() ||
                             loaded.lastUpdated > saveData->lastUpdated;
        if (!isNewer && !forceAccept) return;
        saveData = std::move(loaded);
        saveData->AfterDecode();
    }
};

}  // namespace Velmora
