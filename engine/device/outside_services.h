#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/device/device_service.h"
#include "engine/device/stand_in.h"

// Smaller services of others, each with the stand-in that the game uses until there is a real one.
namespace Velmora {

class Description;

// --- signing in with the account that the player has with the device's maker ---

enum class SignInStatus { Success, Canceled, Failed, NotSupported };

class AccountSignIn : public DeviceService<AccountSignIn> {
public:
    static std::unique_ptr<AccountSignIn> MakeDefault();
    // The code is for the backend, which asks the maker for the account with it.
    using OnAnswer = std::function<void(SignInStatus status, const std::string& serverAuthCode)>;

    virtual void SignIn(OnAnswer answer) = 0;  // may ask the player
    virtual void RefreshServerAuthCode(OnAnswer answer) = 0;
    virtual void SignOut() = 0;
};

class LocalAccountSignIn : public AccountSignIn, public StandIn {
public:
    SignInStatus status = SignInStatus::NotSupported;
    std::string serverAuthCode;

    void SignIn(OnAnswer answer) override { Reply("SignIn", std::move(answer)); }
    void RefreshServerAuthCode(OnAnswer answer) override {
        Reply("RefreshServerAuthCode", std::move(answer));
    }
    void SignOut() override { Record("SignOut"); }

private:
    void Reply(const char* call, OnAnswer answer);
};

// --- help for players ---

class SupportDesk : public DeviceService<SupportDesk> {
public:
    static std::unique_ptr<SupportDesk> MakeDefault();
    enum class State { NotInitialised, InProgress, Initialised, Failed };

    virtual void Start() = 0;
    virtual State GetState() const = 0;
    virtual void Open(const std::string& requestTags) = 0;
    virtual void OpenHelpCentre() = 0;
    virtual void SubmitRequest(const std::string& requestTags, const std::string& text) = 0;
    // Travel with each request, unseen by the player.
    virtual void SetHiddenFields(const std::map<std::int64_t, std::string>& fields) = 0;
};

// Nobody answers there, so players are told that it can't be reached.
class LocalSupportDesk : public SupportDesk, public StandIn {
public:
    bool canStart = false;
    std::map<std::int64_t, std::string> hiddenFields;

    void Start() override;
    State GetState() const override { return state; }
    void Open(const std::string& requestTags) override { Record("Open " + requestTags); }
    void OpenHelpCentre() override { Record("OpenHelpCentre"); }
    void SubmitRequest(const std::string& requestTags, const std::string& text) override {
        Record("SubmitRequest " + requestTags + ": " + text);
    }
    void SetHiddenFields(const std::map<std::int64_t, std::string>& fields) override {
        hiddenFields = fields;
    }

private:
    State state = State::NotInitialised;
};

// --- what players do, in numbers ---

using AnalyticsValue = std::variant<std::monostate, std::int64_t, std::uint64_t, double, bool, std::string>;

struct AnalyticsRecord {
    std::string name;
    std::vector<std::pair<std::string, AnalyticsValue>> parameters;
};

struct AnalyticsConfiguration {
    std::string environmentKey;
    std::string collectAddress;
    std::string engageAddress;
    double uploadStartDelay = 0;  // seconds
};

class AnalyticsClient : public DeviceService<AnalyticsClient> {
public:
    static std::unique_ptr<AnalyticsClient> MakeDefault();

    virtual void AskWhetherConsentIsRequired(std::function<void(bool isRequired)> answer) = 0;
    virtual void SetConsent(bool useOfData, bool exportOfData) = 0;
    virtual void Start(const AnalyticsConfiguration& configuration, const std::string& userId) = 0;
    virtual std::string Version() const = 0;
    // Kept on the device and sent some time later, or now.
    virtual void Send(const AnalyticsRecord& record, bool immediately) = 0;
};

class LocalAnalyticsClient : public AnalyticsClient, public StandIn {
public:
    bool isConsentRequired = false;

    void AskWhetherConsentIsRequired(std::function<void(bool)> answer) override;
    void SetConsent(bool useOfData, bool exportOfData) override;
    void Start(const AnalyticsConfiguration&, const std::string& userId) override {
        Record("Start " + userId);
    }
    std::string Version() const override { return "local"; }
    void Send(const AnalyticsRecord& record, bool) override { Record("Send " + record.name); }
};

struct AttributionConfig {
    enum class LogLevel { Verbose, Debug, Info, Warn, Error, Suppress };

    std::string appToken;
    bool isProduction = true;
    LogLevel logLevel = LogLevel::Verbose;
    bool sendInBackground = false;
    bool eventBuffering = false;
    bool launchDeferredDeeplink = true;
    std::string defaultTracker;
    std::string urlStrategy = "default";
    std::array<std::int64_t, 5> appSecret{};  // its id and four parts
    double startDelay = 0;
    bool needsCost = false;
    bool preinstallTracking = false;
    std::string preinstallFilePath;
    bool readsAdInfo = true;
    bool readsAdServicesInfo = true;
    bool readsAdvertisingId = true;
    bool coppaCompliant = false;
    bool kidsApp = false;
    bool linkMatching = false;
    bool handlesAdNetworkAttribution = true;

    static void Describe(Description& config);
};

// Tells advertisers what came of their ads.
class AttributionClient : public DeviceService<AttributionClient> {
public:
    static std::unique_ptr<AttributionClient> MakeDefault();

    struct Revenue {
        double amount = 0;
        std::string currency;
        std::string transactionId;
    };
    virtual void Start(const AttributionConfig& config) = 0;
    virtual void Track(const std::string& eventToken, const std::optional<Revenue>& revenue = {}) = 0;
};

class LocalAttributionClient : public AttributionClient, public StandIn {
public:
    AttributionConfig config;  // of the last start

    void Start(const AttributionConfig& given) override { config = given, Record("Start"); }
    void Track(const std::string& eventToken, const std::optional<Revenue>&) override {
        Record("Track " + eventToken);
    }
};

// --- words that nobody should have to read ---

class ProfanityFilter : public DeviceService<ProfanityFilter> {
public:
    static std::unique_ptr<ProfanityFilter> MakeDefault();
    virtual bool HasBadWord(const std::string& text) = 0;  // answers at once
};

class LocalProfanityFilter : public ProfanityFilter, public StandIn {
public:
    std::vector<std::string> badWords;  // in small letters
    bool HasBadWord(const std::string& text) override;
};

}  // namespace Velmora
