#pragma once

#include <string>
#include <string_view>

#include "engine/base/ref.h"

namespace Velmora {

class TextNode;
struct FieldContext;

// Where the game's built-in tables lie among its assets.
inline constexpr std::string_view RESOURCES_DEFAULT_DATABASE_PATH = "DefaultDatabase/";
// The plain text of a built-in file; empty when it is missing or cut short.
std::string LoadResourceFile(std::string_view path, std::string_view filename);

// The owner of one table.
class BaseDatabaseComponent : public Tracked {
public:
    explicit BaseDatabaseComponent(std::string_view filename) : filename(filename) {}

    const std::string& Filename() const { return filename; }
    bool IsLoaded() const { return isLoaded; }

    // Replaces the data whole. A text that is empty or broken changes nothing: it is logged as a warning, since
    // it may come from the backend, and the answer is false.
    bool LoadFromJSON(std::string_view jsonString);
    // The copy that ships with the game. A missing or broken one is an error.
    void LoadResourceData();
    // For the build: reads the authored text, where an unknown member is a fault too. Throws a TextError.
    void LoadAuthored(const TextNode& text);

protected:
    // Takes the file over, or throws and leaves the data as it was.
    virtual void Read(const TextNode& file, FieldContext& context) = 0;

    bool isLoaded = false;

private:
    std::string filename;
};

}  // namespace Velmora
