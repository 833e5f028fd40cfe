/*
 * Checks the choice of a language, the lookup of texts, the turns of jokes and the writing of
 * numbers in a test game whose texts are added as assets in memory. The fixture is built anew for
 * each test, with a Portuguese device and one provider of full texts. It sets no language itself:
 * a test about texts or numbers first calls InitLanguage or ChangeLanguage, and then reads through
 * Say or the number functions.
 */
#include "services/localization/localization_service.h"

#include <gmock/gmock.h>

#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"
#include "engine/files/folders.h"
#include "engine/files/preferences.h"
#include "engine/files/temporary_folder.h"
#include "engine/testing/expect_log.h"
#include "services/localization/number_localization.h"
#include "services/localization/text_turns.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

class Localization : public testing::Test {
protected:
    Localization() {
        game.application.Get<Folders>().persistentData = folder;
        game.application.Get<Device>().language = DeviceLanguage::Portuguese;
        AddTextKind(game.application.Get<Assets>());
        // HELLO is there twice, and the later text must win. The 1000 in LEVEL's mark must never
        // be grouped, and the doubled braces of BRACES stand for single ones.
        AddTexts("Full/English", R"({"k": "HELLO", "v": "Old"}, {"k": "HELLO", "v": "Hello {0}"},
            {"k": "LEVEL", "v": "Level {0} of {1} <color=#FF1000 size=1000>"}, {"k": "BYE", "v": "Bye"},
            {"k": "BRACES", "v": "{{5}}"}, {"k": "GENERIC_FRACTION", "v": "{0}/{1}"},
            {"k": "GENERIC_MILLIONS", "v": "M"}, {"k": "GENERIC_BILLIONS", "v": "B"}, {"k": "HELLO_AGAIN", "v": ""})");
        AddTexts("Full/French", R"({"k": "BYE", "v": "Au revoir"})");
        AddTexts("Full/Portuguese", R"({"k": "BYE", "v": "Adeus"})");
        provider.localizationFolderLocation = LocalizationFolderLocation::Full;
    }

    void AddTexts(const std::string& path, const std::string& pairs) {
        game.application.Get<Assets>().Add(
            path, std::make_shared<TextAsset>(TextAsset{R"({"kvps": [)" + pairs + "]}"}));
    }
    static std::string Say(const std::string& key, const std::vector<std::string>& items = {}) {
        return LocalizationService::GetDynamicValue(key, items);
    }

    // The order matters: the folder outlives the game that writes into it, and the provider is a
    // reference into the game.
    const TemporaryFolder folder;
    TestGame game;
    LocalLocalizationServiceProvider& provider = game.Add<LocalLocalizationServiceProvider>();
};

TEST_F(Localization, ThePlayersChoiceComesBeforeTheDevice) {
    // The saved name is matched whatever its case. A name that is unknown or empty gives way to
    // the device's Portuguese, while Japanese, which has no texts here, ends in English.
    const std::pair<const char*, const char*> cases[] = {
        {"french", "Au revoir"}, {"Klingon", "Adeus"}, {"", "Adeus"}, {"Japanese", "Bye"}};
    for (const auto& [saved, text] : cases) {
        game.application.Get<Preferences>().SetText("language", saved);
        LocalizationService::InitLanguage();
        EXPECT_EQ(Say("BYE"), text) << saved;
    }
    LocalizationService::ChangeLanguage(DeviceLanguage::Japanese, true);
    // The preference keeps the name Japanese, though the last case above showed English for it.
    EXPECT_EQ(game.application.Get<Preferences>().GetText("language"), "Japanese") << "nothing new was saved";
    LocalizationService::ChangeLanguage(DeviceLanguage::French, true);
    EXPECT_EQ(Say("BYE"), "Au revoir");
    // Clearing takes effect at once: Portuguese is back without another InitLanguage.
    LocalizationService::ClearSavedLanguage();
    EXPECT_EQ(Say("BYE"), "Adeus");
}

