/*
 * Lets a row be made in one step from container, content and amount.
 */
#pragma once

namespace Velmora {

struct PackedContent final : PackedContentFields {
    PackedContent() = default;
    PackedContent(std::string container, std::string content, std::uint64_t amount) {
        uniqueId = std::move(container);
        cardUniqueId = std::move(content);
        quantity = amount;
    }
};

}  // namespace Velmora
