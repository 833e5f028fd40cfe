/*
 * Defines the analytics events for a minigame's start, its end and the closing of one of its
 * popups. Each constructor turns its arguments into the named parameters of the base event, so the
 * keys are fixed here and callers supply only values.
 */
#pragma once

#include "core/analytics/analytics_event.h"
#include "core/constants/consts.h"

namespace Velmora {

struct AnalyticsMiniGameStarted : AnalyticsEvent {
    // The level goes out as text, so 3 is sent as "3"; the ended event does the same and the two
    // can be matched.
    AnalyticsMiniGameStarted(std::string minigame, int level)
        : AnalyticsEvent("miniGameStarted",
                         {{"miniGameID", std::move(minigame)}, {"miniGameLevelID", std::to_string(level)}}) {}
};

struct AnalyticsMiniGameEnded : AnalyticsEvent {
    AnalyticsMiniGameEnded(std::string minigame, int level, bool hasWon)
        : AnalyticsEvent("miniGameEnded", {{"miniGameID", std::move(minigame)},
                                           {"miniGameLevelID", std::to_string(level)},
                                           {"miniGameWon", hasWon}}) {}
};

struct AnalyticsMiniGamePopupClosed : AnalyticsEvent {
    // The answer becomes one of two shared constants, while gemsSpent stays a number and is zero
    // when nothing was paid.
    AnalyticsMiniGamePopupClosed(std::string popup, bool isAccepted, std::string minigame, int gemsSpent)
        : AnalyticsEvent("miniGamePopupClosed",
                         {{"popupStringID", std::move(popup)},
                          {"popupResponse",
                           std::string(isAccepted ? Consts::POSITIVE_RESPONSE : Consts::NEGATIVE_RESPONSE)},
                          {"miniGameID", std::move(minigame)},
                          {"currencySpentHC", gemsSpent}}) {}
};

}  // namespace Velmora
