/*
 * Gathers the playing pieces into a table and reports how many are unlocked. On waking the service
 * requests the entities, the response fills the provider's table, and requests for token data are
 * answered from it. The unlocked count is worked out afresh and sent when the table is filled,
 * when loading ends and when a token unlocks.
 */
#include "simulation/profile/player_token_service.h"

#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/backend.h"
#include "messages/content_access.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/player/player_modules.h"
#include "simulation/player/economy_events.h"

namespace Velmora {

// Appends to the table, so the same list compiled twice would hold each token twice. Categories
// must be in the same list as their tokens; a token without its category is logged and left out,
// and so isn't counted either.
void PlayerTokenServiceProvider::CompileData(const std::vector<GameEntityPtr>& tokensAndCategories) {
    for (const GameEntityPtr& token : tokensAndCategories) {
        const auto* module = token->GetModule<PlayerTokenCollectionModule>();
        if (!module) continue;
        const UniqueId categoryId(module->GetPlayerTokenDetails().tokenCategory);
        const auto category = std::ranges::find(tokensAndCategories, categoryId, &GameEntity::ContentId);
        if (category == tokensAndCategories.end()) {
            DebugTools::LogError("The token {0} has the unknown category {1}", token->ContentId(),
                                 categoryId);
            continue;
        }
        (*table)[*category][ConstsFilter::RemovePlayerTokenVariantTag(token->ContentId())].push_back(token);
    }
}

int PlayerTokenServiceProvider::UnlockedTokensCount() const {
    int count = 0;
    for (const auto& [category, pieces] : *table) {
        for (const auto& [piece, variants] : pieces) {
            for (const GameEntityPtr& token : variants)
                count += token->Require<UnlockabilityModule>().Satisfied();
        }
    }
    return count;
}

void PlayerTokenService::OnAwake() {
    // One request for both, because CompileData looks the categories up in the same list as the
    // tokens.
    Send(RequestEntities({ConstsFilter::PlayerToken, ConstsFilter::PlayerTokenCategory},
                         TagMatchResultType::MatchFull));
}

void PlayerTokenService::SetupCommunicatorCallback() {
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        if (auto* provider = GetFirstValidProvider()) provider->CompileData(response.content);
        SendTokenUnlockedCountUpdateMessage();
    });
    // Unlocks that come from the save aren't announced.
    On<GameLoadingFinishedNotice>(&PlayerTokenService::SendTokenUnlockedCountUpdateMessage);
    On<UnlockabilitySatisfied>([this](const UnlockabilitySatisfied& unlock) {
        const UniqueId& id = unlock.gameEntity->ContentId();
        // Unlocks of other things neither change the count nor belong in this event.
        if (!id.Is(Tags::PlayerToken)) return;
        SendTokenUnlockedCountUpdateMessage();
        AnalyticsMessage::Send(std::make_shared<AnalyticsPlayerTokenUnlocked>(id.RawValue()));
    });
    On<PlayerTokenDataRequest>([this](const PlayerTokenDataRequest& request) {
        // Without a provider the answer is an empty table, not null. Otherwise it shares the live
        // table, which shows tokens compiled later too.
        const auto* provider = GetFirstValidProvider();
        Reply(request,
              {.playerTokenData = provider ? provider->Table() : std::make_shared<PlayerTokenTable>()});
    });
}

void PlayerTokenService::SendTokenUnlockedCountUpdateMessage() {
    if (const auto* provider = GetFirstValidProvider()) {
        Send(UpdatePlayerTokenCount{.playerTokenCount = provider->UnlockedTokensCount()});
    }
}

}  // namespace Velmora
