#pragma once

#include <optional>

#include "core/messaging/communicator_behaviour.h"
#include "engine/animation/tween.h"
#include "engine/base/flags.h"
#include "engine/graphics/texture.h"
#include "features/board/wheel/screen/stillyard_card.h"
#include "features/board/wheel/screen/stillyard_state_machine.h"
#include "messages/board_status.h"
#include "services/audio/audio_service.h"
#include "simulation/ads/ads_handler.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class ButtonFormatter;
class CarouselController;
class CurrencyHudWidget;
class FlyingPropAnimationController;
class Image;
class InfoOddsPopup;
class PageContainer;
class ParticleSystem;
struct PageContentBook;
struct StillyardSettings;

// What the states of the screen switch on and off.
enum class StillyardCanvasElement {
    Nothing = 0,
    ClaimPaid = 1 << 0,  // whether the button is active
    ClaimAd = 1 << 1,
    ClaimPaidGo = 1 << 2,  // whether it is shown
    ClaimAdGo = 1 << 3,
    ClaimReward = 1 << 4,
    Close = 1 << 5,
    CardLayout = 1 << 6,
    CardLayoutOverlay = 1 << 7,
    CardPresentation = 1 << 8,
    ClaimPaidVfx = 1 << 9,
    ClaimAdVfx = 1 << 10,
    CofferVfx = 1 << 11,
    BuildMenuVfx = 1 << 12,
    BuildMenuCanvas = 1 << 13,
    CurrencyWidget = 1 << 14,  // its buttons
    CofferRoot = 1 << 15,
    CardPresentationVfxParent = 1 << 16,
    CardPresentationVfx = 1 << 17,
    WindVfx = 1 << 18,
    SparkVfx = 1 << 19,
    Timer = 1 << 20,
    InfoButton = 1 << 21,
    CardCounter = 1 << 22,

    SpinClaimButtons = ClaimPaidGo | ClaimAdGo,
    EnabledAll = ~SpinClaimButtons,
};
template <>
inline constexpr bool isFlags<StillyardCanvasElement> = true;

struct ExitStillyard : DirectMessage {};  // from the canvas to its view

// The wheel's screen. It holds no state of the game: buttons and answers fire triggers, and its StillyardStateMachine calls the operations below.
class StillyardCanvas final : public CommunicatorBehaviour {
public:
    enum class ClaimAction { Paid, Ad, Reward };

    // --- for the view ---
    void Init() { stateMachine.Trigger(StillyardTrigger::Init); }
    void SetController(Ref<IStillyardController> newController);
    void OnBackButton();

    // --- for the states ---
    const Ref<IStillyardController>& Controller() const { return controller; }
    CarouselController& Carousel() const { return *carousel; }
    const StillyardStateMachine& StateMachine() const { return stateMachine; }
    int WonIndex() const { return wonIndex; }
    void SetElementStatus(StillyardCanvasElement switched, bool isEnabled);
    bool InitCards();  // builds a card every second frame; true after the last
    void InitDone();
    void ResetCarousel();
    void MakeClaimAvailable() { hasClaimed = false; }
    void Claim(ClaimAction action);
    void RefreshClaimCost();
    void RefreshCardCounter();
    void RefreshCardStatus();

    // --- collecting (stillyard_reward_collection.cpp) ---
    void CacheClaimGain() { cachedClaimGain = controller->NextCofferGain(); }
    void CountGainOfPayout();
    void ConsumeClaimGain();
    void ClearReward();

    // A tax is no prize, so it is told in place of being celebrated. False for any other card.
    bool ExplainTax();

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;
    static void Describe(Description& canvas);

private:
    void SetupCommunicatorCallback() override;
    void InitElements();
    void InitButtons();
    void InitCollection();
    const CardFactory& FactoryOf(const GameEntity& card) const;
    bool ShouldReset() const;  // the ring shows a set that has been dropped
    bool CanAffordSpin() const;
    void PressSpin(StillyardTrigger trigger, const std::string& sound);
    void PressPaidSpin();
    void ExplainPaidSpin();
    void ExplainAdSpin();
    void OnSpinFinished(TransactionStatus status);
    void CloseView();

    void ShowCoffer(std::uint64_t amount);
    void CountCofferTo(std::uint64_t amount);
    void InitAwardingReward();
    void ProgressToNextState();

    Ref<LocalizedText> titleText, timerCaption, timerText, cofferMoneyText, cardCounterText, taxNote;
    Ref<SceneObject> timerRoot, cardCounterRoot, cofferRoot, presentationLayout, presentationVfxParent;
    Ref<UiRect> cofferIcon, presentationCardParent, buildMenuParent;
    Ref<CanvasGroup> carouselOverlayLayout;
    Ref<CurrencyHudWidget> currencyWidget;
    Ref<CarouselController> carousel;
    Ref<FlyingPropAnimationController> flyingPropController;
    Ref<InfoOddsPopup> infoOddsPopup;
    Ref<PageContainer> helpPanel;
    Ref<ButtonFormatter> claimPaidButton, claimAdButton, claimRewardButton;
    Ref<Button> closeButton, infoButton, helpButton;
    Ref<Image> costIcon;
    Ref<ParticleSystem> windVfx;
    std::vector<CardFactory> cardFactories;
    std::shared_ptr<const StillyardSettings> settings;
    std::shared_ptr<const PageContentBook> helpPanelContent;
    std::shared_ptr<Template> wonCardBlueprint;
    Sprite flyingCardSprite;

    Ref<IStillyardController> controller;
    StillyardStateMachine stateMachine{*this};
    std::vector<std::pair<StillyardCanvasElement, std::function<void(bool)>>> elements;
    std::optional<AdsHandler> adsHandler;
    AudioEventReference bgMusic;

    // The set on the ring. Midnight may replace the controller's at any moment.
    std::vector<std::shared_ptr<GameEntity>> shownCards;
    std::optional<int> shownSet;
    int wonIndex = -1;

    TweeningULong cofferTweener;
    std::uint64_t cofferTarget = 0;
    Currency cachedClaimGain;
    bool ignoreNextInitFrame = false;
    bool hasClaimed =
        false;  // a spin button was pressed, or its card waits: midnight must not cut that short
    bool isRewardDue = false;  // the presented card flies when the coffer has counted
    bool isClosing = false;
};

}  // namespace Velmora
