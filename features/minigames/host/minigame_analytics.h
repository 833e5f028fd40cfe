#pragma once

#include "core/analytics/analytics_event.h"

namespace Velmora {

struct AnalyticsMinigameStarted : AnalyticsEvent {
    AnalyticsMinigameStarted(std::string minigame, int level)
        : AnalyticsEvent("miniGameStarted",
                         {{"miniGameID", std::move(minigame)}, {"miniGameLevelID", std::to_string(level)}}) {}
};

struct AnalyticsMinigameEnded : AnalyticsEvent {
    AnalyticsMinigameEnded(std::string minigame, int level, bool hasWon)
        : AnalyticsEvent("miniGameEnded", {{"miniGameID", std::move(minigame)},
                                           {"miniGameLevelID", std::to_string(level)},
                                           {"miniGameWon", hasWon}}) {}
};

struct AnalyticsMinigamePopupClosed : AnalyticsEvent {
    AnalyticsMinigamePopupClosed(std::string popup, bool isAccepted, std::string minigame, int gemsSpent)
        : AnalyticsEvent(
              "miniGamePopupClosed",
              {{"popupStringID", std::move(popup)},
               {"popupResponse", std::string(isAccepted ? "positiveResponse" : "negativeResponse")},
               {"miniGameID", std::move(minigame)},
               {"currencySpentHC", gemsSpent}}) {}
};

}  // namespace Velmora
