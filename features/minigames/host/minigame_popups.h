/*
 * Declares the popups that ask a player whether to go on after a result. The base class owns the
 * buttons, sounds, single answer and analytics, and a derived class supplies its view data and
 * what a yes does. The popup for more time also follows the player's wallet, which arrives by
 * message after the view data is set.
 */
#pragma once

#include "messages/dialogs.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class Button;
class GetMoreCurrencyWidget;
class IPlayerProxy;
class LocalizedText;
struct PlayerProxyResponse;
struct TransactionResponse;

// A question after a result, which takes one answer. No leaves the game.
class MinigamePopupView : public BaseCommunicatorView {
public:
    void OnCreated() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& popup);

protected:
    explicit MinigamePopupView(std::string popupName) : popupName(std::move(popupName)) {}

    void SetupCommunicatorCallback() override;
    // Runs at most once per popup. The implementation has to report the answer and close the
    // popup, at once or when a later response arrives.
    virtual void OnYesPressed() = 0;
    void Report(bool isAccepted, int gemsSpent = 0) const;

    Ref<Button> yesButton, noButton;
    // Filled in by the derived SetViewData; reports made before that would carry an empty id.
    UniqueId minigameId;

private:
    void Answer(bool isYes);

    const std::string popupName;  // for analytics
    // Sounds to post; an empty onPopupOpened means that opening is silent.
    std::string onPopupOpened, onYesPressed, onNoPressed;
    bool isAnswered = false;
};

// Offers a second game, for the better reward, after an advertisement.
class PlayAgainPopupView final : public MinigamePopupView, public IViewDataReceiver<PlayAgainViewData> {
public:
    PlayAgainPopupView() : MinigamePopupView("PlayAgainPopupView") {}

    void SetViewData(const PlayAgainViewData& data) override { minigameId = data.minigameID; }

private:
    void OnYesPressed() override;
};

// Sells more time on the same board.
class MinigameOutOfTimePopupView final : public MinigamePopupView,
                                         public IViewDataReceiver<OutOfTimeViewData> {
public:
    MinigameOutOfTimePopupView() : MinigamePopupView("MinigameOutOfTimePopupView") {}

    void OnCreated() override;
    void SetViewData(const OutOfTimeViewData& data) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& popup);

private:
    void SetupCommunicatorCallback() override;
    void OnPlayerProxy(const PlayerProxyResponse& response);
    void OnYesPressed() override;
    void OnPaid(const TransactionResponse& response);
    void OfferShop();
    std::uint64_t Gems() const;

    Ref<LocalizedText> extraTimeText, costText, hardCurrencyText;
    Ref<GetMoreCurrencyWidget> getMoreHardCurrency;
    std::string addMoreTimeLocString;

    // Null until the response arrives. The yes button stays disabled until then, which keeps Gems
    // from being called too early.
    std::shared_ptr<IPlayerProxy> player;
    std::uint64_t extraTimeCost = 0;
    // Its listener writes each new value to hardCurrencyText.
    TweeningULong hardCurrency;
};

}  // namespace Velmora
