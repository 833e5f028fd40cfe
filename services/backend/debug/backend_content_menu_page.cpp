/*
 * Draws the backend's content versions and, for one kind of content, the pieces listed by the
 * backend beside those cached on the device. DrawBackendContent leads through both lists and
 * StateOf words the state of each listed piece. Apart from the button that deletes the local
 * cache, the pages only read.
 */
#include "services/backend/debug/backend_content_menu_page.h"

#include "engine/base/enum.h"

namespace Velmora {

namespace {

std::string StateOf(const ResourceManipulator& manipulator, const ContentInfo& info) {
    const BackendDataStatus status = manipulator.GetStatus(info);
    // The status is asked before the mark, because a key stays marked after its download and would
    // otherwise still show as loading.
    if (status == BackendDataStatus::IsUpToDate)
        return EnumName(status) + " HAS DATA: v" + info.ContentVersion().ToString();
    if (manipulator.IsMarked(info)) return "Currently Loading";
    return "Cache is more recent: Not downloaded";
}

void DrawDistantCache(const ResourceManipulator* manipulator, DebugMenuContext& context) {
    const auto distant = context.AddCategory("Distant cache");
    if (!distant) return;
    // Without a manipulator there is no list to walk, and the loop below would follow a null
    // pointer.
    if (!manipulator) return context.AddLabel("No distant cache");
    if (const auto list = context.AddCategory("Table of Content")) {
        for (const ContentInfo& info : manipulator->ContentInfos()) {
            context.AddLabel("- " + info.ContentKey());
            context.AddLabel("-- " + StateOf(*manipulator, info));
        }
    }
}

}  // namespace

void BackendServiceMenuPage::Draw(DebugMenuContext& context) {
    const auto add = [&context](std::string_view what, const std::optional<Version>& version) {
        // A version that isn't known leaves the text after the colon empty.
        context.AddLabel(Format("{0} version: {1}", what, version ? version->ToString() : ""));
    };
    const BackendVersionInfo& versions = BackendVersionInfo::Current();
    add("Database", versions.resources);
    add("Localization", versions.localization);
    add("SegmentedSettings", versions.segmentedSettings);
}

void DrawBackendContent(BackendContent& content, DebugMenuContext& context) {
    context.AddLabel(Format("Initialized: {0}", content.IsInitialized()));
    // The deletion is called before the lists below are read in the same pass.
    if (context.AddButton("Clear local cache")) content.DeleteLocalCache();
    DrawDistantCache(content.Manipulator(), context);
    if (const auto local = context.AddCategory("Local cache")) {
        if (content.Cache().cachedInfos.empty()) context.AddLabel("No Content Info found");
        for (const auto& [key, info] : content.Cache().cachedInfos) context.AddLabel(info.ContentKey());
    }
}

}  // namespace Velmora
