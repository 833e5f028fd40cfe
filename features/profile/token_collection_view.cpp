/*
 * Shows the tokens page by page and lets the player take one from an information sheet. The view
 * first asks for the player and the catalogue; once both have answered it makes a dot for each
 * category and shows the first page. Turning a page refills the same fixed set of slots. A click
 * on a slot either explains its lock or opens the sheet, whose select button broadcasts the new
 * settings and moves the checkmark.
 */
#include "features/profile/token_collection_view.h"

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "features/profile/token_slot.h"
#include "messages/dialogs.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/profile/token_names.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

void TokenInformationSheet::Describe(Description& sheet) {
    using Self = TokenInformationSheet;
    sheet.Add<&Self::tokenVisual, &Self::backButton, &Self::selectButton, &Self::titleText,
              &Self::informationText, &Self::tokenInformationPrefix>();
}

void TokenInformationSheet::OnCreated() {
    backButton->clicked.Add(this, &TokenInformationSheet::ClosePopup);
    // The callback runs before the sheet is hidden; it is the one given to the latest Show.
    selectButton->clicked.Add(this, [this] {
        onSelected();
        ClosePopup();
    });
}

// Every call replaces the callback, an empty one included, so the sheet can't act on the token
// shown before.
void TokenInformationSheet::Show(const UniqueId& token, std::function<void()> onSelect) {
    onSelected = std::move(onSelect);
    selectButton->Object().SetActive(static_cast<bool>(onSelected));
    Object().SetActive(true);
    tokenVisual->SetUniqueId(token);
    titleText->LocalizeKey(GetLocalizedKeyFromToken(token.RawValue()));
    // The key of the story is the prefix followed by the token's name, as in
    // "TOKENCOLLECTION_TEXT_" plus that name.
    informationText->LocalizeKeyWithNoNumberFormatting(tokenInformationPrefix +
                                                       GetTokenNameFromId(token.RawValue()));
}

// --- the collection ---

void TokenCollectionView::Describe(Description& view) {
    using Self = TokenCollectionView;
    view.Add<&Self::backButton, &Self::leftArrow, &Self::rightArrow, &Self::slotContainer,
             &Self::pageDotContainer, &Self::slotTemplate, &Self::pageDotTemplate, &Self::sheet,
             &Self::tokenCounter, &Self::categoryLabel, &Self::arrowClick>();
}

void TokenCollectionView::OnCreated() {
    backButton->clicked.Add(this, &BaseView::Close);
    leftArrow->clicked.Add(this, [this] { TurnPage(-1); });
    rightArrow->clicked.Add(this, [this] { TurnPage(1); });
    // The slots are made once and reused by all pages. They stay hidden until ShowPage gives them
    // a token.
    for (int i = 0; i < MAXIMUM_TOKEN_PER_CATEGORY; ++i) {
        const Ref<TokenSlot> slot = slotTemplate->Instantiate(&*slotContainer).Get<TokenSlot>();
        slot->Initialize([this](TokenSlot& clicked) { OnSlotClicked(clicked); });
        slot->Object().SetActive(false);
        tokenSlots.push_back(slot);
    }

    answers.Ask(PlayerProxyRequest{}, [this](const auto& response) { player = response.playerProxy; });
    answers.Ask(PlayerTokenDataRequest{},
                [this](const auto& response) { catalogue = response.playerTokenData; });
    // ShowPage reads both player and catalogue, so it has to wait for the two answers, in
    // whichever order they come.
    answers.WhenAllAnswered([this] {
        for (std::size_t i = 0; i < catalogue->size(); ++i)
            pageDots.push_back(pageDotTemplate->Instantiate(&*pageDotContainer).Get<PageDot>());
        ShowPage();
    });
}

void TokenCollectionView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // Back closes the sheet first; the view itself is left to the next press.
    sheet->Object().IsActiveSelf() ? sheet->ClosePopup()
                                   : BaseView::OnAndroidBackButtonPressed(isTutorialRunning);
}

