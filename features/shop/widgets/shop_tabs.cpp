/*
 * Runs the shop's tab buttons, the pages with their slots for offers, and the list that scrolls
 * the pages. A page switches on its head, anchors and slots as they are asked for. Fit measures
 * against the space that the head leaves, so titles and anchors should be requested before
 * elements are fitted. JustifyContent depends on the final width of the content and belongs after
 * the pages are filled.
 */
#include "features/shop/widgets/shop_tabs.h"

#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"
#include "messages/tutorials.h"
#include "ui/layout/scrolling.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void ShopTabButton::Describe(Description& tab) {
    using Self = ShopTabButton;
    tab.Add<&Self::button, &Self::tabNameText, &Self::selectedLook, &Self::notificationAnchor,
            &Self::tabIcons>();
}

void ShopTabButton::Init(ShopTabType::Enum type, const std::string& tabTypeKey,
                         std::function<void(ShopTabType::Enum)> onClicked) {
    tabType = type;
    tabNameText->LocalizeKey(tabTypeKey);
    // The icon at index i belongs to the type Market + i, so the icons must be listed in the order
    // of the enum.
    for (int i = 0; i < std::ssize(tabIcons); ++i) tabIcons[i]->SetActive(ShopTabType::Market + i == type);
    // Adds a handler with each call, so Init is meant to run once for a button.
    button->clicked.Add(this, [type, onClicked] { onClicked(type); });
    UpdateNotification(false);
}

void ShopTabButton::SetSelection(ShopTabType::Enum selected) {
    selectedLook->SetActive(selected == tabType);
}

// Nothing in this class makes the button interactable or coloured again.
void ShopTabButton::DisableButton() {
    selectedLook->SetActive(false);
    button->SetInteractable(false);
    Object().GetRect()->SetGrey(true);
}

void ShopTabButton::UpdateNotification(bool isShown) {
    notificationAnchor->SetActive(isShown);
}

void ShopTabPage::Describe(Description& page) {
    using Self = ShopTabPage;
    page.Add<&Self::head, &Self::headerAnchor, &Self::offerTimerBannerAnchor, &Self::titleText,
             &Self::elementRoots, &Self::height, &Self::heightBelowHead>();
}

void ShopTabPage::InitTitle(const std::string& key) {
    head->SetActive(true);
    titleText->Object().SetActive(true);
    titleText->LocalizeKey(key);
}

// Switching on the head also makes Fit use the smaller height below it.
SceneObject& ShopTabPage::HeaderAnchor() {
    head->SetActive(true);
    headerAnchor->SetActive(true);
    return *headerAnchor;
}

SceneObject& ShopTabPage::OfferTimerBannerAnchor() {
    head->SetActive(true);
    offerTimerBannerAnchor->SetActive(true);
    return *offerTimerBannerAnchor;
}

// Slots count from 0: with three of them, 2 is the last valid order and 3 throws. A slot is
// switched on when it is first asked for.
UiRect& ShopTabPage::ElementRoot(std::uint32_t displayOrder) {
    if (displayOrder >= elementRoots.size())
        throw ArgumentError(Format("{0} has no slot {1}", Name(), displayOrder));
    elementRoots[displayOrder]->Object().SetActive(true);
    return *elementRoots[displayOrder];
}

// Shrinks an element that is too tall but never enlarges one. With 600 of height, an element of
// 400 by 800 gets the scale 0.75 and its slot becomes 300 by 600; one that is 300 high keeps the
// scale 1. The element must already be a child of its slot, since the parent is what gets resized.
void ShopTabPage::Fit(UiRect& element) const {
    const float scale = std::min(1.0f, (head->IsActiveSelf() ? heightBelowHead : height) / element.Height());
    element.GetTransform().SetLocalScale(Vector3(scale));
    UiRect& slot = *element.Object().Parent()->GetRect();
    slot.SetWidth(element.Width() * scale);
    slot.SetHeight(element.Height() * scale);
}

void ShopPageHeaderWidget::Describe(Description& header) {
    using Self = ShopPageHeaderWidget;
    header.Add<&Self::label>();
    header.AddOptional<&Self::image>();
}

void ShopPageHeaderWidget::Init(const std::string& labelKey, const Sprite* picture) {
    label->LocalizeKey(labelKey);
    // The picture is skipped when the skin has no image or the caller passes null.
    if (image && picture) image->SetSprite(*picture);
}

void ShopTab::Describe(Description& tab) {
    using Self = ShopTab;
    tab.Add<&Self::scrollList, &Self::uiInViewportChecker>();
}

UiRect& ShopTab::ContentRoot() const {
    return *scrollList->content;
}

void ShopTab::JustifyContent() {
    constexpr float LEFTMOST_PIVOT_POSITION = 0, CENTRAL_PIVOT_POSITION = 0.5f;
    // Brings the layout up to date first, as the widths compared below would otherwise be those
    // from before the last changes.
    LayoutNow();
    UiRect& content = ContentRoot();
    const bool scrolls = content.Width() > scrollList->viewport->Width();
    // Content of 1200 in a viewport of 1000 is pinned to the left edge, so that it starts with the
    // first page. Content of 800 is centred.
    const float x = scrolls ? LEFTMOST_PIVOT_POSITION : CENTRAL_PIVOT_POSITION;
    content.SetPivot({x, content.Pivot().y});
    content.SetAnchors({x, 0}, {x, 1});
}

// The list stays free until the checker reports the page in the viewport. Only then is it locked
// and the response sent, so the sender doesn't go on too early. The callback can run after this
// method has returned, which is why it holds the request through Keep and not by reference.
void ShopTab::LockScrollListOnFreeCardPackPage(const ShopTabPage& page, const LockScrollersRequest& request) {
    uiInViewportChecker->SetEnabled(true);
    uiInViewportChecker->Initialize(page.Object().GetRect(), *scrollList->viewport,
                                    [this, request = Keep(request)] {
                                        scrollList->SetEnabled(false);
                                        Bus().Send(request->GetResponse());
                                    });
}

void ShopTab::UnlockScrollListOnFreeCardPackPage(const UnlockScrollersRequest& request) {
    // The checker goes off first, so that it can't lock the list again.
    uiInViewportChecker->SetEnabled(false);
    scrollList->SetEnabled(true);
    Bus().Send(request.GetResponse());
}

}  // namespace Velmora