TEST_F(Localization, WhatCantBeSaidShowsItsKey) {
    LocalizationService::ChangeLanguage(DeviceLanguage::English, true);
    // An item too many is ignored, but one too few makes the whole text fall back to its key.
    EXPECT_EQ(Say("HELLO", {"Rosa", "more"}), "Hello Rosa");
    EXPECT_EQ(Say("HELLO"), "HELLO");
    EXPECT_EQ(Say("MISSING"), "MISSING");
    EXPECT_EQ(Say("BRACES"), "{5}");
    std::string text;
    EXPECT_FALSE(LocalizationService::TryGetStaticValue("HELLO", text));
    // Even when the answer is false, value is filled: with the raw text if there is one, otherwise
    // with the key.
    EXPECT_EQ(text, "Hello {0}");
    EXPECT_FALSE(LocalizationService::TryGetStaticValue("MISSING", text));
    EXPECT_EQ(text, "MISSING");
    EXPECT_TRUE(LocalizationService::TryGetStaticValue("BYE", text));
    // HELLO_AGAIN has an empty text and is found all the same.
    EXPECT_THAT(LocalizationService::FindKeysByPrefix("HELLO"), ElementsAre("HELLO", "HELLO_AGAIN"));
}

TEST_F(Localization, OneCorrectedTextLeavesTheOthersAsTheyAre) {
    // Both providers have the same priority, so the one added first is asked first. BYE comes from
    // its texts, and BRACES, which it lacks, from the second. "Hi {1}" needs two items and gets
    // one, so that the second provider's "Hello {0}" is used instead.
    AddTexts("Minimal/English", R"({"k": "BYE", "v": "So long"}, {"k": "HELLO", "v": "Hi {1}"})");
    provider.localizationFolderLocation = LocalizationFolderLocation::Minimal;  // the first is asked first
    game.Add<LocalLocalizationServiceProvider>().localizationFolderLocation =
        LocalizationFolderLocation::Full;
    LocalizationService::ChangeLanguage(DeviceLanguage::English, true);
    EXPECT_EQ(Say("BYE"), "So long");
    EXPECT_EQ(Say("BRACES"), "{5}");
    EXPECT_EQ(Say("HELLO", {"Rosa"}), "Hello Rosa") << "the correction doesn't fit";
    std::string text;
    EXPECT_TRUE(LocalizationService::TryGetStaticValue("GENERIC_MILLIONS", text));
    // HELLO is in both providers but is listed once.
    EXPECT_THAT(LocalizationService::FindKeysByPrefix("HELLO"), ElementsAre("HELLO", "HELLO_AGAIN"));
}

