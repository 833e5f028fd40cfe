/*
 * Lets the robot play the game by itself for a given time or until a value reaches its goal. Each
 * "play on" step builds a fresh player, which loops over the same round: test the goal, watch for
 * a standstill, take one turn, pause. A turn decides from what it reads at that moment, partly as
 * text from the robot's values and partly from the live scene, and then touches one thing. Pauses
 * go through Wait, which throws when the time is up and so leaves a turn at any depth. What to buy
 * or build comes from NextWish and SitesFor.
 */
#include "features/tutorials/robot/play_on.h"

#include <fmt/format.h>

#include "engine/base/log.h"
#include "engine/rendering/display.h"
#include "engine/robot/robot.h"
#include "engine/robot/steps.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "features/tutorials/robot/wishes.h"
#include "features/tutorials/tutorial_service.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_popup.h"
#include "features/tutorials/ux/tutorial_ux_manager.h"
#include "simulation/cards/card_inventory_service.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr double LongestWithoutProgress = 60;  // seconds of play
constexpr double Absence = 240;                // while there is nothing to do but wait for rent
constexpr double Glance = 0.5;                 // between two touches

const TutorialServiceProvider* Tutorials() {
    const auto service = TutorialService::ExistingInstance();
    return service ? service->GetFirstValidProvider() : nullptr;
}

// A value that has no text at the moment reads as "", which differs from the "none" that some
// values give.
std::string Read(std::string_view value) {
    return RobotWords::FindValue(value)().Text().value_or("");
}

// A missing number counts as 0 and fractions are cut off, so an unavailable amount of coins makes
// everything with a price look too dear.
std::uint64_t ReadNumber(std::string_view value) {
    return static_cast<std::uint64_t>(RobotWords::FindValue(value)().Number().value_or(0));
}

Vector2 ScreenSize() {
    return Application::Current().Get<Display>().Size();
}

// The doubled braces come out as single ones, so the result is a text such as "{ id: ... }" that
// Reach parses into a target.
std::string ById(const UniqueId& id, Tag kind) {
    return Format("{{ id: {0} }}", UniqueId(id).AddTag(kind));
}

std::string Cell(const UniqueId& lot, const Vector2Int& cell) {
    return Format("{{ cell: [{0}, {1}], lot: {2} }}", cell.x, cell.y, lot);
}

// Plays like a newcomer, one touch at a time and without a memory, so that it can begin at any moment: it does what
// a tutorial points at, leaves screens by their main button, and in the city works on the running mission.
class AutoPlayer {
public:
    // The deadline is fixed here: a step that asks for 300 and starts at 20 s of robot time ends
    // at 320.
    AutoPlayer(Robot& robot, const TextNode& step)
        : robot(robot), step(step), end(robot.Time() + SubjectOf(step).AsNumber()) {}

    // The goal is tested before each turn, so a goal that is already met costs no touch. Running
    // out of time is the normal end of a step without "until", and a failure of one that has it.
    void Run() {
        try {
            while (!HasArrived()) {
                WatchProgress();
                if (robot.Host().WhyNotPlayable().empty()) TakeTurn();
                // Also reached when the game is not playable; it lets time pass, and without it
                // the loop would spin in place.
                Wait(Glance);
            }
        } catch (const TimeIsUp&) {
            if (const TextNode* until = step.Find("until"))
                step.Fail(Format("the time is up, and '{0}' is {1}", until->Word(), Read(until->Word())));
        }
    }

private:
    // Thrown by Wait and caught in Run, so the methods between them need no check of the clock.
    struct TimeIsUp {};

    // Without "until" the player never arrives and plays until the deadline. With "at least" the
    // value is compared as a number, so "at least: 500" is met by 500 and by 620; otherwise it
    // must equal the text of "is" exactly, and "is" is then required.
    bool HasArrived() const {
        const TextNode* const until = step.Find("until");
        if (!until) return false;
        if (const TextNode* least = step.Find("at least"))
            return ReadNumber(until->Word()) >= least->AsNumber();
        return Read(until->Word()) == step.Require("is").Word();
    }

