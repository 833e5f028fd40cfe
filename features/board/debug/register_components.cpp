/*
 * Draws debug menu pages for the wheel, its on-screen carousel, the reward days and the card
 * decks, and registers them in one menu section. Draw receives the running service or canvas, so
 * the labels show live state and the buttons act on it directly. Private fields are read through
 * the accessors that PRIVATE_MEMBER declares. Categories, indents and colours are handles kept in
 * local variables, so their scope decides which labels they apply to.
 */
#include <algorithm>
#include <numbers>

#include "core/debug/debug_menu_context.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "core/debug/private_member.h"
#include "core/states/debug/state_machine_view.h"
#include "core/time/time_service.h"
#include "core/util/color_helper.h"
#include "features/board/decks/chance_drummet_service.h"
#include "features/board/start_square/orvane_service_provider.h"
#include "features/board/wheel/card_set.h"
#include "features/board/wheel/screen/carousel_controller.h"
#include "features/board/wheel/screen/stillyard_canvas.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "messages/navigation.h"

namespace Velmora {

namespace {

// Each line declares an accessor under the first name for the field given last, in the class
// between them. The pages call it like a getter, as in CityProviders(service). Renaming such a
// field means changing its line here too.
PRIVATE_MEMBER(CityProviders, StillyardServiceProvider, cityProviders)
PRIVATE_MEMBER(AllEntities, StillyardServiceProvider, allEntities)
PRIVATE_MEMBER(CustomCards, StillyardServiceProvider, customCards)
PRIVATE_MEMBER(WheelFeature, StillyardServiceProvider, feature)
PRIVATE_MEMBER(PaidClaimCost, StillyardServiceProvider, paidClaimCost)
PRIVATE_MEMBER(PaidClaimGainCard, StillyardServiceProvider, paidClaimGainCard)
PRIVATE_MEMBER(OffsetToZero, CarouselController, offsetToZero)
PRIVATE_MEMBER(FlipperBlend, CarouselController, flipperBlend)
PRIVATE_MEMBER(CurrentSpinSpeed, CarouselController, currentSpinSpeed)
PRIVATE_MEMBER(CurrentRotation, CarouselController, currentRotation)
PRIVATE_MEMBER(BrakeForce, CarouselController, brakeForce)
PRIVATE_MEMBER(BrakeDestination, CarouselController, brakeDestination)
PRIVATE_MEMBER(BrakeDistance, CarouselController, brakeDistance)
PRIVATE_MEMBER(BrakingDistance, CarouselController, brakingDistance)

constexpr Color Dimmed{0.5f, 0.5f, 0.5f, 1};

// Shows the wheel's state for the day and lets a tester reset it. The content and date buttons act
// on every city provider the service holds, whereas the card list covers just the current city.
class StillyardMenuPage final : public DebugMenuPageOf<StillyardServiceProvider> {
public:
    StillyardMenuPage() : DebugMenuPageOf("Stillyard") {}

    void Draw(StillyardServiceProvider& service, DebugMenuContext& context) override {
        if (context.AddButton("Open View")) Bus().Broadcast(OpenStillyardView{});
        if (context.AddButton("Reset Stillyard Content")) {
            for (const auto& [city, wheel] : CityProviders(service)) wheel->ResetCardSet();
        }
        for (const char* label : {"Force Date reset", "Force Date to 30s"}) {
            if (!context.AddButton(label)) continue;
            // Date() drops the time of day, so taking off 10 hours lands at 14:00 on the day
            // before, whatever the time is now. At 09:30 on 5 May this gives 14:00 on 4 May, which
            // is then converted to UTC.
            const DateTime yesterday = (TimeService::CurrentTime().Date() - TimeSpan::FromHours(10)).ToUtc();
            for (const auto& [city, wheel] : CityProviders(service)) wheel->SetGenerationDate(yesterday);
        }
        // DrawWheel dereferences the current city's provider, so the page ends here when there is
        // none. The buttons above don't need one and stay usable.
        if (!service.CityProvider()) return;

        if (const auto open = context.AddCategory("City providers")) {
            for (const auto& [city, wheel] : CityProviders(service))
                context.AddLabel(Format("'{0}' - {1} cards", city, wheel->GeneratedCards().size()));
        }
        if (const auto open = context.AddCategory("Entity validation")) DrawEntities(service, context);
        DrawWheel(service, context);
    }

private:
    // Helps to spot content that didn't load: a single entity that is null shows up as "! name =
    // null". Entries of the two lists are dereferenced unchecked, so those must not be null.
    static void DrawEntities(StillyardServiceProvider& service, DebugMenuContext& context) {
        const auto list = [&](const char* title, const std::vector<GameEntityPtr>& entities) {
            const auto open = context.AddCategory(title);
            if (!open) return;
            for (const GameEntityPtr& entity : entities)
                context.AddLabel(Format("- {0}", entity->ContentId()));
        };
        const auto check = [&](const char* name, const GameEntityPtr& entity) {
            context.AddLabel(entity ? Format("> {0}", entity->ContentId()) : Format("! {0} = null", name));
        };
        list("All entities", AllEntities(service));
        check("feature", WheelFeature(service));
        check("paidClaimCost", PaidClaimCost(service));
        check("paidClaimGainCard", PaidClaimGainCard(service));
        list("custom cards", CustomCards(service));
    }

