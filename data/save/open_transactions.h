#pragma once

#include "engine/base/ordered_map.h"

namespace Velmora {

// What holds saving back: changes under way (see save_transaction.h), and for a few frames the records that they end
// with. One that is never committed mustn't stop all saving.
class OpenTransactions {
public:
    void Begin(const void* owner);
    void End(const void* owner);  // one that comes too late ends nobody else's
    void Clear() { open.clear(); }
    void HurryUp();  // the game quits
    void OnFrame();

    bool IsAnyOpen() const;  // one that has taken too long doesn't count
    bool HoldSavingBack() const { return framesForRecords > 0 || IsAnyOpen(); }

private:
    struct Transactions {
        int count = 0;
        double deadline = 0;
    };
    OrderedMap<const void*, Transactions> open;  // by owner
    int framesForRecords = 0;
};

}  // namespace Velmora
