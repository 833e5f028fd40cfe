/*
 * Shows bidders as a grid of picture icons and slides the tab around such a grid in and out of
 * place. The grid keeps a pool: Fill hides what was shown, takes icons from the front of the pool,
 * creates more only when it runs out, and hands the rectangles in use to the layout. The library
 * must have been passed to Setup before Fill can look up a picture in it. The tab's counter comes
 * from the size of the list that Fill returns.
 */
#include "features/auction/offers/bidder_widgets.h"

#include "core/util/string_utils.h"
#include "engine/animation/movement.h"
#include "engine/animation/tween.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "services/audio/audio_service.h"
#include "ui/layout/custom_grid_layout.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void AuctionPlayerIcon::Describe(Description& playerIcon) {
    using Self = AuctionPlayerIcon;
    playerIcon.Add<&Self::canvasGroup, &Self::icon, &Self::highlight>();
}

void AuctionPlayerIcon::SetVisible(bool isVisible) {
    // Only the opacity changes, so a hidden icon keeps its object and a later Fill can show it
    // again.
    canvasGroup->SetOpacity(isVisible ? 1 : 0);
}

void BidderGrid::Describe(Description& grid) {
    using Self = BidderGrid;
    grid.Add<&Self::auctionPlayerIconReference, &Self::biddersGridLayout>();
}

void BidderGrid::Setup(SpriteLibraryInstance& library) {
    spriteLibrary = &library;
}

// The result refers to the grid's own list, so the next Fill or Clear changes what the caller
// holds.
const std::vector<Ref<UiRect>>& BidderGrid::Fill(const std::vector<AuctionParticipant>& bidders,
                                                 const std::string& playerId) {
    Clear();
    for (const AuctionParticipant& bidder : bidders) {
        // The size of playerIcons is the index of the next icon to use. With 3 icons in the pool
        // and 5 bidders, three passes reuse an icon and the last two create one each.
        if (icons.size() == playerIcons.size())
            icons.push_back(auctionPlayerIconReference->Instantiate(&Object()).Get<AuctionPlayerIcon>());
        AuctionPlayerIcon& icon = *icons[playerIcons.size()];
        icon.info = bidder;
        if (!StringUtils::IsBase64(bidder.picture) && !StringUtils::IsUrl(bidder.picture))
            icon.SetPicture(spriteLibrary->GetLibraryElement(UniqueId(bidder.picture)));
        icon.ActiveHighlight(bidder.id == playerId);
        icon.SetVisible(true);
        playerIcons.push_back(icon.Object().GetRect());
    }
    biddersGridLayout->PlaceTransforms(playerIcons);
    return playerIcons;
}

void BidderGrid::Clear() {
    for (const auto& icon : icons) icon->SetVisible(false);
    playerIcons.clear();
}

void BidderInRoomTab::Describe(Description& tab) {
    using Self = BidderInRoomTab;
    tab.Add<&Self::playerCountLabel, &Self::toggleButton, &Self::bidderGrid, &Self::positionInOut,
            &Self::tweenDuration, &Self::tweenEase, &Self::audioPopUpOpen, &Self::audioPopUpClose>();
}

void BidderInRoomTab::OnCreated() {
    toggleButton->clicked.Add(this, &BidderInRoomTab::OnToggle);
    // The tab starts closed: this slides it to its hidden x.
    SetVisible(false);
}

void BidderInRoomTab::SetVisible(bool isShown) {
    isVisible = isShown;
    // Off until the slide ends, so that a click can't start a second tween against the running
    // one.
    toggleButton->SetInteractable(false);
    UiRect* rect = Object().GetRect();
    const Vector2 place(isShown ? positionInOut.x : positionInOut.y, rect->AnchoredPosition().y);
    GetTweens()
        .To(rect, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition, place, tweenDuration)
        .SetEase(tweenEase)
        .OnComplete([this] { toggleButton->SetInteractable(true); });
}

void BidderInRoomTab::OnToggle() {
    SetVisible(!isVisible);
    // SetVisible has flipped isVisible by now, so the sound fits the new state.
    AudioService::Post(isVisible ? audioPopUpOpen : audioPopUpClose);
}

void BidderInRoomTab::SetNumber(int count) {
    playerCountLabel->Localize({std::to_string(count)});
}

void BidderInRoomTab::FillPlayers(const std::vector<AuctionParticipant>& participants,
                                  const std::string& playerId) {
    SetNumber(static_cast<int>(bidderGrid->Fill(participants, playerId).size()));
}

}  // namespace Velmora