    // Progress is a change in one of these four values, noticed while the game is playable. Coins
    // are logged but left out of the comparison, so a changing purse alone doesn't count. If the
    // last progress was at 100 s, the step fails at the first look after 160 s.
    void WatchProgress() {
        std::string state;
        for (const char* value : {"wealth", "running mission", "claimable mission", "tutorial"})
            state += Format("{0}: {1}, ", value, Read(value));
        if (state != lastState && robot.Host().WhyNotPlayable().empty()) {
            WriteLog(LogSeverity::Info, fmt::format("{:.0f} s played, {:.0f} s away. {}coins: {}",
                                                    robot.Time(), timeAway, state, Read("coins")));
            lastState = state;
            lastProgress = robot.Time();
        }
        if (robot.Time() - lastProgress > LongestWithoutProgress)
            step.Fail("the player is stuck with " + state + "screen: " + Read("screen"));
    }

    // The order matters. A building in hand is dealt with before everything but an open talk, and
    // the contract before the tutorial. FollowTutorial returns false to pass the turn on, as does
    // UseBuildMenu, and LeaveScreen is the last resort.
    void TakeTurn() {
        if (Read("building in hand") != "none" && !Read("building in hand").empty() && !IsTalking())
            return PutDown();
        if (ViewManager::Instance().IsViewActive(View::PlayerProfileView)) return SignContract();
        if (FollowTutorial()) return;
        if (Read("in city") == "true") return PlayInCity();
        if (ViewManager::Instance().IsViewActive(View::BuildMenuView) && UseBuildMenu()) return;
        LeaveScreen();
    }

    // --- tutorials ---

    static Ref<TutorialUxManager> ShownTutorial() {
        const auto manager = Application::Current().GetWorld().FindFirst<TutorialUxManager>();
        return manager && manager->IsShown() ? manager : nullptr;
    }

    // Talking means that a shown popup has an active continue button; a popup without one leaves
    // the player free to act.
    static bool IsTalking() {
        const auto manager = ShownTutorial();
        return manager && manager->CurrentPopupView() &&
               manager->CurrentPopupView()->Popup().ContinueButton().IsActive();
    }

    // True means that this turn is used up, even if only by waiting. False hands it to the rest of
    // TakeTurn.
    bool FollowTutorial() {
        const auto manager = ShownTutorial();
        if (Read("tutorial") == "none") return false;
        // A sequence runs but shows nothing. In the city the player waits for it; on another
        // screen the turn passes on, so that the screen can be used or left.
        if (!manager) return Read("in city") == "true";
        if (IsTalking()) return Touch(manager->CurrentPopupView()->Popup().ContinueButton());
        for (const auto* pointers :
             {&manager->Gestures().ActiveGestures(), &manager->Arrows().ActiveArrows()}) {
            // Only the newest pointer of each list counts, and gestures are tried before arrows.
            if (pointers->empty() || !pointers->back().target || !pointers->back().object->IsActive())
                continue;
            // Copied because the list may change during the wait below, which would leave a
            // reference dangling. For the same reason object and target are tested again
            // afterwards.
            const TutorialPointer pointer = pointers->back();
            Wait(Glance);  // the camera may be on its way
            if (!pointer.object) return true;
            return pointer.target && Touch(*pointer.target, pointer.kind.RawValue() == "Drag");
        }
        // A hint that points at nothing leaves the way to the player.
        const TutorialStep* const current = Tutorials()->CurrentTutorial()->CurrentStep();
        // A step without an exit condition gives the player nothing to fulfil, so the turn is
        // spent waiting. One with a condition returns false, and the player works on it by
        // ordinary play.
        return current && !current->ExitCondition();
    }

