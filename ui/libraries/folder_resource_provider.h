#pragma once

#include "assets/visuals/visual_resource_service.h"
#include "core/messaging/message_service.h"

namespace Velmora {

struct VisualFolder {
    std::string name;
    std::string defaultResource;
};

enum class VisualUnload { AtOnce, Delayed };

// A provider that is no more than its folders. An instance chooses the folder by its assignment index.
template <class TProviderBase>
class FolderResourceProvider : public TProviderBase {
public:
    std::vector<std::string> ResourceKeywords() const override {
        std::vector<std::string> paths;
        for (const VisualFolder& folder : folders) paths.push_back(folder.name + "/");
        return paths;
    }

protected:
    explicit FolderResourceProvider(std::vector<VisualFolder> folders,
                                    VisualUnload unload = VisualUnload::AtOnce)
        : folders(std::move(folders)), unload(unload) {}

    void Init() override {
        for (const VisualFolder& folder : folders)
            this->AddSupportedAssignable(folder.name, folder.defaultResource);
    }
    bool SupportsDelayedUnload() const override { return unload == VisualUnload::Delayed; }

private:
    std::vector<VisualFolder> folders;
    VisualUnload unload;
};

// Sends the message with which an instance asks its provider to be served.
template <class TMessage>
void AskForVisual(IAssignableVisualResource& instance) {
    auto message = Message::Create<TMessage>();
    message->Init(instance);
    Bus().Send(message);
}

template <class TResponse>
using BlueprintFolderProvider = FolderResourceProvider<SceneObjectResourceServiceProvider<TResponse>>;
template <class TLibrary, class TResponse>
using DataFolderProvider =
    FolderResourceProvider<ScriptableObjectResourceServiceProvider<TLibrary, TResponse>>;

}  // namespace Velmora
