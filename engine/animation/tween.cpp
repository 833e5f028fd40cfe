/*
 * Keeps the running tweens, moves them on once per step and hands them over to sequences. A new
 * node goes to the end of nodes with home set; joining a sequence takes it out through Take and
 * Release and leaves an empty entry. Step walks the list by index and sweeps out empty and ended
 * entries only afterwards, because hooks may add, end or take tweens in the middle of a step.
 */
#include "engine/animation/tween.h"

#include <cmath>
#include <numbers>

#include "engine/base/guard.h"

namespace Velmora {

namespace {

// Its own numbers, from -1 to 1: a shake must not disturb the draws of the game's random source.
float Noise(std::uint32_t seed, std::uint32_t point, std::uint32_t axis) {
    std::uint32_t bits = seed * 0x9E3779B9u ^ point * 0x85EBCA6Bu ^ axis * 0xC2B2AE35u;
    bits = (bits ^ bits >> 16) * 0x7FEB352Du;
    bits = (bits ^ bits >> 15) * 0x846CA68Bu;
    bits ^= bits >> 16;
    // The upper 24 bits fit a float exactly: 0 gives -1, 8388608 gives 0, and the largest,
    // 16777215, stays just below 1.
    return static_cast<float>(bits >> 8) / static_cast<float>(1 << 23) - 1;
}

}  // namespace

SequenceNode& Sequence::Open() const {
    TweenNode* open = node.TryGet();
    if (!open) throw StateError("A sequence that has ended can't be extended");
    return static_cast<SequenceNode&>(*open);
}

std::unique_ptr<TweenNode> Sequence::Take(const Tween& tween) const {
    TweenNode* taken = tween.node.TryGet();
    if (!taken) throw StateError("A tween that has ended can't join a sequence");
    // home is empty once a sequence owns the tween. All checks come before Release, so a refused
    // tween stays where it was.
    if (!taken->home || taken == &Open()) throw StateError("A tween can be part of one sequence only");
    if (taken->loops == Endless) throw ArgumentError("What loops endlessly can't be part of a sequence");
    return taken->home->Release(*taken);
}

Sequence Sequence::Append(const Tween& tween) const {
    Open().Append(Take(tween));
    return *this;
}

Sequence Sequence::Join(const Tween& tween) const {
    Open().Join(Take(tween));
    return *this;
}

Sequence Sequence::Insert(float time, const Tween& tween) const {
    Open().Insert(time, Take(tween));
    return *this;
}

Sequence Sequence::AppendInterval(float seconds) const {
    Open().AppendInterval(seconds);
    return *this;
}

Sequence Sequence::PrependInterval(float seconds) const {
    Open().PrependInterval(seconds);
    return *this;
}

Sequence Sequence::AppendCallback(std::function<void()> callback) const {
    Open().AppendCallback(std::move(callback));
    return *this;
}

Sequence Sequence::InsertCallback(float time, std::function<void()> callback) const {
    Open().InsertCallback(time, std::move(callback));
    return *this;
}

Tweens::Tweens() = default;
Tweens::~Tweens() = default;

Sequence Tweens::NewSequence(Tracked* owner) {
    auto node = std::make_unique<SequenceNode>();
    node->owner = owner;
    return Sequence(&Add(std::move(node)));
}

// A callback counts toward a sequence's length although it takes no time, so this one lasts for
// the given seconds and ends right after the call.
Tween Tweens::DelayedCall(Tracked* owner, float seconds, std::function<void()> call) {
    return NewSequence(owner).InsertCallback(seconds, std::move(call));
}

void Tweens::Step(float scaledTime, float unscaledTime) {
    if (stepping) throw StateError("Tweens can't be stepped from within a tween");
    stepping = true;
    AtScopeEnd done([this] { stepping = false; });

    bool anyEnded = false;
    const std::size_t count = nodes.size();  // those made on the way begin with the next step
    for (std::size_t i = 0; i < count; ++i) {
        TweenNode* node = nodes[i].get();
        if (node && !node->IsDestroyed()) node->Advance(node->unscaled ? unscaledTime : scaledTime);
        anyEnded |= !nodes[i] || nodes[i]->IsDestroyed();
    }
    if (!anyEnded) return;
    // Taken out first: what a hook has captured may reach back here when it goes.
    std::vector<std::unique_ptr<TweenNode>> ended;
    for (auto& node : nodes) {
        if (node && node->IsDestroyed()) ended.push_back(std::move(node));
    }
    std::erase(nodes, nullptr);
}

// The size is read anew each round, as kill hooks may add tweens. Entries are only marked as ended
// here and removed by Step, whose indices stay valid if this runs within it.
void Tweens::EndOf(const Tracked& owner) {
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        TweenNode* node = nodes[i].get();
        if (node && !node->IsDestroyed() && node->OwnerId() == owner.InstanceId()) node->End();
    }
}

TweenNode& Tweens::Add(std::unique_ptr<TweenNode> node) {
    node->home = this;
    return *nodes.emplace_back(std::move(node));
}

std::unique_ptr<TweenNode> Tweens::Release(TweenNode& node) {
    for (auto entry = nodes.rbegin(); entry != nodes.rend(); ++entry) {  // usually made a moment ago
        // The entry stays behind as nullptr: erasing it would shift the indices that Step may be
        // walking.
        if (entry->get() == &node) return std::move(*entry);
    }
    throw StateError("This tween isn't here");
}

// Each vibration is half a wave, fading towards the end. With 10 vibrations, share 0.05 gives 1 *
// 0.95 and share 0.15 gives -1 * 0.85, which elasticity 0 flattens to nothing.
float Tweens::PunchWave(float share, int vibrations, float elasticity) {
    const float wave =
        std::sin(share * static_cast<float>(vibrations) * std::numbers::pi_v<float>) * (1 - share);
    return wave < 0 ? wave * elasticity : wave;
}

Vector3 Tweens::ShakeWave(float share, int vibrations, std::uint32_t seed) {
    const float place = share * static_cast<float>(vibrations);
    const auto point = static_cast<std::uint32_t>(place);
    // Share 0.25 of 10 vibrations is place 2.5: halfway from the noise at point 2 to that at point
    // 3, then scaled by 0.75. Point 0 counts as 0, so that a shake sets out from rest.
    const float between = Eased(Ease::InOutSine, place - static_cast<float>(point));
    const auto at = [&](std::uint32_t axis) {
        const float from = point == 0 ? 0 : Noise(seed, point, axis);
        return Blend(from, Noise(seed, point + 1, axis), between) * (1 - share);
    };
    return {at(0), at(1), at(2)};
}

}  // namespace Velmora
