/*
 * Parses a text table of templates into composite identifiers and hands them to the database when
 * it asks. An ordinary line becomes one SampleIdentifier, whose words become joints between row
 * types; a line that begins with '@' only stores a group of words for other lines to use.
 * SampleContent answers a DatabaseIdentifierRequest with the finished list. Row types and fields
 * are looked up by name while the list is built, so the compiler can't notice a misspelt one.
 */
#pragma once

#include <map>
#include <sstream>

#include "core/messaging/communicator_behaviour.h"
#include "data/database/database_messages.h"
#include "schema/database/basic_infos.h"
#include "schema/message/descriptor.h"

namespace Velmora {

// What the tables hold for each template: "*" marks a list of rows, "?" rows that may be missing,
// "Row<Source.field" a row whose id stands in a field of another row, and "@" a group named before.
inline constexpr std::string_view SampleTemplates = R"(
@CONDITIONS ConditionInfo* ConditionSatisfactionTypeInfo*
@UPGRADE UpgradeInfos UpgradeCostPerLevel<UpgradeInfos.currencyCostUniqueId UpgradeCardCostPerLevel<UpgradeInfos.cardCostUniqueId
@BUILDING BuildingInfos InstanceCountPerLevel<BuildingInfos.maxInstanceUniqueId BuildingRatingUpgradePerLevel<BuildingInfos.wealthUniqueId BasePopulationPerLevel<BuildingInfos.populationUniqueId BuildingFootprint* LandmarkInfos? PackedContent* @UPGRADE @CONDITIONS
@MISSION MissionInfos MissionObjectiveInfos PackedContent*
ADS VideoAdCooldownTimer ShopSoftCurrencyExchangeItem PackedContent*
AUCTIONHOUSE_AUCTION_SETTINGS AuctionTimerSettings AuctionTicketCap* AuctionTicketSpending
AUCTIONHOUSE_BOT PictureData*
AUCTIONHOUSE_ROOMCONTENT_SETTINGS RoomContentParameterData* AuctionCityLevelRanges*
AUCTIONHOUSE_ROOMSERVICE_SETTINGS RoomProviderMatchingParameterData*
AUCTIONHOUSE_ROOM_AI_BEHAVIOUR RoomAiBehaviour
BOTBEHAVIOUR_LEADERBOARD LeaderboardBotBehaviourEntry*
BOTSELECTION_LEADERBOARD WeigthedSelectionEntry*
BOT_SETTINGS BotNameCompendium* BotTokenPerEvent* TokenTierPerEventBracket*
BUSINESS @BUILDING NeedData*
CARDPACK CardPackData PackedContent*? RarityBasedData*? CopyPerRarityData*? FillerCardData*? WeightPerCategoryData*? CategoryGuaranteeData*? AdExtraReward*?
CHANCE DrawData ChanceCardData
CHANCE_DRUMMET_SETTINGS ChanceDrummetSettings
CITIES @CONDITIONS
CITY_LEVEL CityLevelData PackedContent* ReviewPopupLevelTrigger?
CREDITS CreditsInfo
Chapter PackedContent*?
CityProblemScalableReward ScalableRewardData*
CityProblems CityProblemsInfo CityProblemRewards*
CityProblemsSlot CityProblemSlotInfo*
Currency
DECORATION @BUILDING ProductionBoostData
DRUMMET DrawData ScalableRewardData*
EVENT @CONDITIONS BracketAssociation*? EventParameter*?
EVENT_BRACKET BracketDefinition RewardPerBracketRank*
Episode PackedContent*?
FEATURE_UNLOCK @CONDITIONS FeatureCeremony
GAME_SETTINGS CeremonyQueuePriorityData* PeepThoughtsSettings LeaderboardBotSettingsEntry* CityProblemSettings
METRICS_CITY MetricsCity
Minigame MinigameSettingsInfo
MinigameConfigTimeBased TimeBasedMinigameSettings
Mission @MISSION @CONDITIONS
NARRATIVE_MISSION @MISSION NarrativePeepStory? MissionRewardPeepInfo?
ORVANE_REWARD OrvaneRewardInfosV2*
ORVANE_SCALABLE_REWARD ScalableRewardData*
PEEP_THOUGHTS_BUSINESS_NEEDS PeepThoughtsBusinessNeeds ScalableRewardData*
PEEP_THOUGHTS_CHARACTER PeepThoughtsCharacter
PEEP_THOUGHTS_PROPERTY_UPGRADE PeepThoughtsPropertyUpgrade ScalableRewardData*
PEEP_THOUGHTS_RESIDENTIAL_NEEDS PeepThoughtsResidentialNeeds ScalableRewardData*
PLAYERTOKEN_CATEGORY
PLAYERTOKEN_COLLECTION PlayerTokenDetails @CONDITIONS FeatureCeremony
PLAYER_LEVEL PlayerLevelData PackedContent*
PLAYER_SETTINGS PlayerSettingsData
PROPERTY PropertyInfos NeighbourhoodUpgradePerLevel<PropertyInfos.neighbourhoodBonusUniqueId PropertyRentCaps PropertyRentBonusPerLevel? PropertyRentGenerationTimeSpanPerLevel PropertyWealthPerLevel AuctionPrice AuctionBidMinPrice AuctionBidContentPrice AuctionBuyoutPrice AuctionWeights? @UPGRADE PackedContent* @CONDITIONS
PeepStory PeepStoryDialogueData*
RESIDENTIAL @BUILDING NeedData* ResidentialProfitData
SHOP_CASCADE_PROMO_ITEM ShopCascadePromoItem @CONDITIONS PackedContent* ShopLayout*?
SHOP_DAILY_ROTATION_ITEM ShopDailyRotationWeightData* ShopLayout*
SHOP_FREE_TIMED_ITEM ShopFreeTimedItem PackedContent* ShopLayout*?
SHOP_ITEM ShopItem PackedContent* ShopLayout*?
SHOP_PAGE_HEADER ShopPageHeader
SHOP_PROMO_ITEM ShopPromoItem PackedContent* ShopLayout*?
SHOP_SOFT_CURRENCY_EXCHANGE_ITEM ShopSoftCurrencyExchangeItem PackedContent* ShopLayout*?
SHOP_TIMED_PROMO_ITEM ShopTimedPromoItem @CONDITIONS PackedContent* ShopLayout*?
STILLYARD_CARDS StillyardCofferCards* StillyardCofferScaling*<StillyardCofferCards.scalingUniqueId
STILLYARD_SETUP StillyardSpinCost*
STILLYARD_SLOT StillyardSlotSetup* WeigthedSelectionEntry*<StillyardSlotSetup.slotUniqueId StillyardWinOrdering*
Story PackedContent*?
TASK TaskData*? TaskContent*?
TASK_MISSION @MISSION
TUTORIAL @CONDITIONS TutorialSequenceInfos*
TUTORIAL_LAYOUTS TutorialLayoutInfos
TUTORIAL_STEPS TutorialStepInfos* @CONDITIONS
WORD_BLACKLIST WordBlacklist*
)";

