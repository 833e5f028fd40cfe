/*
 * Runs the entity layer against a played game and checks what comes out: entities built from
 * templates, modules answering from table rows, reward lookups and price texts. Most tests start a
 * PlayedGame, some with extra rows written as text, request entities by id and question their
 * modules. The local test modules count, fail or throw, and TestTemplates binds them to template
 * names that the extra rows refer to. Logs that a step should cause are announced with ExpectLog
 * before that step runs.
 */
#include <gtest/gtest.h>
#include <map>

#include "app/testing/played_game.h"
#include "core/debug/private_member.h"
#include "core/ids/consts_filter.h"
#include "core/testing/test_game.h"
#include "data/database/database_service.h"
#include "schema/database/building_footprint.h"
#include "schema/database/neighbourhood_upgrade_per_level.h"
#include "simulation/entities/game_entity_template_service.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/entities/weighted_selection_helpers.h"
#include "simulation/modules/auction/auction_price_modules.h"
#include "simulation/modules/auction/auction_settings_modules.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/events/event_modules.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/need_module.h"
#include "simulation/modules/settings/ceremony_queue_module.h"
#include "simulation/modules/shop/shop_offer_module.h"

namespace Velmora {

// Opens the private rows of DatabaseService to this test, which needs them to list all things in
// the tables rather than a few known ids.
PRIVATE_MEMBER(RowsOf, DatabaseService, rows)

namespace {

// Counts its own starts in a static, so one number covers all the entities built from the RECIPE
// template. Whoever measures must reset it, as the frame test does with std::exchange.
struct CountedModule final : Module {
    static inline int built = 0;
    void Start() override { ++built; }
};

// Fails softly, by returning a result from Initialize. ThrowingModule fails hard, from Start. The
// two have different outcomes: the first costs an entity one module, the second costs the whole
// entity.
struct FailingModule final : Module {
    ModuleInitResult Initialize(const CompositeContent&) override {
        return ModuleInitResult::Failure("no luck");
    }
};

struct ThrowingModule final : Module {
    void Start() override { throw StateError("broken module"); }
};

// Declares three templates: RECIPE, DEED and, for a second kind of Deed, BROKEN. DEED pairs the
// failing module with InfoModule to show that the neighbour of a failed module survives.
class TestTemplates final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::Recipe).With<CountedModule>();
        Add(GameEntityTypes::Deed).With<FailingModule, InfoModule>();
        Add(GameEntityTypes::Deed, "BROKEN").With<ThrowingModule>();
    }
};

// Asks for a single entity by id. at(0) throws when the answer is empty, so a wrong id stops the
// test here and not at a later null pointer.
GameEntityPtr Entity(PlayedGame& game, std::string_view id) {
    return game.Ask(RequestEntities({UniqueId(id)})).content.at(0);
}

TEST(Entities, EveryThingWithATemplateBecomesAnEntityWithAllItsModules) {
    PlayedGame game;
    const GameEntityPtr townhouse = Entity(game, "AC_House_s2_Townhouse");
    EXPECT_EQ(townhouse->Require<InfoModule>().Tier(), 2);
    EXPECT_EQ(townhouse->Require<INeedDependent>().GetNeedDependencies().size(), 2u);
    EXPECT_EQ(townhouse->Require<FootprintModule>().GetFootprintSize(), Vector2Int(3, 2));
    EXPECT_TRUE(townhouse->GetModule<UpgradeModule>());  // by its base class
    EXPECT_FALSE(townhouse->GetModule<AuctionPriceModule>());
    EXPECT_TRUE(CeremonyQueueModule::GetModuleFrom(
        game.Ask(RequestEntities({ConstsFilter::GameSettings}, TagMatchResultType::MatchFull))));

    // From here on the whole content is checked: each row with BasicInfos whose template is
    // declared must become an entity. Rows with an undeclared template are left out, since nothing
    // could be built from them.
    const auto& things = RowsOf(*DatabaseService::Instance()).Find(BasicInfos::descriptor);
    const auto& templates = GameEntityTemplateService::Instance()->Templates();
    std::vector<UniqueId> ids;
    for (const auto& thing : things) {
        if (templates.contains(static_cast<const BasicInfos&>(*thing).TemplateIdT()))
            ids.push_back(thing->UniqueIdT());
    }
    // Guards against an empty pass: with no ids the loops below would check nothing and still
    // succeed.
    ASSERT_GT(ids.size(), 150u);
    std::map<std::string, GameEntityPtr> entities;
    for (const GameEntityPtr& entity : game.Ask(RequestEntities(ids)).content)
        entities[entity->ContentId().RawValue()] = entity;
    for (const UniqueId& id : ids) {
        // The index operator puts a null pointer in for an id that brought no entity, and the next
        // assertion then names that id.
        const GameEntityPtr entity = entities[id.RawValue()];
        ASSERT_TRUE(entity) << id.RawValue();
        // Equal counts mean that no module was dropped on the way, as happens to one whose
        // Initialize fails.
        EXPECT_EQ(entity->Modules().size(), templates.at(entity->TemplateId())->Modules().size())
            << id.RawValue();
    }
}

