/*
 * Turns names into small numbers through one table for the whole process, and keeps values and
 * switches in vectors sorted by those numbers. Lookups are binary searches, so each insertion has
 * to go to the place that lower_bound gives. Properties and keywords draw their numbers from the
 * same table, which is locked for each access.
 */
#include "engine/graphics/material_values.h"

#include <deque>
#include <mutex>
#include <unordered_map>

#include "engine/base/error.h"

namespace Velmora {

namespace {

struct NameTable {
    std::mutex lock;
    // The keys of ids point into these strings. A deque doesn't move its elements when it grows at
    // the end, so the keys stay valid, as do references given out by ShaderPropertyName.
    std::deque<std::string> names;
    std::unordered_map<std::string_view, int> ids;
};

NameTable& Names() {
    static NameTable& table = *new NameTable;  // outlives every static object
    return table;
}

}  // namespace

int ShaderPropertyId(std::string_view name) {
    NameTable& table = Names();
    std::lock_guard guard(table.lock);
    if (const auto found = table.ids.find(name); found != table.ids.end()) return found->second;
    table.names.emplace_back(name);
    // Taken after the name was added, so the first name gets 1 and name number n lies at index n -
    // 1.
    const int id = static_cast<int>(table.names.size());
    // The key must view the stored string, as the caller's text may be gone after the call.
    table.ids.emplace(table.names.back(), id);
    return id;
}

const std::string& ShaderPropertyName(int id) {
    NameTable& table = Names();
    std::lock_guard guard(table.lock);
    if (id < 1 || id > static_cast<int>(table.names.size()))
        throw KeyError("There is no shader property " + std::to_string(id));
    return table.names[static_cast<std::size_t>(id) - 1];
}

// Finds the entry or inserts a zero one without a texture. The reference holds only until the next
// insertion, so callers write through it at once.
MaterialValues::Entry& MaterialValues::Touch(int property) {
    const auto place = std::ranges::lower_bound(entries, property, {}, &Entry::property);
    if (place != entries.end() && place->property == property) return *place;
    return *entries.insert(place, {property, Vector4(0), nullptr});
}

const MaterialValues::Entry* MaterialValues::Find(int property) const {
    const auto place = std::ranges::lower_bound(entries, property, {}, &Entry::property);
    return place != entries.end() && place->property == property ? &*place : nullptr;
}

// Leaves the entry's vector alone, just as setting a vector leaves its texture: one property can
// hold both.
void MaterialValues::SetTexture(int property, std::shared_ptr<Texture> texture) {
    Touch(property).texture = std::move(texture);
}

Vector4 MaterialValues::GetVector(int property) const {
    const Entry* entry = Find(property);
    return entry ? entry->value : Vector4(0);
}

Color MaterialValues::GetColor(int property) const {
    const Vector4 value = GetVector(property);
    return {value.x, value.y, value.z, value.w};
}

std::shared_ptr<Texture> MaterialValues::GetTexture(int property) const {
    const Entry* entry = Find(property);
    return entry ? entry->texture : nullptr;
}

void ShaderKeywords::Set(std::string_view keyword, bool on) {
    const int id = ShaderPropertyId(keyword);
    const auto place = std::ranges::lower_bound(enabled, id);
    const bool present = place != enabled.end() && *place == id;
    if (on && !present) enabled.insert(place, id);
    if (!on && present) enabled.erase(place);
}

bool ShaderKeywords::IsEnabled(int keyword) const {
    return std::ranges::binary_search(enabled, keyword);
}

}  // namespace Velmora
