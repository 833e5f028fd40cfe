/*
 * Follows assets from files in a temporary folder through the resource provider to the references
 * that components receive. Ask stands for a component: it sends a request for folders, lets some
 * frames pass and hands over the response of the wanted type. The tests then load, copy, activate
 * and unload through these references, often two to the same loader, to check who keeps an asset
 * loaded and who is told of it. The last one puts a dependent service with its own providers on
 * top.
 */
#include <gtest/gtest.h>

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "assets/resources/resource_dependent_service.h"
#include "core/testing/test_game.h"
#include "engine/files/temporary_folder.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using TextReference = ScriptableObjectResourceReference<std::string>;
// A type of its own gives requests for texts something to ask for by name, as ScenesHaveChanged
// does for scenes.
struct BooksHaveChanged : ScriptableResourcesHaveChanged<std::string> {};

class ResourcesTest : public testing::Test {
protected:
    // Lamp exists as a template and as a text, so that one location has two types. The readme lies
    // directly in the root and, having no folder, must not turn up in the catalogue.
    ResourcesTest() {
        CreateFolder(folder / "Scenes");
        CreateFolder(folder / "Props");
        CreateFolder(folder / "Books/Old");
        WriteFile(folder / "Scenes/Street.scene.yaml", "objects: [ { name: House } ]");
        WriteFile(folder / "Props/Lamp.template.yaml", "name: Lamp\nchildren: [ { name: Bulb } ]");
        WriteFile(folder / "Props/Lamp.txt", "a lamp");
        WriteFile(folder / "Books/Tale.txt", "once");
        WriteFile(folder / "Books/Old/Saga.txt", "long ago");
        WriteFile(folder / "readme.txt", "in no folder");
        Assets& assets = game.application.Get<Assets>();
        assets.AddRoot(folder);
        AddTemplateKind(assets);
        AddSceneKind(assets);
        // Counting the reads shows whether two references share one load. While isBroken is set,
        // only paths with "Tale" fail.
        assets.AddKind<std::string>({".txt"}, [this](const std::string& path) {
            ++reads;
            if (path.find("Tale") != std::string::npos && isBroken) throw AssetError("torn pages");
            return std::make_shared<std::string>(ReadFile(path));
        });
    }

    // Asks as a component would, and answers what came.
    template <class TResponse>
    std::shared_ptr<TResponse> Ask(const std::vector<std::string>& folders, int frames = 20) {
        struct Asker : CommunicatorBehaviour {
            void SetupCommunicatorCallback() override {
                On<ResourcesHaveChangedResponse>([this](auto& response) {
                    // The response is kept beyond the handler, since the test looks at it frames
                    // later. One of another type leaves the answer null.
                    answer = std::dynamic_pointer_cast<TResponse>(Keep(response));
                    ++answers;
                });
            }
            void Ask(const std::vector<std::string>& folders) {
                auto request = Create<RequestCallbackOn<TResponse>>();
                request->Init(folders);
                // Sent twice on purpose: the repeated request must not bring a second answer.
                Send(request);
                Send(request);
            }
            std::shared_ptr<TResponse> answer;
            int answers = 0;
        };
        Asker& asker = game.Add<Asker>();
        asker.Ask(folders);
        game.Step(frames);
        EXPECT_EQ(asker.answers, 1) << "the same request is answered once";
        // Without this the asker would stay in the game and go on listening during later calls.
        asker.Object().Destroy();
        return std::move(asker.answer);
    }

    template <class TReference>
    static std::vector<std::string> Locations(const std::vector<std::shared_ptr<TReference>>& references) {
        std::vector<std::string> locations;
        for (const auto& reference : references) locations.push_back(reference->Loader().Location());
        return locations;
    }

    TestGame game;
    Tracked owner;
    int reads = 0;
    bool isBroken = false;
    const TemporaryFolder folder;
};

using Names = std::vector<std::string>;

