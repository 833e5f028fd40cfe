/*
 * Moves a ring of cards through a spin, a braking phase, the centring of the won card and its
 * presentation. The caller adds the cards, ends with InitDone, and then runs each phase by its
 * Init method followed by one call per frame; braking, centring and presenting return true when
 * finished. The phases share currentRotation, in radians, and a card is in front when that angle
 * plus its cardOffset makes a full turn. Each change of the angle goes through ApplyRotation,
 * which places all cards.
 */
#include "features/board/wheel/screen/carousel_controller.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/ids/consts_filter.h"
#include "core/util/random_choice.h"
#include "engine/animation/animator.h"
#include "engine/animation/object_tweens.h"
#include "engine/effects/particle_system.h"
#include "engine/rendering/display.h"
#include "engine/ui/canvas.h"
#include "engine/ui/ui_rect.h"
#include "features/board/wheel/screen/stillyard_settings.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

namespace {

constexpr float HalfTurn = std::numbers::pi_v<float>, FullTurn = 2 * HalfTurn;
constexpr float PresentationSeconds = 1;

float Sign(float value) {
    return value < 0 ? -1 : 1;
}

}  // namespace

void CarouselController::Describe(Description& carousel) {
    using Self = CarouselController;
    carousel.Add<&Self::cardParent, &Self::flipperRoot, &Self::flipperAnimator, &Self::flipperSparks>();
}

void CarouselController::Init(std::shared_ptr<const StillyardSettings> newSettings,
                              UiRect& presentationParent, ParticleSystem& speedLines) {
    settings = std::move(newSettings);
    presentationCardParent = &presentationParent;
    wind = &speedLines;
    // Later phases overwrite the rate with multiples of this one, so it has to be read before the
    // first spin.
    windEmissionRate = wind->rateFactor;
    // The height of 0 hides the ring until InitDone unfolds it.
    GetTransform().SetLocalScale({1, 0, 1});
}

void CarouselController::AddCard(const CardFactory& factory, const GameEntityPtr& entity, int cityLevel) {
    // The index is the card's position in the order of adding. It stays with the card when the
    // vector is reordered.
    cardInstances.push_back(std::make_unique<CardProxy>(static_cast<int>(cardInstances.size()), factory,
                                                        entity, cityLevel, cardParent->Object()));
}

// Call it after the last card, since the spacing depends on their number: eight cards stand 45
// degrees apart. The shuffle keeps the ring from showing the order in which the slots were filled.
void CarouselController::InitDone() {
    Shuffle(cardInstances);
    for (std::size_t i = 0; i < cardInstances.size(); ++i)
        cardInstances[i]->cardOffset = i * CardRadianOffset();
    ScaleTo(Object(), Vector3(1), 0.3f);
}

void CarouselController::DropCards() {
    cardInstances.clear();
    ClearReward();
    GetTransform().SetLocalScale({1, 0, 1});
}

const CardProxy& CarouselController::CardOf(int cardIndex) const {
    // The shuffle and the sorting in ApplyRotation reorder the vector, so the index can't be used
    // as a position in it.
    const auto found = std::ranges::find(cardInstances, cardIndex, &CardProxy::CardIndex);
    if (found == cardInstances.end()) throw IndexError(Format("The wheel has no card {0}", cardIndex));
    return **found;
}

// The 0 for an empty ring avoids a division by zero here, but callers that divide by the result
// must rule out that case themselves.
float CarouselController::CardRadianOffset() const {
    return cardInstances.empty() ? 0 : FullTurn / cardInstances.size();
}

float CarouselController::FullSpeed() const {
    return glm::radians(settings->spinSpeed);
}

// --- the ring ---

