#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "store/framework/callbacks.h"
#include "store/framework/load_type.h"

namespace Velmora {

class TextNode;
struct BackendError;
struct FieldContext;

// The owner of one data file. It is known to the DatabaseLoader for as long as it lives.
class BaseDatabaseComponent : public Tracked {
public:
    explicit BaseDatabaseComponent(std::string_view filename, LoadType loadType = LoadType::JSON,
                                   bool registers = true);

    const std::string& Filename() const { return filename; }
    LoadType GetLoadType() const { return loadType; }
    bool IsLoaded() const { return isLoaded; }

    // Replaces the data whole. A text that is empty or broken changes nothing: it is logged as a warning, since
    // it may come from the backend, and the answer is false.
    bool LoadFromJSON(std::string_view jsonString);
    // The copy that ships with the game. A missing or broken one is an error.
    void LoadResourceData();
    // For the build: reads the authored text, where an unknown member is a fault too. Throws a TextError.
    void LoadAuthored(const TextNode& text);

    // A component of the type Service overrides it to start its loading, and ends with OnServiceLoaded or
    // OnServiceLoadFailure.
    virtual void LoadFromService(std::function<void()> callback);

    PendingCallbacks<> loadComplete;

protected:
    // Takes the file over, or throws and leaves the data as it was.
    virtual void Read(const TextNode& file, FieldContext& context) = 0;

    void OnServiceLoaded();
    void OnServiceLoadFailure(const BackendError& error);

private:
    std::string filename;
    LoadType loadType;
    bool isLoaded = false;
};

}  // namespace Velmora
