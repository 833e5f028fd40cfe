#pragma once

#include "core/messaging/content_by_id_messages.h"
#include "data/database/composite_identifier.h"

namespace Velmora {

// Asks for contents by their ids. An id without a name stands for all that have its tags. The answer comes as
// soon as the tables are joined.
struct DatabaseContentByIdResponse : ContentByIdResponse<std::shared_ptr<const CompositeContent>> {};
struct DatabaseContentByIdRequest : ContentByIdRequestFor<DatabaseContentByIdRequest> {
    using Response = DatabaseContentByIdResponse;
};

// The database asks once which rows belong together.
struct DatabaseIdentifierResponse : ResponseMessage {
    std::vector<std::shared_ptr<const CompositeIdentifier>> identifiers;
};
struct DatabaseIdentifierRequest : RequestMessageFor<DatabaseIdentifierResponse> {};

}  // namespace Velmora
