/*
 * Stands in for outside services by noting calls and giving answers that public fields decide, so
 * a test or developer can set the outcome without any network.
 */
#include "engine/device/outside_services.h"

#include "engine/base/format.h"

namespace Velmora {

std::unique_ptr<AccountSignIn> AccountSignIn::MakeDefault() {
    return std::make_unique<LocalAccountSignIn>();
}
std::unique_ptr<SupportDesk> SupportDesk::MakeDefault() {
    return std::make_unique<LocalSupportDesk>();
}
std::unique_ptr<AnalyticsClient> AnalyticsClient::MakeDefault() {
    return std::make_unique<LocalAnalyticsClient>();
}
std::unique_ptr<AttributionClient> AttributionClient::MakeDefault() {
    return std::make_unique<LocalAttributionClient>();
}
std::unique_ptr<ProfanityFilter> ProfanityFilter::MakeDefault() {
    return std::make_unique<LocalProfanityFilter>();
}

void LocalAccountSignIn::Reply(const char* call, OnAnswer answer) {
    Record(call);
    Answer([this, answer = std::move(answer)] {
        // The fields are read when the answer is due, so changes made after the call still count.
        // The code is passed on only with Success.
        answer(status, status == SignInStatus::Success ? serverAuthCode : std::string());
    });
}

void LocalSupportDesk::Start() {
    Record("Start");
    state = State::InProgress;
    // Until this runs the state is InProgress, so callers have to look again later. With canStart
    // left at false, it ends as Failed.
    Answer([this] { state = canStart ? State::Initialised : State::Failed; });
}

void LocalAnalyticsClient::AskWhetherConsentIsRequired(std::function<void(bool)> answer) {
    Answer([this, answer = std::move(answer)] { answer(isConsentRequired); });
}

void LocalAnalyticsClient::SetConsent(bool useOfData, bool exportOfData) {
    Record(Format("SetConsent {0} {1}", useOfData, exportOfData));
}

bool LocalProfanityFilter::HasBadWord(const std::string& text) {
    return std::any_of(badWords.begin(), badWords.end(),
                       [&](const std::string& word) { return text.find(word) != std::string::npos; });
}

}  // namespace Velmora
