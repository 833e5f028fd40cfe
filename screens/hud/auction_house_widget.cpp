/*
 * Turns each click on the widget's button into a message on the bus that announces entry to the
 * auction house view.
 */
#include "screens/hud/auction_house_widget.h"

#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/navigation.h"

namespace Velmora {

void AuctionHouseWidget::Describe(Description& widget) {
    widget.Add<&AuctionHouseWidget::openButton>();
}

void AuctionHouseWidget::OnCreated() {
    openButton->clicked.Add(this, [] { Bus().Send(AuctionHouseViewEnter{}); });
}

}  // namespace Velmora
