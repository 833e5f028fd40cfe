/*
 * Carries out building projects by touch, spread over several turns. Begin only opens the way: it
 * taps a lot, opens a list, or picks up a building. Later turns continue from what is on the
 * screen, with UseBuildMenu and UseLotList finding the card and pressing its button, and PutDown
 * taking a building in hand to its site. The two menu methods ask for the project again each turn
 * and return false when the screen should be left. lotToLeave and failedDrops last between turns:
 * the lot a building has to leave, and the tries since the last confirmed one.
 */
#include "app/player/builder.h"

#include "app/player/diary.h"
#include "app/player/hands.h"
#include "app/player/observe.h"
#include "app/player/town_plan.h"
#include "engine/rendering/camera.h"
#include "engine/ui/scroll_view.h"
#include "screens/build_menu/build_menu_scrollable_menu_tab.h"
#include "screens/build_menu/build_menu_view.h"
#include "screens/inventory/property_tab.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/building_placement_service_provider.h"

namespace Velmora {

namespace {

using Kind = CityProject::Kind;

constexpr float InReach = 0.33f;  // of the screen's width, from the middle of a list

float OffsetIn(ScrollView& list, SceneObject& slot) {
    return Target::LookAtObject(slot).point.x - Target::LookAtObject(list.Object()).point.x;
}

// Its buttons ignore taps on what is left of them.
bool IsCutOff(ScrollView& list, SceneObject& slot) {
    const Rect area = slot.GetRect()->LocalRect();
    // Points a tenth of the width inside both edges must lie within the list: for a slot 200 wide,
    // 80 to either side of its middle.
    return std::ranges::any_of(std::array{-0.4f, 0.4f}, [&](float side) {
        const Vector2 place = area.Center() + Vector2(area.size.x * side, 0);
        return !list.Object().GetRect()->Contains(slot.GetRect()->LocalToScreen(place, nullptr), nullptr);
    });
}

Vector2 OnScreen(const Vector3& place) {
    return Camera::Main()->WorldToScreen(place);
}

Vector3 FootOf(const WorldBuildingInstance& building) {
    return building.GetTransform().PointToWorld(building.FootprintCenter() + Up * 0.3f);
}

Target::Sight GripOf(PlayerHands& hands, WorldBuildingInstance& building) {
    const Target::Sight sight{.object = &building.Object(), .point = OnScreen(FootOf(building))};
    return Target::Aim(sight, hands.robot.GetRandom());
}

UniqueId ButtonOf(UniqueId card, Tag kind) {
    return card.AddTag(kind);
}

int TabOf(const UniqueId& card) {
    constexpr Tag Types[] = {Tags::House, Tags::Hotel, Tags::Business, Tags::Decoration};
    // House is 1, Hotel 2, Business 3 and Decoration 4. A card of none of these gets 5, as find_if
    // then returns the end of Types.
    return 1 + (std::ranges::find_if(Types, [&](Tag type) { return card.Is(type); }) - Types);
}

// Carries the building to the edge of the screen, which pulls the camera along, until the cell is in view.
void Carry(PlayerHands& hands, const Ref<WorldBuildingInstance>& building, const Vector3& cell) {
    constexpr double LongestWay = 12;
    const Vector2 middle = Observe::ScreenSize() * 0.5f;
    const auto target = [&] { return cell + Up * building->PivotHeight() - building->WorldPivot(); };
    for (const double end = hands.robot.Time() + LongestWay; building && hands.robot.Time() < end;) {
        const Vector2 way = PlayerHands::WayTo(target());
        const float far = std::max(std::abs(way.x) / middle.x, std::abs(way.y) / middle.y);
        if (far < 0.45f) break;
        // far is 1 at the edge of the screen. With a middle of (640, 360) and a way of (1280, 90)
        // it is 2, and the finger goes to (1248, 402.75), 95% of the way to the edge in the same
        // direction.
        hands.robot.MoveTo(middle + way / far * 0.95f, 0.1);
    }
    // The second time corrects for what the camera has glided meanwhile.
    for (int i = 0; i < 2 && building; ++i) {
        hands.robot.MoveTo(OnScreen(target()), 0.2);
        hands.WaitUntil([] { return Observe::Number("camera speed") == 0; }, 1);
    }
}

}  // namespace

// What can be done now, unless a reward waits: that may bring a better card.
std::optional<CityProject> CityBuilder::ProjectAtHand(std::initializer_list<Kind> kinds) const {
    const std::optional<CityProject> project = NextProject();
    const bool isAtHand = project && std::ranges::count(kinds, project->kind) > 0 &&
                          project->price <= Observe::Number("coins") &&
                          Observe::Word("claimable mission") == "none";
    return isAtHand ? project : std::nullopt;
}

void CityBuilder::Begin(const CityProject& project) {
    // Remembered now, because PutDown has to rule this lot out once the building is in hand.
    lotToLeave = project.makesRoom ? Observe::City().TryGetBuilding(*project.card)->Property()->GetUniqueId()
                                   : UniqueId();
    switch (project.kind) {
        case Kind::BuyLot:
            TapLot(project.card);
            break;
        case Kind::UpgradeLot:
            hands.TapId(UniqueId("CityLevelWidget"));
            break;
        case Kind::Build:
            if (const auto sites = TownPlan().SitesFor(project.card); Observe::Word("tutorial") == "none")
                hands.PanTo(sites.front().lot->BoundsCenter());
            [[fallthrough]];
        case Kind::Upgrade:
            hands.Tap(Observe::OnHud("Tiles/Build"));
            break;
        case Kind::Move:
            PickUp(project.card);
            break;
    }
}

void CityBuilder::TapLot(const GameEntityPtr& card) {
    const UniqueId lot = card->ContentId();
    const Vector3 middle = Observe::City().FindProperty(lot)->BoundsCenter();
    hands.PanTo(middle);
    // A building that comes with the lot, or a bubble, may hide its middle. Its panel takes the next tap.
    const Vector3 aside = Vector3(2, 0, -2) * static_cast<float>(failedDrops++ / 2 % 2);
    // For aside, failedDrops 0 and 1 aim at the middle, 2 and 3 two units off on both ground axes,
    // 4 and 5 at the middle again. The count is shared with PutDown, which resets it.
    if (!hands.TapId(UniqueId(lot).AddTag(Tags::WorldCard)) &&
        !hands.TapId(UniqueId(lot).AddTag(Tags::WorldLocation)))
        hands.TapGround(middle + aside);
}

void CityBuilder::PickUp(const GameEntityPtr& card) {
    constexpr int MostGrips = 3;
    const Ref<WorldBuildingInstance> building = Observe::City().TryGetBuilding(*card);
    hands.PanTo(FootOf(*building));
    if (!Camera::Main() || !building) return;  // a celebration has covered the city meanwhile
    hands.robot.Press(GripOf(hands, *building).point);
    hands.robot.Wait(0.8);
    hands.robot.Lift();
    const GameEntityPtr held = Observe::BuildingInHand();
    // A third failed grip enters the card in moved just as a success does. Success skips the
    // increment, since || stops at the first true.
    if (held == card || ++failedGrips == MostGrips) {
        moved.push_back(card);
        failedGrips = 0;
    }
    if (held && held != card) hands.TapId(UniqueId("BuildingPlacementBackButton"));
}

bool CityBuilder::UseBuildMenu() {
    if (!Observe::IsOpen(View::BuildMenuView) || Observe::Word("ceremony") != "none") return false;
    const std::optional<CityProject> project = ProjectAtHand({Kind::Build, Kind::Upgrade});
    const Ref<BuildMenuScrollableMenuTab> strip = Observe::First<BuildMenuView>()->CurrentTab();
    // Without a project, false lets the caller leave the menu; with one but no strip yet, true
    // keeps it open for another turn.
    if (!project || !strip) return project.has_value();

    const UniqueId& card = project->card->ContentId();
    const std::vector<GameEntityPtr>& cards = strip->Cards();
    const auto wanted = std::ranges::find(cards, project->card);
    if (wanted == cards.end()) return hands.TapId(UniqueId(Format("BuildMenuType{0}Button", TabOf(card))));

    const float width = Observe::ScreenSize().x;
    if (const Ref<BuildMenuCardSlot> slot = strip->FindShownSlot(card)) {
        const Tag button = project->kind == Kind::Build ? Tags::MenuBuild : Tags::MenuUpgrade;
        // A slot that is cut off, or whose button can't be tapped, is dragged towards the middle
        // of the list by the negative of its offset: 300 right of the middle means a drag of -300.
        if (IsCutOff(strip->ScrollRect(), slot->Object()) || !hands.TapId(ButtonOf(card, button)))
            hands.Scroll(strip->ScrollRect(), -OffsetIn(strip->ScrollRect(), slot->Object()));
        return true;
    }
    const auto firstShown = std::ranges::find_if(
        cards, [&](const GameEntityPtr& other) { return bool(strip->FindShownSlot(other->ContentId())); });
    // A wanted card before the first shown one is reached by dragging to the right, a later one to
    // the left. If no slot is shown, firstShown is the end and the list goes back towards its
    // start.
    hands.Scroll(strip->ScrollRect(), wanted < firstShown ? width : -width);
    return true;
}

bool CityBuilder::UseLotList() {
    if (!Observe::IsOpen(View::PropertyInventoryView) || Observe::Word("ceremony") != "none") return false;
    const std::optional<CityProject> project = ProjectAtHand({Kind::UpgradeLot});
    if (!project) return false;

    const UniqueId& card = project->card->ContentId();
    const std::string tab = card.Is(Tags::Utility)    ? "Services"
                            : card.Is(Tags::Railroad) ? "Stations"
                                                      : "Lots";
    hands.Tap(Observe::InView(View::PropertyInventoryView, "Panel/Tabs/" + tab));
    hands.Wait(0.5);
    const Ref<SceneObject> list = Observe::InView(View::PropertyInventoryView, "Panel/Body/" + tab);
    if (!list) return false;
    for (const auto& slot : list->GetAllBelow<PropertyInventoryCardSlot>()) {
        if (slot->Entity() != project->card) continue;
        for (int drags = 0; drags < 4; ++drags) {
            const float offset = OffsetIn(*list->GetBelow<ScrollView>(), slot->Object());
            // On a screen 1280 wide, a slot within about 422 of the middle is near enough. Four
            // drags at most, since the first and last slots of a list may never reach the middle.
            if (std::abs(offset) < Observe::ScreenSize().x * InReach) break;
            hands.Scroll(*list->GetBelow<ScrollView>(), -offset);
        }
    }
    return hands.TapId(ButtonOf(card, Tags::MenuUpgrade));
}

void CityBuilder::PutDown(const GameEntityPtr& card) {
    const auto placement = Observe::First<BuildingPlacementServiceProvider>();
    const Ref<WorldBuildingInstance> building = placement->BuildingWorld();
    if (placement->Origin() && IsAskedFor("Remove", card->Require<CardModule>()) &&
        hands.TapId(UniqueId("BuildingPlacementRemoveButton")))
        return;
    // judged holds the last card, so its proposal is judged once and not again each time the same
    // card returns here.
    if (const Ref<WorldProperty> proposed = building->PlacementWorldProperty();
        proposed && std::exchange(judged, card) != card)
        PlayerDiary::JudgeProposal(card, *proposed);
    // The sites take turns, three calls each: with two of them, failedDrops 0 to 2 picks the
    // first, 3 to 5 the second, and 6 the first again.
    std::vector<TownPlan::Site> sites = TownPlan().SitesFor(card);
    std::erase_if(sites, [&](const TownPlan::Site& site) { return site.lot->GetUniqueId() == lotToLeave; });
    if (sites.empty()) {
        if (!hands.TapId(UniqueId("BuildingPlacementCancel"))) hands.robot.PressBack();
        return;
    }
    // A tutorial may hold the building to another lot.
    const TownPlan::Site& site = sites[failedDrops++ / 3 % sites.size()];
    // Off the lots it faces the camera, and has no quarter turns.
    const auto isOnLot = [&] { return building && building->PlacementWorldProperty() == site.lot; };
    const auto isTurned = [&] { return building->PlacementHandle().RotationState() != site.rotation; };
    const auto isThere = [&] { return isOnLot() && !isTurned() && building->CellPos() == site.cell; };
    // One tap on the button a call: the next call reads the rotation anew.
    if (isOnLot() && isTurned() && hands.TapId(UniqueId("BuildingPlacementRotateButton"))) return;
    if (!isThere()) {
        hands.TakePicture();
        // A problem with the grip leads to panning on even counts only. On odd ones the drag is
        // tried all the same, so that a grip that stays hidden doesn't end in endless panning.
        const Target::Sight grip = GripOf(hands, *building);
        // It may lie below the panel with its buttons, or outside the screen.
        if (!grip.problem.empty() && failedDrops % 2 == 0) return hands.PanTo(FootOf(*building));
        hands.robot.Press(grip.point);
        hands.robot.MoveTo(hands.robot.FingerPosition() + Vector2(0, 30), 0.1);
        Carry(hands, building, site.lot->CellToWorld(site.cell));
        hands.robot.Wait(0.1);
        hands.robot.Lift();
    }
    // Asked again after the drop, since the building may have landed elsewhere. Without a
    // confirmation failedDrops keeps counting, and later calls move on to another site if there is
    // one.
    if (isThere() && hands.TapId(UniqueId("BuildConfirmButton"))) {
        failedDrops = 0;
        lotToLeave = {};
    }
}

}  // namespace Velmora