    // The contrary player first tries everything else.
    void Stray(const Vector2& meant) {
        // Six tries: the odd ones tap a random button if there is one, the fifth drags from a
        // random point to the middle of the screen, and the others tap a random point.
        Random& random = robot.GetRandom();
        for (int i = 0; i < 6; ++i) {
            // Skipping would be too easy.
            const auto manager = ShownTutorial();
            const auto popup = manager ? manager->CurrentPopupView() : nullptr;
            // Without a popup this falls back to the meant point, so the second distance test
            // merely repeats the first.
            const Vector2 skip = popup ? Target::LookAtObject(popup->Popup().SkipButton()).point : meant;
            const auto isElsewhere = [&](const Vector2& at) {
                return glm::distance(at, meant) > 70 && glm::distance(at, skip) > 70;
            };
            const float x = random.Range(0.0f, ScreenSize().x - 1);
            const Vector2 point(x, random.Range(0.0f, ScreenSize().y - 1));
            // Collected anew in each round, since the tap before may have changed the screen.
            const std::vector<Ref<Button>> buttons = TouchableButtons();
            if (i % 2 == 1 && !buttons.empty()) {
                const Vector2 other =
                    Target::LookAtObject(buttons[random.Range(0, int(buttons.size()))]->Object()).point;
                if (isElsewhere(other)) robot.Tap(other);
            } else if (i == 4) {
                robot.Press(point);
                robot.MoveTo(ScreenSize() / 2.0f, 0.3);
                robot.Lift();
            } else if (isElsewhere(point)) {
                robot.Tap(point);
            }
            Wait(0.2);
        }
    }

    // Returns false only if the object can't be reached. A contrary player alternates during a
    // tutorial: the first touch strays and leaves the object alone, the next one does as told.
    // Reachability is tested first, so that a failed touch doesn't use up the alternation.
    bool Touch(SceneObject& object, bool drags = false) {
        if (!Target::ReachObject(object).problem.empty()) return false;
        if (step.Find("contrary") && Read("tutorial") != "none" && (strays = !strays)) {
            Stray(Target::LookAtObject(object).point);
            return true;
        }
        TakePicture();
        const Vector2 point = Target::LookAtObject(object).point;
        if (!drags) {
            robot.Tap(point);
            return true;
        }
        // A drag ends at the middle of the width and 60% of the height, and is held there for 0.3
        // s before the finger lifts.
        robot.Press(point);
        robot.MoveTo({ScreenSize().x * 0.5f, ScreenSize().y * 0.6f}, 0.8);
        Wait(0.3);
        robot.Lift();
        return true;
    }

    // --- the city ---

    void PlayInCity() {
        if (Read("claimable mission") != "none") return void(Tap("{ id: MissionMenuButton }"));
        const std::optional<Wish> wish = NextWish();
        if (!wish) return;
        // With 300 coins and a wish for 500 the player goes for rent. A lot is bought by tapping
        // its first cell; building and upgrading only open the menu here, and UseBuildMenu goes on
        // in a later turn.
        if (wish->kind == Wish::Kind::CollectRent || wish->price > ReadNumber("coins")) return CollectRent();
        if (wish->kind == Wish::Kind::BuyLot)
            Tap(Cell(wish->card->ContentId(), {0, 0}));
        else
            Tap("{ id: BuildingSelectionButton }");
    }

    void CollectRent() {
        constexpr std::uint64_t WorthIt = 100;
        // Below 100 it isn't worth collecting, so the player goes away and lets rent build up. The
        // flag from the last round has the same effect once and is cleared as it is read; it isn't
        // read at all if the first test is true.
        if (ReadNumber("rent to collect") < WorthIt || std::exchange(hasJustCollected, false)) {
            robot.Host().Away(Absence);
            timeAway += Absence;
            // An absence counts as progress, or the long waits for rent would be taken for a
            // standstill.
            lastProgress = robot.Time();
            return;
        }
        for (const UniqueId& lot : LotsWithBuildings()) {
            // The lot must be reachable before its rent is tapped. The operator |= doesn't
            // short-circuit, so later lots are still visited after one tap has succeeded.
            if (Reach(Cell(lot, {3, 2}))) hasJustCollected |= Tap(ById(lot, Tags::WorldDoober));
        }
        Wait(2);
        // The flag survives only if the next wish is still too dear: with 300 coins after the
        // round and a price of 500, the next turn goes away instead of tapping again. A wish to
        // collect rent has price 0 and so clears it.
        hasJustCollected &= NextWish() && NextWish()->price > ReadNumber("coins");
    }

