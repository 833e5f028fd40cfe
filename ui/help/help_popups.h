#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/scroll_view.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

class Template;

// What both kinds of help have in common: arrows that leaf through the pages of a scroll view, a dot for each
// page, a description below, and a button that hides it all. It opens on its first page. On the last one, another button
// to close it takes the place of the right arrow.
class PagedPanel : public Component {
public:
    static constexpr int MINIMUM_INDEX = 0;

    int MaxIndex() const { return static_cast<int>(pageDots.size()) - 1; }
    const Ref<Button>& GetCloseButton() const { return closeButton; }

    void GoToPreviousImage() { Turn(-1); }
    void GoToNextImage() { Turn(1); }
    void ResetPosition();
    void UpdateVisuals();
    virtual void ClosePanel() { Object().SetActive(false); }

    void OnCreated() override;
    void OnEnabled() override { ResetPosition(); }
    void OnUpdate() override;
    static void Describe(Description& panel);

protected:
    virtual const std::string& DescriptionKey(int page) const = 0;
    virtual void Turn(int pages);
    void SetPageCount(std::size_t count);

    Ref<ScrollView> scrollRect;

private:
    Ref<Button> closeButton, leftArrow, rightArrow, doneButton;
    Ref<LocalizedText> descriptionText;
    Ref<SceneObject> pageDotsContainer;
    std::shared_ptr<Template> pageDotTemplate;
    float damping = 3;

    std::vector<Ref<PageDot>> pageDots;
    int currentImageIndex = 0;
    bool isScrolling = false;
};

// Help whose pages stand in its template.
class BasicHelpPopup : public PagedPanel {
public:
    std::vector<std::string> tutorialDescriptionKeyList;  // one for each page

    void Open() { Object().SetActive(true); }
    void Close() { GetCloseButton()->Click(); }  // all of the button's listeners hear of it

    void OnStart() override { SetPageCount(tutorialDescriptionKeyList.size()); }
    static void Describe(Description& popup);

private:
    const std::string& DescriptionKey(int page) const override { return tutorialDescriptionKeyList.at(page); }
};

struct PageContent {
    std::vector<std::string> texts;  // keys; the first is the description
    std::vector<Sprite> images;

    static void Describe(Description& content);
};

// "<name>.book.yaml"
struct PageContentBook {
    std::vector<PageContent> pages;

    static void Describe(Description& book);
};

class Page : public Component {
public:
    virtual void FillContent(const PageContent& content) = 0;
};

class HelpPage : public Page {
public:
    static constexpr int ONE_PAGE_ONLY = 0;

    Ref<Image> image;

    void FillContent(const PageContent& content) override {
        image->SetSprite(content.images.at(ONE_PAGE_ONLY));
    }
    static void Describe(Description& page);
};

// Help whose pages are made from a book.
class PageContainer : public PagedPanel {
public:
    static constexpr int FIRST_TEXT_IS_TITLE = 0;

    Event<> onPanelClosed;

    void Initialize(std::shared_ptr<const PageContentBook> newBook);
    void ClosePanel() override;

    static void Describe(Description& container);

private:
    const std::string& DescriptionKey(int page) const override {
        return book->pages.at(page).texts.at(FIRST_TEXT_IS_TITLE);
    }
    void Turn(int pages) override;

    std::shared_ptr<Template> pageTemplate;
    std::string changeSlideAudioEvent = "Evt_Whoosh", closeMenu = "Evt_Close";
    std::shared_ptr<const PageContentBook> book;
};

}  // namespace Velmora
