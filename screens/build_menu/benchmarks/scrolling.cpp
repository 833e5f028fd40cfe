#include <benchmark/benchmark.h>

#include "app/testing/played_game.h"
#include "messages/buffs.h"
#include "messages/cards.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/build_menu/build_menu_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// A frame of the whole game while the strip runs to and fro over its first thirty cards. With 300 cards it may
// cost 1.5 times what it costs with 30.
void FrameOfScrolling(benchmark::State& state) {
    PlayedGame game;
    game.Send(BuildMenuViewEnter{});
    game.Wait(1);
    auto& menu = dynamic_cast<BuildMenuView&>(*ViewManager::Instance().GetView(View::BuildMenuView));
    BuildMenuScrollableMenuTab& tab = *menu.CurrentTab();

    BuildMenuScrollableMenuTab::InitParameters strip{
        .cardSize = {152, 276},
        .slots = {.playerProxy = game.Ask(PlayerProxyRequest{}).playerProxy,
                  .buffController = game.Ask(BuffControllerRequest{}).buffController}};
    strip.cardEntities.assign(state.range(0), tab.Cards().front());
    tab.Initialize(strip);
    tab.Show();
    game.Step(static_cast<int>(state.range(0)) + 60);

    int frame = 0;
    for (auto _ : state) {
        tab.Content().SetAnchoredPosition({-20.0f * std::abs(frame++ % 400 - 200), 0});
        game.Step();
    }
}
BENCHMARK(FrameOfScrolling)->Arg(30)->Arg(300);

}  // namespace

}  // namespace Velmora