TEST_F(ResourcesTest, AnswersHoldWhatLiesInTheFolders) {
    game.Add<AddressedAssetResourceServiceProvider>();
    // What lies in a subfolder comes before the texts of the folder itself; later tests rely on
    // this order when they take Tale as the second reference.
    EXPECT_EQ(Locations(Ask<BooksHaveChanged>({"Books/"})->references),
              (Names{"Books/Old/Saga", "Books/Tale"}));
    // The answer follows the order of the folders in the request.
    EXPECT_EQ(Locations(Ask<BooksHaveChanged>({"Props/", "Books/Old/"})->references),
              (Names{"Props/Lamp", "Books/Old/Saga"}));
    // There is no Books/New, so the path stands for Books and finds both of its texts.
    EXPECT_EQ(Locations(Ask<BooksHaveChanged>({"Books/New/"})->references).size(), 2u)
        << "the deepest folder that there is";
    // When already the first folder is unknown, the answer is empty and not the whole tree.
    EXPECT_EQ(Locations(Ask<BooksHaveChanged>({"Films/"})->references), Names{});
    // Props also holds a text named Lamp and Books holds nothing but texts; the type of the
    // response sorts them out.
    EXPECT_EQ(Locations(Ask<SceneObjectResourcesHaveChanged>({"Props/", "Books/"})->references),
              Names{"Props/Lamp"});
    EXPECT_EQ(Locations(Ask<ScenesHaveChanged>({"Scenes/"})->references), Names{"Scenes/Street"});
}

TEST_F(ResourcesTest, ARestartKeepsTheProviderAndItsLoaders) {
    game.Add<AddressedAssetResourceServiceProvider>("First");
    const auto before = Ask<BooksHaveChanged>({"Books/"});
    game.Add<AddressedAssetResourceServiceProvider>("Second");
    const auto after = Ask<BooksHaveChanged>({"Books/"});
    // The same address means the same loader, so the load state and counts of earlier references
    // stay valid. Two references, not four, show that nothing was stored twice.
    EXPECT_EQ(&before->references.at(0)->Loader(), &after->references.at(0)->Loader());
    EXPECT_EQ(after->references.size(), 2u);
    EXPECT_TRUE(game.application.GetWorld().Find("First"));
    EXPECT_FALSE(game.application.GetWorld().Find("Second"));
}

TEST_F(ResourcesTest, LargeCataloguesComeInOverSeveralFrames) {
    Assets& assets = game.application.Get<Assets>();
    // With the five files in folders this makes 1199 assets.
    for (int i = 0; i < 1194; ++i) {
        assets.Add<int>("Numbers/" + std::to_string(i), std::make_shared<int>(i));
    }
    auto& provider = game.Add<AddressedAssetResourceServiceProvider>();
    // Init and the triage are called by hand, with no frames in between, so that the growth after
    // each call can be seen. The queue gains at most 500 a call: 500, 1000, then the remaining
    // 199.
    provider.Init();
    std::deque<std::shared_ptr<ResourceLoader>> queue;
    std::vector<std::size_t> sizes;
    while (!provider.HasStoredResource()) {
        provider.ResourceTriage(queue);
        sizes.push_back(queue.size());
    }
    EXPECT_EQ(sizes, (std::vector<std::size_t>{500, 1000, 1199})) << "five files lie in folders";
}

TEST_F(ResourcesTest, EachReferenceHoldsTheAssetAndIsCalledBack) {
    game.Add<AddressedAssetResourceServiceProvider>();
    const auto first = Ask<BooksHaveChanged>({"Books/Old/"})->references.at(0);
    const auto second = Ask<BooksHaveChanged>({"Books/Old/"})->references.at(0);
    int calls = 0;
    const auto count = [&](const std::shared_ptr<TextReference>& reference) {
        EXPECT_EQ(*reference->TypedResource(), "long ago");
        ++calls;
    };
    // Both references come from separate answers but share one loader.
    first->SetLoadCompleted(&owner, count);
    second->SetLoadCompleted(&owner, count);
    first->LoadAsync();
    second->LoadAsync();
    // A fresh load never calls back within LoadAsync; the callbacks come with the next frame.
    EXPECT_EQ(calls, 0);
    game.Step();
    EXPECT_EQ(calls, 2) << "also the one that came while it was loading";
    second->LoadAsync();
    EXPECT_EQ(calls, 3) << "at once when it is there";
    // The second reference has loaded twice but holds the asset once, so the count is 2 and not 3.
    EXPECT_EQ(first->Loader().RefCount(), 2);

    first->ManualUnload();
    EXPECT_TRUE(second->IsLoaded());
    {
        // While a handle is out, its reference can't be unloaded by hand. When the block ends the
        // handle goes, and with it the last hold on the asset, as first has already let go.
        const ResourceInstance<std::string> handle = second->GetHandle();
        EXPECT_EQ(handle.Name(), "Saga");
        EXPECT_THROW(second->ManualUnload(), StateError);
    }
    EXPECT_EQ(first->Loader().RefCount(), 0) << "the last copy unloads, where nobody else decides that";
    EXPECT_EQ(first->Loader().Status(), AsyncStatus::Nothing);
    // One read served both references and all three calls.
    EXPECT_EQ(reads, 1);

    // The load is given up before the frame in which it would have been told.
    first->LoadAsync();
    first->ManualUnload();
    game.Step();
    EXPECT_EQ(calls, 3) << "who lets go of a load isn't told of it";
}

