#pragma once

#include "spare/store/framework/singleton.h"

namespace Velmora {

class Texture;

enum class SocialPlatformsEnum { Facebook, GooglePlay, GameCenter, None };

// The game has no social login: nobody is ever logged in, and the backend manager uses the device.
class SocialPlatformManager : public BaseSingleton<SocialPlatformManager> {
public:
    bool IsAttemptingLogin() const { return false; }
    bool IsLoggedIn() const { return false; }
    bool ShouldShowFirstTimeLogin() const { return false; }
    void Login() {}
    void Logout() {}
    void UseGuestAccount() {}
    std::shared_ptr<Texture> GetPicture() const { return nullptr; }

    Event<> OnLoginAttemptComplete;
};

struct FacebookUser {
    explicit FacebookUser(std::string data);  // the service's JSON; throws a TextError

    std::string id, name, firstName, lastName, username, profile_url, email, picture_url;
    std::string rawJSON;
    std::shared_ptr<Texture> sprite;
    std::function<void()> onFacebookPicReceived;
};

}  // namespace Velmora
