/*
 * Registers the components of the card pack screens in one call: first the views and the steps of
 * the ceremony, then the reward cards, then the parts that stand beside the pack's animator. The
 * pools of final reward cards are declared last.
 */
#include "engine/scene/component_type.h"
#include "screens/card_packs/card_pack_opening_ceremony_ui.h"
#include "screens/card_packs/final_rewards.h"
#include "screens/card_packs/opening_steps.h"
#include "screens/card_packs/pack_character.h"
#include "screens/card_packs/preload_card_pack_opening_view.h"
#include "screens/card_packs/revealable_rewards.h"
#include "screens/card_packs/summary_steps.h"

namespace Velmora {

void RegisterScreensCardPacksComponents() {
    RegisterComponents<PreloadCardPackOpeningView, CardPackOpeningCeremonyUI, CardPackOpeningUnwrapStep,
                       CardPackOpeningNewCardsStep, CardPackOpeningFinalRevealStep,
                       CardPackOpeningSendCardsToBuildMenuStep>();
    // The base CardPackOpeningRevealableReward is not listed, because it is abstract; its two
    // cards describe its fields.
    RegisterComponents<CardPackOpeningFinalBuildingReward, CardPackOpeningFinalPropertyReward,
                       CardPackOpeningFinalResourceReward, CardPackOpeningRevealableBuildingCard,
                       CardPackOpeningRevealablePropertyCard, CardPackOpeningCardCopies,
                       CardPackOpeningCardsLeft>();
    RegisterComponents<CardPackOpeningCharacterAnimator, CardPackOpeningCharacterSound,
                       CardPackForwardToNextStep>();
    CardOpeningCardPools::Declare();
}

}  // namespace Velmora
