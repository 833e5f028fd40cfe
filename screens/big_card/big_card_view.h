/*
 * Declares the view that keeps one card's data together with the answers needed to draw it. The
 * button controller works through the public methods: it reads the card, evaluator, wallet and
 * queue here, and calls back to purchase or close. SetViewData has to come first, since the other
 * methods read what it stores or asks for.
 */
#pragma once

#include <memory>
#include <vector>

#include "messages/view_data.h"
#include "screens/big_card/card_evaluators.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"
#include "ui/views/view_data.h"

namespace Velmora {

class BigCardHeader;
class Button;
class ButtonController;
class GameMenuCard;
class ICeremonyQueue;

// One card with all its figures, and the buttons that build, buy or upgrade it.
class BigCardView : public BaseCommunicatorView, public IViewDataReceiver<BigCardViewData> {
public:
    struct StatEvaluatorElement {
        GameEntityTypes cardType{};
        Ref<StatEvaluator> statEvaluator;

        static void Describe(Description& element);
    };

    // IsProperty uses this entity without a check, so a card must have been set.
    const std::shared_ptr<GameEntity>& GetCardEntity() const { return currentViewData.cardEntity; }
    const Ref<WorldProperty>& LotForBuilding() const { return currentViewData.lot; }
    bool IsProperty() const;
    GameMenuCard& CardUsed() const;
    const CardEvaluator& Evaluator() const { return *cardEvaluator; }  // once the card is drawn
    // Usable only once the player proxy has been delivered.
    const IReadOnlyWallet& Wallet() const;
    bool IsQueueOccupied() const;

    void ApplyCardVisuals();
    void PurchaseProperty();
    void OnCloseButtonPressed();

    void OnCreated() override;
    void SetViewData(const BigCardViewData& data) override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void OnUpgradeStarted();
    void OnUpgradeEnded();

    Ref<GameMenuCard> buildMenuCard, propertyCard;
    Ref<BigCardHeader> bigCardHeader;
    Ref<LocalizedText> descriptionText;
    std::vector<StatEvaluatorElement> statEvaluatorList;
    Ref<ButtonController> buttonController;
    Ref<Button> skipUpgradeCeremonyButton;

    BigCardViewData currentViewData;
    std::shared_ptr<IPlayerProxy> playerProxy;
    std::shared_ptr<const IBuffController> buffController;
    Ref<ICeremonyQueue> ceremonyQueue;
    Ref<SimulationProperty> simulationProperty;
    // Null until the first drawing and replaced by each later one. A reference from Evaluator()
    // must not be kept across ApplyCardVisuals.
    std::unique_ptr<CardEvaluator> cardEvaluator;
    PendingAnswers answers{*this};
};

}  // namespace Velmora
