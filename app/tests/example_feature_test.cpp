// The pattern of a feature in one file: messages, a record, a service with its provider, a view, and a script.
// docs/conventions.md says which file each piece goes into.

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "data/save/protocol_app_save.h"
#include "engine/files/files.h"
#include "engine/ui/control.h"
#include "schema/save/city_levels/city_level_save.h"
#include "ui/text/localized_text.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

// --- messages ---
struct AddTip : DirectMessage {
    int coins = 0;
};
struct TipsChanged : BroadcastMessage {
    int total = 0;
};
struct TipsResponse : ResponseMessage {
    int total = 0;
};
struct TipsRequest : RequestMessageFor<TipsResponse> {};

// --- the record. A real feature writes a .proto of its own; this one borrows a message with a number in it. ---
struct TipJarAppSave : ProtocolAppSave<CityLevelSave> {
    std::string Filename() const override { return "TipJarSave"; }
};

// --- the provider owns the progress ---
class TipJarService;
class TipJar : public ProviderFor<TipJarService, TipJar> {
public:
    int total = 0;

    int Priority() const override { return 0; }
    void RetrieveLoadableData(AppSaveList& saves) override { saves.push_back(NewSave<TipJarAppSave>()); }
    void RetrieveSaveData(AppSaveList& saves) override {
        const auto save = NewSave<TipJarAppSave>();
        save->data.experience = total;
        saves.push_back(save);
    }
};

// --- the service ---
class TipJarService : public ServiceCommunicatorBehaviour<TipJarService, TipJar> {
    void SetupCommunicatorCallback() override {
        On(&TipJarService::OnAddTip);
        On<TipsRequest>([this](const TipsRequest& request) { Reply(request, {.total = Jar().total}); });
        SaveOnMandatorySave();
        LoadOn<GameLoadingPrerequisiteNotice>(&TipJarService::OnRecordsLoaded);
    }
    void OnAddTip(const AddTip& tip) { Broadcast(TipsChanged{.total = Jar().total += tip.coins}); }
    void OnRecordsLoaded(const LoadDataResponse& response) {
        Jar().total = static_cast<int>(response.Get<TipJarAppSave>().data.experience);
    }
    TipJar& Jar() { return *GetFirstValidProvider(); }
};

// --- the view and its template ---
class TipJarView : public BaseCommunicatorView {
public:
    static void Describe(Description& view) {
        using Self = TipJarView;
        view.Add<&Self::total, &Self::give>();
    }
    void OnCreated() override {
        give->clicked.Add(this, [this] { Send(AddTip{.coins = 5}); });
        Send(TipsRequest{});
    }

private:
    void SetupCommunicatorCallback() override {
        OnAny<TipsResponse, TipsChanged>(
            [this](const auto& tips) { total->SetText(Format("{0} in the jar", tips.total)); });
    }
    Ref<Label> total;
    Ref<Button> give;
};

constexpr const char* Template = R"(
template: Interface/Note
components:
  - TipJarView: { total: Panel/Body/Text, give: Panel/Buttons/Yes }
)";

// What a real feature writes into the files themselves.
PlayedGameSetup WithTheFeature() {
    RegisterComponents<TipJar, TipJarView>();
    const auto withLine = [](const std::string& file, const std::string& line) {
        return std::pair(file, ReadFile("content/assets/" + file) + line + "\n");
    };
    return {
        .assets = {withLine("Scenes/InitServices.scene.yaml", "  - { name: TipJar, components: [TipJar] }"),
                   withLine("Views/Registrar.views.yaml", "  - { viewID: TipJarView, isDialog: true }"),
                   {"Views/TipJarView.template.yaml", Template}}};
}

TEST(ExampleFeature, TipsAreGivenByTouchAndSurviveARestart) {
    PlayedGame game(WithTheFeature());
    Spy<TipsChanged> changes;
    ViewManager::Instance().AddView(ViewIdOf("TipJarView"));
    game.Play(R"(
- wait for: { text: 0 in the jar }
- repeat: 2
  steps: [ tap: TipJarView/Panel/Buttons/Yes ]
- wait for: { text: 10 in the jar }
- restart:
)");
    EXPECT_EQ(changes.Count(), 2u);
    EXPECT_EQ(game.Ask(TipsRequest{}).total, 10);
}

}  // namespace
}  // namespace Velmora
