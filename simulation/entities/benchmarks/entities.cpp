/*
 * Times the creation of entities from building content inside a running game, for batches of 100
 * and 1000. Contents and templates are fetched once before the loop, so only GameEntity::Create
 * and the growing vector are measured.
 */
#include <benchmark/benchmark.h>

#include "app/testing/played_game.h"
#include "simulation/entities/game_entity.h"
#include "simulation/entities/game_entity_template_service.h"

namespace Velmora {

namespace {

// Building cards, the largest entities. Ten times as many may take twelve times as long.
void BuildEntities(benchmark::State& state) {
    PlayedGame game;
    DatabaseContentByIdRequest request;
    request.Init(TagMatchResultType::MatchFull, UniqueId("Building"));
    const auto contents = game.Ask(request).content;
    const auto& templates = GameEntityTemplateService::Instance()->Templates();
    for (auto _ : state) {
        std::vector<GameEntityPtr> entities;
        for (int i = 0; i < state.range(0); ++i) {
            // Starts over when the contents run out; there must be at least one.
            const CompositeContent& content = *contents[i % contents.size()];
            entities.push_back(GameEntity::Create(*templates.at(content.Identifier().TemplateId()), content));
        }
        // Destroying the entities and letting the game step stay out of the measured time, and
        // each round starts without the last one's entities.
        state.PauseTiming();
        entities.clear();
        game.Step();
        state.ResumeTiming();
    }
}
BENCHMARK(BuildEntities)->Arg(100)->Arg(1000)->Iterations(50)->Unit(benchmark::kMicrosecond);

}  // namespace

}  // namespace Velmora
