/*
 * Packs files into one run of bytes, reads them back and unpacks them into a folder, and answers
 * from the asset "AssetPacks" which bundles and packs are configured. Read and Write mirror each
 * other, so a change of order or type in one needs the same in the other.
 */
#include "assets/packs/asset_bundle.h"

#include "engine/assets/assets.h"
#include "engine/base/bytes.h"
#include "engine/files/folders.h"

namespace Velmora {

namespace {

constexpr std::string_view FileTag = "VLMB";

// Refuses any ".." among the parts of the path, even in "Books/../Map.txt", which would end up
// inside; a name such as "a..b" passes.
bool StaysInside(const Path& name) {
    return !name.empty() && name.is_relative() && std::ranges::count(name, Path("..")) == 0;
}

}  // namespace

std::optional<AssetBundle> AssetBundle::Read(std::string_view bytes) {
    try {
        ByteReader reader(bytes);
        if (reader.ReadBytes(FileTag.size()) != FileTag) return std::nullopt;
        AssetBundle bundle;
        // The reader throws where the bytes end early, so a number that is too high ends in the
        // catch below.
        for (auto left = reader.Read<std::uint32_t>(); left > 0; --left) {
            const std::string name(reader.ReadText());
            if (!StaysInside(name)) return std::nullopt;
            bundle.files[name] = reader.ReadText();
        }
        return bundle;
    } catch (const Error&) {
        return std::nullopt;
    }
}

std::string AssetBundle::Write() const {
    ByteWriter writer;
    writer.WriteBytes(FileTag);
    writer.Write(static_cast<std::uint32_t>(files.size()));
    for (const auto& [name, content] : files) {
        writer.WriteText(name);
        writer.WriteText(content);
    }
    return writer.Bytes();
}

void AssetBundle::UnpackTo(const Path& folder) const {
    // Emptied first, so files of an earlier bundle that this one lacks don't linger.
    DeleteFolder(folder);
    for (const auto& [name, content] : files) {
        CreateFolder((folder / name).parent_path());
        WriteFile(folder / name, content);
    }
}

void AssetPackBundleConfig::Describe(Description& config) {
    using Self = AssetPackBundleConfig;
    config.Add<&Self::bundles, &Self::packs>();
}

const AssetPackBundleConfig& AddressedAssetDelivery::Config() {
    struct Loaded {
        AssetPackBundleConfig config;
        // Runs at the first call in an application and copies the record, so later changes to the
        // asset don't show.
        Loaded() {
            Assets& assets = Application::Current().Get<Assets>();
            if (assets.Has<AssetPackBundleConfig>("AssetPacks"))
                config = *assets.Get<AssetPackBundleConfig>("AssetPacks");
        }
    };
    return Application::Current().Get<Loaded>().config;
}

bool AddressedAssetDelivery::IsPack(std::string_view bundleName) {
    return std::ranges::count(Config().packs, bundleName) > 0;
}

Path AddressedAssetDelivery::RuntimePath() {
    return Application::Current().Get<Folders>().content / "bundles";
}

}  // namespace Velmora
