#pragma once

#include "data/database/composite_identifier.h"
#include "data/database/row_store.h"

namespace Velmora {

// Joins the rows of one content at once, by searching the tables; DatabaseContentRegistry does it for all
// contents with an index. This one takes every matching row and passes over tables without rows. False, with an
// error in the log, when a required row is missing.
bool BuildCompositeContent(CompositeContent& content, const RowStore& rows);

}  // namespace Velmora