    // Needs a current city provider, which Draw has checked. The day's counters come first because
    // they can be shown without cards; the costs, the coffer and the list wait until cards have
    // been generated.
    static void DrawWheel(StillyardServiceProvider& service, DebugMenuContext& context) {
        const StillyardDay& day = service.CityProvider()->Day();
        const auto& cards = service.CityProvider()->GeneratedCards();
        context.AddLabel(Format("Last claim index: {0}", day.lastClaimIndex));
        context.AddLabel(Format("Next claim index: {0}", day.nextClaimIndex));
        context.AddLabel(Format("Claim Count: {0}", day.claimCount));
        context.AddLabel(Format("Free claim available: {0}", !day.freeClaimConsumed));
        if (cards.empty()) return context.AddLabel("Not Initialized");

        context.AddLabel("Next claim cost: " + ToString(service.NextDrawCost()));
        context.AddLabel("Next reset in " + service.TimeLeftUntilReset().ToString());
        context.AddLabel(Format("Coffer {0}", service.CofferValue()));
        context.DoSpace();
        context.AddLabel("CARDS");
        const auto indent = context.DoIndent(1);
        // Counts the selectable cards up to the current position. Less the claims made, and one
        // more if the free claim is used, it gives the index for GetClaimCost. With no claims yet
        // and three cards, of which the second can't be selected, the index runs 1, 1, 2, so the
        // blocked card repeats the price before it.
        int selectable = 0;
        // The position runs through the win order, and the value found there is the card's index
        // in the card list. The label prints that index, while ColorOf compares the position with
        // the claim indices.
        for (int position = 0; position < std::ssize(day.winOrder); ++position) {
            const GameEntity& card = *cards[day.winOrder[position]];
            selectable += CanCardBeSelected(card);
            const Currency price = service.GetClaimCost(selectable - day.freeClaimConsumed - day.claimCount);
            const auto color =
                context.DoColor(CanCardBeSelected(card) ? ColorOf(day, position) : Color{1, 0, 0, 1});
            context.AddLabel(
                Format("[{0:00}]({1}) {2}", day.winOrder[position], ToString(price), card.ContentId()));
        }
    }

    // The comparisons run from the far end of the win order backwards. With a last claim at 2 and
    // the next at 5, positions 0 to 2 are dimmed, 3 and 4 green, 5 light blue and 6 onwards white.
    // When the next claim directly follows the last, no position is green.
    static Color ColorOf(const StillyardDay& day, int position) {
        if (position > day.nextClaimIndex) return White;
        if (position == day.nextClaimIndex) return ColorHelper::blue::light25;
        return position > day.lastClaimIndex ? Color{0, 1, 0, 1} : Dimmed;
    }
};

class StillyardViewMenuPage final : public DebugMenuPageOf<StillyardCanvas> {
public:
    StillyardViewMenuPage() : DebugMenuPageOf("Stillyard View") {}

