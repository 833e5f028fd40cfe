#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/messaging/message_owner.h"
#include "engine/base/event.h"

namespace Velmora {

// Asks several questions and calls back when all are answered. Keep it as a member:
//
//   void ShopView::TransitionIn() {
//       answers.Clear();
//       answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { player = answer.playerProxy; });
//       answers.Ask(GetCeremonyQueueRequest{}, [this](const auto& answer) { queue = answer.ceremonyQueue; });
//       answers.WhenAllAnswered([this] { Show(); });
//   }
//
// Each question has a communicator of its own, so two may have the same type, and the owner's subscriptions are
// not touched. A handler may ask further questions; they are waited for too. Nothing is called after Clear or
// after the owner's destruction. A question that is open for ten seconds is named in the log.
class PendingAnswers : public Tracked {
public:
    explicit PendingAnswers(Tracked& owner);

    template <class TRequest, class Handler>
    void Ask(TRequest request, Handler onAnswer) {
        using Response = TRequest::Response;
        Question& question = Add(TypeOf<TRequest>());
        question.Communicator().AddCallback<Response>(
            [this, &question, onAnswer = std::move(onAnswer)](const Response& response) {
                if (Accept(question)) onAnswer(response);
            });
        question.Communicator().Send(std::move(request));
    }
    // Called once, in an update: never inside this call.
    void WhenAllAnswered(std::function<void()> callback);
    void Clear();  // forgets the open questions and the callback
    bool IsWaiting() const;

private:
    struct Question : MessageOwner {
        std::string OwnerName() const override { return std::string(request->Name()) + " of a view"; }
        using MessageOwner::ProcessMessages;

        const Type* request = nullptr;
        double secondsOpen = 0;
        bool isOpen = true;
    };

    Question& Add(const Type& request);
    bool Accept(Question& question) const { return std::exchange(question.isOpen, false) && owner; }
    void StartUpdating();
    void Update();

    Ref<Tracked> owner;
    std::vector<std::shared_ptr<Question>> questions;
    std::function<void()> onAllAnswered;
    EventToken updating = 0;
};

}  // namespace Velmora