    // False sends TakeTurn on to LeaveScreen, which gets the player out of the menu when there is
    // nothing to claim, afford or build in it.
    bool UseBuildMenu() {
        const std::optional<Wish> wish = NextWish();
        if (!wish || Read("claimable mission") != "none" || wish->price > ReadNumber("coins")) return false;
        if (wish->kind != Wish::Kind::Build && wish->kind != Wish::Kind::Upgrade) return false;
        const UniqueId& card = wish->card->ContentId();
        if (Tap(ById(card, wish->kind == Wish::Kind::Build ? Tags::MenuBuild : Tags::MenuUpgrade)))
            return true;
        // Reached when the card's own button can't be tapped, so its tab is opened for a later
        // turn. A Business card passes House and Hotel and stops at 3, giving
        // "BuildMenuType3Button".
        int tab = 1;
        for (const Tag type : {Tags::House, Tags::Hotel, Tags::Business, Tags::Decoration}) {
            if (UniqueId::Match(type, card).MatchFully()) break;
            ++tab;
        }
        return Tap(Format("{{ id: BuildMenuType{0}Button }}", tab));
    }

    void PutDown() {
        const std::string building = Read("building in hand");
        const std::vector<BuildingSite> sites =
            SitesFor(*CardInventoryService::Instance()->FindCard(UniqueId(building)));
        if (sites.empty()) return void(Tap("{ id: BuildingPlacementCancel }"));
        // Each attempt moves on to the next site and starts over after the last: with three sites
        // the indices go 0, 1, 2, 0. A confirmed placement resets the count, so the next building
        // begins with the best site.
        const BuildingSite& site = sites[failedDrops++ % sites.size()];
        if (const std::optional<Vector2> grip = Reach(Format("{{ building: {0} }}", building))) {
            TakePicture();
            robot.Press(*grip);
            // A short first move starts the drag. The site is looked up only after it, with the
            // finger still down, so its point on the screen is the current one. If it can't be
            // reached, the building is dropped where it is.
            robot.MoveTo(*grip + Vector2(0, 30), 0.2);
            if (const std::optional<Vector2> place = Reach(Cell(site.lot, site.cell)))
                robot.MoveTo(*place, 0.4);
            Wait(0.4);
            robot.Lift();
            Wait(Glance);
        }
        if (Read("placement") == "Success" && Tap("{ id: BuildConfirmButton }")) failedDrops = 0;
    }

    // --- other screens ---

    static std::vector<Ref<Button>> TouchableButtons() {
        std::vector<Ref<Button>> buttons = Application::Current().GetWorld().FindAll<Button>();
        // Keeps the buttons that would answer a finger: active, enabled, interactable and not out
        // of reach.
        std::erase_if(buttons, [](const Ref<Button>& button) {
            return !button->IsActiveAndEnabled() || !button->IsInteractable() ||
                   !Target::ReachObject(button->Object()).problem.empty();
        });
        return buttons;
    }

    // The one screen that wants more than taps.
    void SignContract() {
        // Looks for the closing buttons first and fills in the form only if neither can be tapped.
        // The name is written only into an empty field, so repeated turns leave it alone.
        if (Tap("Buttons/Yes") || Tap("PlayerProfileView/Signed")) return;
        const auto field = Application::Current().GetWorld().FindFirst<InputField>();
        if (field && field->Text().empty() && Touch(field->Object())) field->SetText("Robot");
        if (Tap("Content/Kettle")) Tap("Form/Sign");
    }

