/*
 * Carries out the small jobs that wait in the city, each as one function that looks for a sign on
 * the HUD or in the world, opens what belongs to it and taps through. CityErrands lists them in
 * the order of their urgency, and TravelTo leads to another city by way of the world map. The
 * functions keep no state between calls and read the screen anew. What they return is not success
 * but whether another try in this sitting is worth it, so several return false even after they
 * have got something. Any wait in them can end with TimeIsUp.
 */
#include "app/player/errands.h"

#include "app/player/hands.h"
#include "app/player/observe.h"
#include "core/ids/consts_filter.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "features/citizens/bubbles/peep_thought_bubbles.h"
#include "screens/build_menu/need_shortcut_card_slot.h"
#include "simulation/modules/missions/mission_objective.h"
#include "store/views/card_shop/card_pack_item.h"
#include "ui/widgets/stick_world_position_on_ui.h"

namespace Velmora {

namespace {

using Observe::InView;
using Observe::OnHud;

// False means that the button could not be tapped or that the view did not open within 3 seconds.
// The pause after that gives the view time to settle before its contents are touched.
bool Open(PlayerHands& hands, std::string_view hudButton, ViewId view) {
    if (!hands.Tap(OnHud(hudButton)) || !hands.WaitUntil([&] { return Observe::IsOpen(view); }, 3))
        return false;
    hands.Wait(0.8);
    return true;
}

void UnfoldSquares(PlayerHands& hands) {
    if (!OnHud("Events/Board/Squares") && hands.Tap(OnHud("Events/Board/Burger"))) hands.Wait(0.6);
}

// The drawer opens a single thing at once.
bool OpenSquare(PlayerHands& hands, std::string_view tile, ViewId view) {
    UnfoldSquares(hands);
    // The tap that unfolds the squares may have opened the view already. Then there is no tile
    // left to tap, and just the pause that Open would have made remains.
    if (!Observe::IsOpen(view)) return Open(hands, tile, view);
    hands.Wait(0.8);
    return true;
}

bool TakeFreePack(PlayerHands& hands) {
    hands.Tap(OnHud("Events/FreePack/Ready"));
    return false;
}

// The free turn, and for a mission also the one for a video.
bool TurnWheel(PlayerHands& hands) {
    const auto wheel = Observe::First<StillyardServiceProvider>();
    if (!wheel || !OnHud("Events/Board")) return false;
    const MissionObjective* const collect = Observe::OpenObjective("Collect");
    const bool isAskedFor = collect && collect->TargetGoal() == ConstsFilter::Stillyard;
    const bool isFree = wheel->HasFreeClaimAvailable();
    // With a free turn the errand goes on in any case. Without one it needs both a mission that
    // collects from the wheel and a turn for a video; if either is missing, the wheel is left
    // alone.
    if (!isFree && !(isAskedFor && wheel->HasAdClaimAvailable())) return false;
    if (!OpenSquare(hands, "Events/Board/Squares/Wheel", View::StillyardView)) return false;
    // The free turn goes first, even when the mission would also accept the one for a video.
    const UniqueId button(isFree ? "StillyardClaimPaid" : "StillyardClaimAd");
    if (hands.WaitUntil([&] { return hands.TapId(button); }, 3))
        hands.WaitUntil([] { return Observe::Is("ring shows the won card"); }, 30);
    // This is tried even if the turn did not start or the ring took too long, so a card that still
    // waits to be claimed is picked up too.
    hands.WaitUntil([&] { return hands.Tap("Screen/Claim"); }, 5);
    return false;
}

bool DrawFromDecks(PlayerHands& hands) {
    // Either sign is enough to go on, as squares that are already unfolded may stand in for the
    // burger's count. The count on the decks themselves then decides.
    if (!OnHud("Events/Board/Burger/Count") && !OnHud("Events/Board/Squares")) return false;
    UnfoldSquares(hands);
    if (!OnHud("Events/Board/Squares/Decks/Count") ||
        !Open(hands, "Events/Board/Squares/Decks", View::ChanceDrummetView))
        return false;
    // The gifts can be cards, which are scarcer than coins.
    if (hands.Tap(InView(View::ChanceDrummetView, "Panel/Body/Drummet/Draw")))
        hands.WaitUntil([&] { return hands.Tap("DrummetCard/Reveal/Place/Below/Claim"); }, 5);
    return false;
}

// The free capsule, the one for a video, and those for tokens: their buttons have a badge.
bool OpenFreeCapsule(PlayerHands& hands) {
    if (!OnHud("Tiles/Shop/Badge") || !Open(hands, "Tiles/Shop", View::GameStoreCardShopView)) return false;
    for (const auto& item : Application::Current().GetWorld().FindAll<GameStoreCardPackItem>()) {
        // An item without an active badge is passed over, and so is one whose button can't be
        // tapped, for instance because it is covered.
        if (!item->Object().Find("Buy/Badge")->IsActive() || !hands.Tap(item->Object().Find("Buy"))) continue;
        if (!hands.WaitUntil([] { return Observe::IsOpen(View::GameStoreGetItemsCeremonyView); }, 10))
            return false;
        hands.Wait(0.2);
        hands.robot.PressBack();
        // Another capsule may have a badge as well, so the errand asks to be run again.
        return true;
    }
    return false;
}

bool AcceptThanks(PlayerHands& hands) {
    const auto wishes = Observe::First<PeepThoughts>();
    if (!wishes) return false;
    const auto happy =
        std::ranges::find_if(wishes->Bubbles(), [](const auto& bubble) { return bubble->IsSatisfied(); });
    if (happy == wishes->Bubbles().end()) return false;
    // The bubble can vanish while the city is being dragged. The reference is therefore taken
    // before and tested again after the pan.
    const Ref<SceneObject> bubble = &(*happy)->Object();
    hands.PanTo(bubble->Get<StickWorldPositionOnUI>()->WorldPosition());
    return bubble && hands.Tap(bubble->Find("Cloud"));
}

// The first of the list helps most.
bool TapFirstHelpfulCard(PlayerHands& hands) {
    // The cards are put in order by their place on the screen, so that the first is the leftmost.
    auto slots = Application::Current().GetWorld().FindAll<NeedShortcutCardSlot>();
    std::ranges::sort(slots, {},
                      [](const auto& slot) { return slot->Object().GetRect()->AnchoredPosition().x; });
    for (const auto& slot : slots) {
        // A card may offer several ways. They are tried in this order, and a button that is active
        // but can't be tapped gives way to the next one, then to the next card.
        for (const char* button : {"Build", "Move", "Upgrade"}) {
            if (const auto offer = slot->Object().Find(button); offer->IsActive() && hands.Tap(offer))
                return true;
        }
    }
    return false;
}

// The way that the citizen's words lead. Lots are won at auctions.
bool SeeToWish(PlayerHands& hands) {
    const auto wishes = Observe::First<PeepThoughts>();
    if (!wishes) return false;
    // Wishes for an upgrade are passed over, and so are those already satisfied, which
    // AcceptThanks looks after.
    const auto open = std::ranges::find_if(wishes->Bubbles(), [](const auto& bubble) {
        return !bubble->IsSatisfied() && bubble->Key().kind != PeepThoughtKind::PropertyUpgrade;
    });
    if (open == wishes->Bubbles().end()) return false;
    // Copied out of the list, which may change during the pan. The copy is tested before it is
    // used again.
    const Ref<PeepThoughtBubbleVisual> bubble = *open;
    hands.PanTo(bubble->Object().Get<StickWorldPositionOnUI>()->WorldPosition());
    if (!bubble || !hands.Tap(bubble->Object().Find("Cloud")) ||
        !hands.WaitUntil([&] { return hands.Tap("PeepThoughtDialogueView/Panel/Bubble/Buttons/Accept"); },
                         3) ||
        !hands.WaitUntil([] { return Observe::IsOpen(View::NeedShortcutView); }, 3))
        return false;
    hands.Wait(0.8);
    if (!TapFirstHelpfulCard(hands)) return false;
    // If the tapped card puts no building in the hand, this second just passes and there is
    // nothing to confirm.
    hands.WaitUntil([] { return bool(Observe::BuildingInHand()); }, 1);
    if (Observe::BuildingInHand()) hands.TapId(UniqueId("BuildConfirmButton"));
    return false;  // who gives up a shop for another may want it back at once
}

// Opening the leaderboard is all that is done here, and the view stays open for whoever looks at
// the screen next.
bool ClaimRace(PlayerHands& hands) {
    if (OnHud("Events/Race/Badge")) Open(hands, "Events/Race", View::LeaderboardView);
    return false;
}

}  // namespace

std::span<const CityErrand> CityErrands() {
    // Static, because the returned span points into this array and must outlive the call.
    static constexpr CityErrand Errands[] = {
        {"problems", SolveCityProblem}, {"rent", CollectAllRent},  {"free pack", TakeFreePack},
        {"wheel", TurnWheel},           {"decks", DrawFromDecks},  {"capsules", OpenFreeCapsule},
        {"wishes", AcceptThanks},       {"new wishes", SeeToWish}, {"race", ClaimRace},
        {"auction", BidAtAuction}};
    return Errands;
}

void TravelTo(PlayerHands& hands, std::string_view city) {
    if (!Open(hands, "Tiles/World", View::WorldMapHudView)) return;
    const auto hasLeft = [] { return !Observe::IsOpen(View::WorldMapHudView); };
    if (!hands.WaitUntil(
            [&] { return hands.Tap(InView(View::WorldMapHudView, Format("Selection/{0}", city))); }, 3))
        return;
    // A city without wealth is entered at the first tap.
    hands.WaitUntil([&] { return hasLeft() || hands.TapId(UniqueId("WorldMapGoButton")); }, 3);
    // The wait before also ends when the button is tapped, with the map still open, so the
    // departure itself is awaited here.
    hands.WaitUntil(hasLeft, 5);
}

}  // namespace Velmora
