/*
 * Fills a user from the JSON of the service, with an empty string for each key that is missing.
 */
#include "spare/store/framework/backend/social_platform.h"

namespace Velmora {

FacebookUser::FacebookUser(std::string data) : rawJSON(std::move(data)) {
    // Reads the member, because the parameter was moved from above.
    const TextNode user = TextNode::ParseJson(rawJSON, "FacebookUser");
    id = user.WordOr("id", "");
    name = user.WordOr("name", "");
    firstName = user.WordOr("first_name", "");
    lastName = user.WordOr("last_name", "");
    username = user.WordOr("username", "");
    profile_url = user.WordOr("link", "");
    email = user.WordOr("email", "");
    picture_url = user.WordOr("picture", "");
}

}  // namespace Velmora
