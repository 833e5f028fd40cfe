#pragma once

#include "core/services/service_communicator_behaviour.h"

namespace Velmora {

class ProfanityHandlingService;

// A text is clean when the device's filter finds no bad word in it and it isn't a blacklisted word as a
// whole, neither as it stands nor with its digits read as letters. An empty one isn't.
class ProfanityHandlingServiceProvider
    : public ProviderFor<ProfanityHandlingService, ProfanityHandlingServiceProvider> {
public:
    static constexpr char DEFAULT[] = "Unknown";

    int Priority() const override { return 0; }
    void AddBlacklistedWord(std::string_view word);
    bool IsBlacklisted(std::string_view text) const;
    bool IsTextProfanityFree(const std::string& text) const;

private:
    std::vector<std::string> blacklistedWords;  // in small letters
};

// Decides whether a name may be shown.
class ProfanityHandlingService
    : public ServiceCommunicatorBehaviour<ProfanityHandlingService, ProfanityHandlingServiceProvider> {
    void SetupCommunicatorCallback() override;
    void OnAwake() override;

    bool IsTextProfanityFree(const std::string& text) const;
    std::string GetPurifiedTranslation(const std::string& text) const;
};

}  // namespace Velmora
