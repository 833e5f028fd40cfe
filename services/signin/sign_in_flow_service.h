#pragma once

#include "core/services/service_communicator_behaviour.h"

namespace Velmora {

class ThirdPartySignInFlowService;
struct AppleCredential;

class ThirdPartySignInFlowServiceProvider
    : public ProviderFor<ThirdPartySignInFlowService, ThirdPartySignInFlowServiceProvider> {
public:
    int Priority() const override { return 0; }
    virtual void UserSignInWithThirdPartyService() = 0;
    virtual void UserSignOutFromThirdPartyService() = 0;

protected:
    bool IsProviderValid() const override { return false; }  // until one wants to be asked
};

class ThirdPartySignInFlowService
    : public ServiceCommunicatorBehaviour<ThirdPartySignInFlowService, ThirdPartySignInFlowServiceProvider> {
protected:
    void SetupCommunicatorCallback() override;
};

// Where the device has that kind of account, signs in after the login and links it to the player. After any
// error the player simply stays with the device's login.
class AppleSignFlowServiceProvider : public ThirdPartySignInFlowServiceProvider {
public:
    void UserSignInWithThirdPartyService() override;
    void UserSignOutFromThirdPartyService() override;  // throws: only the device's settings can do that
    void OnUpdate() override;

private:
    void SignInAtStart();
    void Accept(const AppleCredential& credential);

    bool hasStarted = false;
};

}  // namespace Velmora