void CarouselController::ApplyRotation() {
    const StillyardSettings& s = *settings;
    for (const auto& card : cardInstances) card->SetRotation(currentRotation, glm::radians(s.carouselSize));
    // Sorts from back to front, so that the sibling indices given below draw nearer cards over
    // farther ones. Being stable, it leaves cards of equal depth in the order they had.
    std::ranges::stable_sort(cardInstances, {}, [](const auto& card) { return card->CosSin().x; });

    const Vector2 screen = Application::Current().Get<Display>().Size();
    // Above 1 on a screen that is narrower than the one designed for: 16:9 on a 4:3 screen gives
    // 1.33. The scale then lies between 0.75, when the canvas matches the width, and 1.33, when it
    // matches the height.
    const float narrowing = s.workRatio.x / s.workRatio.y / (screen.x / screen.y);
    const float scale = std::lerp(1 / narrowing, narrowing, cardParent->GetCanvas()->matchHeight);
    const float radius = narrowing * cardParent->Width() / 2 * s.horizontalRelativeOffset;
    const float y = cardParent->Height() / 2 * s.cardAnchorRelativeCompensation * s.cardAnchorRelativeOffset;

    float flipperY = 0;
    int place = 0;
    for (const auto& card : cardInstances) {
        // The curves take the sine without its sign. The side puts it back, so left and right
        // mirror each other.
        const float cos = card->CosSin().x, sin = std::abs(card->CosSin().y), side = Sign(card->CosSin().y);
        UiRect& rect = card->Rect();
        rect.Object().SetSiblingIndex(place++);
        // Fading in place of hiding keeps the card's picture loaded.
        const bool isShown = s.rotationVisibilityCosCurve.At(cos) >= 0;
        card->SetCardPositioning(s.rotationRotationCurveSin01.At(sin) * side * -90,
                                 scale * s.rotationScaleCosCurve.At(cos),
                                 isShown ? s.rotationOverlayCosCurve.At(cos) : 0);
        rect.SetPivot({0.5f, s.cardAnchorRelativeOffset / 2 + 0.5f});
        rect.SetAnchoredPosition({radius * s.rotationPositionCurveSin01.At(sin) * side, y});
        // Keeps the lowest bottom edge of all cards, which is where the flipper is placed after
        // the loop.
        flipperY = std::min(flipperY, scale * (y - rect.Height() / 2));
    }
    flipperRoot->SetPivot({0.5f, s.flipperAnchorRelativeOffset / 2 + 0.5f});
    flipperRoot->SetAnchoredPosition({0, flipperY});
}

void CarouselController::InitSpin() {
    wind->rateFactor = windEmissionRate * settings->speedLineFadeoutCurve.At(1);
    currentRotation = 0;
    ApplyRotation();
}

void CarouselController::SpinAtSpeed(float seconds) {
    // Setting both speeds makes the average in Spin the full speed, without a ramp from an earlier
    // value.
    previousSpinSpeed = currentSpinSpeed = FullSpeed();
    Spin(seconds);
}

void CarouselController::Spin(float seconds) {
    // Uses the mean of the old and new speed, which is exact for even braking: from 4 to 2 radians
    // per second in 0.1 seconds is 0.3 radians. The remainder keeps the angle below a full turn.
    currentRotation =
        std::fmod(currentRotation + (previousSpinSpeed + currentSpinSpeed) / 2 * seconds, FullTurn);
    previousSpinSpeed = currentSpinSpeed;
    ApplyRotation();
    UpdateFlipper();
}

// --- the flipper: each card pushes it aside and lets it snap back ---

void CarouselController::HoldFlipper(float blend) {
    isFlipperForward = true;
    flipperBlend = blend;
    flipperAnimator->SetBool("FlipForward", true);
    flipperAnimator->SetFloat("Blend", blend);
}

void CarouselController::UpdateFlipper() {
    // Without cards the spacing is 0, and the next line would divide by it.
    if (cardInstances.empty()) return;
    // The angle in card spacings. Its fraction tells how far the ring has turned past the last
    // card: 0.25 is a quarter of the way to the next.
    const float cards = currentRotation / CardRadianOffset();
    offsetToZero = cards - std::floor(cards);
    // Close to the next card the flipper is already pushed. With an anticipation of 0.1, an offset
    // of 0.95 counts as 0.
    if (1 - offsetToZero < settings->flipperRelativeFlipAnticipation) offsetToZero = 0;
    if (offsetToZero < settings->flipperRelativeReleasePoint)
        return HoldFlipper(offsetToZero / settings->flipperRelativeReleasePoint);
    // Passes once per card, as the flag is set again by HoldFlipper alone. Without it the sound
    // would repeat in each frame until the next card.
    if (!std::exchange(isFlipperForward, false)) return;
    flipperAnimator->SetBool("FlipForward", false);
    flipperAnimator->SetTrigger("FlipBack");
    AudioService::Post(settings->audio.flipperTick);
}

// --- onto the won card ---