    void Draw(StillyardCanvas& canvas, DebugMenuContext& context) override {
        // The page stays blank while the canvas has no controller; the carousel and the state
        // machine are read only after this check.
        if (!canvas.Controller()) return;
        if (const auto open = context.AddCategory("Spinning")) DrawRing(canvas.Carousel(), context);
        FiniteStateMachineDebugExtensions::Draw<StillyardTrigger>(canvas.StateMachine(), context);
    }

private:
    static void DrawRing(CarouselController& ring, DebugMenuContext& context) {
        context.AddLabel(Format("Flipper offsetToZero: {0:0.00}", OffsetToZero(ring)));
        context.AddLabel(Format("Flipper blend: {0:0.00}", FlipperBlend(ring)));
        context.AddLabel(Format("currentSpinSpeed = {0:0.00}", CurrentSpinSpeed(ring)));
        context.AddLabel(Format("currentRotation = {0:0.00}", CurrentRotation(ring)));
        context.DoSpace();
        context.AddLabel(Format("brakeForce = {0:0.00}", BrakeForce(ring)));
        context.AddLabel(Format("brakeDestination = {0:0.00}", BrakeDestination(ring)));
        context.AddLabel(Format("brakeDistance = {0:0.00}", BrakeDistance(ring)));
        context.AddLabel(Format("brakingDistance = {0:0.00}", BrakingDistance(ring)));
        context.AddLabel("CARDS");

        // Sorts plain pointers, so the ring's own order stays as it is. The ring keeps ownership,
        // and the pointers are not kept beyond this call.
        std::vector<const CardProxy*> sortedCards;
        for (const auto& card : ring.CardInstances()) sortedCards.push_back(card.get());
        std::ranges::sort(sortedCards, {}, &CardProxy::cardOffset);
        const auto indent = context.DoIndent(1);
        constexpr float Pi = std::numbers::pi_v<float>;
        for (const CardProxy* card : sortedCards) {
            // The remainder folds the rotation into the range from -Pi to Pi, so full turns don't
            // matter and the distance is the shorter way round. A rotation of 6.0 gives |6.0 -
            // 6.28|, about 0.28.
            const float fromFront = std::abs(std::remainder(card->Rotation(), 2 * Pi));
            // Fades from 1 at the front to 0.5 at half a card's share of the circle, and stays
            // there beyond it. With 8 cards that half share is about 0.39, so a card 0.196 away
            // gets 0.75. An empty ring never reaches the division.
            const float light = 1 - std::min(1.0f, fromFront / (Pi / sortedCards.size())) / 2;
            const auto color = context.DoColor({light, light, light, 1});
            // The marker uses a fixed 0.9 radians whatever the number of cards, so several
            // neighbours can carry it at once. The rotation is printed as stored, with full turns
            // included.
            context.AddLabel(Format("{0}{1}: {2:0.00}", fromFront < 0.9f ? ">" : "[",
                                    card->Card().Entity()->ContentId(), card->Rotation()));
        }
    }
};

class OrvaneDebugMenuPage final : public DebugMenuPageOf<OrvaneServiceProvider> {
public:
    OrvaneDebugMenuPage() : DebugMenuPageOf("Orvane") {}

    void Draw(OrvaneServiceProvider& provider, DebugMenuContext& context) override {
        // The reward index starts at 0, so index 0 reads as day 1.
        context.AddLabel(Format("Day : {0} / 7", provider.CurrentRewardIndex() + 1));
        if (context.AddButton("GoToNextDay", "Go To Next Day")) provider.ClockHandler().ResetDay();
    }
};

class ChanceDrummetServiceEntryMenuPage final : public DebugMenuPageOf<ChanceDrummetService> {
public:
    ChanceDrummetServiceEntryMenuPage() : DebugMenuPageOf("Card Decks") {}

    void Draw(ChanceDrummetService& service, DebugMenuContext& context) override {
        context.AddHeader("Next draw per city saved:");
        // The service returns a copy of the map, so resetting a city inside the loop doesn't
        // disturb the iteration. The copy is empty while there is no player proxy, which
        // ResetDrawTime would dereference.
        for (const auto& [city, state] : service.NextDrawPerCityDateTime()) {
            const auto open = context.AddCategory(city.RawValue());
            if (!open) continue;
            context.AddLabel("Next draw time: " + state.dateTime.ToString());
            // The city goes into the button's id because the visible text is the same for every
            // city.
            if (context.AddButton(city.RawValue() + "-Clear", "Clear reset draw:"))
                service.ResetDrawTime(city);
        }
    }
};

}  // namespace

// The pages sit in an unnamed namespace, so other files reach them through this function. A new
// page has to be added to the list here to appear in the menu.
void RegisterFeaturesBoardDebugComponents() {
    RegisterDebugPages<StillyardMenuPage, StillyardViewMenuPage, OrvaneDebugMenuPage,
                       ChanceDrummetServiceEntryMenuPage>("EVNT:Events");
}

}  // namespace Velmora