TEST(Entities, AHundredAreBuiltInEachFrameAndABrokenOneCostsOnlyItself) {
    // The sample kind gives its rows the RECIPE template, so the 250 numbered rows added below
    // need no fields. Only Sample_Failing and Sample_Broken name another template.
    std::string tables =
        "kind sample: {like: hidden, id: Sample_$name, template: RECIPE}\n"
        "sample Sample_Failing: {template: DEED}\nsample Sample_Broken: {template: BROKEN}\n";
    std::vector<UniqueId> ids;
    for (int i = 0; i < 250; ++i) {
        ids.emplace_back(Format("Sample_Number{0}", i));
        tables += Format("sample {0}:\n", ids.back());
    }
    // The provider has to be in the world before the game starts, hence the prepare hook. Keep is
    // called on its object before the component is added.
    PlayedGame game({.tables = tables, .prepare = [](Application& application) {
                         SceneObject& object = application.GetWorld().Create("TestTemplates");
                         application.GetWorld().Keep(object);
                         object.Add<TestTemplates>();
                     }});
    game.Step(30);

    Spy<GameEntityByIdResponse> responses;
    responses.Send(RequestEntities(ids));
    std::vector<int> perFrame;
    game.StepUntil([&] {
        // Reads the starts of this frame and sets the counter back to zero. Frames before the
        // first build are skipped, while later frames are recorded even when they built nothing,
        // so a gap between batches would show.
        if (const int built = std::exchange(CountedModule::built, 0); built > 0 || !perFrame.empty())
            perFrame.push_back(built);
        return responses.Heard();
    });
    // Cuts off idle frames after the last batch, or pads with zeros if there were fewer than
    // three. 250 entities at 100 a frame give 100, 100 and 50.
    perFrame.resize(3);
    EXPECT_EQ(perFrame, (std::vector{100, 100, 50}));
    ASSERT_EQ(responses.Last().content.size(), 250u);
    EXPECT_EQ(responses.Last().content.back()->ContentId(), ids.back());

    // No frame is stepped after this request, so the second response must have arrived before Send
    // returned, with all 250 entities and no limit per frame.
    responses.Send(Synchronous(RequestEntities(ids)));
    ASSERT_EQ(responses.Count(), 2u);
    EXPECT_EQ(responses.Last().content.size(), 250u);

    ExpectLog(
        "module of type FailingModule when instantiating a entity with id 'Sample_Failing'.\nReason: no "
        "luck");
    ExpectLog("broken module");
    const auto found = game.Ask(RequestEntities({UniqueId("Sample_Broken"), UniqueId("Sample_Unknown"),
                                                 UniqueId("Sample_Failing")}))
                           .content;
    // Of three ids only Sample_Failing comes back. The throwing module costs Sample_Broken its
    // entity, and the unknown id is left out of the content without failing the request.
    ASSERT_EQ(found.size(), 1u);
    EXPECT_FALSE(found[0]->GetModule<FailingModule>());
    EXPECT_TRUE(found[0]->GetModule<InfoModule>());
}

// RECIPE is the first template declared, so it is the one the log names. Destroying the refused
// provider must not take away templates of the same names that belong to the first, so three
// remain.
TEST(Entities, ASecondProviderOfATemplateIsRefusedAndLeavesTheFirstAlone) {
    TestGame game;
    game.Add<TestTemplates>();
    ExpectLog("TEMPLATE_RECIPE, that already exist in the templates list");
    game.Add<TestTemplates>().Object().Destroy();
    game.Step();
    EXPECT_EQ(GameEntityTemplateService::Instance()->Templates().size(), 3u);
}

