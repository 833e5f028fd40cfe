#include "ui/views/pending_answers.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"

namespace Velmora {

namespace {

constexpr double Patience = 10;  // seconds

}  // namespace

PendingAnswers::PendingAnswers(Tracked& owner) : owner(&owner) {}

PendingAnswers::Question& PendingAnswers::Add(const Type& request) {
    StartUpdating();
    Question& question = *questions.emplace_back(std::make_shared<Question>());
    question.request = &request;
    return question;
}

void PendingAnswers::WhenAllAnswered(std::function<void()> callback) {
    StartUpdating();
    onAllAnswered = std::move(callback);
}

void PendingAnswers::Clear() {
    for (const auto& question : questions) question->isOpen = false;
    onAllAnswered = nullptr;
}

bool PendingAnswers::IsWaiting() const {
    return std::ranges::any_of(questions, [](const auto& question) { return question->isOpen; });
}

void PendingAnswers::StartUpdating() {
    if (!updating) updating = Application::Current().At(FrameStep::Update).Add(this, &PendingAnswers::Update);
}

void PendingAnswers::Update() {
    Application& application = Application::Current();
    const Ref<PendingAnswers> self = this;
    for (const auto& question : std::vector(questions)) {
        question->ProcessMessages();
        if (!self) return;
        const bool wasPatient = question->secondsOpen < Patience;
        question->secondsOpen += application.GetClock().DeltaTime();
        if (question->isOpen && wasPatient && question->secondsOpen >= Patience)
            DEV_LOG_WARNING(Format("{0} waits for an answer to {1}", owner ? TypeNameOf(*owner) : "Nobody",
                                   question->request->Name()));
    }
    std::erase_if(questions, [](const auto& question) { return !question->isOpen; });
    if (!questions.empty()) return;
    application.At(FrameStep::Update).Remove(std::exchange(updating, 0));
    if (const auto callback = std::exchange(onAllAnswered, nullptr); callback && owner) callback();
}

}  // namespace Velmora
