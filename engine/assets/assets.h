#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/error.h"
#include "engine/base/event.h"
#include "engine/base/type.h"

namespace Velmora {

struct AssetError : Error {
    using Error::Error;
};

enum class AssetStatus { Loading, Succeeded, Failed };

// A load under way or done. Copies speak of the same load, and its asset stays as long as one of them holds
// it.
class AssetLoad {
public:
    AssetLoad() = default;

    bool IsValid() const { return state != nullptr; }  // false before a load and after Release
    bool IsDone() const { return state && state->status != AssetStatus::Loading; }
    AssetStatus Status() const { return state ? state->status : AssetStatus::Failed; }
    float Progress() const { return IsDone() ? 1.0f : 0.0f; }
    const std::string& ErrorText() const { return state->error; }
    const std::string& Key() const { return state->key; }
    std::shared_ptr<void> Asset() const { return state ? state->asset : nullptr; }

    // Called once the load has ended, well or badly, in a later frame than this one.
    void OnCompleted(std::function<void(AssetLoad&)> callback);
    // Lets go of the asset. A load still under way ends without a word to anybody.
    void Release();

protected:
    friend class Assets;
    struct State {
        std::string key;
        const Type* type;
        AssetStatus status = AssetStatus::Loading;
        std::string error;
        std::shared_ptr<void> asset;
        std::vector<std::function<void(AssetLoad&)>> callbacks;
        bool isReleased = false;
    };
    explicit AssetLoad(std::shared_ptr<State> state) : state(std::move(state)) {}
    std::shared_ptr<State> state;
};

template <class T>
class AssetLoadOf : public AssetLoad {
public:
    AssetLoadOf() = default;
    std::shared_ptr<T> Result() const { return std::static_pointer_cast<T>(state ? state->asset : nullptr); }

private:
    friend class Assets;
    using AssetLoad::AssetLoad;
};

// Two assets may share a key when they are of different types: a picture and a template, for example.
struct AssetKey {
    const Type* type;
    std::string key;
    bool operator==(const AssetKey&) const = default;
};

// Everything that the game reads from files: pictures, templates, scenes, texts, tables. An asset goes by its
// path below a root, without the ending: "Buildings/Cottage". There is one object per asset, however it was
// reached, and it lives as long as somebody holds it. Part of the application: Application::Get<Assets>().
class Assets {
public:
    // Folders are searched in the order in which they were added.
    void AddRoot(std::filesystem::path folder);

    // Teaches how one kind is made from a file. Endings begin with a dot; the first that exists wins.
    template <class T>
    void AddKind(std::vector<std::string> endings,
                 std::function<std::shared_ptr<T>(const std::string& path)> read) {
        kinds[&TypeOf<T>()] = {std::move(endings),
                               [read = std::move(read)](const std::string& path) -> std::shared_ptr<void> {
                                   return read(path);
                               }};
    }

    // Puts an asset that was made in code under a key; it stays until it is removed or replaced.
    template <class T>
    void Add(std::string_view key, std::shared_ptr<T> asset) {
        made[{&TypeOf<T>(), std::string(key)}] = std::move(asset);
    }
    // The same, but made when it is first asked for, and anew once nobody held it any more.
    template <class T>
    void AddMaker(std::string_view key, std::function<std::shared_ptr<T>()> make) {
        makers[{&TypeOf<T>(), std::string(key)}] = std::move(make);
    }
    template <class T>
    void Remove(std::string_view key) {
        made.erase({&TypeOf<T>(), std::string(key)});
        makers.erase({&TypeOf<T>(), std::string(key)});
    }

    template <class T>
    bool Has(std::string_view key) const {
        return Exists(TypeOf<T>(), key);
    }
    // All keys of a kind that begin with a text, in alphabetical order.
    template <class T>
    std::vector<std::string> Keys(std::string_view prefix = {}) const {
        return Keys(TypeOf<T>(), prefix);
    }

    // Of all kinds, in alphabetical order.
    std::vector<AssetKey> AllKeys() const;

    // At once. Throws an AssetError when it is missing or broken.
    template <class T>
    std::shared_ptr<T> Get(std::string_view key) {
        return std::static_pointer_cast<T>(Get(TypeOf<T>(), key));
    }

    // In a later frame, in the order of the calls.
    template <class T>
    AssetLoadOf<T> Load(std::string_view key) {
        return AssetLoadOf<T>(BeginLoad(TypeOf<T>(), key));
    }
    AssetLoad Load(const Type& type, std::string_view key) { return AssetLoad(BeginLoad(type, key)); }

private:
    struct Kind {
        std::vector<std::string> endings;
        std::function<std::shared_ptr<void>(const std::string& path)> read;
    };
    using Name = std::pair<const Type*, std::string>;

    std::string FindFile(const Kind& kind, std::string_view key) const;
    bool Exists(const Type& type, std::string_view key) const;
    std::vector<std::string> Keys(const Type& type, std::string_view prefix) const;
    std::shared_ptr<void> Get(const Type& type, std::string_view key);
    std::shared_ptr<AssetLoad::State> BeginLoad(const Type& type, std::string_view key);

    std::vector<std::filesystem::path> roots;
    std::map<const Type*, Kind> kinds;
    std::map<Name, std::shared_ptr<void>> made;
    std::map<Name, std::function<std::shared_ptr<void>()>> makers;
    std::map<Name, std::weak_ptr<void>> loaded;
    std::set<Name> beingRead;
};

}  // namespace Velmora
