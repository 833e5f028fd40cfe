#pragma once

#include <string>
#include <string_view>
#include <variant>

#include "engine/base/ordered_map.h"
#include "engine/files/files.h"

namespace Velmora {

// Small values that outlive the program, kept in one file. A value is read back with the type it was set
// with; asked for as another type, it is absent. Changes reach the file with Save.
class Preferences {
public:
    Preferences();  // the game's own, Application::Current().Get<Preferences>(), in its data folder
    explicit Preferences(Path file);

    bool Has(std::string_view key) const { return values.contains(key); }
    int GetInt(std::string_view key, int otherwise = 0) const { return Get(key, otherwise); }
    float GetFloat(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
    std::string GetText(std::string_view key, std::string otherwise = {}) const {
        return Get(key, std::move(otherwise));
    }

    void SetInt(std::string_view key, int value) { values[key] = value; }
    void SetFloat(std::string_view key, float value) { values[key] = value; }
    void SetText(std::string_view key, std::string value) { values[key] = std::move(value); }
    void Delete(std::string_view key) { values.erase(key); }

    // A disk that can't take them is told in the log, and is no reason to stop: they hold until the game
    // ends.
    void Save() const;

private:
    template <class Value>
    Value Get(std::string_view key, Value otherwise) const {
        const auto found = values.find(key);
        const auto* value = found == values.end() ? nullptr : std::get_if<Value>(&found->second);
        return value ? *value : otherwise;
    }

    Path file;
    OrderedMap<std::string, std::variant<int, float, std::string>> values;
};

}  // namespace Velmora
