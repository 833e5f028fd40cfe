#include "spare/store/framework/json.h"

#include <nlohmann/json.hpp>

namespace Velmora {

std::string IndentJson(std::string_view json) {
    return nlohmann::ordered_json::parse(json).dump(2);
}

}  // namespace Velmora
