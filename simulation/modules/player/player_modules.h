/*
 * Gives typed access to the table rows behind player levels, player settings, tokens, forbidden
 * names, currencies and credits. Each module asks for its rows in Join and hands them out
 * unchanged, by reference, so callers must not keep them longer than the module. The single-row
 * getters dereference without a check and are meant for use after the joins are resolved. Only the
 * credits need a further step in Initialize.
 */
#pragma once

#include "schema/core/credits_info.h"
#include "schema/database/basic_infos.h"
#include "schema/database/currency_infos.h"
#include "schema/database/player_level_data.h"
#include "schema/database/player_settings_data.h"
#include "schema/database/player_token_details.h"
#include "schema/database/word_blacklist.h"
#include "simulation/entities/module.h"

namespace Velmora {

// The data of one player level. What reaching it gives is not here but in the RewardModule that
// the same template adds.
class PlayerLevelDataModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(playerLevelData); }
    const PlayerLevelData& GetPlayerLevelData() const { return *playerLevelData; }

private:
    TableRow<PlayerLevelData> playerLevelData;
};

// How long the player's name may be.
class PlayerSettingsModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(playerSettingsData); }
    const PlayerSettingsData& GetPlayerSettingsData() const { return *playerSettingsData; }

private:
    TableRow<PlayerSettingsData> playerSettingsData;
};

// The details of a token collection. Its texts, unlocking and ceremony come from the other modules
// of its template.
class PlayerTokenCollectionModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(playerTokenDetails); }
    const PlayerTokenDetails& GetPlayerTokenDetails() const { return *playerTokenDetails; }

private:
    TableRow<PlayerTokenDetails> playerTokenDetails;
};

// Names that nobody may have.
class WordBlacklistModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(wordBlacklist); }
    // The rows come as they are; comparing a name with them, including upper and lower case, is up
    // to the caller.
    const TableRows<WordBlacklist>& GetWordBlacklist() const { return wordBlacklist; }

private:
    TableRows<WordBlacklist> wordBlacklist;
};

// No template has it yet.
class CurrencyModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(info); }
    const CurrencyInfos& Info() const { return *info; }

private:
    TableRow<CurrencyInfos> info;
};

// One line of the credits.
class CreditModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(credit); }
    ModuleInitResult Initialize(const CompositeContent& content) override {
        info = content.Get<BasicInfos>();
        // Without BasicInfos the module fails, which is what allows Id, Name and Description to
        // dereference info unchecked.
        return info != nullptr;
    }

    // This is the id of the BasicInfos row, not one read from the CreditsInfo row.
    UniqueId Id() const { return info->UniqueIdT(); }
    const std::string& Name() const { return info->name; }
    const std::string& Description() const { return info->description; }
    const CreditsInfo& Credit() const { return *credit; }

private:
    TableRow<BasicInfos> info;
    TableRow<CreditsInfo> credit;
};

}  // namespace Velmora
