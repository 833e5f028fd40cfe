/*
 * Compares a count with the one stored in the preferences under the key.
 */
#include "screens/hud/badges/known_count.h"

#include "engine/app/application.h"
#include "engine/files/preferences.h"

namespace Velmora {

void KnownCount::Look(int count) {
    Preferences& preferences = Application::Current().Get<Preferences>();
    if (preferences.GetInt(key) == count) return;
    preferences.SetInt(key, count);
    preferences.Save();
}

bool KnownCount::HasNews(int count) {
    const int known = Application::Current().Get<Preferences>().GetInt(key);
    // With 5 known, a count of 3 stores 3, so 4 is news later.
    if (count < known) Look(count);
    return count > known;
}

}  // namespace Velmora
