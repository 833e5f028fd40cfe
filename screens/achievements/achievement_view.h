#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "messages/achievements.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class AchievementRow;
class Button;
class CurrencyHudWidget;
class FlyingPropAnimationController;
class Image;
class LocalizedText;
class ScrollView;
class Template;

// The achievements of the whole game and of each city: the template Achievements/AchievementView. It is a panel of
// the world map, which activates and deactivates it.
class AchievementView : public CommunicatorBehaviour {
public:
    static constexpr const char* LOCKED_CITY_KEY = "ACHIEVEMENTS_TAB_LOCK";
    static constexpr float SELECTED_COLOR_VALUE = 1, UNSELECTED_COLOR_VALUE = 0.5f,
                           LOCKED_COLOR_VALUE = 0.25f;
    static constexpr int GLOBAL_CONTENT_INDEX = 0;

    struct Tab {
        UniqueId category;
        Ref<Button> button;
        Ref<SceneObject> selectedMark, notification;
        Ref<SceneObject> lock;  // of a city that has to be unlocked
        Ref<LocalizedText> notificationNumber;
        Ref<Image> logo;

        bool IsLocked() const;
        static void Describe(Description& tab);
    };

    // These two are remembered for as long as the application runs.
    static void SetInitialTab(int index);
    static void TryAddCityToVisitedList(const UniqueId& cityId);

    void SetOnBackButtonClickedCallback(std::function<void()> callback) {
        onBackButtonClicked = std::move(callback);
    }
    void OnAndroidBackButtonPressed();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void AskForLocks();
    std::vector<TaskEntry>& EntriesOf(int tab) { return achievementEntriesByCategory[tabs.at(tab).category]; }

    void SelectTab(int index);
    void ShowRows();
    void ClearRows();
    void ShowCounts();
    void ShowTabLooks();

    void OnClaim(AchievementRow& row);
    void OnPackOpened();
    void UpdateRows(const std::vector<TaskEntry>& entries);
    void GoOnToNextClaim();
    void ClosePopup();

    std::vector<Tab> tabs;
    Ref<Button> backButton, popupButton;
    std::shared_ptr<const Template> achievementRowTemplate;
    Ref<ScrollView> scrollView;
    Ref<LocalizedText> achievementTotalNumber;
    Ref<CurrencyHudWidget> currencyHudWidget;
    Ref<FlyingPropAnimationController> flyingPropController;
    Ref<SceneObject> cityNotVisitedPopup;
    Ref<Image> cityImage;

    PendingAnswers answers{*this};
    std::optional<int> tabToSelect;  // tapped before all answers were there
    OrderedMap<UniqueId, std::vector<TaskEntry>> achievementEntriesByCategory;
    std::vector<Ref<AchievementRow>> achievementRows;  // in the order of the selected tab's entries
    Ref<AchievementRow> lastClaimed;
    std::function<void()> onBackButtonClicked;
};

}  // namespace Velmora