TEST_F(ResourcesTest, AFailedLoadIsToldAndCanBeTriedAgain) {
    ExpectLog("torn pages");
    game.Add<AddressedAssetResourceServiceProvider>();
    const auto tale = Ask<BooksHaveChanged>({"Books/"})->references.at(1);
    // Set only after the request: finding the file doesn't read it, so the failure belongs to the
    // load.
    isBroken = true;
    std::vector<AsyncStatus> results;
    tale->SetLoadCompleted(&owner, [&](const std::shared_ptr<TextReference>& reference) {
        results.push_back(reference->Loader().Status());
        // A failed load still gives a handle, with a placeholder for a name.
        EXPECT_EQ(reference->GetHandle().Name(), reference->IsLoaded() ? "Tale" : "#UNDEFINED#");
    });
    // With a callback for this set, the owner decides about unloading. Otherwise the short-lived
    // handle in the callback above would unload the asset as it goes.
    tale->SetUnloadAvailable(&owner, [](const auto&) {});
    tale->LoadAsync();
    game.Step();
    // The failure is remembered and told again at once. Were it told later, the ManualUnload below
    // would have cancelled it.
    tale->LoadAsync();
    isBroken = false;
    // Letting go clears the failure, so that the next LoadAsync reads the file anew, which now
    // succeeds.
    tale->ManualUnload();
    tale->LoadAsync();
    game.Step();
    EXPECT_EQ(results,
              (std::vector{AsyncStatus::LoadingFailed, AsyncStatus::LoadingFailed, AsyncStatus::Loaded}));
}

TEST_F(ResourcesTest, CopiesKeepTheirTemplateLoaded) {
    game.Add<AddressedAssetResourceServiceProvider>();
    auto lamp = Ask<SceneObjectResourcesHaveChanged>({"Props/"})->references.at(0);
    // Taken as a plain reference, so that the loader can be watched after lamp is dropped without
    // holding the asset.
    const ResourceLoader& loader = lamp->Loader();
    EXPECT_THROW(lamp->Instantiate(), StateError);
    lamp->LoadAsync();
    game.Step();
    SceneObject& shown = lamp->Instantiate();
    SceneObject& hiddenParent = game.application.GetWorld().Create("Hidden");
    hiddenParent.SetActive(false);
    // Under an inactive parent the copy isn't activated, so its component has the reference but
    // hasn't counted yet.
    SceneObject& hidden = lamp->Instantiate(&hiddenParent);
    EXPECT_EQ(lamp->InstanceCount(), 1) << "a copy counts from its first activation on";
    hiddenParent.SetActive(true);
    EXPECT_EQ(lamp->InstanceCount(), 2);

    bool isFree = false;
    lamp->SetUnloadAvailable(&owner, [&](const auto&) { isFree = true; });
    // One of two copies goes, so the count falls from 2 to 1 and the template is still in use.
    shown.Destroy();
    EXPECT_FALSE(isFree);
    hidden.Destroy();
    EXPECT_TRUE(isFree);
    EXPECT_EQ(loader.Status(), AsyncStatus::Loaded) << "the owner decides";
    // This was the last reference to the template; dropping it replaces an explicit ManualUnload.
    lamp = nullptr;
    game.Step();
    EXPECT_EQ(loader.Status(), AsyncStatus::Nothing) << "a dropped reference lets go";
}

