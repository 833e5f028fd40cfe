/*
 * Both kinds of help share one paging state: the dots, the current index and a flag for a scroll
 * under way. SetPageCount() makes the dots and returns to the first page, so whatever
 * DescriptionKey() reads must be in place before it. An arrow changes the index through the
 * virtual Turn(), the buttons, dots and description follow at once, and OnUpdate() eases the
 * scroll view after them over the next frames.
 */
#include "ui/help/help_popups.h"

#include "core/scene/transform_extensions.h"
#include "engine/assets/template.h"
#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"

namespace Velmora {

void PagedPanel::OnCreated() {
    // The call through the member pointer is virtual, so a PageContainer runs its own ClosePanel()
    // here.
    closeButton->clicked.Add(this, &PagedPanel::ClosePanel);
    leftArrow->clicked.Add(this, &PagedPanel::GoToPreviousImage);
    rightArrow->clicked.Add(this, &PagedPanel::GoToNextImage);
    doneButton->clicked.Add(this, [this] {
        if (!isScrolling) closeButton->Click();  // or one tap too many would skip the last page
    });
}

void PagedPanel::SetPageCount(std::size_t count) {
    // The exchange empties the list first, so the loop below counts from zero again.
    for (const Ref<PageDot>& dot : std::exchange(pageDots, {})) dot->Object().Destroy();
    while (pageDots.size() < count)
        pageDots.push_back(pageDotTemplate->Instantiate(&*pageDotsContainer).Get<PageDot>());
    ResetPosition();
}

void PagedPanel::ResetPosition() {
    // Without dots MaxIndex() is -1, and the description of page 0 would be asked for though there
    // is none.
    if (pageDots.empty()) return;
    currentImageIndex = MINIMUM_INDEX;
    isScrolling = false;
    scrollRect->SetHorizontalPosition(0);
    UpdateVisuals();
}

void PagedPanel::Turn(int pages) {
    if (pageDots.empty()) return;
    currentImageIndex = std::clamp(currentImageIndex + pages, MINIMUM_INDEX, MaxIndex());
    // A single page has nowhere to scroll to, and OnUpdate() would divide by a MaxIndex() of 0.
    isScrolling = MaxIndex() > 0;
    UpdateVisuals();
}

void PagedPanel::UpdateVisuals() {
    leftArrow->SetInteractable(currentImageIndex > MINIMUM_INDEX);
    rightArrow->SetInteractable(currentImageIndex < MaxIndex());
    rightArrow->Object().SetActive(currentImageIndex < MaxIndex());
    doneButton->Object().SetActive(currentImageIndex == MaxIndex());
    for (int page = 0; page <= MaxIndex(); ++page) pageDots[page]->SetActiveState(page == currentImageIndex);
    descriptionText->LocalizeKey(DescriptionKey(currentImageIndex));
}

void PagedPanel::OnUpdate() {
    if (!isScrolling) return;
    // Pages are spread evenly over 0 to 1: the second of three is at 1 / 2 = 0.5.
    const float target = static_cast<float>(currentImageIndex) / static_cast<float>(MaxIndex());
    // Each frame covers a part of the remaining way: with a damping of 3, a frame of 0.02 seconds
    // takes 6 % of it. The cap keeps a long frame from overshooting.
    const float step =
        std::min(static_cast<float>(Application::Current().GetClock().DeltaTime()) * damping, 1.0f);
    const float position = glm::mix(scrollRect->HorizontalPosition(), target, step);
    isScrolling = std::abs(target - position) >= 0.001f;
    scrollRect->SetHorizontalPosition(isScrolling ? position : target);
}

void PagedPanel::Describe(Description& panel) {
    using Self = PagedPanel;
    panel.Add<&Self::closeButton, &Self::leftArrow, &Self::rightArrow, &Self::doneButton,
              &Self::descriptionText, &Self::pageDotsContainer, &Self::pageDotTemplate, &Self::scrollRect,
              &Self::damping>();
}

void BasicHelpPopup::Describe(Description& popup) {
    PagedPanel::Describe(popup);
    popup.Add<&BasicHelpPopup::tutorialDescriptionKeyList>();
    popup.AddOperation<&BasicHelpPopup::Open>();
}

void PageContent::Describe(Description& content) {
    using Self = PageContent;
    content.Add<&Self::texts, &Self::images>();
}

void PageContentBook::Describe(Description& book) {
    book.Add<&PageContentBook::pages>();
}

void HelpPage::Describe(Description& page) {
    page.Add<&HelpPage::image>();
}

void PageContainer::Initialize(std::shared_ptr<const PageContentBook> newBook) {
    // The book comes before SetPageCount(), which already reads the first description from it.
    // Each page needs at least one text, or at() throws when that page is shown.
    book = std::move(newBook);
    SceneObject& pages = scrollRect->content->Object();
    ClearAllChildren(pages);
    for (const PageContent& content : book->pages)
        pageTemplate->Instantiate(&pages).Get<Page>()->FillContent(content);
    SetPageCount(book->pages.size());
}

void PageContainer::Turn(int pages) {
    // Only the arrows come this way. ResetPosition() sets the index itself, so opening the help
    // makes no page sound.
    AudioService::Post(changeSlideAudioEvent);
    PagedPanel::Turn(pages);
}

void PageContainer::ClosePanel() {
    AudioService::Post(closeMenu);
    PagedPanel::ClosePanel();
    onPanelClosed();  // last: the owner may destroy it
}

void PageContainer::Describe(Description& container) {
    using Self = PageContainer;
    PagedPanel::Describe(container);
    container.Add<&Self::pageTemplate, &Self::changeSlideAudioEvent, &Self::closeMenu>();
}

}  // namespace Velmora
