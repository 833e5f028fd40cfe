/*
 * Fills a popup with the odds of the next spin. The popup hands one set of figures to the widgets
 * below it, and each widget picks out its own category by id. The figures are turned into texts
 * during Init, so they stay as they are until Init runs again.
 */
#include "features/board/wheel/screen/info_odds_popup.h"

#include "core/ids/field_kinds.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "messages/board_status.h"
#include "services/audio/audio_service.h"
#include "services/localization/number_localization.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void InfoOddsWidget::Describe(Description& widget) {
    using Self = InfoOddsWidget;
    widget.Add<&Self::uniqueId, &Self::numberOfAvailableCards, &Self::percentage>();
}

void InfoOddsWidget::Init(const StillyardInfoOddsPopupData& odds) {
    const bool isLeft = odds.cardWeights.contains(uniqueId);
    // A category that is absent from the weights, or a total of 0, gives a share of 0, so nothing
    // is divided by zero. A share of 0.25 is shown as 25 with one decimal.
    const float share =
        isLeft && odds.totalCardsWeights > 0 ? odds.cardWeights.at(uniqueId) / odds.totalCardsWeights : 0;
    Object().Get<CanvasGroup>()->SetOpacity(isLeft ? 1 : 0.4f);
    numberOfAvailableCards->Localize({std::to_string(isLeft ? odds.cardCounts.at(uniqueId) : 0)});
    percentage->LocalizeWithNoNumberFormatting({NumberLocalization::WithDecimals(share * 100, 1)});
}

void InfoOddsPopup::Describe(Description& popup) {
    using Self = InfoOddsPopup;
    popup.Add<&Self::closeButton, &Self::popupCancel>();
}

void InfoOddsPopup::OnCreated() {
    closeButton->clicked.Add(this, [this] {
        Object().SetActive(false);
        AudioService::Post(popupCancel);
    });
}

void InfoOddsPopup::Init(const StillyardInfoOddsPopupData& odds) {
    for (const auto& widget : Object().GetAllBelow<InfoOddsWidget>()) widget->Init(odds);
}

}  // namespace Velmora