    void LeaveScreen() {
        // The order of the names below is the order of preference, whatever the order of the
        // buttons on the screen.
        const std::vector<Ref<Button>> buttons = TouchableButtons();
        // Close goes before Next: a panel's arrows lead round and round.
        for (const char* name :
             {"No", "Continue", "Claim", "Collect", "Button", "Hurry", "Close", "Next", "Cancel"}) {
            const auto found =
                std::ranges::find(buttons, name, [](const auto& button) { return button->Object().Name(); });
            if (found != buttons.end()) return void(Touch((*found)->Object()));
        }
        // What has no such button goes on by itself or with a tap anywhere, or is left with the back key.
        if (++idleTurns % 4 != 0) return;
        TakePicture();
        if (idleTurns % 40 == 0)
            robot.PressBack();
        else
            robot.Tap(ScreenSize() * Vector2(0.5f, 0.55f));
    }

    // --- fingers ---

    std::optional<Vector2> Reach(const std::string& text) {
        constexpr int MostFrames = 40;
        const Target target(TextNode::Parse(text, "play on"));
        std::optional<Vector2> before;
        // Waits for the target to come to rest: a point is accepted only when it lies less than 1
        // from the one seen before. Sights at x = 100, 104 and 104.5 give the third. Frames with a
        // problem are skipped, and after 40 frames the target counts as out of reach.
        for (int frame = 0; frame < MostFrames; ++frame, Wait(0.01)) {
            const Target::Sight sight = target.Reach(robot.Host());
            if (!sight.problem.empty()) continue;
            if (before && glm::distance(*before, sight.point) < 1) return sight.point;
            before = sight.point;
        }
        return std::nullopt;
    }

    bool Tap(const std::string& target) {
        const std::optional<Vector2> point = Reach(target);
        if (!point) return false;
        TakePicture();
        robot.Tap(*point);
        return true;
    }

    // The pause is cut to the time left: at 319.8 s with the end at 320, a pause of 0.5 lasts 0.2
    // and then throws. The small tolerance absorbs rounding in the sum of the pauses.
    void Wait(double seconds) {
        robot.Wait(std::min(seconds, std::max(end - robot.Time(), 0.0)));
        if (robot.Time() >= end - 1e-6) throw TimeIsUp{};
    }

    // Called before the finger goes down, so the picture shows the screen that led to the touch.
    // With the name "run" at 12.3 s the file is "run_0012.3.png"; the zeros keep the files in
    // order of time.
    void TakePicture() {
        if (const TextNode* name = step.Find("pictures"))
            robot.Perform(TextNode::Parse(
                fmt::format("- screenshot: {}_{:06.1f}.png", name->Word(), robot.Time()), "play on"));
    }

    Robot& robot;
    const TextNode& step;
    const double end;
    std::string lastState;
    // Reads the member robot, which therefore must stay declared above it.
    double lastProgress = robot.Time();
    double timeAway = 0;
    std::size_t failedDrops = 0;
    int idleTurns = 0;
    bool hasJustCollected = false;
    bool strays = false;
};

}  // namespace

void AddTutorialRobotWords() {
    RobotWords::AddStep({"play on",
                         {"until", "is", "at least", "contrary", "pictures"},
                         [](Robot& robot, const TextNode& step) { AutoPlayer(robot, step).Run(); }});
    RobotWords::AddValue("tutorial", []() -> RobotValue {
        if (!Tutorials()) return {};
        const auto& tutorial = Tutorials()->CurrentTutorial();
        const TutorialSequence* const sequence = tutorial ? tutorial->CurrentTutorialSequence() : nullptr;
        return sequence ? sequence->Id().RawValue() : "none";
    });
    RobotWords::AddValueOf("tutorial completed", [](const std::string& id) {
        return Tutorials() ? RobotValue(Tutorials()->Progress().IsCompleted(UniqueId(id))) : RobotValue();
    });
}

}  // namespace Velmora
