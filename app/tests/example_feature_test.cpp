// The pattern of a feature in one file: messages, a record, a service with its provider, a screen with its tile on the
// HUD, and a script. docs/conventions.md says which file each piece goes into.

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "data/save/protocol_app_save.h"
#include "engine/files/files.h"
#include "engine/ui/control.h"
#include "schema/save/city_levels/city_level_save.h"
#include "screens/states/feature_screens.h"
#include "ui/text/localized_text.h"
#include "ui/views/base_view.h"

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
struct OpenTipJar : BroadcastMessage {};
struct CloseTipJar : BroadcastMessage {};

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

// --- the screen and its template ---
class TipJarView : public BaseCommunicatorView {
public:
    static void Describe(Description& view) {
        using Self = TipJarView;
        view.Add<&Self::total, &Self::give, &Self::close>();
    }
    void OnCreated() override {
        give->clicked.Add(this, [this] { Send(AddTip{.coins = 5}); });
        close->clicked.Add(this, [this] { Broadcast(CloseTipJar{}); });
        Send(TipsRequest{});
    }

private:
    void SetupCommunicatorCallback() override {
        OnAny<TipsResponse, TipsChanged>(
            [this](const auto& tips) { total->SetText(Format("{0} in the jar", tips.total)); });
    }
    Ref<Label> total;
    Ref<Button> give, close;
};

constexpr const char* Template = R"(
template: Interface/Note
components:
  - TipJarView: { total: Panel/Body/Text, give: Panel/Buttons/Yes, close: Panel/Close }
)";

// --- the tile on the HUD ---
constexpr const char* Tile = R"(
      - template: Hud/Tile
        name: TipJar
        components: [ FeatureTile: { opens: TipJarView } ]
        children: [ { name: Icon, components: [ Image: { sprite: Chest } ] } ]
)";

// What a real feature writes into the files themselves: three that it shares with others, and its template.
PlayedGameSetup WithTheFeature() {
    RegisterComponents<TipJar, TipJarView>();
    AddScreen<OpenTipJar, CloseTipJar>({.state = "TipJarUxState", .view = "TipJarView"});
    const auto withLine = [](const std::string& file, const std::string& line, std::string_view before = "") {
        std::string text = ReadFile("content/assets/" + file);
        text.insert(before.empty() ? text.size() : text.find(before), line + "\n");
        return std::pair(file, text);
    };
    return {
        .assets = {withLine("Scenes/InitServices.scene.yaml", "  - { name: TipJar, components: [TipJar] }"),
                   withLine("Views/Registrar.views.yaml", "  - { viewID: TipJarView, layer: BuildInfo }"),
                   withLine("Views/CityHudView.template.yaml", Tile, "      - name: Board\n"),
                   {"Views/TipJarView.template.yaml", Template}}};
}

TEST(ExampleFeature, TipsAreGivenByTouchAndSurviveARestart) {
    PlayedGame game(WithTheFeature());
    Spy<TipsChanged> changes;
    game.Play(R"(
- wait: 1
- tap: CityHudView/Events/TipJar
- wait for: { text: 0 in the jar }
- { expect: screen, is: TipJarUxState }
- repeat: 2
  steps: [ tap: TipJarView/Panel/Buttons/Yes ]
- wait for: { text: 10 in the jar }
- tap: TipJarView/Panel/Close
- { expect: in city, is: true }
- restart:
)");
    EXPECT_EQ(changes.Count(), 2u);
    EXPECT_EQ(game.Ask(TipsRequest{}).total, 10);
}

}  // namespace
}  // namespace Velmora
