/*
 * Carries what save components share whatever their data: registration with the SaveSystem, the
 * two dirty flags and the parsing of text. Changes set a flag, which requests a save that the
 * SaveSystem performs later.
 */
#include "spare/store/framework/saves/save_component.h"

#include "spare/store/framework/saves/save_system.h"
#include "spare/store/framework/time/time_manager.h"

namespace Velmora {

BaseSaveComponent::BaseSaveComponent(std::string saveFileName, std::string saveType, LoadType loadType)
    : saveFileName(std::move(saveFileName)), saveType(std::move(saveType)), loadType(loadType) {
    // The derived part doesn't exist yet, so registration may read the name, type and load type
    // but must call no virtual method.
    SaveSystem::RegisterSaveComponent(*this);
}

void BaseSaveComponent::Dispose() {
    SaveSystem::UnregisterSaveComponent(*this);
}

void BaseSaveComponent::SetIsDirty(bool value) {
    isDirty = value;
    // Only true is passed on: once the file is written, clearing isDirty leaves the upload still
    // due.
    if (value) SetIsBackendDirty(true);
}

void BaseSaveComponent::SetIsBackendDirty(bool value) {
    isBackendDirty = value;
    if (value) SaveSystem::RequestSave();
}

std::optional<TextNode> BaseSaveComponent::Parse(std::string_view jsonString) const {
    if (jsonString.empty()) return std::nullopt;
    TextNode text = TextNode::ParseJson(jsonString, saveFileName);
    return text.IsEmpty() ? std::nullopt : std::optional(std::move(text));
}

void BaseSaveComponent::ReportUnreadable(const Error& error) const {
    FrameworkDebugTools::LogWarning("{0} {1} can't be read: {2}", SaveSystem::LOG_CHANNEL, saveFileName,
                                    error.what());
}

void BaseSaveComponent::ReportUpdatedBeforeLoaded(std::string_view dataType) {
    FrameworkDebugTools::LogError("[BaseTemplateSaveComponent] {0} updated before loaded!", dataType);
}

DateTime BaseSaveComponent::CurrentTime() {
    return TimeManager::Instance().CurrentTime();
}

}  // namespace Velmora
