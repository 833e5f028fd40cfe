#pragma once

#include <string>
#include <unordered_map>

namespace Velmora {

// How good graphics processors are, by the exact names that drivers report: 1 is the best.
using GPURankings = std::unordered_map<std::string, int>;

// The bytes of a ranking file. They hold a list in JSON, plain or packed.
struct GPURankingsFile {
    std::string bytes;
};

GPURankings ReadGPURankings(const GPURankingsFile& file);

}  // namespace Velmora
