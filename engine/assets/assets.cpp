/*
 * Finds, makes and shares assets by type and key. Get looks among the assets put in ready-made,
 * then among those still held somewhere, then at the makers, and last at the files below the
 * roots. BeginLoad posts a call of Get to a later frame and keeps the outcome in a state that
 * copies of an AssetLoad share. OnCompleted adds callbacks to that state, and Release marks it so
 * that they stay silent.
 */
#include "engine/assets/assets.h"

#include <algorithm>

#include "engine/app/application.h"
#include "engine/base/guard.h"

namespace Velmora {

void AssetLoad::OnCompleted(std::function<void(AssetLoad&)> callback) {
    if (!state) return;
    if (!IsDone()) {
        state->callbacks.push_back(std::move(callback));
        return;
    }
    Application::Current().Post([load = *this, callback = std::move(callback)]() mutable {
        // This copy keeps its state after the caller's Release, so the shared flag must be asked.
        if (!load.state->isReleased) callback(load);
    });
}

void AssetLoad::Release() {
    if (state) state->isReleased = true;
    state = nullptr;
}

void Assets::AddRoot(std::filesystem::path folder) {
    roots.push_back(std::move(folder));
}

std::string Assets::FindFile(const Kind& kind, std::string_view key) const {
    // Joined to a root, an absolute path would replace it, and ".." could climb out of it.
    if (key.empty() || key.starts_with('/') || key.find("..") != std::string_view::npos) return {};
    // The root counts before the ending: with the endings .a and .b, x.b in the first root wins
    // over x.a in the second.
    for (const auto& root : roots) {
        for (const std::string& ending : kind.endings) {
            const std::filesystem::path path = root / (std::string(key) + ending);
            if (std::filesystem::is_regular_file(path)) return path.string();
        }
    }
    return {};
}

bool Assets::Exists(const Type& type, std::string_view key) const {
    const Name name(&type, std::string(key));
    if (made.contains(name) || makers.contains(name)) return true;
    const auto kind = kinds.find(&type);
    return kind != kinds.end() && !FindFile(kind->second, key).empty();
}

std::vector<std::string> Assets::Keys(const Type& type, std::string_view prefix) const {
    std::vector<std::string> keys;
    for (AssetKey& name : AllKeys()) {
        if (name.type == &type && name.key.starts_with(prefix)) keys.push_back(std::move(name.key));
    }
    return keys;
}

std::vector<AssetKey> Assets::AllKeys() const {
    std::vector<AssetKey> keys;
    for (const auto& [name, asset] : made) keys.push_back({name.first, name.second});
    for (const auto& [name, make] : makers) keys.push_back({name.first, name.second});
    for (const auto& root : roots) {
        if (!std::filesystem::is_directory(root)) continue;
        for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
            if (!file.is_regular_file()) continue;
            const std::string path = file.path().lexically_relative(root).generic_string();
            for (const auto& [type, kind] : kinds) {
                for (const std::string& ending : kind.endings) {
                    if (path.ends_with(ending)) {
                        // "Buildings/Cottage.png" with the ending ".png" gives
                        // "Buildings/Cottage".
                        keys.push_back({type, path.substr(0, path.size() - ending.size())});
                    }
                }
            }
        }
    }
    // One found in several roots is one asset.
    const auto order = [](const AssetKey& a, const AssetKey& b) {
        return std::pair(std::string_view(a.key), a.type->FullName()) <
               std::pair(std::string_view(b.key), b.type->FullName());
    };
    // unique drops only neighbours, so equal entries must be sorted together first.
    std::sort(keys.begin(), keys.end(), order);
    keys.erase(std::unique(keys.begin(), keys.end()), keys.end());
    return keys;
}

std::shared_ptr<void> Assets::Get(const Type& type, std::string_view key) {
    const Name name(&type, std::string(key));
    if (const auto found = made.find(name); found != made.end()) return found->second;
    if (const auto found = loaded.find(name); found != loaded.end()) {
        // Once nobody holds the asset this pointer is empty, and the steps below make it anew.
        if (auto asset = found->second.lock()) return asset;
    }
    // Making A may ask for B, and B for A again; that second request for A ends here instead of
    // recursing without end.
    if (!beingRead.insert(name).second) throw AssetError("'" + name.second + "' is a part of itself");
    // Also runs on a throw, so an asset that failed can be asked for again.
    AtScopeEnd done([&] { beingRead.erase(name); });
    if (const auto maker = makers.find(name); maker != makers.end()) {
        std::shared_ptr<void> asset = maker->second();
        loaded[name] = asset;
        return asset;
    }
    const auto kind = kinds.find(&type);
    const std::string path = kind == kinds.end() ? std::string() : FindFile(kind->second, key);
    if (path.empty()) throw AssetError("There is no " + std::string(type.Name()) + " '" + name.second + "'");
    std::shared_ptr<void> asset = kind->second.read(path);
    if (!asset) throw AssetError("'" + path + "' can't be read as " + std::string(type.Name()));
    // Weak, so this entry shares the asset without keeping it alive.
    loaded[name] = asset;
    return asset;
}

std::shared_ptr<AssetLoad::State> Assets::BeginLoad(const Type& type, std::string_view key) {
    auto state = std::make_shared<AssetLoad::State>();
    state->key = key;
    state->type = &type;
    Application::Current().Post([this, state] {
        if (state->isReleased) return;
        try {
            state->asset = Get(*state->type, state->key);
            state->status = AssetStatus::Succeeded;
        } catch (const std::exception& error) {
            state->error = error.what();
            state->status = AssetStatus::Failed;
        }
        // The list is taken out of the state first, which also breaks the cycle when a callback
        // holds the load itself.
        for (const auto& callback : std::exchange(state->callbacks, {})) {
            AssetLoad load(state);
            // An earlier callback may have released the load.
            if (!state->isReleased) Guard("completion of a load", [&] { callback(load); }, state->key);
        }
    });
    return state;
}

}  // namespace Velmora
