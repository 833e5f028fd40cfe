/*
 * Once a frame the driven provider calls RunUpdates, which first serves the real-time entries and
 * then one bucket of each frequency. Registrations arrive as messages, possibly in the middle of
 * such a walk, since a called object may send them. Therefore lists are walked by index up to a
 * count taken beforehand, whoever leaves is blanked, whoever joins is appended, and blanks are
 * erased after the walk.
 */
#include "core/update/update_service.h"

#include "engine/base/guard.h"

namespace Velmora {

namespace {

// An object may be destroyed while its registration is on its way.
template <class T>
bool IsStillThere(const Ref<T>& object) {
    // A Ref that never held an object is a caller's mistake; one whose object has died since is
    // merely passed over.
    if (object.InstanceId() == 0) throw ArgumentError("Nothing to register for updates");
    return bool(object);
}

}  // namespace

UpdateService::UpdateService() {
    // The bucket count is also how a frequency is looked up, so these numbers must match the
    // values of UpdateFrequency other than Never.
    for (const auto frames : {1, 2, 5, 15, 30}) frequencies.push_back({std::vector<Bucket>(frames)});
}

void UpdateService::SetupCommunicatorCallback() {
    On(&UpdateService::OnRegisterForUpdate);
    On(&UpdateService::OnUnregisterForUpdate);
    On(&UpdateService::OnRegisterForRealtimeUpdate);
    On(&UpdateService::OnUnregisterForRealtimeUpdate);
}

void UpdateService::OnRegister(UpdateProvider& provider) {
    // Cleared everywhere first, so two providers can't both run the updates in one frame.
    for (auto& other : GetAllProviders()) other.driven = nullptr;
    if (UpdateProvider* first = GetFirstValidProvider()) first->driven = this;
}

void UpdateService::RunUpdates() {
    RunRealtime(Application::Current().GetClock().UnscaledDeltaTime());
    for (Frequency& frequency : frequencies) RunBucket(frequency);
}

// Objects come and go while a bucket is walked: those that leave make an empty place, which goes at the end,
// and those that come wait for their next turn.
void UpdateService::RunBucket(Frequency& frequency) {
    Bucket& bucket = frequency.buckets[frequency.next];
    const std::size_t count = bucket.size();
    for (std::size_t i = 0; i < count; ++i) {
        // The Ref is copied, as the call may blank this place or make the bucket reallocate.
        if (const Ref<IUpdatable> object = bucket[i])
            Guard("regular update", [&] { object->OnRegularUpdate(); });
    }
    std::erase_if(bucket, [](const Ref<IUpdatable>& object) { return !object; });
    frequency.next = (frequency.next + 1) % frequency.buckets.size();
}

void UpdateService::RunRealtime(double seconds) {
    for (Realtime& entry : realtimeUpdates) entry.remaining = std::max(0.0, entry.remaining - seconds);
    const std::size_t count = realtimeUpdates.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Ref<IRealtimeUpdatable> object = realtimeUpdates[i].object;
        if (!object || realtimeUpdates[i].remaining > 0) continue;
        Guard("real-time update", [&] { object->OnRealtimeUpdate(); });
        // Starts again from the full duration, so lateness isn't carried: 0.5 seconds at 0.2 a
        // frame means a call every 0.6. The entry is indexed anew because the call may have moved
        // the list.
        realtimeUpdates[i].remaining = realtimeUpdates[i].duration;
    }
    std::erase_if(realtimeUpdates, [](const Realtime& entry) { return !entry.object; });
}

void UpdateService::OnRegisterForUpdate(const RegisterForUpdate& message) {
    if (!IsStillThere(message.updatableObject)) return;
    // Done before the frequency is checked, so one without buckets takes the object out and then
    // throws.
    Remove(message.updatableObject);
    const auto frames = static_cast<std::size_t>(message.updateFrequency);
    const auto frequency =
        std::find_if(frequencies.begin(), frequencies.end(),
                     [&](const Frequency& candidate) { return candidate.buckets.size() == frames; });
    if (frequency == frequencies.end()) throw KeyError(Format("No updates come every {0} frames", frames));
    const auto population = [](const Bucket& bucket) {
        return std::count_if(bucket.begin(), bucket.end(), [](const auto& object) { return bool(object); });
    };
    // Goes to the bucket with the fewest living objects, the first of equals: ten objects over
    // five buckets land two in each. Blanks aren't counted, because they stay until the bucket's
    // next turn.
    std::ranges::min_element(frequency->buckets, {}, population)->push_back(message.updatableObject);
}

void UpdateService::OnUnregisterForUpdate(const UnregisterForUpdate& message) {
    Remove(message.updatableObject);
}

void UpdateService::OnRegisterForRealtimeUpdate(const RegisterForRealtimeUpdate& message) {
    if (!IsStillThere(message.realtimeUpdatableObject)) return;
    Remove(message.realtimeUpdatableObject);
    const double duration = message.updateDuration;
    if (duration <= 0) throw ArgumentError("Duration cannot be less than zero");
    realtimeUpdates.push_back({message.realtimeUpdatableObject, duration, duration});
}

void UpdateService::OnUnregisterForRealtimeUpdate(const UnregisterForRealtimeUpdate& message) {
    Remove(message.realtimeUpdatableObject);
}

void UpdateService::Remove(const Ref<IUpdatable>& object) {
    for (Frequency& frequency : frequencies) {
        // Erasing here would shift the entries under RunBucket: with place 0 gone, the object from
        // place 1 would be skipped.
        for (Bucket& bucket : frequency.buckets) std::replace(bucket.begin(), bucket.end(), object, {});
    }
}

void UpdateService::Remove(const Ref<IRealtimeUpdatable>& object) {
    for (Realtime& entry : realtimeUpdates) {
        if (entry.object == object) entry.object = nullptr;
    }
}

}  // namespace Velmora
