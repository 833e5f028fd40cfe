#pragma once

#include <functional>

#include "core/messaging/communicator_behaviour.h"
#include "messages/shop.h"

namespace Velmora {

// Calls back once everything that was expected has come, and Close has been called.
class Completion {
public:
    explicit Completion(std::function<void()> onComplete);
    std::function<void()> Expect(std::uint64_t calls = 1) const;
    void Close() const { Expect(0)(); }

private:
    struct State {
        std::uint64_t open = 1;
        std::function<void()> onComplete;
    };
    std::shared_ptr<State> state;
};

// Hands goods over, and says when all of them are the player's. Its owner calls ProcessMessages in each frame;
// nothing is called back once it is destroyed.
class RewardHandler : public MessageOwner {
public:
    using Done = std::function<void()>;

    explicit RewardHandler(std::string_view source);

    // Not from the moment that a restart, a journey or a mini-game begins to load: its last save doesn't wait.
    static bool CanBeginTransaction();
    // What happens between these two is saved as a whole. The callback stays away if saving fails.
    void BeginTransaction();
    void CommitTransaction(Done onSaved = {});

    // Packs are opened with their ceremony. Returns how many there are.
    int SendRewardMessage(const ShopContent& content, Done onGranted);
    void UnlockCards(const ShopContent& content);
    // Unlocks and grants what a timed promotion or a tier of a cascade holds.
    void Reward(const UniqueId& promotion, Done onGranted);

    std::string OwnerName() const override { return "RewardHandler " + source.RawValue(); }
    using MessageOwner::ProcessMessages;

private:
    const UniqueId source;
};

}  // namespace Velmora
