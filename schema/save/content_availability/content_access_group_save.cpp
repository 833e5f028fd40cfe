/*
 * Raises records of format 1 to 2 by upgrading each content's conditions; other versions stay
 * untouched.
 */
#include "schema/save/content_availability/content_access_group_save.h"

namespace Velmora {

void ContentAccessGroupSave::Upgrade(std::uint32_t from) {
    if (from != 1) return;
    for (auto& content : contentSaves) {
        for (auto& condition : content.conditionsSave) condition.Upgrade();
    }
    version = 2;
}

}  // namespace Velmora
