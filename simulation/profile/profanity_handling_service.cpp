/*
 * Decides whether a text may be shown and puts "Unknown" in place of one that may not. The service
 * fills the provider's blacklist from the response to its request on waking, and answers single
 * texts and batches through the same check. Blacklisted words are matched against the whole text,
 * while the device's filter gets the text and then the readings of its digits.
 */
#include "simulation/profile/profanity_handling_service.h"

#include "engine/base/text.h"
#include "engine/device/outside_services.h"
#include "messages/entities.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/player/player_modules.h"
#include "simulation/profile/leet_translator.h"

namespace Velmora {
namespace {

// Of the Latin, Greek and Cyrillic alphabets, whatever the device's language.
char32_t ToLower(char32_t letter) {
    const auto isIn = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
    // These capitals lie 32 below their small letters. The gap between Ö and Ø leaves out the
    // multiplication sign, which isn't a letter.
    if (isIn(U'A', U'Z') || isIn(U'À', U'Ö') || isIn(U'Ø', U'Þ') || isIn(U'Α', U'Ω') || isIn(U'А', U'Я')) {
        return letter + 32;
    }
    // Here capitals and small letters alternate. Capitals are even, so setting the lowest bit
    // turns 0x100 into 0x101 and leaves 0x101 alone.
    if (isIn(U'Ā', U'ķ') || isIn(U'Ŋ', U'ŷ')) return letter | 1;
    // Here the capitals are odd: 0x139 becomes 0x13A, and 0x13A stays.
    if (isIn(U'Ĺ', U'ň') || isIn(U'Ź', U'ž')) return letter + (letter & 1);
    return letter;
}

std::string ToLower(std::string_view text) {
    // Goes by whole characters, since a letter outside ASCII takes several bytes.
    std::string lower;
    while (!text.empty()) AppendCharacter(lower, ToLower(TakeCharacter(text)));
    return lower;
}

}  // namespace

void ProfanityHandlingServiceProvider::AddBlacklistedWord(std::string_view word) {
    blacklistedWords.push_back(ToLower(word));
}

bool ProfanityHandlingServiceProvider::IsBlacklisted(std::string_view text) const {
    const std::string lower = ToLower(text);
    return std::ranges::any_of(blacklistedWords, [&](const std::string& word) {
        // The plain comparison is needed for blacklisted words that hold a digit or "_"
        // themselves, which CanBeReadAs can't match.
        return lower == word || LeetTranslator::CanBeReadAs(lower, word);
    });
}

bool ProfanityHandlingServiceProvider::IsTextProfanityFree(const std::string& text) const {
    ProfanityFilter& filter = ProfanityFilter::Current();
    if (text.empty() || IsBlacklisted(text) || filter.HasBadWord(text)) return false;
    // The variants have capitals where digits stood: "b4d" gives "bAd", which is put in small
    // letters before the filter sees it.
    return std::ranges::none_of(
        LeetTranslator::GetTranslationVariants(text),
        [&](const std::string& variant) { return filter.HasBadWord(ToLower(variant)); });
}

void ProfanityHandlingService::OnAwake() {
    Send(RequestEntities({UniqueId("BlacklistedWord")}, TagMatchResultType::MatchExact));
}

void ProfanityHandlingService::SetupCommunicatorCallback() {
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        ProfanityHandlingServiceProvider* provider = GetFirstValidProvider();
        if (!provider || response.content.empty()) return;
        for (const auto& row : response.content.front()->Require<WordBlacklistModule>().GetWordBlacklist()) {
            provider->AddBlacklistedWord(row->word);
        }
    });
    On<PurityTestRequest>([this](const PurityTestRequest& request) {
        Reply(request, {.isProfanityFree = IsTextProfanityFree(request.textToTest)});
    });
    On<PurifiedTranslationRequest>([this](const PurifiedTranslationRequest& request) {
        Reply(request, {.purifiedText = GetPurifiedTranslation(request.textToPurify)});
    });
    On<PurifiedTranslationsRequest>([this](const PurifiedTranslationsRequest& request) {
        std::vector<std::string> texts;
        for (const std::string& text : request.textsToPurify) texts.push_back(GetPurifiedTranslation(text));
        Reply(request, {.purifiedTexts = std::move(texts)});
    });
}

bool ProfanityHandlingService::IsTextProfanityFree(const std::string& text) const {
    const ProfanityHandlingServiceProvider* provider = GetFirstValidProvider();
    // With no provider no text passes, so names show as the default.
    return provider && provider->IsTextProfanityFree(text);
}

std::string ProfanityHandlingService::GetPurifiedTranslation(const std::string& text) const {
    return IsTextProfanityFree(text) ? text : ProfanityHandlingServiceProvider::DEFAULT;
}

}  // namespace Velmora
