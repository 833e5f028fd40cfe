#pragma once

#include <vector>

#include "messages/currency.h"
#include "screens/cards/menu_card.h"

namespace Velmora {

class CanvasGroup;
class LocalizedText;
class Template;
class UiRect;

// The face of the three tax cards.
class StillyardCard final : public MenuCard {
public:
    struct CardInfo {
        void Localize(std::vector<std::string> formatItems = {}) const;
        static void Describe(Description& info);

        UniqueId uniqueId;
        Ref<SceneObject> root;
        Ref<LocalizedText> currencyText;  // none where the card has no value of its own
    };

    void SetCurrency(const Currency& currency);
    void VisualizationWithId(const UniqueId& id) override;
    void ConfigureCard() override;
    static void Describe(Description& card);

private:
    void OnInitialize() override;

    std::vector<CardInfo> cardSetups;
};

// Makes the cards of one kind of content.
struct CardFactory {
    enum class PoolType { None, BuildMenuCard };

    MenuCard& CreateCard(SceneObject& parent) const;
    static void Describe(Description& factory);

    UniqueId uniqueId;
    PoolType poolType = PoolType::None;
    std::shared_ptr<Template> blueprint;  // also stands in for a pool that isn't there
};

// Owns a card on the screen, and gives it back as it came.
class CardProxy {
public:
    // The level decides what a tax card is worth.
    CardProxy(int cardIndex, const CardFactory& factory, const std::shared_ptr<GameEntity>& entity,
              int cityLevel, SceneObject& parent);
    CardProxy(const CardProxy&) = delete;
    ~CardProxy();

    int CardIndex() const { return cardIndex; }  // in the day's set
    MenuCard& Card() const { return *card; }
    const CardFactory& Factory() const { return factory; }
    UiRect& Rect() const;
    bool HasPictures() const;  // they come a few frames after the card

    void MarkAsGone(const Template& bannerBlueprint, const std::string& key);
    void SetCardPositioning(float turn, float scale, float opacity);

    // Angles are radians, and 0 faces the player.
    void SetRotation(float ringRotation, float arc);
    float Rotation() const { return rotation; }
    const Vector2& CosSin() const { return cosSin; }
    float cardOffset = 0;  // its place on the ring

private:
    const int cardIndex;
    const CardFactory& factory;
    Ref<MenuCard> card;
    Ref<CanvasGroup> group;
    Ref<SceneObject> banner;
    float rotation = 0;
    Vector2 cosSin{1, 0};
};

}  // namespace Velmora