// Fills itself from the words of one table line, adding joints in the order in which the words
// stand.
class SampleIdentifier : public CompositeIdentifier {
public:
    using CompositeIdentifier::CompositeIdentifier;

    // Groups may hold groups: BUSINESS names @BUILDING, which brings in the words of @UPGRADE and
    // @CONDITIONS before NeedData is read. A group that led back to itself would never end.
    void AddJoints(std::string_view joints, const std::map<std::string, std::string>& groups) {
        std::istringstream words{std::string(joints)};
        for (std::string word; words >> word;) {
            if (word[0] == '@') {
                // The key includes the '@', as Identifiers stored it; at() throws if no line so
                // far has defined the group.
                AddJoints(groups.at(word), groups);
            } else {
                AddJoint(word);
            }
        }
    }

private:
    // Reads one word of the table. UpgradeCostPerLevel<UpgradeInfos.currencyCostUniqueId gives the
    // row type UpgradeCostPerLevel, the source UpgradeInfos and the field currencyCostUniqueId.
    void AddJoint(const std::string& word) {
        // The name ends at the first mark, whichever it is; without one, find_first_of gives npos
        // and the whole word is taken.
        const std::string row = word.substr(0, word.find_first_of("*?<"));
        TypeJoint joint{FindMessage("Velmora." + row)};
        // The marks are looked for separately, so they combine: PackedContent*? is a list that may
        // be missing.
        joint.retrieveAll = word.find('*') != std::string::npos;
        if (word.find('?') != std::string::npos) joint.status = IdentifierStatus::Optional;
        if (const std::size_t link = word.find('<'); link != std::string::npos) {
            const std::size_t dot = word.find('.');
            // In the example above '<' is at 19 and the dot at 32, so 32 - 19 - 1 = 12 letters are
            // taken: UpgradeInfos.
            joint.source = FindMessage("Velmora." + word.substr(link + 1, dot - link - 1));
            // The field is looked up once, here; the function kept in the joint then reads it from
            // whichever source row it is given.
            joint.sourceId = [field =
                                  joint.source->Find(word.substr(dot + 1))](const IDatabaseEntry& source) {
                // The cast only holds for a string field, so a link in the table must name one.
                return UniqueId(*static_cast<const std::string*>(field->In(source)));
            };
        }
        Add(joint, {});
    }
};

// Tells the database what belongs together, in place of the game's model.
class SampleContent : public CommunicatorBehaviour {
public:
    static std::vector<std::shared_ptr<const CompositeIdentifier>> Identifiers() {
        std::vector<std::shared_ptr<const CompositeIdentifier>> identifiers;
        std::map<std::string, std::string> groups;
        std::istringstream lines{std::string(SampleTemplates)};
        // The rest of a line may be empty, as for Currency, which gives an identifier without
        // joints. Reading the name skips the line break that opens the raw string and fails at its
        // end, which ends the loop.
        for (std::string name, joints; lines >> name && std::getline(lines, joints);) {
            // Groups are only remembered here, so a group has to stand above the first template
            // that uses it.
            if (name[0] == '@') {
                groups[name] = joints;
                continue;
            }
            // The table leaves out the common prefix: BUSINESS becomes TEMPLATE_BUSINESS.
            const auto identifier = std::make_shared<SampleIdentifier>(UniqueId("TEMPLATE_" + name));
            identifier->AddJoints(joints, groups);
            identifiers.push_back(identifier);
        }
        return identifiers;
    }

private:
    // Builds the list anew for each request, so nothing is kept between them.
    void SetupCommunicatorCallback() override {
        On<DatabaseIdentifierRequest>([this](const auto& request) {
            const auto response = request.GetResponse();
            response->identifiers = Identifiers();
            Send(response);
        });
    }
};

}  // namespace Velmora