TEST_F(Localization, AnIncompletePairCostsOnlyItself) {
    // The first pair has no text and the second no key. Both are passed over, and the pair after
    // them is still read.
    AddTexts("Full/German", R"({"k": "HELLO"}, {"v": "nobody's"}, {"k": "BYE", "v": "Tschüss"})");
    LocalizationService::ChangeLanguage(DeviceLanguage::German, true);
    EXPECT_EQ(Say("BYE"), "Tschüss");
}

TEST_F(Localization, ALanguageWithoutTextsIsAnError) {
    ExpectLog("Could not load 'Full/German'");
    game.application.Get<Preferences>().SetText("language", "German");
    EXPECT_THROW(LocalizationService::InitLanguage(), MissingMinimumlLocalizationException);
    AddTexts("Minimal/German", R"({"k": "BYE", "v": "Tschüss"})");
    game.Add<LocalLocalizationServiceProvider>().localizationFolderLocation =
        LocalizationFolderLocation::Minimal;
    // The first provider still has no German, so the error is thrown again, but the second one has
    // received its texts by then.
    EXPECT_THROW(LocalizationService::InitLanguage(), MissingMinimumlLocalizationException);
    EXPECT_EQ(Say("BYE"), "Tschüss") << "others may have them";
}

TEST_F(Localization, AChosenLanguageHoldsThoughTheDiskCantKeepIt) {
    ExpectLog("keeping preferences");
    // A plain file stands where the path needs a folder, so the preferences below it can't be
    // written.
    WriteFile(folder / "file", "");
    game.application.Get<Preferences>() = Preferences(folder / "file" / "Preferences.txt");
    LocalizationService::ChangeLanguage(DeviceLanguage::French, true);
    EXPECT_EQ(Say("BYE"), "Au revoir");
}

TEST_F(Localization, AJokeComesBackOnlyAfterTheOthers) {
    // Each row depends on the turns before it. After Gull, Cat and Gull again, Tea has never had a
    // turn and goes first; then Cat has waited longer than Gull. A list of one repeats its only
    // joke.
    const struct {
        std::vector<std::string> jokes;
        const char* told;
    } evening[] = {{{"Gull", "Cat", "Tea"}, "Gull"}, {{"Gull", "Cat", "Tea"}, "Cat"},
                   {{"Cat", "Gull"}, "Gull"},        {{"Gull", "Cat", "Tea"}, "Tea"},
                   {{"Gull", "Cat", "Tea"}, "Cat"},  {{"Cat"}, "Cat"}};
    for (const auto& [jokes, told] : evening) {
        EXPECT_EQ(TextTurns::Next(jokes), told);
        auto& preferences = game.application.Get<Preferences>();
        // The new Preferences knows only what was saved, so the turns must be written out first.
        preferences.Save();
        preferences = Preferences();  // the next start
    }
}

TEST_F(Localization, NumbersFollowTheLanguage) {
    LocalizationService::ChangeLanguage(DeviceLanguage::English, true);
    struct Case {
        double number;
        const char* up;
        const char* down;
    };
    // Up means towards the greater number, also below zero. The word is chosen before rounding, so
    // 999,999,999.9 becomes "1,000M" and not "1B".
    const Case cases[] = {
        {1'234'567, "1.235M", "1.234M"},    {1'500'000, "1.5M", "1.5M"},           {2'000'000, "2M", "2M"},
        {1'999'999, "2M", "1.999M"},        {999'999, "999,999", "999,999"},       {1e9, "1B", "1B"},
        {-1'234'567, "-1.234M", "-1.235M"}, {999'999'999.9, "1,000M", "999.999M"},
    };
    for (const Case& each : cases) {
        EXPECT_EQ(NumberLocalization::CompactNumber(each.number, true), each.up);
        EXPECT_EQ(NumberLocalization::CompactNumber(each.number, false), each.down);
    }
    EXPECT_EQ(NumberLocalization::CompactNumber(2'000'000, true, true), "2.000M");

    // The items are taken by value, since ApplyNumberFormatting needs a list that it may change.
    const auto apply = [](const char* key, std::vector<std::string> items) {
        return NumberLocalization::ApplyNumberFormatting(key, true, false, NumberFormatType::Full, items);
    };
    EXPECT_EQ(apply("LEVEL", {"10", "2500"}), "Level 10 of 2,500 <color=#FF1000 size=1000>");
    EXPECT_EQ(apply("LEVEL", {"1000", "10000"}), "Level 1,000 of 10,000 <color=#FF1000 size=1000>");
    // Numbers that are grouped already stay as they are: "000" and "050" begin with a zero and are
    // left alone.
    EXPECT_EQ(apply("LEVEL", {"5,000", "1,050"}), "Level 5,000 of 1,050 <color=#FF1000 size=1000>");
    EXPECT_EQ(apply("GENERIC_FRACTION", {"1500", "2000"}), "1,500/2,000");
    // The greatest 64-bit number; the nearest double is one more and would end in 616.
    EXPECT_EQ(NumberLocalization::FormatNumberInString(NumberFormatType::Full, false, "18446744073709551615"),
              "18,446,744,073,709,551,615");
    EXPECT_EQ(NumberLocalization::FormatNumberInString(NumberFormatType::CompactRoundUp, false, "Nan"),
              "Nan");

    // Whole figures leave Figure without separators and are grouped when the text is formatted:
    // 1999.999 becomes "2000" and then "2,000". 0.3F * 100 isn't exactly 30, yet must show no
    // decimals.
    const std::pair<double, const char*> figures[] = {
        {0, "0"},
        {7.5F, "7.5"},
        {12.34567F, "12.35"},
        {0.3F * 100, "30"},
        {1999.999, "2,000"},
        {1234.5678F, "1,234.57"},
        {25'000'000.F, "25,000,000"},
        {-2.25, "-2.25"},
    };
    for (const auto& [number, shown] : figures) {
        EXPECT_EQ(apply("HELLO", {NumberLocalization::Figure(number)}), std::string("Hello ") + shown);
    }

    LocalizationService::ChangeLanguage(DeviceLanguage::French, true);
    EXPECT_EQ(NumberLocalization::Figure(7.5), "7,5");
    EXPECT_EQ(NumberLocalization::FormatNumberInString(NumberFormatType::Full, false, "2500"), "2\u00A0500");
    // The French texts have no word for millions, so its key follows the number.
    EXPECT_EQ(NumberLocalization::CompactNumber(1'500'000, true), "1,5GENERIC_MILLIONS");
}

}  // namespace
}  // namespace Velmora