void CarouselController::InitBrakes(int rewardIndex) {
    // The sign picks the side of the card on which the ring stops, the size how far off. With
    // errors of 0.1 and 0.4, a chance of -0.5 stops a quarter of a spacing before the centre.
    const float chance = 2 * SharedRandom().Value() - 1;
    const Vector2& error = settings->cardSelectRelativeError;
    const float miss = CardRadianOffset() * Sign(chance) * (error.x + std::abs(chance * (error.y - error.x)));
    // The full turn is added first so that the remainder isn't taken of a negative angle.
    brakeDestination = std::fmod(miss + FullTurn - CardOf(rewardIndex).cardOffset, FullTurn);
    brakingDistance = 0;
    // At least one whole turn is added to the way, so braking never looks abrupt, however near the
    // card is.
    brakeDistance = brakeDestination - currentRotation;
    while (brakeDistance < FullTurn) brakeDistance += FullTurn;
    // From v² = 2ad: a speed of 6 over a distance of 9 needs -2, and takes 3 seconds. The upper
    // bound keeps the force negative, so SpinBrake ends even when the speed is almost 0.
    brakeForce = std::min(-0.0001f, currentSpinSpeed * currentSpinSpeed / (-2 * brakeDistance));
}

bool CarouselController::SpinBrake(float seconds) {
    currentSpinSpeed = std::max(0.0f, currentSpinSpeed + brakeForce * seconds);
    // Must come before Spin, which overwrites the previous speed that is needed here.
    brakingDistance += (previousSpinSpeed + currentSpinSpeed) / 2 * seconds;
    Spin(seconds);
    // The exact comparison works because the speed is cut off at 0 above.
    const bool hasStopped = currentSpinSpeed == 0;
    const Curve& lines = settings->speedLineFadeoutCurve;
    wind->rateFactor =
        hasStopped ? lines.At(0) : windEmissionRate * lines.At(1 - currentSpinSpeed / FullSpeed());
    return hasStopped;
}

void CarouselController::InitCenterReward(int rewardIndex) {
    currentSpinSpeed = syncTimer = 0;
    syncStart = currentRotation;
    syncDestination = FullTurn - CardOf(rewardIndex).cardOffset;
    // Takes the shorter way round. From 0.2 to 6.1 would be 5.9 radians, so the goal becomes 6.1 -
    // 6.28 = -0.18 and the ring turns back a little.
    if (std::abs(syncDestination - syncStart) > HalfTurn)
        syncDestination -= Sign(syncDestination - syncStart) * FullTurn;
    // Has to be kept before CenterReward(0), which already moves the flipper.
    flipperCenterOffset = flipperBlend;
    CenterReward(0);
    AudioService::Post(settings->audio.centerOnReward);
}

bool CarouselController::CenterReward(float seconds) {
    const Curve& curve = settings->cardCenteringCurve;
    // Cut off at the end of the curve, so that the comparison below becomes true.
    syncTimer = std::min(syncTimer + seconds, curve.Duration());
    // The curve gives the share of the way that is left: 1 is where the ring stopped, 0 is the won
    // card in front.
    const float away = curve.At(syncTimer);
    currentRotation = std::lerp(syncDestination, syncStart, away);
    CenterFlipper(away);
    ApplyRotation();
    return syncTimer == curve.Duration();
}

void CarouselController::InitPresentReward(int rewardIndex, int cityLevel) {
    const CardProxy& won = CardOf(rewardIndex);
    // Puts the card exactly in front, whatever angle the phases before have left.
    currentRotation = FullTurn - won.cardOffset;
    rewardProxy = std::make_unique<CardProxy>(rewardIndex, won.Factory(), won.Card().Entity(), cityLevel,
                                              presentationCardParent->Object());
    // The copy starts invisible, and PresentReward shows it later.
    rewardProxy->SetCardPositioning(0, 1, 0);
    ApplyRotation();
    StopFlipper();
    presentTimer = 0;

    const UniqueId& id = won.Card().Entity()->ContentId();
    const auto& sounds = settings->audio;
    AudioService::Post(id.Is(ConstsFilter::TaxPayout) ? sounds.getTaxPayout
                       : id.Is(Tags::StillyardType)   ? sounds.getOtherCard
                                                      : sounds.getBuildingCard);
}

bool CarouselController::PresentReward(float seconds) {
    presentTimer += seconds;
    // After one second the copy is shown even if its picture hasn't arrived, so a slow load can't
    // hold up the claim.
    const bool isDone = presentTimer >= PresentationSeconds;
    // Until the copy has its picture, the card on the ring is seen in its place.
    if (isDone || rewardProxy->HasPictures()) rewardProxy->SetCardPositioning(0, 1, 1);
    return isDone;
}

}  // namespace Velmora