void TokenCollectionView::TurnPage(int by) {
    const int pages = static_cast<int>(pageDots.size());
    // Without dots the catalogue hasn't arrived or is empty, and the modulo below would divide by
    // zero.
    if (pages == 0) return;
    // Adding pages keeps the left side from going negative, since % in C++ keeps the sign. With 5
    // pages, going left from 0 gives (0 - 1 + 5) % 5 = 4, the last page; going right from 4 gives
    // 10 % 5 = 0.
    currentCategoryIndex = (currentCategoryIndex + by + pages) % pages;
    AudioService::Post(arrowClick);
    ShowPage();
}

void TokenCollectionView::ShowPage() {
    int shown = 0, unlocked = 0;
    if (!pageDots.empty()) {
        // The index is a position in the catalogue's own order, the same one the dots are lit by.
        const auto& [category, pieces] = *std::next(catalogue->begin(), currentCategoryIndex);
        categoryLabel->LocalizeKey(category->Require<InfoModule>().Description());
        for (const auto& [piece, variants] : pieces) {
            const GameEntityPtr token = OfferedVariant(variants);
            // A piece without an offered variant takes no slot and isn't counted. Once 8 slots are
            // filled the rest are passed over, so both numbers of the counter stop at 8.
            if (!token || shown == MAXIMUM_TOKEN_PER_CATEGORY) continue;
            TokenSlot& slot = *tokenSlots[shown++];
            slot.Object().SetActive(true);
            // Must come before IsLocked, which reads the token the slot holds.
            slot.SetData(token);
            unlocked += !slot.IsLocked();
        }
    }
    // A hidden slot keeps the token of an earlier page until it is filled again.
    for (int i = shown; i < MAXIMUM_TOKEN_PER_CATEGORY; ++i) tokenSlots[i]->Object().SetActive(false);
    for (int i = 0; i < std::ssize(pageDots); ++i) pageDots[i]->SetActiveState(i == currentCategoryIndex);
    MarkToken(UniqueId(player->Picture()));
    // Both numbers are for the page on show, not for the whole collection.
    tokenCounter->Localize({std::to_string(unlocked), std::to_string(shown)});
}

void TokenCollectionView::MarkToken(const UniqueId& token) {
    for (const Ref<TokenSlot>& slot : tokenSlots) slot->SetSelected(slot->TokenId() == token);
}

void TokenCollectionView::OnSlotClicked(TokenSlot& slot) {
    // A locked token never reaches the sheet.
    if (slot.IsLocked()) return ExplainLock(slot.TokenEntity());
    const UniqueId token = slot.TokenId();
    // The token the player already has opens without a select button, as there is nothing to
    // change.
    if (token == UniqueId(player->Picture())) return sheet->Show(token, {});
    // The id is captured rather than the slot, because a slot holds another token once the page is
    // turned.
    sheet->Show(token, [this, token] {
        // The message carries name and token together, so the current name is sent along
        // unchanged.
        Broadcast(PlayerSettingsConfirmed{.name = player->Name(), .token = token.RawValue()});
        // Marks the chosen token directly instead of reading the player's picture again, so the
        // mark doesn't depend on when that changes.
        MarkToken(token);
    });
}

// The description of a token's condition is the id of the content whose own description tells how to get it.
void TokenCollectionView::ExplainLock(const GameEntity& token) {
    std::string id;
    token.Require<UnlockabilityModule>().TryGetFirstUnsatisfiedConditionDescription(id);
    // The hint has to be fetched by its id, so the notification appears only when the answer
    // arrives.
    answers.Ask(
        RequestEntities({UniqueId(id)}, TagMatchResultType::MatchExact), [this, id](const auto& response) {
            if (response.content.empty())
                return DebugTools::LogError("[TokenCollectionView] Couldn't find entity named " + id);
            const GameEntity& hint = *response.content.front();
            Send(DirectNotification{
                .requestMessage = LocalizationService::GetDynamicValue("TOKENCOLLECTION__ERROR_TITLE_LOCKED"),
                .requestSubtext =
                    LocalizationService::GetDynamicValue(hint.Require<InfoModule>().Description())});
        });
}

}  // namespace Velmora