TEST(Entities, ModulesAnswerFromTheirRows) {
    PlayedGame game({.tables = R"(
decoration AC_Decoration_s1_Tee: {footprint: [XOX, _X]}
roomContent AuctionHouse_RoomContent_Test:
  RoomContentParameterData:
    - {levelRangeMin: 0, levelRangeMax: 9, priority: -1, numCardsToDisplay: 1, roomAiUniqueId: AuctionHouse_Ai_Timid}
    - {levelRangeMin: 2, levelRangeMax: 6, priority: 2, numCardsToDisplay: 2, roomAiUniqueId: AuctionHouse_Ai_Timid}
    - {levelRangeMin: 4, levelRangeMax: 5, priority: 5, numCardsToDisplay: 3, roomAiUniqueId: AuctionHouse_Ai_Timid}
    - {levelRangeMin: 5, levelRangeMax: 5, priority: 5, numCardsToDisplay: 4, roomAiUniqueId: AuctionHouse_Ai_Timid}
)"});
    const GameEntityPtr tee = Entity(game, "AC_Decoration_s1_Tee");
    // O marks the origin and is itself a covered cell, _ is a free one. In XOX the cells lie at x
    // -1, 0 and 1; in _X the X stands under the O, at (0, 1). The bounds are therefore 3 by 2.
    EXPECT_EQ(tee->Require<FootprintModule>().Footprint(),
              (std::vector<Vector2Int>{{-1, 0}, {0, 0}, {1, 0}, {0, 1}}));
    EXPECT_EQ(tee->Require<FootprintModule>().GetFootprintSize(), Vector2Int(3, 2));

    const GameEntityPtr rooms = Entity(game, "AuctionHouse_RoomContent_Test");
    // Level ranges include both ends, and the highest priority wins. Level 5 fits all four rows;
    // two share priority 5, and the earlier one wins with 3 cards. Levels 1 and 7 fit only the row
    // with priority -1, which is not taken, so they find nothing.
    for (const auto& [level, cards] : {std::pair{1, 0}, {2, 2}, {5, 3}, {6, 2}, {7, 0}}) {
        const auto row = rooms->Require<RoomContentParameterModule>().TryFindParameter(level, 0);
        EXPECT_EQ(row ? row->numCardsToDisplay : 0, cards) << level;
    }

    const GameEntityPtr lot = Entity(game, "AC_Property_Brown_Terrain01");
    const auto& prices = lot->Require<AuctionPriceModule>();
    EXPECT_EQ(prices.CalculateMinimumPrice(3, 1), Currency(CurrencyType::SoftCurrency, 300));
    // A second argument of 99 gives the same price as 10, so large values are accepted and don't
    // raise the price further.
    EXPECT_EQ(prices.CalculateBuyoutPrice(1, 99), prices.CalculateBuyoutPrice(1, 10));

    const GameEntityPtr bracket = Entity(game, "EventBracket_Village");
    EXPECT_GT(bracket->Require<BracketModule>().GetReward(1).Count(), 0);
    // A place far beyond the rewarded ones yields an empty reward, not an error.
    EXPECT_EQ(bracket->Require<BracketModule>().GetReward(100000).Count(), 0);

    // A filter's rarity is held against the tier, its kind against the id.
    const GameEntityPtr townhouse = Entity(game, "AC_House_s2_Townhouse");
    // Business_Rarity2 fails by its kind although the rarity fits, and House_Rarity3 the other way
    // round. Residential is not spelled out in the townhouse's id, so a kind can't be matched by
    // text alone.
    for (const auto& [filter, fits] : {std::pair{"Rarity2", true},
                                       {"Residential_Rarity2", true},
                                       {"AC_House_Rarity2", true},
                                       {"Business_Rarity2", false},
                                       {"House_Rarity3", false},
                                       {"London_House", false}}) {
        EXPECT_EQ(WeightedSelectionHelpers::ValidateFilterForEntity(UniqueId(filter), *townhouse), fits)
            << filter;
    }
}

TEST(Entities, EveryKindOfRewardIsFoundByAllItsNames) {
    for (const RewardKind& kind : RewardKinds) {
        const UniqueId id(kind.id);
        EXPECT_EQ(id.RawValue(), kind.id);
        // Addresses are compared, because a lookup must return the row of the table itself and not
        // an equal copy.
        EXPECT_EQ(&RewardKindOf(id), &kind) << kind.id;
        // None and Nothing are skipped as keys, since they mark a missing name and can't lead back
        // to one row: both the card pack and the token have Nothing as currency.
        if (kind.type != RewardType::None) EXPECT_EQ(&RewardKindOf(kind.type), &kind) << kind.id;
        if (kind.currency != CurrencyType::Nothing) EXPECT_EQ(&RewardKindOf(kind.currency), &kind) << kind.id;
    }
    EXPECT_EQ(RewardKindOf(UniqueId("AC_Pack_Random_VS1")).type, RewardType::CardPack);
    for (const char* id : {"AC_House_s1_Cottage", "Resource_Happiness", ""})
        EXPECT_EQ(&RewardKindOf(UniqueId(id)), &RewardKind::None) << id;
}

TEST(Entities, StorePricesAreWrittenAsTheirCurrencyIs) {
    // 1234.5 has an exact float value, so the expected digits depend on the formatting alone.
    const auto text = [](const char* code) {
        return ShopSimulationTools::TryLocalizeCurrencyString(1234.5f, {.currencyCode = code});
    };
    EXPECT_EQ(text("USD"), "$1,234.50");
    EXPECT_EQ(text("DKK"), "1.234,50\u00A0kr.");
    EXPECT_EQ(text("EUR"), "1.234,50\u00A0€");
    EXPECT_EQ(text("PLN"), "1\u00A0234,50\u00A0zł");
    EXPECT_EQ(text("JPY"), "¥1,234");             // not in full-width letters
    EXPECT_EQ(text("INR"), "INR\u00A01,234.50");  // the fonts lack its sign
    EXPECT_EQ(text("XXX"), std::nullopt);

    const auto fullPrice = [](float factor) {
        return ShopSimulationTools::TryLocalizeFullPrice("Offer", {.price = "5", .currencyCode = "USD"},
                                                         factor);
    };
    // The factor multiplies the price, 5 * 2 = 10, but a factor of 0 leaves it at 5 instead of
    // making the offer free.
    EXPECT_EQ(fullPrice(2), "$10.00");
    EXPECT_EQ(fullPrice(0), "$5.00");
}

}  // namespace

}  // namespace Velmora
