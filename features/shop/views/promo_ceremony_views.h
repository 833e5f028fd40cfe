/*
 * Declares the course that promotion views share, and its two forms for a single timed promotion
 * and for a cascade. The base holds the link, the shop data, the time limit and the one way out,
 * while a derived view stores its modules, calls FetchOffers and supplies the three pure virtual
 * steps.
 */
#pragma once

#include "features/shop/views/shop_offers.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

// Shows a promotion until the player has bought it or has seen enough. One that can't be shown ends at once.
class PromoCeremonyView : public BaseCommunicatorView {
public:
    void OnCreated() override;
    void OnUpdate() override;
    // Completes the ceremony also for a view destroyed before it reached ReturnToMainHud.
    void DestroyView() override { link.CompleteAndUnregisterCeremony(); }
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

protected:
    virtual void BuildOffer() = 0;  // calls Reveal, perhaps later, or GiveUp
    virtual void SendExit() = 0;
    virtual void ReportClosed(bool isPurchased) const = 0;

    void FetchOffers();
    void Reveal();
    void GiveUp(const char* messageKey);
    // The returned callback captures this view, so it must not be called after the view is gone.
    ShopOffers::OnTryPurchase PurchaseStep();

    CeremonyCommunicationComponent link;
    ShopOffers offers;
    Ref<UiRect> skinParent;

private:
    void SetupCommunicatorCallback() override;
    void Leave(bool isPurchased);
    bool ReturnToMainHud();

    Ref<Button> closeButton;
    Ref<SceneObject> loadingSequence;

    PendingAnswers answers{*this};
    // Stands still once the view is revealed or has ended.
    double secondsHidden = 0;
    bool isRevealed = false;
    // Set in ReturnToMainHud and not reset, so one view serves one ceremony.
    bool hasEnded = false;
};

class TimedPromoCeremonyView : public PromoCeremonyView {
public:
    void TransitionIn() override;

private:
    void BuildOffer() override;
    void SendExit() override;
    void ReportClosed(bool isPurchased) const override;

    std::shared_ptr<ShopTimedPromoItemModule> shopTimedPromoItemModule;
};

class CascadePromoCeremonyView : public PromoCeremonyView {
public:
    void TransitionIn() override;

private:
    void BuildOffer() override;
    void BuildTiers(CascadePromoPage& page);
    void SendExit() override;
    void ReportClosed(bool isPurchased) const override;

    // Must not be empty: the first tier supplies the page, the title, the timer and the id in the
    // report.
    ShopModules<ShopCascadePromoItemModule> tiers;
};

}  // namespace Velmora
