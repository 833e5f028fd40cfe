/*
 * Finds, shortens and deletes folders by their paths. Both lookups of a parent share one walk,
 * which makes the path absolute and then climbs it, comparing names from the last to the first.
 * Old folders are first built as text, then resolved and compared with the root before one is
 * deleted.
 */
#include "core/util/path_helper.h"

#include <vector>

#include "core/log/debug_tools.h"
#include "core/text/string_extensions.h"
#include "engine/files/files.h"

namespace Velmora::PathHelper {

namespace {

std::vector<std::string> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        const auto end = std::min(text.find_first_of(separators), text.size());
        if (end > 0) parts.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

// With a slash at its end a path has no file name, and parent_path takes off just that slash:
// "/a/b/" becomes "/a/b".
Path FullPath(const std::string& path) {
    const Path full = std::filesystem::absolute(path).lexically_normal();
    return full.has_filename() ? full : full.parent_path();
}

// Walks up to the folder that matches the last name, and on as long as the names before it match too. Once
// begun a match isn't tried again higher up.
Path FindParent(const std::string& path, std::string_view parent) {
    const std::vector<std::string> names = Split(parent, "/\\");
    std::size_t left = names.size();
    Path matched;
    // The parent of the root is the root itself, so the walk has to stop there.
    for (Path folder = FullPath(path); left > 0 && folder.has_relative_path();
         folder = folder.parent_path()) {
        if (folder.filename() == names[left - 1]) {
            // Keeps the deepest folder of the match: "/x/Database/Cache" for "Database/Cache" in
            // "/x/Database/Cache/f".
            if (matched.empty()) matched = folder;
            left--;
        } else if (!matched.empty()) {
            return {};
        }
    }
    return left == 0 ? matched : Path();
}

}  // namespace

void EnsureFolderExists(const std::string& path) {
    try {
        CreateFolder(path);
    } catch (const std::exception&) {
        DebugTools::LogError("PathHelper: Can't create folder: " + path);
    }
}

void DeleteOldFolders(const std::string& rootPath, std::string_view oldFolders) {
    DeleteOldFolders(rootPath, {}, oldFolders);
}

void DeleteOldFolders(const std::string& rootPath, std::string_view newFolder, std::string_view oldFolders) {
    const std::string root = FullPath(rootPath).string();
    for (const std::string& folder : Split(oldFolders, ";")) {
        // With the root "/data/v2", the newFolder "v2" and the entry "v1" this is "/data/v1".
        const std::string candidate = newFolder.empty()
                                          ? (Path(root) / folder).string()
                                          : StringExtensions::ReplaceAll(root, newFolder, folder);
        // Resolved before the comparison, so that an entry like "Saves/../" is recognised as the
        // root and skipped.
        const std::string old = Simplify(candidate);
        // Where the new folder's name isn't part of the path, the candidate is the root itself.
        if (Path(old) / "" != Path(Simplify(root)) / "" && FolderExists(old)) DeleteFolder(old);
    }
}

std::string Simplify(std::string_view path) {
    std::string text(path);
    for (auto up = text.find("../"); up != std::string::npos; up = text.find("../")) {
        // Starts before the slash that precedes "../", to find where the folder to drop begins. In
        // "/a/b/../c" up is 5 and slash is 2, so the characters 3 to 7 go.
        const auto slash = up < 2 ? std::string::npos : text.rfind('/', up - 2);
        const auto begin = slash == std::string::npos ? (up > 0 && text[0] == '/' ? 1 : 0) : slash + 1;
        text.erase(begin, up + 3 - begin);
    }
    return text;
}

std::string RemoveLeadingAndTrailingSlashes(std::string_view path) {
    if (path.starts_with('/')) path.remove_prefix(1);
    if (path.ends_with('/')) path.remove_suffix(1);
    return std::string(path);
}

bool HasFolderAsParent(const std::string& path, std::string_view parent) {
    return !FindParent(path, parent).empty();
}

std::string GetRelativePath(const std::string& path, std::initializer_list<std::string_view> potentialParents,
                            std::string* rootFolder) {
    // Cleared first, so it is empty for the caller when no parent matches.
    if (rootFolder) rootFolder->clear();
    for (const std::string_view parent : potentialParents) {
        const std::string folder = FindParent(path, parent).string();
        if (folder.empty()) continue;
        if (rootFolder) *rootFolder = folder;
        // The folder was found by climbing this same full path, so it is a prefix of it. One more
        // character skips the slash; for the folder itself nothing is left.
        const std::string full = FullPath(path).string();
        return full.size() > folder.size() ? full.substr(folder.size() + 1) : std::string();
    }
    return path;
}

}  // namespace Velmora::PathHelper
