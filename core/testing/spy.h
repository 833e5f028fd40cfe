#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/app/application.h"
#include "engine/base/event.h"
#include "engine/scene/world.h"

namespace Velmora {

// What all spies share: a component on the bus, which loading other scenes leaves alone.
class SpyBase {
public:
    SpyBase(const SpyBase&) = delete;

    // Moves the spies into the current application, after PlayedGame has replaced it.
    static void AttachAll() {
        for (SpyBase* spy : All()) spy->Attach();
    }

protected:
    SpyBase() { All().push_back(this); }
    ~SpyBase() {
        std::erase(All(), this);
        if (!listener) return;
        listener->CommunicatorCleanUp();
        listener->Object().Destroy();
    }

    void Attach() {
        if (listener) return;
        World& world = Application::Current().GetWorld();
        SceneObject& object = world.Create("Spy");
        world.Keep(object);
        listener = &object.Add<CommunicatorBehaviour>();
        Subscribe(listener->Communicator());
    }
    virtual void Subscribe(MessageCommunicator& communicator) = 0;

    Ref<CommunicatorBehaviour> listener;

private:
    static std::vector<SpyBase*>& All() {
        static std::vector<SpyBase*> spies;
        return spies;
    }
};

// Collects the messages of one type from now on, also across restarts of a PlayedGame.
//
//   Spy<RentCollected> rents;
//   game.Play("- tap: Inn");
//   game.StepUntil([&] { return rents.Count() == 1; });
//   EXPECT_EQ(rents.Last().amount, 70);
//
// A direct message or a request has only one receiver, so there the spy stands in for the service.
template <class T>
class Spy final : public SpyBase {
public:
    Spy() { Attach(); }

    std::size_t Count() const { return messages.size(); }
    bool Heard() const { return !messages.empty(); }
    const T& operator[](std::size_t index) const { return *messages.at(index); }
    const T& Last() const { return *messages.at(messages.size() - 1); }
    const std::vector<std::shared_ptr<const T>>& Messages() const { return messages; }
    void Clear() { messages.clear(); }

    // Answers a request that it has heard.
    template <class TRequest = T>
    void Reply(const TRequest& request, typename TRequest::Response response = {}) {
        listener->Communicator().Reply(request, std::move(response));
    }
    // Sends in the spy's name, so that it hears the response.
    template <class TRequest>
    void Send(TRequest request) {
        listener->Communicator().Send(std::move(request));
    }

private:
    void Subscribe(MessageCommunicator& communicator) override {
        using Head = Detail::MessageFamily<T>::Head;
        communicator.AddCallback<Head>([this](const Head& message) {
            if (const T* own = message.template As<T>()) messages.push_back(Keep(*own));
        });
    }

    std::vector<std::shared_ptr<const T>> messages;
};

}  // namespace Velmora
