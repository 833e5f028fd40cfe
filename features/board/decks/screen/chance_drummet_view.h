/*
 * Declares the screen with the two decks and the component that draws the look of one deck. The
 * view stores the last availability it was told, derives an Offer for each deck from that and the
 * clock, and hands it to the cards on updates while isChoosing is set. The cards hold no state of
 * the draw themselves.
 */
#pragma once

#include <optional>

#include "core/time/action_cooldown.h"
#include "features/board/decks/deck_messages.h"
#include "services/audio/audio_service.h"
#include "simulation/ads/ads_handler.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class CanvasGroup;
class Director;
class DrummetRewardCard;
class LocalizedText;
class RewardCard;
class StageImage;
class UiRect;

// The look of one deck.
class ChanceDrummetCard final : public Component {
public:
    // Free means that the wait is over. During the wait, ForVideo is a deck not yet drawn from,
    // and Drawn is one with nothing left to give.
    enum class Offer { Free, ForVideo, Drawn };

    void Show(Offer offer);
    Button& DeckButton() const { return *button; }
    Button& WatchAnAdButton() const { return *watchAnAdButton; }
    static void Describe(Description& card);

private:
    Ref<Button> button, watchAnAdButton;
    Ref<CanvasGroup> canvasGroup;
    Ref<UiRect> image;
    Ref<SceneObject> vfx, descriptionText, freeSign;
    float greyscaleAlpha = 0.5f;
};

// The two decks of the city. A tap draws a card, plays a video for one, or tells how long to wait.
class ChanceDrummetView final : public BaseCommunicatorView {
public:
    void OnCreated() override;
    void TransitionIn() override;
    void OnUpdate() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnDestroyed() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

private:
    enum class Deck { Chance, Drummet };

    void SetupCommunicatorCallback() override;
    // Zero or negative once the free draw is due: a timestamp of 1000 gives 5 at 995 and -5 at
    // 1005.
    std::int64_t SecondsToFreeDraw() const { return drawAvailabilityTimestamp - Now(); }
    static std::int64_t Now();
    ChanceDrummetCard::Offer OfferOf(Deck deck) const;
    void OnDeckClick(Deck deck);
    void SendDrawRequest(Deck deck);
    void OnDrawn(Deck deck, const DrawRewardResponse& response);
    void SetChoosing(bool value);
    void TriggerCharacter(const std::string& trigger) const;
    void InitView();
    void Reset();
    void CloseView();

    Ref<Button> closeButton;
    Ref<ChanceDrummetCard> chanceCard, drummetCard;
    Ref<RewardCard> chanceRewardCard;
    Ref<DrummetRewardCard> drummetRewardCard;
    Ref<LocalizedText> drawTimer;
    Ref<Director> introTimeline;
    Ref<StageImage> characterModel;
    std::string chooseCardTrigger, resetTrigger;
    std::string locReadyKey, locWaitingKey, locDrawUnavailableKey;
    std::string backgroundMusic, ceremonyStart, cardUnavailable, chanceCardClick, drummetCardClick;

    // Exists from OnCreated to OnDestroyed.
    std::optional<AdsHandler> adsHandler;
    // Shared by both decks, so a quick tap on the second one is held back too.
    Cooldown tapCooldown{0.5};
    AudioEventReference musicEvent;
    std::int64_t drawAvailabilityTimestamp = 0;
    bool isChanceCardDrawn = false, isDrummetCardDrawn = false;
    bool isChoosing = false;  // the decks' state is known, and no draw is under way
    // Set when a draw request is sent, and read when its card arrives.
    bool isBonusDraw = false;
};

}  // namespace Velmora
