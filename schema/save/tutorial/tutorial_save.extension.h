#pragma once

#include "core/ids/unique_id.h"

namespace Velmora {

struct TutorialSave : TutorialSaveFields {
    using TutorialSaveFields::TutorialSaveFields;

    void SetDefaults();
    // The context is the city or hub for which the record is loaded.
    void Upgrade(std::uint32_t from, const UniqueId& context);

private:
    void RenameTutorials(const UniqueId& context);
};

}  // namespace Velmora
