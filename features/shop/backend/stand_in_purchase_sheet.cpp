/*
 * Stands in for a store's payment dialog when the current store is a LocalPurchases. That store's
 * sheetWanted event opens the sheet; the two buttons or the back key close it and pass the outcome
 * back through EndSheet.
 */
#include "features/shop/backend/stand_in_purchase_sheet.h"

#include "engine/device/purchases.h"
#include "engine/input/input.h"
#include "engine/ui/control.h"
#include "ui/text/localized_text.h"

namespace Velmora {
namespace {

// Null when the current store is of another type, which both callers check.
LocalPurchases* LocalStore() {
    return dynamic_cast<LocalPurchases*>(&Purchases::Current());
}

}  // namespace

void StandInPurchaseSheet::Describe(Description& description) {
    using Self = StandInPurchaseSheet;
    description.Add<&Self::sheet, &Self::price, &Self::buy, &Self::cancel>();
}

void StandInPurchaseSheet::OnCreated() {
    if (LocalPurchases* store = LocalStore()) store->sheetWanted.Add(this, &StandInPurchaseSheet::Show);
    buy->clicked.Add(this, [this] { End(true); });
    cancel->clicked.Add(this, [this] { End(false); });
}

// It is no view, so nobody tells it of the back key.
void StandInPurchaseSheet::OnUpdate() {
    if (sheet->IsActiveSelf() && Application::Current().Get<Input>().IsBackHeld()) End(false);
}

void StandInPurchaseSheet::Show(const StoreProduct& product) {
    sheet->SetActive(true);
    price->SetText(product.priceText);
}

void StandInPurchaseSheet::End(bool isBought) {
    // Hidden before the store is told, so a sheet reopened from within EndSheet would stay
    // visible.
    sheet->SetActive(false);
    if (LocalPurchases* store = LocalStore()) store->EndSheet(isBought);
}

}  // namespace Velmora
