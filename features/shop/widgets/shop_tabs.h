#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "schema/database/shop_tab_type.h"

namespace Velmora {

class Button;
class Image;
class LocalizedText;
class ScrollView;
class UIInViewportChecker;
class UiRect;
struct LockScrollersRequest;
struct Sprite;
struct UnlockScrollersRequest;

class ShopTabButton : public Component {
public:
    void Init(ShopTabType::Enum type, const std::string& tabTypeKey,
              std::function<void(ShopTabType::Enum)> onClicked);
    void SetSelection(ShopTabType::Enum selected);
    void DisableButton();
    void UpdateNotification(bool isShown);
    static void Describe(Description& tab);

private:
    Ref<Button> button;
    Ref<LocalizedText> tabNameText;
    Ref<SceneObject> selectedLook, notificationAnchor;
    std::vector<Ref<SceneObject>> tabIcons;  // from Market on
    ShopTabType::Enum tabType = ShopTabType::Nothing;
};

// A group of offers. Its heading and its slots take room only once something is put there.
class ShopTabPage : public Component {
public:
    std::uint32_t pageNumber = 0;

    void InitTitle(const std::string& key);
    SceneObject& HeaderAnchor();
    SceneObject& OfferTimerBannerAnchor();
    UiRect& ElementRoot(std::uint32_t displayOrder);  // throws for a slot that the page doesn't have
    // Shrinks an element that is too high for the page, and gives its slot the element's size.
    void Fit(UiRect& element) const;

    static void Describe(Description& page);

private:
    Ref<SceneObject> head, headerAnchor, offerTimerBannerAnchor;
    Ref<LocalizedText> titleText;
    std::vector<Ref<UiRect>> elementRoots;
    float height = 0, heightBelowHead = 0;
};

class ShopPageHeaderWidget : public Component {
public:
    void Init(const std::string& labelKey, const Sprite* picture);
    static void Describe(Description& header);

private:
    Ref<LocalizedText> label;
    Ref<Image> image;
};

// The pages of one tab, side by side.
class ShopTab : public Component {
public:
    UiRect& ContentRoot() const;
    void JustifyContent();  // in the middle if it fits, else from the left

    // For a tutorial: the list stops once the page is in view.
    void LockScrollListOnFreeCardPackPage(const ShopTabPage& page, const LockScrollersRequest& request);
    void UnlockScrollListOnFreeCardPackPage(const UnlockScrollersRequest& request);

    static void Describe(Description& tab);

private:
    Ref<ScrollView> scrollList;
    Ref<UIInViewportChecker> uiInViewportChecker;
};

}  // namespace Velmora
