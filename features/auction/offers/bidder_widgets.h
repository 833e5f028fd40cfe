/*
 * Declares three widgets that build on each other: an icon for one bidder, a grid that pools such
 * icons, and a sliding tab that wraps a grid and counts its entries. The tab hands the sprite
 * library, the participants and the request to clear on to its grid, so the grid alone decides
 * which icons exist and which are in use.
 */
#pragma once

#include "engine/animation/ease.h"
#include "engine/assets/template.h"
#include "engine/scene/component.h"
#include "engine/ui/image.h"
#include "features/auction/auction.h"

namespace Velmora {

class Button;
class CanvasGroup;
class CustomGridLayout;
class LocalizedText;
class SpriteLibraryInstance;

class AuctionPlayerIcon : public Component {
public:
    // The bidder last put on this icon; hiding the icon leaves it in place.
    AuctionParticipant info;

    void SetPicture(const Sprite& picture) { icon->SetSprite(picture); }
    void SetVisible(bool isVisible);
    void ActiveHighlight(bool isOn) { highlight->SetEnabled(isOn); }

    static void Describe(Description& playerIcon);

private:
    Ref<CanvasGroup> canvasGroup;
    Ref<Image> icon, highlight;
};

class BidderGrid : public Component {
public:
    void Setup(SpriteLibraryInstance& library);
    const std::vector<Ref<UiRect>>& Fill(const std::vector<AuctionParticipant>& bidders,
                                         const std::string& playerId);
    void Clear();

    static void Describe(Description& grid);

private:
    // Fill makes a new icon from it when the pool is too small.
    std::shared_ptr<Template> auctionPlayerIconReference;
    Ref<CustomGridLayout> biddersGridLayout;
    Ref<SpriteLibraryInstance> spriteLibrary;
    std::vector<Ref<AuctionPlayerIcon>> icons;  // those in use first
    // Entry i is the rectangle of icons[i], so the size also tells how many icons are in use.
    std::vector<Ref<UiRect>> playerIcons;
};

// Slides in from the edge with everybody who is in the room.
class BidderInRoomTab : public Component {
public:
    void Setup(SpriteLibraryInstance& library) { bidderGrid->Setup(library); }
    void SetVisible(bool isShown);
    void SetNumber(int count);
    void FillPlayers(const std::vector<AuctionParticipant>& participants, const std::string& playerId);
    void Clear() { bidderGrid->Clear(); }

    void OnCreated() override;
    static void Describe(Description& tab);

private:
    void OnToggle();

    Ref<LocalizedText> playerCountLabel;
    Ref<Button> toggleButton;
    Ref<BidderGrid> bidderGrid;
    Vector2 positionInOut{0, 0};  // its x when shown, and when hidden
    float tweenDuration = 0.3f;
    Ease tweenEase = Ease::InBounce;
    std::string audioPopUpOpen = "Evt_Open", audioPopUpClose = "Evt_Close";
    // The state aimed at: it changes when a slide starts, not when it ends.
    bool isVisible = false;
};

}  // namespace Velmora
