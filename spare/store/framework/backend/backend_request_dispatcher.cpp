/*
 * Keeps each write of user data within the key limit, by splitting a large one and by filling up a
 * queued one with the keys of a newer one. Both change the containers they are given in place, and
 * other kinds of request pass through untouched.
 */
#include "spare/store/framework/backend/backend_request_dispatcher.h"

namespace Velmora {

namespace {

// Replaces callback with one that runs the old and then the added function. Both must be callable,
// which the container's constructor ensures.
template <class Argument>
void Combine(std::function<void(const Argument&)>& callback, std::function<void(const Argument&)> added) {
    callback = [first = std::move(callback), added = std::move(added)](const Argument& argument) {
        first(argument);
        added(argument);
    };
}

}  // namespace

std::vector<BaseRequestDispatcher::Container> BackendRequestDispatcher::SplitRequest(
    BaseRequestContainer& container) const {
    std::vector<Container> pieces;
    auto* write = dynamic_cast<UserDataWriteContainer*>(&container);
    if (!write) return pieces;
    BackendTexts* filled = &write->request.data;
    // The exchange empties the original, which is then refilled as the first piece. Of 23 keys, 10
    // stay in container and the returned pieces hold 10 and 3; with ten or fewer the result is
    // empty.
    for (const auto& [key, value] : std::exchange(write->request.data, {})) {
        if (filled->size() == BACKEND_KEY_LIMIT) {
            auto piece = std::make_unique<UserDataWriteContainer>(
                UserDataWrite{.permission = write->request.permission}, write->endpoint,
                write->successCallback, write->failureCallback, true);
            // The pointer stays valid after the move below, since only the unique_ptr moves and
            // not the container.
            filled = &piece->request.data;
            pieces.push_back(std::move(piece));
        }
        (*filled)[key] = value;
    }
    return pieces;
}

// Returns true while newRequest still has something to send by itself. Private and public writes
// are never mixed, because one permission covers a whole request.
bool BackendRequestDispatcher::UpdateRequest(BaseRequestContainer& oldRequest,
                                             BaseRequestContainer& newRequest) const {
    if (!oldRequest.IsUpdateable() || !newRequest.IsUpdateable())
        throw StateError("Can't merge two requests when one or more request is not updateable.");
    auto* queued = dynamic_cast<UserDataWriteContainer*>(&oldRequest);
    auto* added = dynamic_cast<UserDataWriteContainer*>(&newRequest);
    if (!queued || !added || queued->request.permission != added->request.permission) return true;

    BackendTexts& target = queued->request.data;
    BackendTexts rest;
    for (const auto& [key, value] : added->request.data) {
        // A key already present only gets a new value, so it fits even in a full request. With 8
        // keys queued and 5 new ones added, 2 are merged and 3 remain in rest.
        const bool fits = target.contains(key) || target.size() < BACKEND_KEY_LIMIT;
        (fits ? target : rest)[key] = value;
    }
    // The callbacks are joined only if some key was merged or there was none to merge. They are
    // copied, so after a partial merge the remaining request still has its own.
    if (rest.empty() || rest.size() < added->request.data.size()) {
        Combine(queued->successCallback, added->successCallback);
        Combine(queued->failureCallback, added->failureCallback);
    }
    added->request.data = std::move(rest);
    return !added->request.data.empty();
}

}  // namespace Velmora