TEST_F(ResourcesTest, ScenesLoadActivateAndUnload) {
    game.Add<AddressedAssetResourceServiceProvider>();
    const auto street = Ask<ScenesHaveChanged>({"Scenes/"})->references.at(0);
    // A second reference to the same scene plays the part of somebody else who shows it.
    const auto other = Ask<ScenesHaveChanged>({"Scenes/"})->references.at(0);
    int calls = 0;
    const auto count = [&](const auto&) { ++calls; };
    street->SetLoadCompleted(&owner, count);
    other->SetLoadCompleted(&owner, count);
    World& world = game.application.GetWorld();

    street->LoadAsync();
    other->LoadAsync();
    game.Step();
    EXPECT_EQ(calls, 2);
    // Loading alone shows nothing; the objects appear after Activate.
    EXPECT_FALSE(world.Find("House"));
    street->Activate();
    // Activating a second time does no harm to the scene that the first call shows.
    other->Activate();
    game.Step();
    EXPECT_TRUE(world.Find("House"));

    // The other reference still holds the scene, so the loader has nothing to do and the callback
    // is posted for the next frame.
    street->UnloadAsync();
    game.Step();
    EXPECT_EQ(calls, 3) << "told, although somebody else still shows it";
    EXPECT_TRUE(world.Find("House"));
    other->UnloadAsync();
    // Now nobody holds the scene. Its objects take until the next frame to go, and the loader
    // isn't done before that.
    EXPECT_FALSE(other->Loader().IsDone());
    game.Step();
    EXPECT_EQ(calls, 4);
    EXPECT_TRUE(other->Loader().IsDone());
    EXPECT_FALSE(world.Find("House"));
}

// --- services that need assets ---

class Library;
// Counts the responses that reach it, to show which of several providers take part.
struct LibraryProvider : ResourceDependentServiceProvider<Library, LibraryProvider> {
    int Priority() const override { return 0; }
    std::vector<std::string> ResourceKeywords() const override { return {"Books/"}; }
    std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() override {
        auto request = Message::Create<RequestCallbackOn<BooksHaveChanged>>();
        request->Init(ResourceKeywords());
        return request;
    }
    void OnResourceChanged(Library&, const std::shared_ptr<ResourcesHaveChangedResponse>&) override {
        ++answers;
    }
    int answers = 0;
};
class Library : public ResourceDependentService<Library, LibraryProvider> {
public:
    // Static, because the test never creates the service itself and has to set the rule before
    // there is one.
    static inline ServiceProviderUsageRuleType rule;
    ServiceProviderUsageRuleType ServiceProviderUsageRule() const override { return rule; }
};

TEST_F(ResourcesTest, ProvidersOfADependentServiceAskAndAreAnswered) {
    game.Add<AddressedAssetResourceServiceProvider>();
    // With UseFirstValid only the first provider asks and is answered, which gives 1 and 0. With
    // UseAllValid both ask and each sees both answers, which gives 2 and 2.
    for (const auto rule :
         {ServiceProviderUsageRuleType::UseFirstValid, ServiceProviderUsageRuleType::UseAllValid}) {
        Library::rule = rule;
        auto& first = game.Add<LibraryProvider>();
        auto& second = game.Add<LibraryProvider>();
        game.Step(20);
        const bool all = rule == ServiceProviderUsageRuleType::UseAllValid;
        EXPECT_EQ(first.answers, all ? 2 : 1) << "one for each request, seen by all that act";
        EXPECT_EQ(second.answers, all ? 2 : 0);
        // Both have to go before the next round, or the old providers would take part in it.
        first.Object().Destroy();
        second.Object().Destroy();
    }
    // Props/Lamp is split at its folder: the first one becomes the root folder, the file name the
    // id.
    const ResourceInfos infos = RetrieveResourceInfos(*Ask<BooksHaveChanged>({"Props/"})->references[0]);
    EXPECT_EQ(infos.rootFolder, "Props");
    EXPECT_EQ(infos.id, UniqueId("Lamp"));
}

}  // namespace
}  // namespace Velmora
